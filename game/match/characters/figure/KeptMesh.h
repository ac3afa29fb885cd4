#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/storage/KeptFile.h"

#include <string>

namespace Orvanne::Kestrune {

/// Modelling takes its time, so what was modelled is kept in a file.
class KeptMesh
{
public:
    KeptMesh(std::filesystem::path path, const std::string& measures) : _file(std::move(path), measures) {}

    /// None when there is none, or one that was modelled otherwise.
    std::shared_ptr<const Mesh> Read() const;
    void Write(const Mesh& mesh) const;

private:
    KeptFile _file;
};

} // namespace Orvanne::Kestrune
