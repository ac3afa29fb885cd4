#pragma once

#include "engine/data/Bytes.h"

#include <filesystem>
#include <optional>
#include <string_view>

namespace Orvanne {

/// What takes its time to make is kept in a file. It begins with a key of all that the content depends on, its measures
/// and the program that read them, and with a sum of what follows. All lie in the folder `cache` of the player's data.
class KeptFile
{
public:
    KeptFile(std::filesystem::path path, std::string_view measures);

    /// None when there is none, or one that was made otherwise.
    std::optional<Bytes> Read() const;
    /// A disk that refuses only costs time; the last of its room is for others.
    void Write(ByteView content) const;

    /// The disk is full. False when there was nothing to give up.
    static bool GiveUpAll();

private:
    /// What the file with this content begins with.
    Bytes Head(ByteView content) const;

    std::filesystem::path _path;
    /// All that the content depends on.
    Bytes _measures;
};

} // namespace Orvanne
