#include "engine/storage/Files.h"

#include "engine/storage/KeptFile.h"

#include <atomic>
#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <system_error>
#include <unistd.h>

namespace Orvanne {

namespace {

class OpenFile
{
public:
    OpenFile(const std::filesystem::path& path, int flags)
        : _path(path), _handle(::open(path.c_str(), flags | O_CLOEXEC, 0644))
    {
    }
    OpenFile(const OpenFile&) = delete;
    ~OpenFile()
    {
        if (_handle >= 0) {
            ::close(_handle);
        }
    }

    bool IsOpen() const { return _handle >= 0; }
    int Handle() const { return _handle; }
    /// The caller closes it.
    int Keep() { return std::exchange(_handle, -1); }
    /// Throws when a call has failed.
    ssize_t Check(ssize_t result) const
    {
        if (result < 0) {
            throw std::system_error(errno, std::generic_category(), _path.string());
        }
        return result;
    }

private:
    const std::filesystem::path& _path;
    int _handle;
};

/// Nothing is left of it when it doesn't get its final name.
struct FreshFile
{
    std::filesystem::path path;
    explicit FreshFile(std::filesystem::path name) : path(std::move(name)) {}
    FreshFile(const FreshFile&) = delete;
    ~FreshFile()
    {
        std::error_code gone;
        std::filesystem::remove(path, gone);
    }
};

template <class Content>
std::optional<Content> ReadAll(const std::filesystem::path& path)
{
    OpenFile file(path, O_RDONLY);
    if (!file.IsOpen() && (errno == ENOENT || errno == ENOTDIR)) {
        return std::nullopt;
    }
    file.Check(file.Handle());
    Content content(std::filesystem::file_size(path), 0); // throws for a folder
    size_t length = 0;
    while (length < content.size()) {
        ssize_t read = file.Check(
            ::pread(file.Handle(), content.data() + length, content.size() - length, static_cast<off_t>(length)));
        if (read == 0) {
            break;
        }
        length += static_cast<size_t>(read);
    }
    content.resize(length);
    return content;
}

void Replace(const std::filesystem::path& path, ByteView content)
{
    std::filesystem::path folder = path.has_parent_path() ? path.parent_path() : ".";
    std::filesystem::create_directories(folder);
    // Another program, or another thread, may be writing the same file.
    static std::atomic<unsigned> count = 0;
    FreshFile fresh(path.string() + "." + std::to_string(::getpid()) + "-" + std::to_string(++count) + ".new");
    {
        OpenFile file(fresh.path, O_WRONLY | O_CREAT | O_TRUNC);
        file.Check(file.Handle());
        while (!content.empty()) {
            content = content.subspan(
                static_cast<size_t>(file.Check(::write(file.Handle(), content.data(), content.size()))));
        }
        file.Check(::fsync(file.Handle()));
    }
    std::filesystem::rename(fresh.path, path);
    // The new name is on the disk only when its folder is.
    OpenFile parent(folder, O_RDONLY | O_DIRECTORY);
    parent.Check(parent.Handle());
    parent.Check(::fsync(parent.Handle()));
}

} // namespace

std::optional<Bytes> Files::Read(const std::filesystem::path& path)
{
    return ReadAll<Bytes>(path);
}
std::optional<std::string> Files::ReadText(const std::filesystem::path& path)
{
    return ReadAll<std::string>(path);
}

void Files::Write(const std::filesystem::path& path, ByteView content)
{
    try {
        Replace(path, content);
    } catch (const std::system_error& error) {
        if (!IsDiskFull(error) || !KeptFile::GiveUpAll()) {
            throw;
        }
        Replace(path, content);
    }
}

bool Files::IsDiskFull(const std::system_error& error)
{
    return error.code() == std::errc::no_space_on_device ||
           error.code() == std::error_code(EDQUOT, std::generic_category());
}

FileLock::FileLock(std::filesystem::path path)
{
    std::filesystem::create_directories(path.has_parent_path() ? path.parent_path() : ".");
    path += ".lock";
    OpenFile file(path, O_RDWR | O_CREAT);
    file.Check(file.Handle());
    while (::flock(file.Handle(), LOCK_EX) != 0) {
        if (errno != EINTR) {
            file.Check(-1);
        }
    }
    _handle = file.Keep();
}

FileLock::~FileLock()
{
    ::close(_handle);
}

} // namespace Orvanne
