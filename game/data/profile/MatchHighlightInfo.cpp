/*
 * Binds agent highlights to their short document keys and turns the brief description of an
 * opponent into full player data. The conversion builds a small profile document and sends it
 * through PlayerData::Parse, so there is no second way of filling a player.
 */
#include "game/data/profile/MatchHighlightInfo.h"

#include "game/data/profile/PlayerData.h"

namespace Orvanne::Kestrune {

std::shared_ptr<PlayerData> ShortPlayerData::ToPlayerData(GameData& data) const
{
    // The character id sits one level deeper in a profile than in a highlight, hence the nested
    // dictionary.
    JsonDictionary look{{"CharacterID", CharacterId}};
    JsonDictionary user{
        {"ID", Id}, {"Name", Name}, {"FBID", FacebookId}, {"ELO", EloRating}, {"PlayerCharacterParams", look}};
    return PlayerData::Parse(JsonDictionary{{"UserData", user}}, true, false, data);
}

void ShortPlayerData::Describe(Fields& fields)
{
    using Player = ShortPlayerData;
    // Highlights call the account "FB", everything else "FBID".
    fields("ID", &Player::Id);
    fields("Name", &Player::Name);
    fields("FB", &Player::FacebookId);
    fields("FBID", &Player::FacebookId);
    fields("ELO", &Player::EloRating);
    fields("CID", &Player::CharacterId);
}

void MatchHighlightInfo::Describe(Fields& fields)
{
    using Match = MatchHighlightInfo;
    fields("Op", &Match::Opponent);
    fields("S0", &Match::AgentScore);
    fields("S1", &Match::OpponentScore);
    fields("UR", &Match::RecordUrl);
    fields("HR", &Match::HighlightRating);
    fields("Ver", &Match::GameVersion);
}

} // namespace Orvanne::Kestrune
