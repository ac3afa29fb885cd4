/*
 * A button that hands the near player over to the AI agent and back, with a label that tells who
 * plays. A click sets the player's commander; UpdateState writes label and button from the judge's
 * state, on enabling and on both events.
 */
#include "game/ui/match/AIAgentUI.h"

#include "engine/ui/Button.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/core/Grid.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchOffers.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AIAgentUI> aiAgentUIType;

IMatchPlayer* NearPlayer()
{
    // Null without a judge, so callers have to check.
    return Grid::JDG() ? Grid::JDG()->GetPlayer(PlayerCourtSides::BottomPlayer) : nullptr;
}

bool IsAgentPlaying()
{
    return NearPlayer() && NearPlayer()->CommanderType() == CommanderTypes::PluginAI;
}

} // namespace

void AIAgentUI::Describe(Fields& fields)
{
    fields("Text", &AIAgentUI::_text);
    fields.FindByName();
}

void AIAgentUI::Created()
{
    Object().Get<Button>()->Clicked.Add([this] { OnAIButtonClick(); }).LetStay();
}

void AIAgentUI::Enabled()
{
    Listen(Character::CommanderSet_E, &AIAgentUI::UpdateState);
    Listen(MatchOffers::AgentModeEnabledChanged, &AIAgentUI::UpdateState);
    UpdateState();
}

void AIAgentUI::UpdateState()
{
    // Asks the player himself and keeps no flag here, so the label is also right when something
    // else has set the commander.
    _text->SetText(IsAgentPlaying() ? "AI agent: ON" : "AI agent: OFF");
    // Without a judge there are no offers to ask, and the button is dead.
    Object().Get<Button>()->SetInteractable(Grid::JDG() && Grid::JDG()->Offers().IsAgentModeEnabled());
}

void AIAgentUI::OnAIButtonClick()
{
    using Role = IMatchPlayer::AgentRole;
    if (!NearPlayer()) {
        return;
    }
    // Read before SetCommander, which changes the answer.
    bool isTurnedOn = !IsAgentPlaying();
    AnalyticsHelper::TurnAgent(isTurnedOn);
    // It learns from him, not from itself. The assistant speaks to people only.
    bool isScored = Grid::JDG()->CurrentOrPreviousMatch()->IsScored();
    // Turned on, the agent is Playing. Turned off, it is Learning in a scored match and Idle in
    // any other.
    NearPlayer()->SetCommander(isTurnedOn ? CommanderTypes::PluginAI : CommanderTypes::Human, isTurnedOn ? Role::Playing
                                                                                              : isScored
                                                                                                  ? Role::Learning
                                                                                                  : Role::Idle);
}

} // namespace Orvanne::Kestrune
