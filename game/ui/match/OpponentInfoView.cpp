/*
 * Shows developers a text about the opponent's boosts and the hidden help for the player. The
 * switch outlives the view and is read when the view is enabled, so a change shows once the match
 * screen is opened again. From then on serves, points, hit points and the controller's own event
 * write the text anew.
 */
#include "game/ui/match/OpponentInfoView.h"

#include "engine/runtime/ProcessState.h"
#include "engine/ui/text/Label.h"
#include "game/ai/OpponentBoosts.h"
#include "game/core/Grid.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/GameplayDifficultyTunningController.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<OpponentInfoView> opponentInfoViewType;

} // namespace

bool& OpponentInfoView::IsShown()
{
    static ProcessState<bool> isShown;
    return *isShown;
}

void OpponentInfoView::Enabled()
{
    // Cleared first, so a view that is switched off, or has no judge, stays empty.
    Object().Get<Label>()->SetText("");
    if (IsShown() && Grid::JDG()) {
        Listen(Judge::NewServeStarted, &OpponentInfoView::Refresh);
        Listen(Judge::GoalScored, &OpponentInfoView::Refresh);
        Listen(CharacterGameBehaviour::SetHitPoint_E, &OpponentInfoView::Refresh);
        Listen(Grid::JDG()->GameplayDifficultytunningController().DevEvent_e, &OpponentInfoView::Refresh);
        Refresh();
    }
}

void OpponentInfoView::Refresh()
{
    const Character* opponent = Grid::JDG()->TopPlayer();
    // Without an opponent or his boosts the text is the controller's log alone.
    const auto* boosts = opponent ? opponent->Object().Get<OpponentBoosts>() : nullptr;
    Object().Get<Label>()->SetText((boosts ? boosts->LastInfo() : "") +
                                   Grid::JDG()->GameplayDifficultytunningController().GetLog());
}

} // namespace Orvanne::Kestrune
