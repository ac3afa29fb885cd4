/*
 * Stores a shader's values in a list, each under the hash of its name. Setters go through Take,
 * which finds or adds an entry, and getters through Find, which leaves the list as it is.
 */
#include "engine/graphics/Material.h"

namespace Orvanne {

uint32_t ShaderValues::Key(std::string_view name)
{
    // FNV-1a with 32 bits. The cast keeps characters above 127 from spreading their sign into the
    // upper bits.
    uint32_t hash = 2166136261u;
    for (char c : name) {
        hash = (hash ^ static_cast<uint8_t>(c)) * 16777619u;
    }
    return hash;
}

const ShaderValues::Entry* ShaderValues::Find(uint32_t key) const
{
    for (const Entry& entry : _entries) {
        if (entry.key == key) {
            return &entry;
        }
    }
    return nullptr;
}

// The reference holds only until another entry is added, since the vector may move.
ShaderValues::Entry& ShaderValues::Take(std::string_view name)
{
    uint32_t key = Key(name);
    if (const Entry* found = Find(key)) {
        return const_cast<Entry&>(*found);
    }
    return _entries.emplace_back(Entry{key, Color::Clear(), nullptr});
}

void ShaderValues::SetVector(std::string_view name, Color value)
{
    Take(name).value = value;
}

void ShaderValues::SetTexture(std::string_view name, std::shared_ptr<const Texture> texture)
{
    Take(name).texture = std::move(texture);
}

void ShaderValues::Add(const ShaderValues& others)
{
    for (const Entry& entry : others._entries) {
        // The others win: A = 1, B = 2 with B = 3 added gives A = 1, B = 3.
        std::erase_if(_entries, [&](const Entry& own) { return own.key == entry.key; });
        _entries.push_back(entry);
    }
}

Color ShaderValues::GetColor(std::string_view name) const
{
    const Entry* entry = Find(Key(name));
    return entry ? entry->value : Color::Clear();
}

std::shared_ptr<const Texture> ShaderValues::GetTexture(std::string_view name) const
{
    const Entry* entry = Find(Key(name));
    return entry ? entry->texture : nullptr;
}

} // namespace Orvanne
