#pragma once

#include "engine/data/Json.h"

#include <string>

namespace Orvanne::Kestrune {

class Database;
class GameData;

/// Tournaments that begin are told to the devices that have asked for it. No device can be called from here: each comes
/// with its token now and then, and gets what has begun since it last heard something.
namespace TournamentNews {

/// A device belongs to the user who has asked there for news, and to the one who has logged in there last. Nobody else
/// changes what it hears.
bool Subscribe(Database& database, const std::string& userId, const std::string& pushToken, const std::string& topic);
bool Unsubscribe(Database& database, const std::string& userId, const std::string& pushToken, const std::string& topic);

/// [{ topic, tournament }], the oldest first.
JsonList Take(Database& database, const GameData& data, const std::string& userId, const std::string& pushToken,
              int64_t now);
/// The last news come once more to all of a player's devices.
void Repeat(Database& database, const GameData& data, const std::string& userId, int64_t now);

} // namespace TournamentNews

} // namespace Orvanne::Kestrune
