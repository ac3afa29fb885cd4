/*
 * Sets up the slice exercise: the wall plays to one fixed point without serving, and both
 * characters are put back in their places at each new serve.
 */
#include "game/tutorial/lessons/SliceShotStep.h"

#include "game/ai/WallAI.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/characters/ShotPoint.h"
#include "game/tutorial/LessonCourt.h"

namespace Orvanne::Kestrune {

namespace {

const TutorialStepType<SliceShotStep> sliceShotStepType;

} // namespace

void SliceShotStep::Prepare()
{
    WallAI& wall = LessonCourt::Wall();
    wall.NoServeMode = true;
    wall.TargetShotPointType = WallAI::TargetShotPointsType::CustomPoint;
    wall.CustomShotPoint = {1.0f, 0.0f, -5.0f};
}

void SliceShotStep::OnNewServe()
{
    LessonCourt::Place(LessonCourt::Player(), {0.0f, 0.0f, -5.0f});
    LessonCourt::Place(LessonCourt::Coach(), CourtAreas::Current()->TopSideStartPointLeft.Position());
}

/// As he has meant it.
bool SliceShotStep::IsGood(const HitBallEventArgs& shot) const
{
    // Both the shot as played and the shot point behind it must be a slice. Without a shot point
    // the try is not good.
    return shot.ShotType == ShotTypes::Slice && shot.ShotPoint && shot.ShotPoint->ShotType == ShotTypes::Slice;
}

} // namespace Orvanne::Kestrune
