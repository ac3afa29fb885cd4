/*
 * Sets up the court for the lob lesson and judges the strokes. Prepare sets the coach's behaviour
 * once, while OnNewServe puts both players back in their places before each ball. OnClosed takes
 * back the one setting made on the coach himself.
 */
#include "game/tutorial/lessons/LobShotStep.h"

#include "game/ai/WallAI.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/tutorial/LessonCourt.h"

namespace Orvanne::Kestrune {

namespace {

const TutorialStepType<LobShotStep> lobShotStepType;

} // namespace

std::string LobShotStep::Intro() const
{
    return LessonCourt::Words("tutorial.match.swipelobintro", "tutorial.match.swipelobintro.standalone",
                              "tutorial.match.swipelobintro.gamepad");
}
std::string LobShotStep::HandHint() const
{
    return LessonCourt::Words("tutorial.hint.swipelobshot", "tutorial.hint.doubletap",
                              "tutorial.hint.swipelobshot.gamepad");
}

void LobShotStep::Prepare()
{
    WallAI& wall = LessonCourt::Wall();
    wall.NoServeMode = true;
    wall.TargetShotPointType = WallAI::TargetShotPointsType::CustomPoint;
    wall.CustomShotPoint = {0.0f, 0.0f, -5.0f};
    wall.RecoveryPointType = WallAI::RecoveryPointsType::NetCenter;
    // Belongs to the coach's character and not to the lesson, so it would outlast the lesson if
    // OnClosed didn't reset it.
    LessonCourt::Coach().AnimatedMovementSystem().IsDontUseServeStence = true;
}

void LobShotStep::OnNewServe()
{
    // Done for every serve, since both have moved in the rally before.
    LessonCourt::Place(LessonCourt::Player(), {0.0f, 0.0f, -10.0f});
    LessonCourt::Place(LessonCourt::Coach(), {0.0f, 0.0f, 6.0f});
}

bool LobShotStep::IsGood(const HitBallEventArgs& shot) const
{
    // Only the kind of stroke counts here, not where the ball comes down.
    return shot.ShotType == ShotTypes::Lob;
}

void LobShotStep::OnClosed(bool)
{
    LessonCourt::Coach().AnimatedMovementSystem().IsDontUseServeStence = false;
}

} // namespace Orvanne::Kestrune
