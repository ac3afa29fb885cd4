/*
 * Turns a recording into a match that can be played back. CreateMatch copies rules, seed, place
 * and, through CreatePlayerData, both athletes; Start hands the recording to the recorder, opens
 * the match and begins the playback. Looks and club may be replaced by the choices in
 * RecordReplayLookController. The recording's Statistics must be there, as they are read without a
 * check.
 */
#include "game/replay/ReplayMatch.h"

#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/MatchWorld.h"
#include "game/match/rules/MatchInfo.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/TournamentMatchInfo.h"
#include "game/replay/DevelopmentMenuSettings.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/RecordReplayLookController.h"

namespace Orvanne::Kestrune {

std::shared_ptr<PlayerData> ReplayMatch::CreatePlayerData(const Record& record, PlayerCourtSides side)
{
    const Record::Player& recorded = record.GetPlayer(side);
    auto player = std::make_shared<PlayerData>();
    player->ID = recorded.Id;
    player->Name = recorded.Name;
    player->Level = recorded.Level;
    // A recorded level of 0 or less becomes 1.
    player->LeagueLevel = std::max(record.LeagueLevel, 1);
    player->PlayerCharacterParams = recorded.Look;
    player->Skills = recorded.Skills;
    auto settings = DevelopmentMenuSettings::Parse(record.DevelopmentMenuSettings).AISettingsState;
    const std::vector<int>& corrections =
        (IsTop(side) ? settings.TopPlayerSettings : settings.BottomPlayerSettings).SkillCorrections;
    // The list may be shorter or longer than the number of skills: skills without an entry keep
    // their bonus, and surplus entries are ignored.
    for (size_t skill = 0; skill < std::min<size_t>(corrections.size(), SkillCount); ++skill) {
        constexpr int beyondAll = 1000;
        // Keeps a wild number from the recording within bounds: 5000 becomes 1000.
        player->Skills.GetCard(static_cast<SkillPointType>(skill)).CorrectionBonus =
            Clamp(corrections[skill], -beyondAll, beyondAll);
    }
    // Has to follow the loop, so that the corrections are counted in.
    player->RecalculateSkills();
    // Comes last, so that a saved look replaces the recorded one.
    RecordReplayLookController::Instance().ApplySavedCharacterParamsForPlayerSide(*player, side);
    return player;
}

std::shared_ptr<MatchInfo> ReplayMatch::CreateMatch(const Record& record)
{
    const GameData& data = GameData::Instance();
    auto match = std::make_shared<MatchInfo>();
    // The match itself is a replay; what it once was is kept in RecordedType.
    match->Type = MatchTypes::Replay;
    match->RecordedType = record.MatchType;
    match->RngSeed = record.RandomSeed;
    // When the recording doesn't tell about the help, the default of MatchInfo stays.
    if (auto settings = DevelopmentMenuSettings::Parse(record.DevelopmentMenuSettings); settings.IsHelpKnown) {
        match->RecordedHelp = settings.HiddenHelp;
    }
    match->IsTieBreakOnly = !record.Statistics->FullGame;
    if (record.MatchType == MatchTypes::Tournament) {
        match->TieBreakPoints = TournamentMatchInfo::PointsToWin;
    }
    match->SetsCount = record.Statistics->SetsCount;
    match->GamesCount = record.Statistics->GamesCount;
    match->PlayerData = CreatePlayerData(record, PlayerCourtSides::BottomPlayer);
    match->OpponentData = CreatePlayerData(record, PlayerCourtSides::TopPlayer);
    const RecordReplayLookController& look = RecordReplayLookController::Instance();
    // Another club needs both: the switch turned on and a club chosen.
    match->SetLocation(look.IsModifyRecordLook && look.Club ? look.Club : record.Arena);
    match->CrowdDensity = record.CrowdDensity;
    if (record.MatchType == MatchTypes::Training && !data.Coaches.empty()) {
        match->SelectedCoach = data.GetCoach(record.CoachId);
        // The recorded coach may no longer be in the tables; then the first one steps in. With no
        // coaches at all, none is set.
        if (!match->SelectedCoach) {
            match->SelectedCoach = data.Coaches.front();
        }
    }
    // An unknown tournament leaves the match without an entry, but it still has the tournament's
    // tie-break points.
    if (auto tournament =
            record.MatchType == MatchTypes::Tournament ? data.FindTournament(record.TournamentID) : nullptr) {
        auto entry = std::make_shared<TournamentScheduleRecord>();
        entry->Tournament = std::move(tournament);
        match->Tournament = std::move(entry);
    }
    return match;
}

void ReplayMatch::Start(std::shared_ptr<Record> record, bool isMatchReview)
{
    GameRecorder& recorder = *Grid::GMR();
    // Before the recording is moved into the recorder: after that this pointer is empty.
    std::shared_ptr<MatchInfo> match = CreateMatch(*record);
    recorder.IsMatchReviewAnimationReplayMode = isMatchReview;
    recorder.SelectedRecord = std::move(record);
    // The recorder already has its recording when the match opens, and playback starts only once
    // Play has returned.
    MatchWorld::Play(std::move(match));
    recorder.StartPlayback();
}

} // namespace Orvanne::Kestrune
