#pragma once

#include "engine/data/DateTime.h"
#include "game/backend/FileRef.h"

#include <string>

namespace Orvanne::Kestrune {

/// A file that was packed and sent to the server.
class BackendFile
{
public:
    /// Under which the server got it: "UTC_2026-03-02_14-03-09_match1rec_2_kb".
    std::string Name;
    std::string Url;
    size_t UncompressedSize = 0;
    size_t CompressedSize = 0;

    FileRef Ref() const { return {Name, Url}; }

    /// Letters and digits of the name, and a few other characters; the time in UTC.
    static std::string NameFor(std::string_view name, DateTime time, size_t compressedSize);
};

} // namespace Orvanne::Kestrune
