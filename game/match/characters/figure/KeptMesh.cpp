#include "game/match/characters/figure/KeptMesh.h"

#include "engine/data/Digest.h"
#include "engine/graphics/MeshFile.h"
#include "engine/runtime/BuildId.h"
#include "engine/storage/Files.h"

namespace Orvanne::Kestrune {

KeptMesh::KeptMesh(std::filesystem::path path, const std::string& measures) : _path(std::move(path))
{
    Bytes all(BuildId().begin(), BuildId().end());
    all.insert(all.end(), measures.begin(), measures.end());
    _key = Md5(all);
}

std::shared_ptr<const Mesh> KeptMesh::Read() const
{
    try {
        std::optional<Bytes> file = BuildId().empty() ? std::nullopt : Files::Read(_path);
        if (file && file->size() > _key.size() && std::equal(_key.begin(), _key.end(), file->begin())) {
            return MeshFile::Read(ByteView(*file).subspan(_key.size()));
        }
    } catch (const std::exception&) {
        // A broken file only costs time.
    }
    return nullptr;
}

void KeptMesh::Write(const Mesh& mesh) const
{
    Bytes file = MeshFile::Write(mesh);
    file.insert(file.begin(), _key.begin(), _key.end());
    try {
        Files::Write(_path, file);
    } catch (const std::exception&) {
        // So does a full disk.
    }
}

} // namespace Orvanne::Kestrune
