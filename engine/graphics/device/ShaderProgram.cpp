#include "engine/graphics/device/ShaderProgram.h"

#include "engine/graphics/device/Device.h"
#include "engine/graphics/device/TextureStore.h"
#include "engine/runtime/EngineLog.h"
#include "engine/storage/Folders.h"

#include <epoxy/gl.h>

#include <fstream>
#include <map>
#include <sstream>

namespace Orvanne {

namespace {

constexpr std::pair<uint32_t, const char*> FeatureNames[] = {
    {ShaderProgram::Skinned, "SKINNED"},        {ShaderProgram::Cutout, "CUTOUT"},
    {ShaderProgram::ShadowPass, "SHADOW_PASS"}, {ShaderProgram::NoShadows, "NO_SHADOWS"},
    {ShaderProgram::KeepPass, "KEEP_PASS"},     {ShaderProgram::FixedShadowsOnly, "FIXED_SHADOWS_ONLY"},
    {ShaderProgram::Untextured, "UNTEXTURED"},  {ShaderProgram::Close, "CLOSE"},
};

/// The file with everything it includes, each file once.
std::string ReadSource(const std::string& file, std::vector<std::string>& taken)
{
    taken.push_back(file);
    std::ifstream stream(Folders::Content() / "shaders" / file);
    if (!stream) {
        throw std::runtime_error("There is no shader " + file);
    }
    std::ostringstream source;
    for (std::string line; std::getline(stream, line);) {
        if (line.starts_with("#include \"")) {
            std::string other = line.substr(10, line.find('"', 10) - 10);
            if (std::find(taken.begin(), taken.end(), other) == taken.end()) {
                source << ReadSource(other, taken);
            }
        } else {
            source << line << '\n';
        }
    }
    return source.str();
}

unsigned Compile(GLenum stage, const std::string& source)
{
    unsigned shader = glCreateShader(stage);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (!isCompiled) {
        char log[2048] = "";
        glGetShaderInfoLog(shader, sizeof log, nullptr, log);
        glDeleteShader(shader);
        throw std::runtime_error(log);
    }
    return shader;
}

struct Programs
{
    int opening = 0;
    std::map<std::pair<std::string, uint32_t>, std::unique_ptr<ShaderProgram>, std::less<>> all;
};

Programs& Compiled()
{
    static ProcessState<Programs> programs;
    return *programs;
}

} // namespace

ShaderProgram* ShaderProgram::Get(const std::string& shader, uint32_t features)
{
    Programs& programs = Compiled();
    if (programs.opening != Device::Opening()) {
        programs.all.clear();
        programs.opening = Device::Opening();
    }
    auto key = std::pair(shader, features);
    auto found = programs.all.find(key);
    if (found == programs.all.end()) {
        std::unique_ptr<ShaderProgram> program;
        try {
            program = Build(shader, features);
        } catch (const std::exception& error) {
            EngineLog::Error("Shader " + shader + ": " + error.what());
        }
        found = programs.all.emplace(key, std::move(program)).first;
        // Players and cameras come near and go again: to compile the other form only then would hold up the match.
        if (found->second && found->second->_hasMovingShadows && !(features & Skinned)) {
            Get(shader, features | FixedShadowsOnly);
        } else if (features & FixedShadowsOnly) {
            Get(shader, features & ~FixedShadowsOnly);
        }
        if (found->second && found->second->_hasKeptPicture) {
            Get(shader, features ^ Close);
        }
    }
    return found->second.get();
}

std::unique_ptr<ShaderProgram> ShaderProgram::Build(const std::string& shader, uint32_t features)
{
    std::string head =
        "#version 300 es\nprecision highp float;\nprecision highp int;\nprecision highp sampler2DShadow;\n";
    for (auto [bit, name] : FeatureNames) {
        if (features & bit) {
            head += std::string("#define ") + name + "\n";
        }
    }
    std::vector<std::string> taken;
    std::string source = ReadSource(shader + ".glsl", taken);

    auto program = std::make_unique<ShaderProgram>();
    program->_opening = Device::Opening();
    program->_program = glCreateProgram();
    for (auto [stage, name] : {std::pair{GL_VERTEX_SHADER, "VERTEX"}, std::pair{GL_FRAGMENT_SHADER, "FRAGMENT"}}) {
        unsigned compiled = Compile(stage, head + "#define " + name + "\n" + source);
        glAttachShader(program->_program, compiled);
        glDeleteShader(compiled);
    }
    glLinkProgram(program->_program);
    int isLinked = 0;
    glGetProgramiv(program->_program, GL_LINK_STATUS, &isLinked);
    if (!isLinked) {
        char log[2048] = "";
        glGetProgramInfoLog(program->_program, sizeof log, nullptr, log);
        throw std::runtime_error(log);
    }
    program->FindValues();
    return program;
}

void ShaderProgram::FindValues()
{
    glUseProgram(_program);
    unsigned frame = glGetUniformBlockIndex(_program, "Frame");
    if (frame != GL_INVALID_INDEX) {
        glUniformBlockBinding(_program, frame, 0);
    }
    int count = 0;
    glGetProgramiv(_program, GL_ACTIVE_UNIFORMS, &count);
    int units = 0;
    for (int i = 0; i < count; ++i) {
        char name[64] = "";
        int size = 0;
        GLenum type = 0;
        glGetActiveUniform(_program, i, sizeof name, nullptr, &size, &type, name);
        int location = glGetUniformLocation(_program, name);
        std::string_view text = name;
        if (location < 0) {
            continue; // belongs to the block
        }
        if (text == "Place") {
            _place = location;
        } else if (text == "Bones[0]") {
            _bones = location;
        } else if (text == "Thing") {
            _thing = location;
        } else if (type == GL_SAMPLER_2D || type == GL_SAMPLER_2D_SHADOW) {
            _hasMovingShadows |= text == "MovingShadows";
            _hasKeptPicture |= text == "_Kept";
            glUniform1i(location, units);
            _values.push_back({ShaderValues::Key(text), location, 0, units++, type == GL_SAMPLER_2D_SHADOW});
        } else {
            int numbers = type == GL_FLOAT ? 1 : type == GL_FLOAT_VEC2 ? 2 : type == GL_FLOAT_VEC3 ? 3 : 4;
            _values.push_back({ShaderValues::Key(text), location, numbers, 0, false});
        }
    }
}

ShaderProgram::~ShaderProgram()
{
    if (_opening == Device::Opening()) {
        glDeleteProgram(_program);
    }
}

void ShaderProgram::Use() const
{
    glUseProgram(_program);
}

void ShaderProgram::SetPlace(const Matrix4& place) const
{
    glUniformMatrix4fv(_place, 1, GL_FALSE, place.m);
}

void ShaderProgram::SetThing(float thing) const
{
    glUniform1f(_thing, thing);
}

void ShaderProgram::SetBones(std::span<const Matrix4> bones) const
{
    // By rows, without the last one, which is the same for all.
    std::array<float, 64 * 12> rows;
    float* next = rows.data();
    for (const Matrix4& bone : bones.first(std::min<size_t>(bones.size(), 64))) {
        for (int i = 0; i < 12; ++i) {
            *next++ = bone.m[i % 4 * 4 + i / 4];
        }
    }
    glUniform4fv(_bones, static_cast<int>(next - rows.data()) / 4, rows.data());
}

void ShaderProgram::SetValues(std::initializer_list<const ShaderValues*> holders) const
{
    for (const Value& value : _values) {
        const ShaderValues::Entry* entry = nullptr;
        for (const ShaderValues* holder : holders) {
            if (holder && (entry = holder->Find(value.key))) {
                break;
            }
        }
        if (value.numbers == 0) {
            TextureStore::Bind(value.textureUnit, entry ? entry->texture.get() : nullptr, value.isShadow);
            continue;
        }
        Color numbers = entry ? entry->value : Color::Clear();
        switch (value.numbers) {
        case 1:
            glUniform1f(value.location, numbers.r);
            break;
        case 2:
            glUniform2f(value.location, numbers.r, numbers.g);
            break;
        case 3:
            glUniform3f(value.location, numbers.r, numbers.g, numbers.b);
            break;
        default:
            glUniform4f(value.location, numbers.r, numbers.g, numbers.b, numbers.a);
            break;
        }
    }
}

} // namespace Orvanne
