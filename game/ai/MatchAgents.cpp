/*
 * Gives the agents their knowledge before a match and keeps what the player's agent has learned
 * after it. Load serves the opponent first, then, in scored matches, the player's two logs and his
 * agent. Each agent falls back in steps, from its whole knowledge to the primary half to the
 * default one. Downloads suspend these tasks while characters can go away, so the agents are held
 * by Ref and tested again after a wait. Save takes the same agent at the end and passes its
 * results to the logs and the ACManager.
 */
#include "game/ai/MatchAgents.h"

#include "engine/runtime/Ref.h"
#include "game/ai/ACManager.h"
#include "game/ai/OpponentBoosts.h"
#include "game/ai/PluginAI.h"
#include "game/analytics/BackendLog.h"
#include "game/core/DebugUtility.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/core/Range.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/replay/SaveRecordingTask.h"
#include "game/terms/ErrorString.h"

namespace Orvanne::Kestrune {

namespace {

PluginAI* AgentOf(Character* character)
{
    return character ? character->Object().Get<PluginAI>() : nullptr;
}

bool LoadWhole(PluginAI& agent, const KnowledgeData& knowledge)
{
    const std::string& player = agent.Object().Get<Character>()->PlayerData().ID;
    DebugUtility::StartAgentDiagnostics(player);
    bool isGood = agent.LoadKnowledge(knowledge);
    DebugUtility::EndAgentDiagnostics(player);
    return isGood;
}

/// Both halves, or at least the first one: the second only tells how it ended, and is worth nothing alone.
bool LoadWhatIsGood(PluginAI& agent, const KnowledgeData& knowledge)
{
    if (LoadWhole(agent, knowledge)) {
        return true;
    }
    // The check sum goes with its half, as it belongs to bytes that this copy no longer has.
    KnowledgeData primary = knowledge;
    primary.Secondary.clear();
    primary.SecondaryCrc.reset();
    bool isPartGood = agent.LoadKnowledge(primary);
    const PlayerData& player = agent.Object().Get<Character>()->PlayerData();
    // Sent even if the primary half could be used: the text tells which of the two cases it was.
    Grid::BugReporter().SendAutoReport(ErrorString::LoadKnowledgeFailed,
                                       Format("Player: {0}\nPrimary: {1}\nSecondary: {2}\n{3}", player.ID,
                                              player.Agent.PrimaryAcDataUrl, player.Agent.SecondaryAcDataUrl,
                                              isPartGood ? "The primary half was good" : "No half was good"));
    return isPartGood;
}

Task<> LoadPlayer(Ref<PluginAI> agent, PlayerAgent files)
{
    // Learning stays off until a download has succeeded. Every early return before that leaves it
    // off, and the match is then played without adding to what he has.
    agent->SetMayLearn(false);
    // The second time the server is asked anew: a half that was only damaged on its way is not given up.
    for (bool isAnew : {false, true}) {
        KnowledgeData knowledge;
        try {
            Task<KnowledgeData> loading = Grid::ACM().LoadAcDataAsync(files, true);
            knowledge = co_await loading;
        } catch (const std::exception& error) {
            // What it would save after this match would replace all that it has ever learned.
            Log::WriteWarning(LogCategory::ACManager, "The player's agent can't learn now: {0}", error.what());
            co_return;
        }
        if (!agent) {
            co_return;
        }
        agent->SetMayLearn(true); // knowledge that nobody can read is no loss
        // The first pass takes both halves or nothing, since a new download may still bring the
        // second one whole. The second pass is content with the primary half.
        if (isAnew ? LoadWhatIsGood(*agent, knowledge) : LoadWhole(*agent, knowledge)) {
            // The logs follow the agent: the half that it has just outgrown is emptied in both of
            // them.
            auto outgrown = agent->Agent().CleanupKnowledge();
            Grid::ACLS().CleanupLogs(outgrown);
            Grid::RefLog().CleanupLogs(outgrown);
            co_return;
        }
        if (!isAnew) {
            Grid::BugReporter().SendAutoReport(ErrorString::LoadKnowledgeFailed, "It is fetched anew");
        }
        Grid::ACM().InvalidateAcData();
    }
    // Neither download was of use. He starts again from the default knowledge, with learning
    // already switched on.
    agent->LoadKnowledge(Grid::ACM().DefaultPlayerKnowledge());
}

Task<> LoadKnowledge(Ref<PluginAI> agent, std::shared_ptr<const MatchInfo> match, bool isStandIn)
{
    const PlayerAgent& files = match->OpponentData->Agent;
    bool isCoach = match->IsFirstTutorialMatch ||
                   (match->Type == MatchTypes::Training && match->TrainingType == TrainingType::Basic);
    KnowledgeData knowledge;
    if (isStandIn) {
        // Nobody looks for it.
    } else if (!files.PrimaryAcData.empty()) {
        knowledge.Primary = files.PrimaryAcData;
        knowledge.Secondary = files.SecondaryAcData;
        knowledge.PrimaryCrc = files.PrimaryAcDataCrc;
        knowledge.SecondaryCrc = files.SecondaryAcDataCrc;
    } else if (files.PrimaryAcDataUrl.empty()) {
        knowledge = isCoach ? Grid::ACM().CoachKnowledge() : Grid::ACM().DefaultPlayerKnowledge();
    } else {
        try {
            Task<KnowledgeData> loading = Grid::ACM().LoadAcDataAsync(files, false);
            knowledge = co_await loading;
        } catch (const std::exception&) {
            isStandIn = true;
        }
    }
    if (isStandIn) {
        if (agent) {
            agent->IsStandIn = true;
        }
        if (!files.Style.empty()) {
            co_return; // the scripted player has his manner too
        }
        knowledge = Grid::ACM().DefaultPlayerKnowledge();
    }
    if (agent) {
        // The default knowledge is tried when neither the whole nor the primary half was good. If
        // that fails as well, he is told not to play by knowledge.
        agent->SetIsPlayingByKnowledge(LoadWhatIsGood(*agent, knowledge) ||
                                       agent->LoadKnowledge(Grid::ACM().DefaultPlayerKnowledge()));
    }
}

} // namespace

Task<> MatchAgents::Load(std::shared_ptr<const MatchInfo> match)
{
    const CharactersManager& characters = *Grid::CHM();
    Ref<PluginAI> player = AgentOf(characters.PlayerCharacter());
    // The first lesson becomes a match. Who plays on a device of his own needs nobody's help.
    if (match->IsReplay() || match->IsNetworked || (match->IsLesson() && !match->IsFirstTutorialMatch)) {
        co_return;
    }
    Task<> loadingOpponent = LoadOpponent(match);
    co_await loadingOpponent;
    if (player && match->PlayerData && match->IsScored()) {
        // Both logs come before the agent, because LoadPlayer empties their outgrown halves. A log
        // that isn't loaded yet would be passed over and keep its half.
        Task<> watchedSteps = Grid::ACLS().TryLoadAsync(match->PlayerData->Agent);
        co_await watchedSteps;
        Task<> learned = Grid::RefLog().TryLoadAsync(match->PlayerData->Agent);
        co_await learned;
        Task<> loading = LoadPlayer(player, match->PlayerData->Agent);
        co_await loading;
    }
}

Task<> MatchAgents::LoadOpponent(std::shared_ptr<const MatchInfo> match, bool isStandIn)
{
    Character* character = Grid::CHM()->OpponentCharacter();
    Ref<PluginAI> opponent = AgentOf(character);
    if (opponent && match->OpponentData) {
        // Done before the first wait, while the plain pointer to the character is still good.
        DecideBoosts(*character, *match);
        // In free practice the boosts are settled but no knowledge is loaded.
        if (!match->IsFreePractice()) {
            Task<> loading = LoadKnowledge(opponent, match, isStandIn);
            co_await loading;
        }
    }
}

void MatchAgents::Save(const PluginAI& agent, const MatchEndEventArgs& result)
{
    std::shared_ptr<PlayerData> player = IMatchSession::Current().LocalPlayer();
    if (!agent.IsLearning() || !player) {
        return;
    }
    BackendLog::Send(LogEvent::AIProfile, agent.Agent().Stats().GetProfilerString());
    // The profile above is sent for unrated matches too; from here on they need the player's
    // setting.
    if (!IsRatedMatchType(result.MatchInfo->Type) && !player->Settings.ForceSaveAgentKnowledge) {
        return;
    }
    KnowledgeSize before = agent.StartKnowledgeActionsCount();
    KnowledgeSize after = agent.EndKnowledgeActionsCount();
    KnowledgeData knowledge = agent.GetKnowledgeData();
    // Learning adds actions, so a smaller half means that something was lost. From 900 and 120 to
    // 950 and 119 is enough: a report is sent, and neither knowledge nor logs are written.
    if (after.Primary < before.Primary || after.Secondary < before.Secondary) {
        Grid::BugReporter().SendAutoReport(
            "Agent knowledge decreased",
            Format("{0} {1}, {2} {3}", before.Primary, after.Primary, before.Secondary, after.Secondary));
    } else if (!knowledge.IsEmpty()) {
        // Both logs get the same name, so that their entries for one match can be brought
        // together.
        std::string recording = SaveRecordingTask::NameFor(result);
        if (Grid::ACLS().IsInUse()) {
            BackendLog::Send(LogEvent::ACLS, "FULL", agent.WatchedSteps());
        }
        Grid::ACLS().AddACLSEntry(agent.WatchedSteps(), recording);
        Grid::RefLog().Add(agent.Agent().GetRefLog(), recording);
        Grid::ACM().SaveKnowledge(std::move(knowledge));
    }
}

void MatchAgents::DecideBoosts(Character& opponent, const MatchInfo& match)
{
    constexpr float highestRating = 10000.0f;
    constexpr float usualWinRate = 50.0f;
    OpponentBoosts* boosts = opponent.Object().Get<OpponentBoosts>();
    if (!boosts) {
        return;
    }
    // Cleared first, so that the returns below leave an opponent without boosts whatever he had
    // before.
    boosts->UseAiBoost = false;
    if ((match.Type != MatchTypes::League && match.Type != MatchTypes::Tournament) || !match.PlayerData) {
        return;
    }
    AIBoostParams params = GameData::Instance().AIBoostParamsLeague;
    // Three layers: the game's tables, over them the downloaded chances, which replace just that
    // part of the parameters, and over both the developer's set, which replaces everything.
    static_cast<AIBoostChances&>(params) = GameConfig::Downloaded().AIBoosts.value_or(params);
    params = OpponentBoosts::Dev_Params().value_or(params);
    const PlayerData& player = *match.PlayerData;
    // Goes evenly from one chance to the other and stops at the ends. If the chances were 0.8 and
    // 0.4, a win rate of 50 of 100 would give 0.6; a rating of 12000 counts like 10000.
    auto within = [](float value, float end, float from, float to) { return Lerp(from, to, Clamp01(value / end)); };
    float winRate = static_cast<float>(player.Statistics.WinRate().value_or(usualWinRate));
    float byWinRate = within(winRate, 100.0f, params.BoostInaMatchChanceUsageFor0WinRate,
                             params.BoostInaMatchChanceUsageFor100WinRate);
    float byRating = within(static_cast<float>(player.EloRating), highestRating, params.BoostInaMatchChanceUsageElo0,
                            params.BoostInaMatchChanceUsageEloTOP);
    float chance = params.BoostBaseUseRate * byWinRate * byRating;
    auto fixture = IMatchSession::Current().CurrentFixture();
    if (match.Type == MatchTypes::Tournament && match.Tournament && fixture) {
        const TournamentInfo& tournament = *match.Tournament->Tournament;
        // 0 in the first round and 1 in the last: with five rounds, day 3 gives 2 / 4 = 0.5. The
        // max keeps a tournament of one round from dividing by zero.
        float later = static_cast<float>(fixture->day - 1) / static_cast<float>(std::max(tournament.Rounds - 1, 1));
        chance *= within(later, 1.0f, params.BoostChanceAITournFirstRound, params.BoostChanceAITournLastRound);
        chance *= tournament.IsPro ? params.BoostChanceAITournPro : 1.0f;
    }
    boosts->Params = params;
    // The cap comes after all factors, so no tournament bonus can lift the chance above it. The
    // comparison below is strict: a drawn 0 against a total of 0 gives no boost.
    float total = Clamp(chance, 0.0f, params.BoostTopClamp);
    float drawn = UniformRandom::Shared().Value();
    boosts->UseAiBoost = drawn < total;
    boosts->UseInfo =
        Format("baseUseRate: {0:F2}\nwinrateChance: {1:F2}\neloChance: {2:F2}\nclamp top: {3:F2}\n"
               "totalChance: {4:F2}\ncalculate chance: {5:F2}\nAI use boost: {6}",
               params.BoostBaseUseRate, byWinRate, byRating, params.BoostTopClamp, total, drawn, boosts->UseAiBoost);
}

} // namespace Orvanne::Kestrune
