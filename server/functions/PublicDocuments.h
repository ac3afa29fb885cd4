#pragma once

#include "engine/data/Json.h"

namespace Orvanne::Kestrune {

class Call;
class PlayerData;

/// A player's document as others may see it: without his wallet, his offers, his settings and his accounts.
Json WritePublicDocument(const PlayerData& player);

/// The player's whole document: his league and his tournament get their players, himself first, then everybody whom he
/// has met there.
void AddPlayers(Call& call, Json& document);
/// One of the two, on its own.
Json WithPlayers(Call& call, Json competition);

} // namespace Orvanne::Kestrune
