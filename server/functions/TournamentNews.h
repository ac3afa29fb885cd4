#pragma once

#include "engine/data/Json.h"

#include <string>

namespace Orvanne::Kestrune {

class Database;
class GameData;

/// Tournaments that begin are told to the devices that have asked for it. No device can be called from here: each comes
/// with its token now and then, and gets what has begun since it last heard something.
namespace TournamentNews {

/// [{ topic, tournament }], the oldest first.
JsonList Take(Database& database, const GameData& data, const std::string& pushToken, int64_t now);
/// The last news come once more to all of a player's devices.
void Repeat(Database& database, const GameData& data, const std::string& userId, int64_t now);

} // namespace TournamentNews

} // namespace Orvanne::Kestrune
