/*
 * Decides who plays each side of the running match and whether its agent learns, and shows what
 * that agent knows. List goes through both characters if there is a judge, and then adds rows that
 * need no match: a setting for the next matches and two for what the server keeps. ListSide works
 * on the character and on its PluginAI commander, which is looked up by type, apart from whoever
 * plays at the moment.
 */
#include "game/ai/PluginAI.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/rules/Judge.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"
#include "game/replay/GameRecorder.h"

namespace Orvanne::Kestrune {
namespace {

/// Who plays each side of the running match, and how.
class CommandersPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        if (const Judge* judge = Grid::JDG()) {
            ListSide(rows, "Player", judge->BottomPlayer());
            ListSide(rows, "Opponent", judge->TopPlayer());
        }
        rows.Switch("So too in the next matches", CharactersManager::IsKeepCharacterSettings());
        // The recorder is tested first, as there may be none; the button is for a playback that is
        // running.
        if (GameRecorder* recorder = Grid::GMR(); recorder && recorder->IsActionPlaybackAndPlaying()) {
            rows.Button("Play on from here") ? recorder->StopActionPlaybackAndContinueMatchWithGameInput() : void();
        }
        const auto& settings = Player().Settings;
        rows.Group("On the server");
        // The switch shows the player's stored setting, and the change goes through a command
        // instead of being written here.
        rows.Switch("Keep what agents write down", settings.SaveAgentLogs, Commands::DevEnableAgentLogs);
        rows.Switch("Keep all that agents learn", settings.ForceSaveAgentKnowledge,
                    Commands::DevForceSaveAgentKnowledge);
    }

    static void ListSide(PanelRows& rows, std::string_view name, Character* character)
    {
        // A missing character and one whose commander is no PluginAI both end as null, and the
        // side is then left out without a heading. That is why List may pass the judge's pointers
        // on unchecked.
        auto* agent =
            character ? dynamic_cast<PluginAI*>(character->GetCharacterCommander(CommanderTypes::PluginAI)) : nullptr;
        if (!agent) {
            return;
        }
        rows.Group(name);
        rows.Choice("Played by", character->CommanderType(),
                    [&](CommanderTypes type) { character->SetCommander(type); });
        // Switching on hands the side to a person first and gives the agent its learning role
        // after that. Switching off only makes the agent idle: the person goes on playing until
        // another commander is chosen above.
        rows.Switch("The agent learns from him", agent->IsLearning(), [&](bool isLearning) {
            // From nobody but a person.
            isLearning ? character->SetCommander(CommanderTypes::Human) : void();
            agent->SetAgentRole(isLearning ? CharacterCommander::AgentRole::Learning
                                           : CharacterCommander::AgentRole::Idle);
        });
        rows.Switch("Shots go through the shot circle", character->GameBehaviour().IsUseShotCircle);
        rows.Value("Knowledge", agent->DescribeAgent()->Knowledge);
        // A coefficient worked out from the present stamina, for reading only.
        rows.Value("So well he aims when he is so tired",
                   character->GameBehaviour().StaminaController().CalcPrecisionDecreaseCoeff());
    }
};

const DeveloperPanelType<CommandersPanel> commandersPanelType("Agents", "Who plays");

} // namespace
} // namespace Orvanne::Kestrune
