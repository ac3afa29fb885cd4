#pragma once

#include "engine/graphics/Material.h"
#include "engine/math/Matrix4.h"

#include <initializer_list>
#include <span>

namespace Orvanne {

/// A shader from `content/shaders`, compiled for one use.
///
/// A file holds both stages, told apart by `VERTEX` and `FRAGMENT`; `#include "other.glsl"` takes in another file.
class ShaderProgram
{
public:
    /// Each bit defines a name that the file can ask for.
    enum Feature : uint32_t
    {
        Skinned = 1,
        Cutout = 2,
        ShadowPass = 4,
        NoShadows = 8,
        KeepPass = 16,
        FixedShadowsOnly = 32,
        Untextured = 64,
        Close = 128
    };

    /// The one program for these; a file that doesn't compile is reported once and drawn as nothing.
    static ShaderProgram* Get(const std::string& shader, uint32_t features);

    ~ShaderProgram();
    void Use() const;
    void SetPlace(const Matrix4& place) const;
    void SetThing(float thing) const;
    void SetBones(std::span<const Matrix4> bones) const;
    /// For each value that the shader reads, the first of the holders that has it decides.
    void SetValues(std::initializer_list<const ShaderValues*> holders) const;

private:
    struct Value
    {
        uint32_t key;
        int location;
        /// How many numbers it is made of; 0 for a texture.
        int numbers;
        int textureUnit;
        bool isShadow;
    };

    static std::unique_ptr<ShaderProgram> Build(const std::string& shader, uint32_t features);
    void FindValues();

    unsigned _program = 0;
    int _opening = 0;
    int _place = -1;
    int _bones = -1;
    int _thing = -1;
    bool _hasMovingShadows = false;
    bool _hasKeptPicture = false;
    std::vector<Value> _values;
};

} // namespace Orvanne
