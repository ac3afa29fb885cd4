/*
 * Has the player hit a marked box that moves as Done() grows. At a new serve the side of the court
 * decides whether the targets are mirrored; when the top side hits, the box is laid around
 * Target() and lit, and the player's next shot is judged against that box. How far a shot went
 * beyond or short of the target is kept for the hints. In solo practice the wall's shot point
 * changes along with the target.
 */
#include "game/tutorial/lessons/ShotsStep.h"

#include "engine/data/Palette.h"
#include "game/ai/WallAI.h"
#include "game/core/Grid.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/rules/Judge.h"
#include "game/scene/effects/CourtAreaHighlightController.h"
#include "game/tutorial/LessonCourt.h"

namespace Orvanne::Kestrune {

namespace {

const TutorialStepType<ShotsStep> shotsStepType;

constexpr Vector3 AreaSize{3.0f, 0.0f, 4.0f};
/// For a serve from the right and from the left by turns; otherwise they are mirrored.
constexpr Vector3 ShotTargets[] = {
    {-2.7f, 0.0f, 10.34f}, {2.7f, 0.0f, 10.34f}, {-2.1f, 0.0f, 6.1f}, {2.1f, 0.0f, 3.5f}};

} // namespace

void ShotsStep::Prepare()
{
    // Alone, both flags start as true, so neither explanation comes; otherwise each can come once.
    _isCircleExplained = _isLobExplained = LessonCourt::IsAlone();
    if (LessonCourt::IsAlone()) {
        LessonCourt::Wall().TargetShotPointType = WallAI::TargetShotPointsType::CustomPoint;
    }
}

void ShotsStep::OnNewServe()
{
    // With Done() at 0, a serve from the right keeps the table as it is and one from the left
    // mirrors it. With Done() at 1 it is the other way round.
    _isMirrored = Grid::JDG()->IsServeFromRight() != (Done() % 2 == 0);
    AimCoach();
}

void ShotsStep::AimCoach() const
{
    // Right after OnNewServe this equals the serving side, as the parity cancels out. Later
    // _isMirrored stays and Done() moves on, so the side changes with each step: 1.5, then -1.5.
    bool isRight = _isMirrored != (Done() % 2 == 0);
    LessonCourt::Wall().CustomShotPoint = {isRight ? 1.5f : -1.5f, 0.0f, -6.0f};
}

Vector3 ShotsStep::Target() const
{
    // The remainder keeps the index inside the table: a Done() of 4 takes the first target again.
    Vector3 target = ShotTargets[static_cast<size_t>(Done()) % std::size(ShotTargets)];
    return _isMirrored ? Vector3{-target.x, 0.0f, target.z} : target;
}

/// A tap has no timing.
std::optional<TutorialStepId> ShotsStep::NextLesson() const
{
    return LessonCourt::IsByTaps() ? TutorialStepId::MatchLob : TutorialStepId::MatchSwipeTiming;
}

/// The length of a swipe is harder to guess than its direction.
const char* ShotsStep::SwipeHint(const char* whenFarEnough) const
{
    // Half the depth is 2. For a target at z 10.34, a ball sent to 13 is 2.66 too far and gets the
    // long hint, one sent to 8 is 2.34 short; one sent to 11 gets the hint passed in.
    return _tooFar > AreaSize.z / 2.0f    ? "tutorial.hint.swipeshot.miss.long"
           : _tooFar < -AreaSize.z / 2.0f ? "tutorial.hint.swipeshot.miss.short"
                                          : whenFarEnough;
}

/// What went wrong still stands there when the next ball waits.
std::string ShotsStep::HandHint() const
{
    return LessonCourt::Words(SwipeHint("tutorial.hint.swipeshot.miss.noalert"), "tutorial.hint.shot.miss.noalert",
                              "tutorial.match.setshotpoints.1.gamepad");
}

std::string ShotsStep::MissHint() const
{
    return LessonCourt::Words(SwipeHint("tutorial.hint.swipeshot.miss"), "tutorial.hint.shot.miss",
                              "tutorial.hint.shot.gamepad.miss");
}

bool ShotsStep::IsGood(const HitBallEventArgs& shot) const
{
    return CourtAreas::Current()->ModifiableArea.IsContainsInAreaBox(shot.TargetPos, 0.0f);
}

void ShotsStep::OnHitBall(HitBallEventArgs& args)
{
    if (IsBottom(args.ShotFromSide)) {
        // Taken before the base class handles the shot, because Target() depends on Done().
        _tooFar = args.TargetPos.z - Target().z;
    }
    BaseSwipeShotTutorialStep::OnHitBall(args);
    if (IsTop(args.ShotFromSide)) {
        Area& area = CourtAreas::Current()->ModifiableArea;
        area.ModifyArea(Target(), Area::AreaBoxPointType::Center, AreaSize);
        LessonCourt::Light().HiglightBoxArea(area);
    } else if (args.ShotType == ShotTypes::Lob && !std::exchange(_isLobExplained, true)) {
        Explain("tutorial.trigger.step.4.byuser");
    }
}

void ShotsStep::OnObjectiveUpdated(const ObjectiveEventArgs& args)
{
    if (args.IsValueUpdate && LessonCourt::IsAlone()) {
        // The new point must be set before the wall chooses its return point again.
        AimCoach();
        LessonCourt::Wall().SelectAndSetBallReturnPoint(); // he has chosen already
    }
    BaseSwipeShotTutorialStep::OnObjectiveUpdated(args);
    // The ball flies, and the circle can be seen.
    if (args.IsValueUpdate && Done() == 3 && !std::exchange(_isCircleExplained, true)) {
        Explain("tutorial.step18.main");
    }
    if (args.IsValueUpdate || args.IsObjectiveTryFailed) {
        LessonCourt::Light().SetCustomColor(Palette::Get(args.IsValueUpdate ? "good-night" : "bad-night"));
    }
}

void ShotsStep::OnClosed(bool)
{
    LessonCourt::Light().StopHighlightning();
}

} // namespace Orvanne::Kestrune
