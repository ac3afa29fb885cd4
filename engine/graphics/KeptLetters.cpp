/*
 * Keeps letters in memory by glyph and carries them over to later runs in a file. The constructor
 * reads that file, Find and Add serve in between, and the destructor writes the whole map, old
 * letters included, once Add has marked something as new.
 */
#include "engine/graphics/KeptLetters.h"

#include "engine/data/ByteReader.h"
#include "engine/data/ByteWriter.h"
#include "engine/graphics/Graphics.h"
#include "engine/storage/Folders.h"

namespace Orvanne {

KeptLetters::KeptLetters(const std::string& name, std::string_view measures)
    : _file(Folders::Data() / "cache" / "letters" / name, measures)
{
    std::optional<Bytes> kept = _file.Read();
    if (!kept) {
        return;
    }
    ByteReader from(*kept);
    // The order must match the destructor's: the count, then for each letter its glyph, four
    // numbers and width times height bytes.
    for (int32_t count = from.Read<int32_t>(); count > 0; --count) {
        auto glyph = from.Read<uint32_t>();
        Letter letter;
        for (int32_t* value : {&letter.left, &letter.top, &letter.width, &letter.height}) {
            *value = from.Read<int32_t>();
        }
        ByteView distances = from.ReadBytes(static_cast<size_t>(letter.width) * static_cast<size_t>(letter.height));
        letter.distances.assign(distances.begin(), distances.end());
        _letters.emplace(glyph, std::move(letter));
    }
}

KeptLetters::~KeptLetters()
{
    if (!_hasNew) {
        return;
    }
    ByteWriter to;
    to.Write(static_cast<int32_t>(_letters.size()));
    for (const auto& [glyph, letter] : _letters) {
        to.Write(glyph);
        for (int32_t value : {letter.left, letter.top, letter.width, letter.height}) {
            to.Write(value);
        }
        to.WriteBytes(letter.distances);
    }
    _file.Write(to.Written());
}

const KeptLetters::Letter* KeptLetters::Find(uint32_t glyph) const
{
    auto found = _letters.find(glyph);
    return found == _letters.end() ? nullptr : &found->second;
}

const KeptLetters::Letter& KeptLetters::Add(uint32_t glyph, Letter letter)
{
    // Letters added while no graphics are open cause no writing by themselves, but go along when
    // another one does.
    _hasNew |= Graphics::IsOpen();
    return _letters[glyph] = std::move(letter);
}

} // namespace Orvanne
