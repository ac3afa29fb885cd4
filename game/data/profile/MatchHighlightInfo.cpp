#include "game/data/profile/MatchHighlightInfo.h"

#include "game/data/profile/PlayerData.h"

namespace Orvanne::Kestrune {

std::shared_ptr<PlayerData> ShortPlayerData::ToPlayerData(GameData& data) const
{
    JsonDictionary look{{"CharacterID", CharacterId}};
    JsonDictionary user{
        {"ID", Id}, {"Name", Name}, {"FBID", FacebookId}, {"ELO", EloRating}, {"PlayerCharacterParams", look}};
    return PlayerData::Parse(JsonDictionary{{"UserData", user}}, true, false, data);
}

} // namespace Orvanne::Kestrune
