#pragma once

#include "engine/graphics/Texture.h"

#include <string>
#include <string_view>

namespace Orvanne {

/// Named numbers, colours and textures that a shader reads. What no one sets is 0, and a texture is white.
class ShaderValues
{
public:
    void SetFloat(std::string_view name, float value) { SetVector(name, {value, 0.0f, 0.0f, 0.0f}); }
    void SetColor(std::string_view name, Color color) { SetVector(name, color); }
    /// Four numbers of any meaning.
    void SetVector(std::string_view name, Color value);
    void SetTexture(std::string_view name, std::shared_ptr<const Texture> texture);

    float GetFloat(std::string_view name) const { return GetColor(name).r; }
    /// All zero when it was never set.
    Color GetColor(std::string_view name) const;
    std::shared_ptr<const Texture> GetTexture(std::string_view name) const;
    bool Has(std::string_view name) const { return Find(Key(name)) != nullptr; }
    void Clear() { _entries.clear(); }
    /// Takes over all that the others have; they go before its own.
    void Add(const ShaderValues& others);

private:
    friend class ShaderProgram;

    struct Entry
    {
        uint32_t key;
        Color value;
        std::shared_ptr<const Texture> texture;
    };

    static uint32_t Key(std::string_view name);
    const Entry* Find(uint32_t key) const;
    Entry& Take(std::string_view name);

    std::vector<Entry> _entries;
};

/// How a surface looks: a shader from `content/shaders` and the values it reads. Renderers share materials; give one
/// its own copy before changing it alone.
class Material final : public ShaderValues
{
public:
    enum class Blend
    {
        Opaque,
        Cutout,
        Transparent,
        Additive
    };

    explicit Material(std::string shader = "lit", Blend blend = Blend::Opaque)
        : _shader(std::move(shader)), _blend(blend)
    {
        SetColor("_Color", Color::White());
    }

    const std::string& Shader() const { return _shader; }
    void SetShader(std::string shader) { _shader = std::move(shader); }
    Blend Blending() const { return _blend; }
    void SetBlending(Blend blend) { _blend = blend; }
    bool IsTransparent() const { return _blend == Blend::Transparent || _blend == Blend::Additive; }
    /// Leaves and cloth are seen from both sides.
    bool IsTwoSided() const { return _isTwoSided; }
    void SetTwoSided(bool isTwoSided) { _isTwoSided = isTwoSided; }
    /// Higher ones are drawn later. Within the same one the nearest goes first, of transparent things the farthest.
    int Queue() const { return _queue; }
    void SetQueue(int queue) { _queue = queue; }

private:
    std::string _shader;
    Blend _blend;
    bool _isTwoSided = false;
    int _queue = 0;
};

} // namespace Orvanne
