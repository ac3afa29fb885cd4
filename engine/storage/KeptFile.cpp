#include "engine/storage/KeptFile.h"

#include "engine/data/Digest.h"
#include "engine/runtime/BuildId.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

namespace Orvanne {

KeptFile::KeptFile(std::filesystem::path path, std::string_view measures)
    : _path(std::move(path)), _measures(BuildId().begin(), BuildId().end())
{
    _measures.insert(_measures.end(), measures.begin(), measures.end());
}

Bytes KeptFile::Head(ByteView content) const
{
    Bytes head;
    for (const auto& sum : {Md5(_measures), Md5(content)}) {
        head.insert(head.end(), sum.begin(), sum.end());
    }
    return head;
}

std::optional<Bytes> KeptFile::Read() const
{
    constexpr size_t headSize = 32;
    try {
        std::optional<Bytes> file = BuildId().empty() ? std::nullopt : Files::Read(_path);
        if (file && file->size() > headSize) {
            ByteView content = ByteView(*file).subspan(headSize);
            if (std::ranges::equal(Head(content), ByteView(*file).first(headSize))) {
                return Bytes(content.begin(), content.end());
            }
        }
    } catch (const std::exception&) {
        // A broken file only costs time.
    }
    return std::nullopt;
}

void KeptFile::Write(ByteView content) const
{
    constexpr uintmax_t roomForOthers = 32 * 1024 * 1024;
    std::error_code unknown; // there is room then
    if (std::filesystem::space(Folders::Data(), unknown).available < roomForOthers) {
        return;
    }
    Bytes file = Head(content);
    file.insert(file.end(), content.begin(), content.end());
    try {
        Files::Write(_path, file);
    } catch (const std::exception&) {
        // So does a full disk.
    }
}

bool KeptFile::GiveUpAll()
{
    std::error_code ignored;
    uintmax_t removed = std::filesystem::remove_all(Folders::Data() / "cache", ignored);
    return removed > 0 && !ignored;
}

} // namespace Orvanne
