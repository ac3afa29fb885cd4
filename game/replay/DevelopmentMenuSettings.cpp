/*
 * Takes a snapshot of who commands both characters and how, and turns it to and from XML text that
 * a recording can carry. `Of` reads the live characters and lets the listeners of `Taken_E` alter
 * the commander part before the rest is filled in. `ToString` and `Parse` both rest on the
 * `Describe` functions, so the names given there are the format of stored recordings.
 */
#include "game/replay/DevelopmentMenuSettings.h"

#include "engine/data/Fields.h"
#include "engine/data/Xml.h"
#include "engine/runtime/EngineLog.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/rules/GameplayDifficultyTunningController.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

CharacterCommanderSettings CharacterCommanderSettings::Of(Character& character)
{
    CharacterCommanderSettings settings;
    settings.CommanderType = character.CommanderType();
    // The agent is looked up under PluginAI whatever the current commander type is, so its state
    // is noted even while a human plays. Without that commander or its agent the defaults stay,
    // such as the status "NOT Loaded"; an agent with empty knowledge gives "Knowledge NOT loaded".
    const CharacterCommander* commander = character.GetCharacterCommander(CommanderTypes::PluginAI);
    if (auto agent = commander ? commander->DescribeAgent() : std::nullopt) {
        settings.LearnAC = agent->IsLearning;
        settings.KnowledgeFileStatus = agent->Knowledge.empty() ? "Knowledge NOT loaded" : agent->Knowledge;
        settings.IsGraphAgeEnabled = agent->IsGraphAgeEnabled;
        settings.IsRLEnabled = agent->IsRLEnabled;
    }
    // The place in the list is the skill's number, so a skill without a bonus must still have its
    // entry.
    for (int skill = 0; skill < SkillCount; ++skill) {
        settings.SkillCorrections.push_back(
            character.Skills().GetCard(static_cast<SkillPointType>(skill)).CorrectionBonus);
    }
    return settings;
}

std::string CharacterCommanderSettings::CommanderName() const
{
    return EnumName(CommanderType);
}

void CharacterCommanderSettings::SetCommanderName(std::string_view name)
{
    // An unknown name leaves the type as it was, which is Human in a new object.
    CommanderType = EnumFromName<CommanderTypes>(name).value_or(CommanderType);
}

void CharacterCommanderSettings::Describe(Fields& fields)
{
    using Self = CharacterCommanderSettings;
    // The type is stored by name, so reordering the enum doesn't change what old texts mean.
    // Renaming one of these strings does: old texts then leave that field at its default.
    fields("CommanderType", &Self::CommanderName, &Self::SetCommanderName)("LearnAC", &Self::LearnAC)(
        "DisplayActionPoints", &Self::DisplayActionPoints)("KnowledgeFileStatus", &Self::KnowledgeFileStatus)(
        "IsGraphAgeEnabled", &Self::IsGraphAgeEnabled)("IsRLEnabled", &Self::IsRLEnabled)("SkillCorrections",
                                                                                          &Self::SkillCorrections);
}

void DevelopmentMenuSettings::AISettings::Describe(Fields& fields)
{
    fields("TopPlayerSettings", &AISettings::TopPlayerSettings)("BottomPlayerSettings",
                                                                &AISettings::BottomPlayerSettings);
}

void DevelopmentMenuSettings::ShotCircles::Describe(Fields& fields)
{
    fields("IsBottomCharacterUseShotCircle", &ShotCircles::IsBottomCharacterUseShotCircle)(
        "IsTopCharacterUseShotCircle", &ShotCircles::IsTopCharacterUseShotCircle);
}

void DevelopmentMenuSettings::Describe(Fields& fields)
{
    fields("AISettingsState", &DevelopmentMenuSettings::AISettingsState)(
        "ShotCircleControllerState", &DevelopmentMenuSettings::ShotCircleControllerState);
    fields("IsHelpKnown", &DevelopmentMenuSettings::IsHelpKnown)("HiddenHelp", &DevelopmentMenuSettings::HiddenHelp);
}

DevelopmentMenuSettings DevelopmentMenuSettings::Of(Character& bottom, Character& top)
{
    DevelopmentMenuSettings settings;
    settings.AISettingsState.BottomPlayerSettings = CharacterCommanderSettings::Of(bottom);
    settings.AISettingsState.TopPlayerSettings = CharacterCommanderSettings::Of(top);
    // Listeners get the settings by reference and may change them, so both characters must have
    // been read by now.
    Taken_E.Invoke(settings.AISettingsState);
    settings.ShotCircleControllerState = {bottom.GameBehaviour().IsUseShotCircle, top.GameBehaviour().IsUseShotCircle};
    // Lets a reader tell recorded help from the default that an old text leaves in `HiddenHelp`.
    settings.IsHelpKnown = true;
    settings.HiddenHelp = Grid::JDG()->GameplayDifficultytunningController().Help();
    return settings;
}

DevelopmentMenuSettings DevelopmentMenuSettings::Parse(std::string_view text)
{
    try {
        return FromXml<DevelopmentMenuSettings>(text);
    } catch (const std::exception& error) {
        EngineLog::Warning(std::string("The settings of a recording can't be read: ") + error.what());
        return {};
    }
}

std::string DevelopmentMenuSettings::ToString() const
{
    return ToXml("DevelopmentMenuSettings", *this);
}

} // namespace Orvanne::Kestrune
