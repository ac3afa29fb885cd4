#include "game/tutorial/lessons/MatchIntroStep.h"

#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"
#include "game/player/PlayerController.h"
#include "game/terms/InputType.h"
#include "game/tutorial/LessonCourt.h"

namespace Orvanne::Kestrune {

namespace {

const TutorialStepType<MatchIntroStep> matchIntroStepType;

} // namespace

TutorialStepId MatchIntroStep::FirstLesson(TutorialType type)
{
    switch (type) {
    case TutorialType::SwipeSlice:
        return TutorialStepId::MatchSlice;
    case TutorialType::SwipeLob:
        return TutorialStepId::MatchLob;
    case TutorialType::SwipeTiming:
        return TutorialStepId::MatchSwipeTiming;
    case TutorialType::BoostForehandPower:
        return TutorialStepId::MatchBoost;
    case TutorialType::BoostDropShot:
        return TutorialStepId::MatchBoostDropShot;
    default:
        return TutorialStepId::MatchSwipeShots;
    }
}

void MatchIntroStep::RegisterListener()
{
    ListenAlways(Judge::MatchStarting, &MatchIntroStep::OnMatchStarting);
}

/// Who takes a boost does so before his own serve, and who has left the game while he learned to serve goes on with
/// that. In all others the coach begins.
void MatchIntroStep::OnMatchStarting(const MatchStartingEventArgs& args)
{
    if (args.Match->IsLesson()) {
        TutorialStepId first = FirstLesson(args.Match->TutorialType);
        bool isOwn = first == TutorialStepId::MatchBoost || first == TutorialStepId::MatchBoostDropShot ||
                     (args.Match->IsFirstTutorialMatch && PlayerIfAny() &&
                      PlayerDataUtility::IsStepDisabled(*PlayerIfAny(), TutorialStepId::MatchSetRecoveryPoints));
        Grid::JDG()->ConstantServeCourtSideForTutorialMatch =
            isOwn ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
    }
}

bool MatchIntroStep::CanOpen() const
{
    return LessonCourt::IsLessonPlayed();
}

Routine MatchIntroStep::Play()
{
    LessonCourt::SetUp();
    TutorialStepId lesson = FirstLesson(Grid::JDG()->CurrentOrPreviousMatch()->TutorialType);
    FollowWith(lesson == TutorialStepId::MatchSwipeShots && IsHoldingToBeTold() ? TutorialStepId::HowToHoldDevice
                                                                                : lesson);
    co_return;
}

/// Once, and not before his first ball: there it would only stand in his way.
bool MatchIntroStep::IsHoldingToBeTold()
{
    return !LessonCourt::IsFirstMatch() && ActiveInputType() == InputType::Touch && PlayerIfAny() &&
           !PlayerDataUtility::IsStepDisabled(*PlayerIfAny(), TutorialStepId::HowToHoldDevice);
}

} // namespace Orvanne::Kestrune
