/*
 * Builds a complete player from a template by parsing made-up user data, so that he passes through
 * the same reading code as stored ones, and then sets his skills.
 */
#include "game/data/tables/PlayerTemplate.h"

#include "game/data/profile/PlayerData.h"

namespace Orvanne::Kestrune {

std::shared_ptr<PlayerData> PlayerTemplate::CreatePlayer(const std::string& name, const std::string& id,
                                                         GameData& data) const
{
    JsonDictionary look{{"CharacterID", Character->Id}};
    JsonDictionary user{{"ID", id}, {"Name", name}, {"level", PlayerLevel}, {"PlayerCharacterParams", look}};
    std::shared_ptr<PlayerData> player = PlayerData::Parse(JsonDictionary{{"UserData", user}}, false, false, data);
    // The racket comes on top.
    for (auto [skill, value] : Skills) {
        Brisquell::SkillCardInstance& card = player->Skills.GetCard(skill);
        // EquipmentBonus isn't subtracted, unlike in SetSkillValue: a target of 60 over a base of
        // 10 stores 50.
        card.CorrectionBonus = value - card.Value();
    }
    player->RecalculateSkills();
    return player;
}

} // namespace Orvanne::Kestrune
