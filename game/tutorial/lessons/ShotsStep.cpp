#include "game/tutorial/lessons/ShotsStep.h"

#include "engine/data/Palette.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"
#include "game/scene/effects/CourtAreaHighlightController.h"
#include "game/tutorial/LessonCourt.h"
#include "game/tutorial/lessons/LessonObjective.h"

namespace Orvanne::Kestrune {

namespace {

const TutorialStepType<ShotsStep> stepType;

constexpr Vector3 AreaSize{3.0f, 0.0f, 4.0f};
/// For a serve from the right and from the left by turns; otherwise they are mirrored.
constexpr Vector3 Targets[] = {{-2.7f, 0.0f, 10.34f}, {2.7f, 0.0f, 10.34f}, {-2.1f, 0.0f, 6.1f}, {2.1f, 0.0f, 3.5f}};

bool IsChallenge() { return Grid::JDG()->CurrentOrPreviousMatch()->TutorialType == TutorialType::TargetPractice; }

} // namespace

std::shared_ptr<LessonObjective> ShotsStep::CreateObjective()
{
    _isCircleExplained = _isLobExplained = IsChallenge();
    return std::make_shared<ShotToTargetAreaObjective>(IsChallenge() ? 5 : 4, CourtAreas::Current()->ModifiableArea);
}

std::optional<TutorialStepId> ShotsStep::NextLesson() const
{
    return IsChallenge() ? std::nullopt : std::optional(TutorialStepId::MatchSwipeTimingIntro);
}

Vector3 ShotsStep::Target() const
{
    Vector3 target = Targets[(Objective() ? Objective()->Value() : 0) % std::size(Targets)];
    return _isMirrored ? Vector3{-target.x, 0.0f, target.z} : target;
}

void ShotsStep::OnNewServe()
{
    bool isForRight = (Objective() ? Objective()->Value() : 0) % 2 == 0;
    _isMirrored = Grid::JDG()->IsServeFromRight() != isForRight;
}

void ShotsStep::OnHitBall(HitBallEventArgs& args)
{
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
    BaseSwipeShotTutorialStep::OnObjectiveUpdated(args);
    if (args.IsValueUpdate) {
        std::string value = std::to_string(args.Objective.Value());
        AnalyticsHelper::TutorialStep("SwipeShots" + value);
        ProductAnalyticsEvents::Tutorial("shots_" + value);
        // The ball flies, and the circle can be seen.
        if (args.Objective.Value() == 3 && !std::exchange(_isCircleExplained, true)) {
            Explain("tutorial.step18.main");
        }
    }
    if (args.IsValueUpdate || args.IsObjectiveTryFailed) {
        LessonCourt::Light().SetCustomColor(Palette::Get(args.IsValueUpdate ? "good-night" : "bad-night"));
    }
}

void ShotsStep::OnClosed(bool) { LessonCourt::Light().StopHighlightning(); }

} // namespace Orvanne::Kestrune
