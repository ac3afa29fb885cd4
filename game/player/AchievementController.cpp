/*
 * Turns events of matches, cameras, leagues and tournaments into progress of achievements. A
 * handler picks the open achievements that fit and ends in `Report`, which changes the profile,
 * notes the progress on the device and sends it to the server. `Update` instead takes what the
 * profile itself proves and sends no request. Both ways meet in `OnProgress`, which announces
 * completion and puts the progress in `_untold`; `TellPlatform` empties that map when no match is
 * being played. After a load, `UpdatePlatformAchievements` compares the notes with the profile and
 * the platform, and repeats what is behind.
 */
#include "game/player/AchievementController.h"

#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/IAnalyticsService.h"
#include "game/backend/ProfileRequests.h"
#include "game/cameras/CameraController.h"
#include "game/core/Log.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Achievements.h"
#include "game/data/rules/Progress.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/data/tables/TrainingChallengeInfo.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/player/PlayerController.h"
#include "services/ICrashReporterService.h"
#include "services/ISocialService.h"

#include <bit>

namespace Orvanne::Kestrune {

namespace {

bool IsComplete(const Achievement& achievement)
{
    return PlayerDataUtility::GetAchievementProgress(Player(), achievement) >= achievement.TargetProgress;
}

/// Each of them counts once. Upright there are two views, which stand for all four.
int FlagOf(CameraTypes camera)
{
    // Four bits in all. An upright view sets two at once: `MaxZoomActionCamera` gives 5 and
    // `PortraitActionCamera` 10, together 15, the same as the four other views. The values are
    // kept in the achievement's mask, so changing one would give stored masks another meaning.
    switch (camera) {
    case CameraTypes::ShortCourtCamera:
        return 1;
    case CameraTypes::CentreCourtCamera:
        return 2;
    case CameraTypes::DefaultCourtUpCamera:
    case CameraTypes::MaxZoomActionCameraLandscape:
        return 4;
    case CameraTypes::ActionCamera:
        return 8;
    case CameraTypes::MaxZoomActionCamera:
        return 4 | 1;
    case CameraTypes::PortraitActionCamera:
        return 8 | 2;
    default:
        return 0;
    }
}

/// None of a lesson that is no challenge of the coach: the help has some more.
int FlagOf(TutorialType lesson)
{
    const auto& challenges = GameData::Instance().Challenges;
    if (std::ranges::find(challenges, lesson, &TrainingChallengeInfo::Type) == challenges.end()) {
        return 0;
    }
    // `Tap` and `Swipe` share a bit, so doing both counts once: `Tap`, `Swipe` and `SwipeLob` give
    // the mask 3, which is a progress of 2.
    switch (lesson) {
    case TutorialType::Tap:
    case TutorialType::Swipe:
        return 1;
    case TutorialType::SwipeLob:
        return 2;
    case TutorialType::SwipeSlice:
        return 4;
    case TutorialType::SwipeTiming:
        return 8;
    case TutorialType::TargetPractice:
        return 16;
    case TutorialType::Basic:
        return 32;
    case TutorialType::BoostForehandPower:
        return 64;
    case TutorialType::BoostDropShot:
        return 128;
    default:
        return 0;
    }
}

bool Contains(const auto& list, const auto& value)
{
    return std::find(list.begin(), list.end(), value) != list.end();
}

// Looks at the bottom player's hits alone, and one that isn't perfect settles it. A match in which
// he hit nothing is not perfect either, hence the count.
bool IsAllPerfect(const MatchStatisticsData& match)
{
    int hits = 0;
    for (const auto& serve : match.ServesStatistics) {
        for (const BallHitStatisticsData& hit : serve->BallHitStatistics) {
            if (!IsBottom(hit.ShotFromCourtSide)) {
                continue;
            }
            if (hit.Timing != TimingState::Perfect && hit.Timing != TimingState::PerfectServe) {
                return false;
            }
            ++hits;
        }
    }
    return hits > 0;
}

// A condition that isn't set lets every match through; those that are set must all hold. The score
// is compared as a whole with the bottom player's points first, so a target of {7, 0} doesn't fit
// a match lost 0 to 7.
bool Fits(const CompleteMatchConditionAchievement& wanted, const MatchEndEventArgs& match, bool isAgentPlaying)
{
    const MatchStatisticsData& statistics = *match.Statistics;
    std::vector<int> score{statistics.BottomPlayer.Points, statistics.TopPlayer.Points};
    return (!wanted.RatedMatchOnly || IsRatedMatchType(match.MatchType())) &&
           (!wanted.UseNoUnforcedErrors || statistics.BottomPlayer.UnforcedErrors == 0) &&
           (wanted.TargetScore.empty() || wanted.TargetScore == score) &&
           (!wanted.UseFullMatchPerfectSwipe || IsAllPerfect(statistics)) &&
           (!wanted.UseFullMatchAgentEnable || isAgentPlaying);
}

bool Fits(const ScoreShotTypeAchievement& wanted, const ServeStatisticsData& point, const BallHitStatisticsData& hit)
{
    int asked = static_cast<int>(wanted.TargetScoreType.value_or(ScoreType::None));
    // Every bit asked for must be in the point's type, and more may be: 6 asked fits 7 (7 & 6 is
    // 6) but not 4 (4 & 6 is 4).
    return (!wanted.TargetShotType || *wanted.TargetShotType == hit.ShotType) &&
           (static_cast<int>(point.ScoreType) & asked) == asked && (!wanted.IsPowerShot || hit.IsPowerShot);
}

/// His profile doesn't tell it.
bool IsCountedHere(const CompleteMatchTypeAchievement& achievement)
{
    return achievement.IsWinInRow || achievement.TrainingType;
}

// What has not reached the server yet, or not been heard of since. A player's own: others use this device too.

std::string KeyOf(const Achievement& achievement, const char* what)
{
    // `Report` writes under these keys, `UpdatePlatformAchievements` reads them and
    // `ForgetProgress` deletes them. With another pattern, progress already noted on devices would
    // no longer be found.
    return "achievement." + Player().ID + "." + achievement.Id + "." + what;
}

/// Where the platform has no name of its own for it, ours will do.
const std::string& PlatformId(const Achievement& achievement)
{
    return achievement.GooglePlayId.empty() ? achievement.Id : achievement.GooglePlayId;
}

std::string ReportedKey(const Achievement& achievement)
{
    // Goes by the platform's user, not the player: if somebody else signs in there, a complete
    // achievement is told once more for him.
    return "achievement." + Grid::Social().UserId() + "." + PlatformId(achievement) + ".reported";
}

} // namespace

// The lambdas hold `this`, so the controller must stay where it was built; a copied or moved one
// would still have its events handled by the old object.
AchievementController::AchievementController()
{
    _events.push_back(Judge::MatchStarted.Add([this](const MatchStartEventArgs&) {
        _pointsInMatch.clear();
        // Starts as true and can only be lowered during the match, by the handler of hits below.
        _isAgentPlaying = true;
    }));
    _events.push_back(Judge::MatchEnded.Add([this](const MatchEndEventArgs& args) { OnMatchEnded(args); }));
    _events.push_back(MatchStatisticsData::MatchStatisticsUpdate_E.Add(
        [this](const MatchStatisticsUpdateEventArgs& args) { OnPoint(args); }));
    _events.push_back(CharacterGameBehaviour::HitBall_E.Add([this](HitBallEventArgs&) {
        Character* player = Grid::JDG() ? Grid::JDG()->GetCharacter(PlayerCourtSides::BottomPlayer) : nullptr;
        // One hit while the bottom player is not led by the agent makes this false until the next
        // match starts. So does a hit when there is no judge or no such character.
        _isAgentPlaying &= player && player->CommanderType() == CommanderTypes::PluginAI;
    }));
    _events.push_back(CameraController::CameraChanged.Add([this](const CameraChangedEventArgs& args) {
        CollectFlag(CompleteSpecialAchievement::SpecialAchievementType::SwitchThroughCameras, FlagOf(args.CameraType));
    }));
    _events.push_back(
        PlayerController::LeagueComplete.Add([this](const LeagueResult& result, int) { OnLeagueComplete(result); }));
    _events.push_back(PlayerController::TournamentComplete.Add(
        [this](const TournamentResult& result) { OnTournamentComplete(result); }));
}

// Runs the action on each achievement of the given kind that isn't complete yet; `Achievement`
// itself as the kind visits them all. Without a loaded profile nothing is visited. Because
// complete ones are left out, later events neither raise them nor announce them again, and a lost
// match can't take them back.
template <class Kind, class Action>
void AchievementController::ForEachOpen(Action action)
{
    if (!Grid::PLC() || !Grid::PLC()->IsInitialized()) {
        return;
    }
    for (const auto& achievement : GameData::Instance().Achievements) {
        if (auto* kind = dynamic_cast<const Kind*>(achievement.get()); kind && !IsComplete(*kind)) {
            action(*kind);
        }
    }
}

void AchievementController::Update()
{
    // `OnProgress` invokes events from inside the loop. If a listener's change of the profile
    // leads back here, the inner call returns at once and the outer loop goes on.
    if (std::exchange(_isUpdating, true)) {
        return;
    }
    ForEachOpen<Achievement>([this](const Achievement& achievement) {
        int proven = PlayerDataUtility::GetProvenProgress(Player(), achievement, GameData::Instance()).first;
        // A reference into the profile, so the assignment below changes the player's own state. It
        // can only rise here: what was counted beyond the proof stays.
        int32_t& progress = PlayerDataUtility::GetAchievementState(Player(), achievement).Progress;
        if (proven > progress) {
            progress = proven; // the server sees it too
            OnProgress(achievement, proven);
        }
    });
    _isUpdating = false;
}

void AchievementController::ResetState()
{
    // Clears what is held in memory. The notes in the preferences stay, so progress that didn't
    // reach the server can still be repeated after the next load.
    _pointsInMatch.clear();
    _untold.clear();
}

void AchievementController::ForgetProgress()
{
    // The keys contain the player's ID, so this must run while `Player()` is still the one whose
    // progress is to go.
    for (const auto& achievement : GameData::Instance().Achievements) {
        for (const char* what : {"progress", "session", "mask"}) {
            UserPreferences::DeleteKey(KeyOf(*achievement, what));
        }
    }
    UserPreferences::Save();
}

// Seen in matches.

void AchievementController::OnMatchEnded(const MatchEndEventArgs& args)
{
    bool isWon = IsBottom(args.WinnerSide);
    // Who plays on another device may leave, or be a friend who lets him win.
    if (!args.IsForceStop && !args.IsReplay() && !args.MatchInfo->IsNetworked) {
        ForEachOpen<CompleteMatchTypeAchievement>([&](const CompleteMatchTypeAchievement& achievement) {
            // An empty list of match types fits every match, and so does an unset training type.
            bool fits = (achievement.MatchTypes.empty() || Contains(achievement.MatchTypes, args.MatchType())) &&
                        (!achievement.TrainingType || *achievement.TrainingType == args.MatchInfo->TrainingType);
            if (!fits || !IsCountedHere(achievement)) {
                return;
            }
            // With `IsWinMatch` and `IsWinInRow` set, two wins and a loss give 1, 2 and 0. A row
            // that already stands at 0 isn't reported again, which spares a request for each
            // further loss.
            if (isWon || !achievement.IsWinMatch) {
                Count(achievement);
            } else if (achievement.IsWinInRow && PlayerDataUtility::GetAchievementProgress(Player(), achievement) > 0) {
                Report(achievement, 0, 0);
            }
        });
        // A lesson can give a flag of the coach's challenges, but it doesn't count for the
        // achievements with match conditions.
        if (args.MatchInfo->IsLesson()) {
            CollectFlag(CompleteSpecialAchievement::SpecialAchievementType::CompleteAllChallenges,
                        FlagOf(args.MatchInfo->TutorialType));
        } else {
            ForEachOpen<CompleteMatchConditionAchievement>([&](const CompleteMatchConditionAchievement& achievement) {
                if (Fits(achievement, args, _isAgentPlaying)) {
                    Count(achievement);
                }
            });
        }
    }
    // Stands outside the condition on purpose of the waiting progress: the end of a replay, a
    // stopped match or a networked one also lets `_untold` go out.
    TellPlatform();
}

void AchievementController::OnPoint(const MatchStatisticsUpdateEventArgs& args)
{
    const MatchInfo* match = Grid::JDG() ? Grid::JDG()->CurrentOrPreviousMatch().get() : nullptr;
    const ServeStatisticsData& point = args.ServeStatistics;
    // Goes on only for a winner scored by the bottom player, outside lessons and replays, whose
    // last hit is known; that hit is dereferenced below.
    if (!match || match->IsLesson() || match->IsReplay() || !args.LastBallHitStatistics ||
        !IsBottom(point.GoalOfSide) || !point.IsWinner()) {
        return;
    }
    ForEachOpen<ScoreShotTypeAchievement>([&](const ScoreShotTypeAchievement& achievement) {
        if ((achievement.TieBreakOnly && !match->IsTieBreakOnly) ||
            (achievement.RatedMatchOnly && !IsRatedMatchType(match->Type)) ||
            !Fits(achievement, point, *args.LastBallHitStatistics)) {
            return;
        }
        // With a target of 0 each fitting point counts. With a target of 3 the third point of a
        // match counts once; the fourth makes the tally 4, which no longer equals it. The tally
        // starts anew with each match.
        if (achievement.MatchTargetProgress == 0 || ++_pointsInMatch[&achievement] == achievement.MatchTargetProgress) {
            Count(achievement);
        }
    });
}

/// Of a certain level, which his cups don't tell.
void AchievementController::OnLeagueComplete(const LeagueResult& result)
{
    using Kind = CompleteCompetitionAchievement;
    ForEachOpen<Kind>([&](const Kind& achievement) {
        bool isLeague = achievement.TargetCompetitionType == Kind::CompetitionType::League;
        bool fits = achievement.TargetPositions.empty() || Contains(achievement.TargetPositions, result.Place);
        // `Level` must be the very one asked for; a higher league doesn't stand in for it.
        // `IsOnlyReach` achievements ask for no finished season and are passed over.
        if (isLeague && fits && !achievement.IsOnlyReach && achievement.TargetLevel == result.Level) {
            Count(achievement);
        }
    });
}

/// Gold cups stand in the profile; other places don't.
void AchievementController::OnTournamentComplete(const TournamentResult& result)
{
    using Kind = CompleteCompetitionAchievement;
    auto scheduled = GameData::Instance().Tournaments.FindScheduledTournament(result.ScheduledTournamentId);
    if (!scheduled) {
        return;
    }
    ForEachOpen<Kind>([&](const Kind& achievement) {
        bool isTournament = achievement.TargetCompetitionType == Kind::CompetitionType::Tournament;
        bool fits = achievement.TargetPositions.empty() || Contains(achievement.TargetPositions, result.Position);
        // Without a wanted difficulty the tournament's own is put in, so that the comparison below
        // holds for any tournament.
        auto difficulty = achievement.TournamentDifficulty.value_or(scheduled->Tournament->Difficulty);
        // A target of exactly first place is left to the profile and would be counted twice here.
        // {1, 2} or an empty list is still counted here, gold included.
        if (isTournament && fits && achievement.TargetPositions != std::vector{1} &&
            difficulty == scheduled->Tournament->Difficulty) {
            Count(achievement);
        }
    });
}

// The progress is the number of different bits collected. With 5 known, the flag 4 changes nothing
// and nothing is reported; the flag 2 makes 7 and a progress of 3. A flag of 0, for a camera or
// lesson that doesn't count, falls out by the same test.
void AchievementController::CollectFlag(CompleteSpecialAchievement::SpecialAchievementType type, int flag)
{
    ForEachOpen<CompleteSpecialAchievement>([&](const CompleteSpecialAchievement& achievement) {
        int known = PlayerDataUtility::GetAchievementState(Player(), achievement).ConditionMask;
        if (achievement.Type == type && (known | flag) != known) {
            Report(achievement, std::popcount(static_cast<unsigned>(known | flag)), known | flag);
        }
    });
}

// Telling.

void AchievementController::Count(const Achievement& achievement)
{
    Report(achievement, PlayerDataUtility::GetAchievementProgress(Player(), achievement) + 1, 0);
}

void AchievementController::Report(const Achievement& achievement, int progress, int mask)
{
    int64_t session = Grid::PLC()->UserDataTimeStamp;
    // The state keeps its old `SessionTime`, while the notes and the request carry the present
    // one. `UpdatePlatformAchievements` looks for this very gap, so writing the new time into the
    // state would hide unsent progress.
    PlayerDataUtility::ReportAchievement(Player(), achievement, progress, mask,
                                         PlayerDataUtility::GetAchievementState(Player(), achievement).SessionTime);
    Log::Write(LogCategory::General, "Achievement: {0} Progress:{1}/{2}", achievement.Id, progress,
               achievement.TargetProgress);
    // Noted before the request leaves, and nobody waits for its answer: if it gets lost, the note
    // is what allows a repeat.
    UserPreferences::SetInt(KeyOf(achievement, "progress"), progress);
    UserPreferences::SetLong(KeyOf(achievement, "session"), session);
    UserPreferences::SetInt(KeyOf(achievement, "mask"), mask);
    UserPreferences::Save();
    ReportAchievementRequest request{achievement.Id, progress, mask, session};
    Grid::Backend().SendLightRequestAsync(request);
    OnProgress(achievement, progress);
}

void AchievementController::OnProgress(const Achievement& achievement, int progress)
{
    // One entry for each achievement, the latest: progress 3 and then 4 during a match is told to
    // the platform as 4 alone.
    _untold[&achievement] = progress;
    TellPlatform();
    if (progress >= achievement.TargetProgress) {
        AchievementComplete_E.Invoke(achievement);
        Grid::Analytics().LogAchievement(achievement);
        PlayerController::NewMarkRemoved.Invoke();
    }
}

void AchievementController::TellPlatform()
{
    if (Grid::JDG() && Grid::JDG()->IsMatchPlaying()) {
        return;
    }
    // The map is emptied before the loop, so whatever is added meanwhile waits for the next call.
    // An entry skipped below isn't put back; the comparison after a load finds it again if the
    // platform knows the achievement.
    for (const auto& [achievement, progress] : std::exchange(_untold, {})) {
        bool isComplete = progress >= achievement->TargetProgress;
        if (!Grid::Social().IsAuthenticated() || (isComplete && UserPreferences::GetBool(ReportedKey(*achievement)))) {
            continue;
        }
        // Everything comes in as parameters, which the coroutine copies into its frame. Captures
        // would live in the lambda, which is gone after this turn of the loop while the answer may
        // still be awaited.
        auto tell = [](const Achievement* achievement, int progress) -> Task<> {
            Task<bool> telling =
                Grid::Social().ReportAchievementAsync(PlatformId(*achievement), progress, achievement->TargetProgress);
            bool isTaken = co_await telling;
            // Remembered once the platform has accepted the complete achievement, so a failed
            // attempt can be repeated.
            if (isTaken && progress >= achievement->TargetProgress) {
                UserPreferences::SetBool(ReportedKey(*achievement), true);
                UserPreferences::Save();
            }
        };
        tell(achievement, progress);
    }
}

Task<> AchievementController::UpdatePlatformAchievements()
{
    for (const auto& achievement : GameData::Instance().Achievements) {
        const AchievementState& state = PlayerDataUtility::GetAchievementState(Player(), *achievement);
        int progress = UserPreferences::GetInt(KeyOf(*achievement, "progress"));
        // The device knows of a later session and of more progress, and the reward isn't claimed:
        // with 2 in the profile and 3 noted, 3 is reported anew. `Report` also stamps it with the
        // present session.
        if (state.SessionTime < UserPreferences::GetLong(KeyOf(*achievement, "session")) && state.Progress < progress &&
            !state.IsRewardClaimed) {
            Log::Write(LogCategory::General, "[Social] Achievement {0} needs to be reported. Progress: {1}",
                       achievement->Id, progress);
            Report(*achievement, progress, UserPreferences::GetInt(KeyOf(*achievement, "mask")));
        }
    }
    if (!Grid::Social().IsAuthenticated()) {
        co_return;
    }
    ICrashReporterService::Current().Log("Load Achievements");
    Task<std::map<std::string, double>> loading = Grid::Social().LoadAchievementsAsync();
    const std::map<std::string, double> known = co_await loading;
    ICrashReporterService::Current().Log(Format("Loaded Achievements {0}", known.size()));
    for (const auto& achievement : GameData::Instance().Achievements) {
        auto platform = known.find(PlatformId(*achievement));
        int progress = PlayerDataUtility::GetAchievementProgress(Player(), *achievement);
        // Capped at the target, so 6 of 4 is 100 percent and not 150; the lower bound of 1 avoids
        // dividing by zero.
        double percent =
            100.0 * std::min(progress, achievement->TargetProgress) / std::max(achievement->TargetProgress, 1);
        // The tolerance forgives rounding: 1 of 3 is 33.333, and a platform that says 33.33 isn't
        // told again. Achievements it didn't list are left out.
        if (platform != known.end() && std::fabs(platform->second - percent) >= 0.01) {
            _untold[achievement.get()] = progress;
        }
    }
    TellPlatform();
}

std::string AchievementController::GetAchievementsLog() const
{
    if (!Grid::PLC()->IsInitialized()) {
        return "No Achievement Data";
    }
    std::string log;
    for (const auto& achievement : GameData::Instance().Achievements) {
        log += Format("\n{0}: {1}/{2}", achievement->Id,
                      PlayerDataUtility::GetAchievementProgress(Player(), *achievement), achievement->TargetProgress);
    }
    return log;
}

} // namespace Orvanne::Kestrune
