#pragma once

#include "engine/data/Bytes.h"

#include <filesystem>
#include <optional>
#include <string>

namespace Orvanne {

/// Whole files at once. Throws `std::system_error` when the disk refuses.
class Files
{
public:
    /// None when there is no such file.
    static std::optional<Bytes> Read(const std::filesystem::path& path);
    static std::optional<std::string> ReadText(const std::filesystem::path& path);

    /// Makes missing folders. Whenever the machine stops, the file holds either all of the old content or all of the new.
    static void Write(const std::filesystem::path& path, ByteView content);
    static void WriteText(const std::filesystem::path& path, std::string_view text) { Write(path, BytesOf(text)); }
};

} // namespace Orvanne
