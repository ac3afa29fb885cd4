/*
 * Says in a word what has just happened in the match, using two labels. `_word` is tied to a place
 * on the court and goes through Say and Saying, while LateFrame moves it and sets its alpha from
 * `_isWordShown`. `_point` tells who scored and fades by its own routines, started by SayPoint.
 * Each label has one routine at a time: the old one is stopped before a new one starts. A hit, a
 * serve toss or the end of the match clears both.
 */
#include "game/ui/match/SituationHintView.h"

#include "engine/graphics/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchOffers.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/ServeStatisticsData.h"
#include "game/replay/AnimationReplayController.h"
#include "game/replay/CameraAnimationController.h"
#include "game/ui/match/MatchIndicatorsColorPalette.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SituationHintView> situationHintViewType;

// Left of the net for what the opponent did, right of it for the player's own.
constexpr Vector3 TopPlayerSidePosition{-3.5f, 1.0f, 0.5f};
constexpr Vector3 BottomPlayerSidePosition{3.5f, 0.0f, -0.5f};

constexpr float NewServeAnimationTime = 1.0f;
constexpr float ScoreTypeAnimationTime = 0.85f;
// During a close-up the word stays a second longer.
constexpr float ScoreTypeAnimationTimeDuringCloseUp = 1.85f;
constexpr float ScoreAnimationTime = 5.0f;

using Situation = SituationHintView::Situation;

// The names do not match one to one: Good takes the colour of perfect timing, while Neutral takes
// that of good timing.
Color ColorOf(Situation situation)
{
    const MatchIndicatorsColorPalette& palette = MatchIndicatorsColorPalette::Instance();
    switch (situation) {
    case Situation::Good:
        return palette.PerfectTimingColor;
    case Situation::Bad:
        return palette.EarlyTimingColor;
    case Situation::Neutral:
        break;
    }
    return palette.GoodTimingColor;
}

bool IsCloseUp()
{
    const CameraAnimationController* shots = CameraAnimationController::Current();
    return shots && shots->IsCameraCloseUpInProgress();
}

/// The player has only missed it: nothing to praise.
bool CouldHaveBeenReached(const Ball& ball)
{
    return ball.AdjustmentParameters() && ball.AdjustmentParameters()->IsAutoAdjustmentSuccessful();
}

} // namespace

void SituationHintView::Describe(Fields& fields)
{
    fields("Word", &SituationHintView::_word)("Point", &SituationHintView::_point);
    fields.FindByName();
}

void SituationHintView::Enabled()
{
    Listen(Judge::GoalScored, &SituationHintView::OnGoal);
    Listen(Judge::NewServeStarted, &SituationHintView::OnNewServe);
    Listen(Judge::ShowWinnerSideMessage_E, &SituationHintView::OnWinnerSide);
    Listen(Judge::ShowOutOpponentMessage_E, &SituationHintView::OnOpponentsFault);
    Listen(AnimationReplayController::AnimationReplayScoreUpdated, &SituationHintView::OnReplayScore);
    Listen(Judge::MatchEnded, &SituationHintView::HideAll);
    Listen(CharacterGameBehaviour::HitBall_E, &SituationHintView::HideAll);
    Listen(CharacterGameBehaviour::ServeToss_E, &SituationHintView::HideAll);
    HideAll();
}

// A stopped routine does not reach the line that clears its flag, so the flags are cleared here.
// Otherwise LateFrame would bring the word back in the next frame.
void SituationHintView::HideAll()
{
    _saying.Stop();
    _sayingPoint.Stop();
    _isWordShown = _isPointShown = false;
    _word->Element().Look.alpha = _point->Element().Look.alpha = 0.0f;
}

// What has happened.

void SituationHintView::OnNewServe(const NewServeEventArgs& args)
{
    // The old word goes before the setting is checked, so it does not linger when serve messages
    // are off.
    _isWordShown = false;
    _saying.Stop();
    if (!Grid::JDG()->Offers().IsServeMessageEnabled) {
        return;
    }
    bool wasPointShown = std::exchange(_isPointShown, false);
    if (wasPointShown) {
        _sayingPoint.Stop();
        // The point starts to fade after 0.75 seconds and takes 0.5, so it is gone at 1.25; the
        // serve word waits 1.5 and does not run into it.
        _sayingPoint = StartRoutine(FadingPoint(0.75f));
    }
    Say({.text = LocalizationManager::Text(IsTop(args.ServeSide) ? "match.serve.top" : "match.serve.bottom"),
         .situation = Situation::Neutral,
         .side = args.ServeSide,
         .seconds = NewServeAnimationTime,
         .pause = wasPointShown ? 1.5f : 0.0f});
}

void SituationHintView::OnGoal(const GoalEventArgs& args)
{
    const Judge& judge = *Grid::JDG();
    if (IsLesson(args.MatchInfo->Type)) {
        return;
    }
    const Ball* ball = Grid::BM()->CurrentBall();
    // Only a close-up ties the word to the bounce; otherwise it has no place and Saying puts it on
    // the side of the player it is about.
    std::optional<Vector3> place = IsCloseUp() ? Bounce() : std::nullopt;
    float seconds = place ? ScoreTypeAnimationTimeDuringCloseUp : ScoreTypeAnimationTime;
    bool isNet = judge.MatchStatistics()->LastGoalReason == GoalReasonTypes::NetShot;
    std::string error = LocalizationManager::Text(isNet ? "match.hint.net" : "match.hint.out");

    // A goal of nobody is a fault with the serve still to be repeated. The opponent's fault is
    // named as an error and is good news; the player's own is announced as his second serve.
    if (args.GoalOfPlayer == PlayerCourtSides::None) {
        if (IsTop(judge.ServeSide())) {
            Say({error, Situation::Good, PlayerCourtSides::TopPlayer, seconds, 0.0f, place});
        } else {
            Say({LocalizationManager::Text("match.secondserve"), Situation::Bad, PlayerCourtSides::BottomPlayer, 1.0f});
        }
        return;
    }
    Situation situation = IsBottom(args.GoalOfPlayer) ? Situation::Good : Situation::Bad;
    bool hasNotBounced = ball && ball->BallBounceCount() == 0;
    // A winner counts as one only after a bounce; with no bounce yet it goes on to the branch for
    // errors. Without serve statistics a winner gets no word at all.
    if (IsWinner(args.GoalReason) && !hasNotBounced) {
        if (!args.ServeStatistics || (IsTop(args.GoalOfPlayer) && ball && CouldHaveBeenReached(*ball))) {
            return;
        }
        // An ace takes the long time and the place of the bounce even outside a close-up.
        if (args.ServeStatistics->IsAce) {
            Say({LocalizationManager::Text("match.hint.ace"), situation, args.GoalOfPlayer,
                 ScoreTypeAnimationTimeDuringCloseUp, 0.0f, Bounce()});
        } else {
            Say({LocalizationManager::Text("match.hint.winner"), situation, args.GoalOfPlayer, seconds, 0.0f, place});
        }
    } else if (args.GoalReason != GoalReasonTypes::None && args.GoalReason != GoalReasonTypes::MissingShootPoint) {
        // A net error stays at the side position, even in a close-up.
        Say({error, situation, args.GoalOfPlayer, seconds, 0.0f, isNet ? std::nullopt : place});
    }
}

void SituationHintView::OnReplayScore(const AnimationReplayScoreEventArgs& args)
{
    if (args.GoalReason == GoalReasonTypes::Common) {
        return;
    }
    bool isNet = args.GoalReason == GoalReasonTypes::NetShot;
    // In a replay the word stands where the ball is now, not at its first bounce as after a live
    // goal.
    const Ball* ball = isNet || !IsCloseUp() ? nullptr : Grid::BM()->CurrentBall();
    Say({.text = LocalizationManager::Text(isNet ? "match.hint.net" : "match.hint.out"),
         .situation = IsBottom(args.GoalOfPlayer) ? Situation::Good : Situation::Bad,
         .side = args.GoalOfPlayer,
         .seconds = ScoreTypeAnimationTimeDuringCloseUp,
         .place = ball ? std::optional(ball->Position()) : std::nullopt});
}

// Empty without a ball, and the word then falls back to its side position.
std::optional<Vector3> SituationHintView::Bounce()
{
    const Ball* ball = Grid::BM()->CurrentBall();
    return ball ? std::optional(ball->FistBouncePosition()) : std::nullopt;
}

void SituationHintView::OnWinnerSide()
{
    const Judge& judge = *Grid::JDG();
    bool isOwn = IsBottom(judge.MatchStatistics()->LastGoalSide);
    const MatchInfo& match = *judge.CurrentOrPreviousMatch();
    std::string name = isOwn ? (match.PlayerData ? match.PlayerData->Name : "") : match.OpponentName();
    std::string text = LocalizationManager::Text("match.scorepoint");
    constexpr std::string_view firmSpace = "\u00a0";
    if (text.ends_with(firmSpace)) {
        text.replace(text.size() - firmSpace.size(), firmSpace.size(), " "); // a long name has a line of its own
    }
    SayPoint(text + (name.empty() ? LocalizationManager::Text("general.you") : name),
             isOwn ? Situation::Good : Situation::Bad);
}

// The same text as for the player's own second serve, but in the point's label and in the good
// colour.
void SituationHintView::OnOpponentsFault()
{
    SayPoint(LocalizationManager::Text("match.secondserve"), Situation::Good);
}

// Saying it.

void SituationHintView::Say(Word word)
{
    _saying.Stop();
    _saying = StartRoutine(Saying(std::move(word)));
}

// The word is taken by value because the routine goes on after Say has returned; a reference would
// not outlive the first wait.
Routine SituationHintView::Saying(Word word)
{
    if (word.pause > 0.0f) {
        co_await RealSeconds(word.pause);
    }
    // Both labels are not to be read at once, so the point is blanked when the word appears, after
    // the pause and not before it.
    _point->Element().Look.alpha = 0.0f;
    bool isTop = IsTop(word.side);
    _isAtBounce = word.place.has_value();
    // The pivot is the part of the word that lies on its place, as a share of its size. With {1,
    // 1} a word of 200 by 40 is shifted back by all of that, with {0, 0} not at all.
    _pivot = _isAtBounce ? Vector2{0.0f, 0.5f} : isTop ? Vector2{0.0f, 0.0f} : Vector2{1.0f, 1.0f};
    _place = word.place.value_or(isTop ? TopPlayerSidePosition : BottomPlayerSidePosition);
    _word->SetText(word.text);
    _word->SetColor(ColorOf(word.situation));
    // Set once text, colour and place are ready, because LateFrame shows the word as soon as it
    // sees the flag. The word then shrinks from 1.35 to its normal size.
    _isWordShown = true;
    Box& box = _word->Element();
    co_await Tween(0.12f, Ease::OutCubic, [&box](float t) { box.Look.scale = 1.35f - 0.35f * t; });
    co_await RealSeconds(word.seconds);
    _isWordShown = false;
}

void SituationHintView::SayPoint(const std::string& text, Situation situation)
{
    _point->SetText(text);
    _point->SetColor(ColorOf(situation));
    _isPointShown = true;
    _sayingPoint.Stop();
    _sayingPoint = StartRoutine(SayingPoint());
}

Routine SituationHintView::SayingPoint()
{
    Box& box = _point->Element();
    co_await Tween(0.5f, Ease::OutCubic, [&box](float t) { box.Look.alpha = box.Look.scale = t; });
    co_await RealSeconds(ScoreAnimationTime);
    // Cleared before fading, so a new serve in that half second neither restarts the fade nor
    // delays its own word.
    _isPointShown = false;
    co_await FadingPoint(0.0f);
}

Routine SituationHintView::FadingPoint(float pause)
{
    if (pause > 0.0f) {
        co_await RealSeconds(pause);
    }
    Box& box = _point->Element();
    // The starting alpha is read after the pause, so a point cut short while appearing does not
    // jump: from 0.6 it is at 0.3 halfway.
    auto fade = [&box, from = box.Look.alpha](float t) { box.Look.alpha = from * (1.0f - t); };
    co_await Tween(0.5f, Ease::Linear, fade);
}

/// The word follows its place on the court; where that lies behind the camera, it hides.
void SituationHintView::LateFrame()
{
    Box& box = _word->Element();
    const Camera* camera = Camera::Main();
    if (!_isWordShown || !camera) {
        box.Look.alpha = 0.0f;
        return;
    }
    Vector3 pixels = camera->WorldToScreenPoint(_place);
    Vector2 at = Canvas::ToPoints({pixels.x, pixels.y});
    Vector2 size = box.Size();
    // The largest shift that keeps the whole word inside its parent.
    Vector2 room = box.Parent()->Size() - size;
    constexpr float edge = 12.0f;
    if (_isAtBounce) {
        // Beside the print, however close the camera comes: on its right, or where there is room.
        constexpr float print = 0.1f;
        constexpr float gap = 16.0f;
        Vector3 side = camera->WorldToScreenPoint(_place + camera->Transform().Right() * print);
        float aside = Canvas::ToPoints({side.x - pixels.x, 0.0f}).x + gap;
        // Say the room is 800 and `aside` 26. At 750 the word goes to 776, within the limit of
        // 788; at 770 it would reach 796, so it goes to 544 and, being 200 wide, ends 26 left of
        // the print.
        at.x += at.x + aside > room.x - edge ? -aside - size.x : aside;
    }
    // For a word nearly as wide as its parent the upper limit would drop below the lower one;
    // `std::max` keeps it at the edge, so Clamp gets a valid range.
    box.Look.shift = {Clamp(at.x - _pivot.x * size.x, edge, std::max(room.x - edge, edge)),
                      Clamp(at.y - _pivot.y * size.y, edge, std::max(room.y - edge, edge))};
    // A place behind the camera still projects to some pixel, so only the depth tells that it is
    // not in view.
    box.Look.alpha = pixels.z > 0.0f ? 1.0f : 0.0f;
}

} // namespace Orvanne::Kestrune
