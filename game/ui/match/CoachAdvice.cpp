/*
 * Passes on the coach's advice: AdviceShown_E puts a text into the bottom hint line, and in a
 * replay two kinds of advice also set an arrow mark beside the middle of the bottom side. The mark
 * is made once in Created and then only shown and hidden. When the game resumes within a replay,
 * both text and mark go.
 */
#include "game/ui/match/CoachAdvice.h"

#include "engine/runtime/SceneType.h"
#include "game/localization/GamepadGraphics.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/replay/MatchHighlightController.h"
#include "game/session/SessionController.h"
#include "game/ui/match/CourtMark.h"
#include "game/ui/match/MatchIndicatorsColorPalette.h"
#include "game/ui/match/ScoreTextUIController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CoachAdvice> coachAdviceType;

/// In the words of who played then, with a gamepad or without.
Markup TextOf(const std::string& key)
{
    return key.ends_with(".gamepad") ? GamepadGraphics::TextWithButtons(key) : Markup(LocalizationManager::Text(key));
}

} // namespace

void CoachAdvice::Created()
{
    _place = &CourtMark::Create(Object(), "Where to stand");
}

void CoachAdvice::Enabled()
{
    Listen(MatchHighlightController::AdviceShown_E, &CoachAdvice::OnAdvice);
    Listen(SessionController::GamePaused, &CoachAdvice::OnGamePaused);
}

void CoachAdvice::OnAdvice(const MatchReviewAction& advice, const std::string& textKey)
{
    ScoreTextUIController* line = ScoreTextUIController::Instance();
    // Leaving here also skips the court mark: without its text it would explain nothing.
    if (!line || textKey.empty()) {
        return;
    }
    line->ShowBottomHint(TextOf(textKey), {.IsCoachSpeaking = true});

    const Judge& judge = *Grid::JDG();
    bool isDiagonal = advice.MatchAdvice == MatchReviewAdviceType::DiagonalOffCenterRecovery;
    if (judge.IsReplaying() && (isDiagonal || advice.MatchAdvice == MatchReviewAdviceType::SidelineOffCenterRecovery)) {
        // Where the shot came from, after one across the court; on the other side after one down the line.
        bool isRight = (judge.BottomPlayer()->RootTransform().Position().x > 0.0f) == isDiagonal;
        // The mark goes one unit along x. With the player at x = 3, a diagonal shot gives true ==
        // true, so +1; a sideline shot gives true == false, so -1. From x = -3 both signs swap.
        Vector3 place =
            CourtAreas::Current()->BottomSideCenterPoint.Position() + Vector3{isRight ? 1.0f : -1.0f, 0.0f, 0.0f};
        Color tint = MatchIndicatorsColorPalette::Instance().PerfectTimingColor;
        _place->Show(place, {.Shape = CourtMark::Shape::Arrows, .Tint = tint, .Size = 1.6f});
    }
}

void CoachAdvice::OnGamePaused(bool isPaused)
{
    // Only resuming in a replay clears the advice. A pause leaves it readable, and outside a
    // replay the hint is not touched.
    if (isPaused || !Grid::JDG() || !Grid::JDG()->IsReplaying()) {
        return;
    }
    _place->Hide();
    if (ScoreTextUIController* line = ScoreTextUIController::Instance()) {
        line->HideBottomHint();
    }
}

} // namespace Orvanne::Kestrune
