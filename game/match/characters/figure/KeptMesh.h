#pragma once

#include "engine/data/Bytes.h"
#include "engine/graphics/Mesh.h"

#include <filesystem>
#include <string>

namespace Orvanne::Kestrune {

/// Modelling takes its time, so what was modelled is kept in a file. The file begins with a key of all that the mesh
/// depends on, its measures and the program that read them, and with a sum of what follows.
class KeptMesh
{
public:
    KeptMesh(std::filesystem::path path, const std::string& measures);

    /// None when there is none, or one that was modelled otherwise.
    std::shared_ptr<const Mesh> Read() const;
    void Write(const Mesh& mesh) const;

private:
    /// What the file with this content begins with.
    Bytes Head(ByteView content) const;

    std::filesystem::path _path;
    /// All that the mesh depends on.
    Bytes _measures;
};

} // namespace Orvanne::Kestrune
