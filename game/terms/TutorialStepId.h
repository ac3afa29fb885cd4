/*
 * Gives each tutorial step a fixed number and states the range in which those numbers lie. Groups
 * start at explicit numbers with gaps between them, and the members after a start count on from
 * it. A step added at the end of a group can use the gap, while one put in the middle would shift
 * its followers and change what stored profiles mean.
 */
#pragma once

#include "engine/data/EnumNames.h"

namespace Orvanne::Kestrune {

/// The steps of the tutorial. Numbers are stored in profiles; up to `TrainingOpponentServe` run the first steps of a new
/// player.
enum class TutorialStepId
{
    Intro,
    // 1 is not used; from here the row runs without a break to `TrainingOpponentServe`, 28.
    ShowGameControls = 2,
    CustomizationIntro,
    CustomizationSelectPlayer,
    CustomizationSelectAppearance,
    CustomizationChooseSkin,
    CustomizationSelectStyle,
    CustomizationChooseStyle,
    CustomizationClosePlayerWindow,
    CustomizationConfirm,
    CustomizationOpenMenu,
    CustomizationSelectClub,
    CustomizationChooseClubIntro,
    CustomizationChooseClub,
    TrainingSelectCoach,
    TrainingClickStart,
    TrainingStartMiniGame,
    TrainingServe,
    TrainingServeIdealPosition,
    TrainingFirstRecoveryPoint,
    TrainingAutoMotion,
    TrainingCamera,
    TrainingFirstShotPoint,
    TrainingCircleInfo,
    TrainingAfterShotCircle,
    TrainingSecondShotPoint,
    TrainingExplainTieBreaker,
    TrainingOpponentServe,
    AgentLearnsInfo = 30,
    SkillPointsSelectPlayer,
    SkillPointsClickPlus,
    SkillsApply,
    SkillPointsClickBack,
    LeagueBoardInfo,
    // 36, the end of this group but not the highest number: later groups go up to 291, so it is no
    // upper bound for the enum.
    LastStep,
    AdaptiveAttackAtTheNet = 100,
    AdaptiveMissedShotPoint,
    AdaptiveMissedRecoveryPoint,
    AdaptiveTryLob,
    AdaptivePlayTutorial = 110,
    AdaptiveGraphicsSettings = 114,
    AdaptiveLobByUser,
    AdaptiveSkillPoints,
    AdaptiveBuyRackets,
    AdaptiveEquipmnent,
    AdaptiveWronginput,
    AdaptiveLinkFacebook,
    AdaptivePurchaseShoes = 150,
    AdaptivePlayLeagueMatch = 160,
    AdaptivePlayLeagueStart,
    AdaptivePlayChallengeCoach = 170,
    AdaptivePlayChallengeChallenges,
    AdaptivePlayChallengeStart,
    AdaptiveExplainStamina = 180,
    AdaptiveJoinClanClub = 185,
    AdaptiveJoinClanClan,
    AdaptiveJoinClanJoin,
    AdaptiveJoinClanFind,
    WatchAdsForFreeCoins = 190,
    MatchIntro = 200,
    MatchSetCamera,
    MatchSwipeIntro = 205,
    MatchSwipeShots,
    MatchSetShotPointsIntro = 210,
    MovementsSetShotPoints,
    MatchSetRecoveryPointsIntro = 220,
    MatchSetRecoveryPoints,
    MatchServeIntro = 230,
    MatchSetServePoint,
    MatchServeOptimal,
    MatchSwipeToToss,
    MatchSwipeToServe,
    MatchTapServe,
    MatchSwipeServe,
    MatchGameplayVideo = 240,
    MatchServeOutro,
    MatchSliceIntro,
    MatchSlice,
    // 244 is left out; `MatchSlice` before it is 243.
    MatchLob = 245,
    MatchSwipeTimingIntro,
    MatchSwipeTiming,
    MatchTapSwipe,
    CareerIntro = 250,
    CareerSkills,
    AdaptiveExpandClanClub = 260,
    AdaptiveExpandClanExpand,
    AdaptivePlaySliceChallengeSelectCoach = 270,
    AdaptivePlaySliceChallengeOpenTab,
    AdaptivePlaySliceChallengePlay,
    AdaptivePlayBoostChallengeSelectCoach = 280,
    AdaptivePlayDropShotChallengeSelectCoach = 291,
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
// Has to be seen before the range of this enum is first used, so it stays beside it. The highest
// step is 291, which leaves room up to 300; a higher number needs a larger `Max`.
template <>
struct EnumRange<Kestrune::TutorialStepId>
{
    static constexpr int Min = 0;
    static constexpr int Max = 300;
};
} // namespace Orvanne
