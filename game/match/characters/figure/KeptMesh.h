#pragma once

#include "engine/graphics/Mesh.h"

#include <array>
#include <filesystem>
#include <string>

namespace Orvanne::Kestrune {

/// Modelling takes its time, so what was modelled is kept in a file. The file begins with a key of all that the mesh
/// depends on: its measures, and the program that read them.
class KeptMesh
{
public:
    KeptMesh(std::filesystem::path path, const std::string& measures);

    /// None when there is none, or one that was modelled otherwise.
    std::shared_ptr<const Mesh> Read() const;
    void Write(const Mesh& mesh) const;

private:
    std::filesystem::path _path;
    std::array<uint8_t, 16> _key;
};

} // namespace Orvanne::Kestrune
