#pragma once

#include "engine/data/Bytes.h"
#include "engine/data/Json.h"
#include "server/storage/SharedDatabase.h"

#include <functional>
#include <optional>
#include <stop_token>
#include <string>

namespace Orvanne::Kestrune {

class PlayerData;

/// What games send to be kept: recordings, and what agents have learned. Nothing here looks inside. A file is found by
/// its key alone, which nobody can guess, and its name is only ever shown.
class StoredFiles
{
public:
    StoredFiles(SharedDatabase& database, std::filesystem::path folder, std::string address,
                std::function<int64_t()> clock);

    /// Gives the address under which it is found. Throws `CloudError` when it is too large.
    std::string Save(const std::string& ownerId, const std::string& name, ByteView content);
    /// None when there is no such file.
    std::optional<Bytes> Read(const std::string& key);

    /// The file's key when the argument { name, url } names one of the player's own files, else empty.
    std::string FindOwn(const std::string& ownerId, const Json& reference);
    /// It stays for as long as it is used. `purpose`: "profile", "fixture", "report".
    void Bind(const std::string& key, std::string_view purpose);
    /// It was brought for somebody else, and is his from now on.
    void Give(const std::string& key, const std::string& ownerId);
    /// Nothing needs it any more.
    void Release(const std::string& address);
    std::string AddressOf(const std::string& key) const { return _address + key; }
    /// Games may know the server by another address than when the player's files were named. False when they don't.
    bool Readdress(PlayerData& player) const;

    // For the daily clean-up.

    /// What nobody has used for long, of the keys in the range.
    void ForgetOld(Database& database, const std::string& from, const std::string& to);
    /// Content that nobody knows of: its file was forgotten, or left half done.
    void RemoveLost(Database& database, std::stop_token stop);
    /// Their content goes with the next clean-up.
    void ForgetAllOf(const std::string& ownerId);

private:
    /// Proxies change what stands before the key.
    static std::string KeyIn(const std::string& address) { return address.substr(address.rfind('/') + 1); }
    /// Gives what has to go, the oldest unbound ones first.
    std::vector<std::string> MakeRoom(const std::string& ownerId, int64_t size);
    void RemoveContent(const std::string& key);

    SharedDatabase& _database;
    std::filesystem::path _folder;
    std::string _address;
    std::function<int64_t()> _clock;
};

} // namespace Orvanne::Kestrune
