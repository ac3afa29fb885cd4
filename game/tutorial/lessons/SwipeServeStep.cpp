/*
 * Turns the guided serve into a counted exercise. Prepare resets the count of serves and adds a
 * listener to those of ServingLesson; after that, tosses, hits and results each go through the
 * parent's handler as well as the additions here. While _serves is 0 the toss waits at its best
 * moment, and the first toss and strike are reported. OnClosed gives the judge's settings back.
 */
#include "game/tutorial/lessons/SwipeServeStep.h"

#include "engine/data/Palette.h"
#include "game/core/Grid.h"
#include "game/match/ball/Area.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/rules/Judge.h"
#include "game/scene/effects/CourtAreaHighlightController.h"
#include "game/tutorial/LessonCourt.h"

namespace Orvanne::Kestrune {

namespace {

const TutorialStepType<SwipeServeStep> swipeServeStepType;

} // namespace

std::string SwipeServeStep::Intro() const
{
    return LessonCourt::Words("tutorial.match.serve", "tutorial.match.servetapintro",
                              "tutorial.match.serveintro.gamepad");
}
/// Who plays the lessons again knows that there is a match to seven.
std::optional<TutorialStepId> SwipeServeStep::NextLesson() const
{
    return LessonCourt::IsFirstMatch() ? std::optional(TutorialStepId::MatchServeOutro) : std::nullopt;
}

void SwipeServeStep::Prepare()
{
    ServingLesson::Prepare();
    Listen(Judge::ServeEnd_E, &SwipeServeStep::OnServeEnd);
    _serves = 0;
    _isMissExplained = false;
}

void SwipeServeStep::OnServeEnd()
{
    // The side follows Done(): right at 0, left at 1, right at 2.
    Grid::JDG()->ServeSideRule = Done() % 2 == 0 ? ServeSideRules::RightSide : ServeSideRules::LeftSide;
}

void SwipeServeStep::OnTossed()
{
    ServingLesson::OnTossed();
    // The count grows with the strike, not with the toss, so a second toss before the first strike
    // is reported too.
    if (_serves == 0) {
        Report("ServeToss", "serve_toss");
    }
}

bool SwipeServeStep::IsGood(const HitBallEventArgs& hit) const
{
    const Ball* ball = Grid::BM()->CurrentBall();
    // The ball is checked besides the target, since a serve aimed into the box may still meet the
    // net.
    return hit.IsServeHit && Grid::JDG()->TopServeTargetArea().IsContainsInAreaBox(hit.TargetPos, 0.0f) && ball &&
           !ball->IsBallFlyingOutOrHittingNet();
}

void SwipeServeStep::OnHitBall(HitBallEventArgs& args)
{
    // The side is tested first, so hits from the top don't count. The count is raised before the
    // parent handles the hit, and from then on IsTossWaiting is false.
    if (IsBottom(args.ShotFromSide) && _serves++ == 0) {
        Report("ServeTap", {});
    }
    ServingLesson::OnHitBall(args);
}

void SwipeServeStep::OnObjectiveUpdated(const ObjectiveEventArgs& args)
{
    ServingLesson::OnObjectiveUpdated(args);
    if (args.IsValueUpdate || args.IsObjectiveTryFailed) {
        LessonCourt::Light().StopHighlightningWithdDelay(1.0f,
                                                         Palette::Get(args.IsValueUpdate ? "good-night" : "bad-night"));
    }
    if (args.IsObjectiveTryFailed && !std::exchange(_isMissExplained, true)) {
        Explain("tutorial.match.serve.miss");
    }
}

void SwipeServeStep::OnClosed(bool)
{
    // Prepare and OnServeEnd have changed these two for the lesson; left as they are, they would
    // go on steering who serves and from where.
    Grid::JDG()->ConstantServeCourtSideForTutorialMatch = PlayerCourtSides::TopPlayer;
    Grid::JDG()->ServeSideRule = ServeSideRules::NormalGame;
    LessonCourt::Light().StopHighlightning();
}

} // namespace Orvanne::Kestrune
