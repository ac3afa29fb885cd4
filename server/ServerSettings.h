#pragma once

#include "game/core/TimeUtility.h"
#include "server/accounts/Accounts.h"

#include <filesystem>
#include <functional>
#include <string>

namespace Orvanne::Kestrune {

struct ServerSettings
{
    /// Where everything is kept. Made when it is missing. Servers that share a database share this folder too.
    std::filesystem::path Folder;
    /// "postgresql://…", for several servers with one world. Empty: a file in the folder, for one server.
    std::string Database;
    std::string DatabaseAddress() const { return Database.empty() ? (Folder / "world.db").string() : Database; }
    /// What stands before a file's key in the addresses that games get.
    std::string FileAddress = "app://files/";
    /// Everybody may call the developers' functions.
    bool IsDevelopment = false;
    /// Rated matches that players report are played again (`Referee`).
    bool HasReferee = false;
    /// Name of the user that plays matches for others, without a screen. Empty: nobody does.
    std::string ServiceAccount;
    Kestrune::Accounts::Rules AccountRules;
    /// Asks the shop whether the receipt is good for the product. Without a shop nothing is sold for money.
    std::function<bool(const std::string& productId, const std::string& receipt)> IsPaid;
    /// With which an offer wall proves that it is the one. Empty: there is none.
    std::string OfferWallKey;
    /// Where games meet for matches between two devices: "relay.example:8000". ":8000" is the host by which the game
    /// knows this server. Empty: nowhere.
    std::string RelayAddress;
    /// Shared with the relay alone.
    std::string RelayKey;
    /// Unix milliseconds in UTC. There is no other clock.
    std::function<int64_t()> Clock = &TimeUtility::UnixTimeStampNow;
};

} // namespace Orvanne::Kestrune
