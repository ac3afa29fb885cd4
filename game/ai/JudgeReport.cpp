/*
 * Decides whether a reported score is true by playing the match again against its possible
 * opponents until one gives the same score. JudgeReport reads the deeds, refuses a match that is
 * too long, and has PlayAgain set up the court, load the opponent's agent and run a MatchReferee
 * frame by frame. The matches go one after another, as they share the current session and the
 * characters of the Grid. Errors end up in the verdict's text, and how far the work had come
 * decides whether they speak against the report.
 */
#include "game/ai/JudgeReport.h"

#include "engine/data/Fields.h"
#include "engine/data/Format.h"
#include "engine/data/JsonForm.h"
#include "engine/runtime/SceneObject.h"
#include "game/ai/MatchAgents.h"
#include "game/ai/MatchReferee.h"
#include "game/ai/OpponentBoosts.h"
#include "game/ai/PluginAI.h"
#include "game/ai/ScriptedPlayer.h"
#include "game/core/DictionaryReader.h"
#include "game/core/Grid.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/GameData.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/TournamentMatchInfo.h"
#include "game/replay/MatchDeeds.h"

namespace Orvanne::Kestrune {

namespace {

/// Around a match that is played again: its player's experience decides about hidden help.
struct RefereesSession final : IMatchSession
{
    explicit RefereesSession(std::shared_ptr<PlayerData> player) : Player(std::move(player)) {}
    std::shared_ptr<PlayerData> LocalPlayer() const override { return Player; }

    std::shared_ptr<PlayerData> Player;
};

/// A match as it was reported, against one who may have been the opponent.
Task<Score> PlayAgain(const JsonDictionary& report, const MatchDeeds& deeds, const Json& opponent,
                      const KnowledgeData* knowledge)
{
    const GameData& data = GameData::Instance();
    auto type = EnumFromName<MatchTypes>(DictionaryReader::ReadString(report, "Type")).value_or(MatchTypes::League);
    std::shared_ptr<MatchInfo> match;
    if (type == MatchTypes::Tournament) {
        match = std::make_shared<TournamentMatchInfo>(); // goes to ten points
    } else {
        match = std::make_shared<MatchInfo>();
    }
    match->Type = type;
    // Derived from the match's ID, so that one report gives the same seed however often it is
    // played.
    match->RngSeed = MatchDeeds::SeedOf(DictionaryReader::ReadString(report, "MatchID"));
    match->PlayerData = PlayerData::Parse(*report.Find("Player"), false, false, data);
    match->OpponentData = PlayerData::Parse(opponent, false, false, data);
    // LoadKnowledge in MatchAgents looks for bytes in the opponent's data before it thinks of an
    // address. With a filled primary half nothing is downloaded.
    if (knowledge) {
        match->OpponentData->Agent.PrimaryAcData = knowledge->Primary;
        match->OpponentData->Agent.SecondaryAcData = knowledge->Secondary;
    }
    if (auto racket = data.FindEquipment(DictionaryReader::ReadInt(report, "TrialRacket"));
        deeds.HasTrialRacket && racket) {
        PlayerDataUtility::OverrideRacket(*match->PlayerData, racket);
    }
    auto arena = data.FindArena(deeds.Arena);
    match->SetLocation(arena ? arena : data.DefaultArena);
    IMatchSession::SetCurrent(std::make_shared<RefereesSession>(match->PlayerData));
    {
        // Held for this block alone, so that characters assembled later get no scripted player
        // from here.
        Subscription scripts = CharactersManager::Assembling_E.Add(
            [](SceneObject& character, PlayerCourtSides) { character.Add<ScriptedPlayer>(); });
        Grid::CHM()->CreateCharacters(match->PlayerData, match->OpponentData);
    }
    Task<> agent = MatchAgents::LoadOpponent(match, deeds.HasStandIn);
    co_await agent;
    SceneObject& opponentObject = Grid::CHM()->OpponentCharacter()->Object();
    if (opponentObject.Get<PluginAI>()->IsStandIn != deeds.HasStandIn) {
        throw std::runtime_error("the opponent's agent can't be had");
    }
    // Has to follow LoadOpponent, which draws by chance whether he takes boosts. What the report
    // says replaces the draw, while the parameters set there remain.
    opponentObject.Get<OpponentBoosts>()->UseAiBoost = deeds.HasOpponentBoosts;
    // Not earlier: as a replay the match would get no boost parameters from DecideBoosts, which
    // looks for a league or tournament match.
    match->RecordedType = std::exchange(match->Type, MatchTypes::Replay);
    Score score;
    {
        // The referee's destructor ends a match that still runs and drops its subscriptions. The
        // block makes that happen before the score is returned.
        MatchReferee referee(match, deeds.Read());
        while (!referee.IsOver()) {
            co_await NextFrame();
        }
        score = referee.Score();
    }
    co_return score; // whoever waits for it may start the next match at once
}

} // namespace

void MatchVerdict::Describe(Fields& fields)
{
    fields("IsConfirmed", &MatchVerdict::IsConfirmed)("IsClear", &MatchVerdict::IsClear)("Text", &MatchVerdict::Text);
}

Task<MatchVerdict> JudgeReport(Json document, std::vector<KnowledgeData> knowledge)
{
    const JsonDictionary& report = ExpectDictionary(document);
    MatchVerdict verdict;
    Score claimed{DictionaryReader::ReadInt(report, "Score0"), DictionaryReader::ReadInt(report, "Score1")};
    verdict.Text = Format("claimed {0}", claimed);
    try {
        // An error up to here leaves IsClear true, as it begins: deeds that can't be read count
        // against the report.
        auto deeds = FromJson<MatchDeeds>(*report.Find("Deeds"));
        std::vector<TennisAction> actions = deeds.Read();
        verdict.IsClear = false; // from here on an error is ours
        constexpr float tolerance = 5.0f;
        float seconds = actions.empty() ? 0.0f : TimeUtility::FixedFramesCountToSeconds(actions.back().FrameNumber);
        // The last action may come up to 5 s after the reported length. For a report of 120 s one
        // at 124 s is accepted, one at 126 s ends it unconfirmed but clear, without a match. No
        // actions count as 0 s.
        if (seconds > DictionaryReader::ReadSingle(report, "Seconds") + tolerance) {
            verdict.IsClear = true;
            verdict.Text += Format(", but {0:F0} s long", seconds);
            co_return verdict;
        }
        const JsonList* opponents = DictionaryReader::ReadList(report, "Opponents");
        bool canPlay = opponents && !opponents->empty();
        // Ends with the first opponent who gives the claimed score. An error with one of them
        // leaves the loop too, so those after him aren't tried and the verdict stays unclear.
        for (size_t i = 0; canPlay && !verdict.IsConfirmed && i < opponents->size(); ++i) {
            Task<Score> playing =
                PlayAgain(report, deeds, (*opponents)[i], i < knowledge.size() ? &knowledge[i] : nullptr);
            Score score = co_await playing;
            verdict.IsConfirmed = score.BottomPlayerScore() == claimed.BottomPlayerScore() &&
                                  score.TopPlayerScore() == claimed.TopPlayerScore();
            verdict.Text += Format(", played {0}", score);
        }
        // Reached when no match failed. Without opponents nothing was played, and the verdict is
        // no proof against the report.
        verdict.IsClear = canPlay;
    } catch (const std::exception& error) {
        verdict.Text += std::string(", ") + error.what();
    }
    co_return verdict;
}

} // namespace Orvanne::Kestrune
