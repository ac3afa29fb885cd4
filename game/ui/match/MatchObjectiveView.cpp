/*
 * Shows the current task of a match with its progress, and hides it when a match starts, restarts
 * or ends. Added and updated objectives both go through Show, which rewrites the whole panel from
 * the objective, so nothing is carried over from the one before. A blink runs beside that as a
 * routine and touches only the panel's outline.
 */
#include "game/ui/match/MatchObjectiveView.h"

#include "engine/data/Format.h"
#include "engine/data/Palette.h"
#include "engine/ui/Shape.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchObjective.h"
#include "game/match/rules/MatchObjectives.h"
#include "game/match/rules/MatchOffers.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MatchObjectiveView> matchObjectiveViewType;

} // namespace

void MatchObjectiveView::Describe(Fields& fields)
{
    using Me = MatchObjectiveView;
    fields("Panel", &Me::_panel)("Objective", &Me::_objective)("Progress", &Me::_progress);
    fields("Completed", &Me::_completed)("Failed", &Me::_failed);
    fields.FindByName();
}

void MatchObjectiveView::Created()
{
    // The top as the scene sets it. It has to be read before the first Show, which may overwrite
    // it.
    _underScore = Object().Get<Box>()->Place().top;
}

void MatchObjectiveView::Enabled()
{
    Listen(MatchObjectives::ObjectiveAdded, &MatchObjectiveView::Show);
    Listen(MatchObjectives::ObjectiveUpdated, &MatchObjectiveView::Show);
    Listen(Judge::NewServeStarted, &MatchObjectiveView::OnNewServe);
    Listen(Judge::MatchStarted, &MatchObjectiveView::Hide);
    Listen(Judge::MatchRestarted, &MatchObjectiveView::Hide);
    Listen(Judge::MatchEnded, &MatchObjectiveView::Hide);
    Listen(MatchObjective::ScoreboardBlink_E, &MatchObjectiveView::OnBlink);
    Hide();
    // A lesson may have been quicker than the screen.
    const Judge* judge = Grid::JDG();
    if (judge && !judge->Objectives().ActiveObjectives().empty()) {
        Show({*judge->Objectives().ActiveObjectives().front().Objective});
    }
}

void MatchObjectiveView::OnBlink(bool isGood)
{
    if (_panel->Object().IsActive()) {
        // Two blinks at once would both write LineWidth, so the newer one ends the older.
        _blinking.Stop();
        _blinking = StartRoutine(Blink(isGood ? "good-night" : "bad-night"));
    }
}

Routine MatchObjectiveView::Blink(std::string color)
{
    constexpr float width = 4.0f;
    _panel->Line = Palette::Get(color);
    // Two swings that die away: the width is 4 at t = 0, 0 at 0.25, 2 at 0.5 and 0 at the end, so
    // no outline remains.
    auto glow = [this](float t) { _panel->LineWidth = width * (1.0f - t) * std::fabs(std::cos(2.0f * Pi * t)); };
    co_await Tween(1.0f, Ease::Linear, glow);
}

/// The next lesson has another task.
void MatchObjectiveView::OnNewServe()
{
    // A failed or unfinished objective stays in sight over the new serve.
    if (_completed->IsActive()) {
        Hide();
    }
}

void MatchObjectiveView::Hide()
{
    _panel->Object().SetActive(false);
}

void MatchObjectiveView::Show(const ObjectiveEventArgs& args)
{
    const MatchObjective& objective = args.Objective;
    bool isCompleted = objective.State() == ObjectiveState::Completed;
    _panel->Object().SetActive(true);
    // In the place of the score, while there is none.
    BoxPlace place = Object().Get<Box>()->Place();
    // Without a score the panel moves up until its gap to the top equals its gap to the left.
    place.top = Grid::JDG()->Offers().IsScoreEnabled() ? _underScore : place.left;
    Object().Get<Box>()->SetPlace(place);
    _objective->SetText(objective.Description());
    _progress->SetText(Format("{0}/{1}", objective.Value(), objective.TargetValue()));
    _progress->Object().SetActive(!isCompleted);
    _completed->SetActive(isCompleted);
    _failed->SetActive(objective.State() == ObjectiveState::Failed);
}

} // namespace Orvanne::Kestrune
