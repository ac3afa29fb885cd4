#pragma once

#include "engine/data/Bytes.h"

#include <filesystem>
#include <optional>
#include <string>
#include <system_error>

namespace Orvanne {

/// Whole files at once. Throws `std::system_error` when the disk refuses. On a full one, what can be made again
/// (`KeptFile`) makes room for what can't.
class Files
{
public:
    /// None when there is no such file.
    static std::optional<Bytes> Read(const std::filesystem::path& path);
    static std::optional<std::string> ReadText(const std::filesystem::path& path);

    /// Makes missing folders. Whenever the machine stops, the file holds either all of the old content or all of the
    /// new.
    static void Write(const std::filesystem::path& path, ByteView content);
    static void WriteText(const std::filesystem::path& path, std::string_view text) { Write(path, BytesOf(text)); }

    /// Why something was refused: also a database says it so.
    static bool IsDiskFull(const std::system_error& error);
};

/// Keeps other programs out for as long as it lives: whoever reads a file, changes it and writes it back takes one
/// first.
class FileLock
{
public:
    explicit FileLock(std::filesystem::path path);
    ~FileLock();
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;

private:
    int _handle;
};

} // namespace Orvanne
