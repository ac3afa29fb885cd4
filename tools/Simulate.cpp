// Plays matches between two scripted players without a picture, as fast as it goes:
//
//     simulate --matches N --seed S [--sets n] [--games n] [--surface clay|acrylic|grass] [--level 1-10]
//              [--opponent 1-10 [--only Power]]
//
// One line of JSON a match. A match that never ends, reports a fault of the game, or has a receiver stand still for a
// ball that he could reach makes the program fail. Without `--sets` a match is one tiebreak.
//
//     simulate --follow --seed 7      tells the match as text: the first thing to look at when one looks odd
//     simulate --table …              how points went, beside real tennis
//     simulate --replay …             plays each match again from its recording: is it the same, step by step?
//     simulate --save FOLDER …        saves full recordings, for the program `replay`; with --format Animation those
//                                     that players have
//     simulate --agents …             learning agents play, by what they know of a plain player
//     simulate --rules …              how often rules act that may be dead without anybody noticing
//     simulate --wall …               two players who would never miss: even they must end a point
//     simulate --boosts --matches 300 what each boost is worth in points
//     simulate --skills --matches 1000 --level 5
//                                     what two levels more of each skill are worth in points
//     simulate --misses Precision,Stamina [--shot Lob] [--level 1-10]
//                                     how often a shot goes out, by two things that decide it
//     simulate --finger 1 --matches 50 [--clumsy 100]
//                                     a newcomer's finger on the screen against the first of the practice opponents:
//                                     does he win, and do his swipes do what he means? 0 % clumsy swipes like a
//                                     machine; --helped: with the hidden help of somebody's first matches

#include "engine/data/EnumNames.h"
#include "engine/data/Json.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "game/ai/ACManager.h"
#include "game/ai/PluginAI.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/match/input/ShotCircleSimulationController.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/testing/ScriptedMatches.h"
#include "tools/Options.h"
#include "tools/simulation/BoostWorth.h"
#include "tools/simulation/FingerMatches.h"
#include "tools/simulation/MatchShares.h"
#include "tools/simulation/RallyFollower.h"
#include "tools/simulation/RuleCounts.h"
#include "tools/simulation/SkillWorth.h"

#include <chrono>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

constexpr const char* Usage =
    "simulate [--matches N] [--seed S] [--sets n] [--games n] [--surface clay|acrylic|grass] [--level 1-10] "
    "[--opponent 1-10 [--only SKILL]] [--type League] [--wall] [--agents] [--follow] [--table] [--rules] [--replay] "
    "[--save FOLDER]\n"
    "simulate --boosts [--matches N] [--seed S] [--level 1-10] [--sets n] [--only BOOST]\n"
    "simulate --skills [--matches N] [--seed S] [--level 1-8] [--only SKILL] [--style netRusher]\n"
    "simulate --misses PARAMETER,PARAMETER [--shot None|Slice|Lob|Volley|Serve]\n"
    "simulate --finger 1-3 [--clumsy PERCENT] [--helped] [--matches N] [--seed S] [--follow] [--rules] [--save FOLDER]";

SurfaceType SurfaceOf(const Tools::Options& options)
{
    const std::string& name = options.Text("surface");
    return name == "clay"      ? SurfaceType::Clay
           : name == "acrylic" ? SurfaceType::Acrilic
           : name == "grass"   ? SurfaceType::Grass
                               : (options.Explain(), SurfaceType());
}

std::shared_ptr<MatchInfo> CreateMatch(const Tools::Options& options, int seed)
{
    int level = options.Number("level", 1, 10);
    std::shared_ptr<MatchInfo> match = ScriptedMatches::CreateMatch(seed, level);
    auto type = EnumFromName<MatchTypes>(options.Text("type"));
    match->Type = type ? *type : (options.Explain(), MatchTypes());
    if (int opponent = options.Number("opponent", 0, 10); opponent > 0) {
        match->OpponentData = ScriptedMatches::CreatePlayer("Top", opponent);
        // The player has his level in that skill, and the opponent's in the others.
        if (const std::string& only = options.Text("only"); !only.empty()) {
            auto skill = EnumFromName<SkillPointType>(only);
            match->PlayerData = ScriptedMatches::CreatePlayer("Bottom", opponent);
            match->PlayerData->Skills.GetCard(skill ? *skill : (options.Explain(), SkillPointType())).Level = level;
            match->PlayerData->RecalculateSkills();
        }
    }
    match->SetsCount = options.Number("sets", 0, 99);
    match->GamesCount = options.Number("games", 1, 99);
    match->IsTieBreakOnly = match->SetsCount == 0;
    for (const auto& arena : GameData::Instance().Arenas) {
        if (arena->Surface_Type == SurfaceOf(options)) {
            match->SetLocation(arena);
        }
    }
    return match;
}

/// Of every match, whoever plays it.
Subscription SaveRecordings(const Tools::Options& options)
{
    const std::string& folder = options.Text("save");
    bool isWanted = !folder.empty() || options.IsSet("replay");
    const std::string& name = options.Text("format");
    auto format = EnumFromName<RecordFormatMode>(!name.empty() ? name : isWanted ? "Full" : "Animation");
    // What was only recorded as it looked can't be played again.
    if (!format || (options.IsSet("replay") && format != RecordFormatMode::Full)) {
        options.Explain();
    }
    GameRecorder::RecorderFormat() = {*format, isWanted};
    if (folder.empty()) {
        return {};
    }
    std::filesystem::create_directories(folder);
    return Judge::MatchEnded.Add([folder, number = 0](const MatchEndEventArgs& args) mutable {
        if (!args.IsReplay()) {
            args.GameplayRecord->SaveToFile(folder + "/match" + std::to_string(++number) + ".rec");
        }
    });
}

/// They play for whoever is played by the game.
Subscription PrepareAgents(const Tools::Options& options)
{
    if (!options.IsSet("agents")) {
        return {};
    }
    return Judge::MatchStarting.Add([](const MatchStartingEventArgs& args) {
        for (const Ref<Character>& player : {args.BottomCharacter, args.TopCharacter}) {
            auto* agent = player->Object().Get<PluginAI>();
            agent->SetIsPlayingByKnowledge(!args.Match->IsReplay() &&
                                           agent->LoadKnowledge(Grid::ACM().DefaultPlayerKnowledge()));
            player->SetCommander(player->CommanderType());
        }
    });
}

/// A tenth of the rows and columns says enough.
void PrintMisses(const Tools::Options& options)
{
    const std::string& names = options.Text("misses");
    size_t comma = std::min(names.find(','), names.size());
    auto rows = EnumFromName<SimulationParameterType>(names.substr(0, comma));
    auto columns = EnumFromName<SimulationParameterType>(names.substr(std::min(comma + 1, names.size())));
    auto shot = EnumFromName<ShotTypes>(options.Text("shot"));
    if (!rows || !columns || !shot) {
        options.Explain();
    }
    ScriptedMatches matches;
    MatchWorld::Play(CreateMatch(options, 1));
    ShotCircleSimulationController simulation;
    simulation.UseTapPreview = true;
    simulation.SwipeEnd = {2.5f, 0.0f, *shot == ShotTypes::Serve ? 5.0f : 9.0f};
    simulation.SetSimulationState(true);
    MissProbabilitySimulationData usual{.PrecisionValue = 60,
                                        .PowerSkillValue = 60,
                                        .LobSkillValue = 60,
                                        .VolleySkillValue = 60,
                                        .ServePrecision = 60,
                                        .ServePower = 60,
                                        .MiniGameResult = 0.25f,
                                        .ShotType = *shot,
                                        .FinalShotType = *shot};
    auto grid = simulation.CalcMissProbabilityWithVariableParametrs(usual, *rows, *columns);
    constexpr size_t step = 11;
    std::printf("%% out and circle in metres; down %s, across %s, both from 0 to 99 %%\n", EnumName(*rows).c_str(),
                EnumName(*columns).c_str());
    for (size_t i = 0; i < grid.size(); i += step) {
        std::printf("%3zu", i);
        for (size_t j = 0; j < grid.size(); j += step) {
            std::printf("%5.0f %3.1f", 100.0f * grid[i][j].MissProbability, grid[i][j].Radius);
        }
        std::puts("");
    }
    simulation.SetSimulationState(false);
}

/// Plays, counts and prints.
class Simulator
{
public:
    explicit Simulator(const Tools::Options& options) : _options(options)
    {
        if (options.IsSet("wall")) {
            _subscriptions.push_back(Judge::MatchStarting.Add([](const MatchStartingEventArgs& args) {
                for (const Ref<Character>& player : {args.BottomCharacter, args.TopCharacter}) {
                    player->Object().Get<ScriptedPlayer>()->IsWall = true;
                }
            }));
        }
        _subscriptions.push_back(PrepareAgents(options));
        _subscriptions.push_back(Judge::NewServeStarted.Add([this](const NewServeEventArgs& args) {
            _server = args.ServeSide;
            _isSecondServe = Grid::JDG()->IsSecondServeNow();
        }));
        _subscriptions.push_back(
            Judge::GoalScored.Add([this](const GoalEventArgs& args) { _shares.Add(args, _server, _isSecondServe); }));
        _subscriptions.push_back(
            Judge::MatchEnded.Add([this](const MatchEndEventArgs& args) { _winner = args.WinnerSide; }));
        _subscriptions.push_back(
            CharacterAutoAdjustment::AutoAdjustment_E.Add([this](const AutoAdjustmentEventArgs& args) {
                constexpr float easy = 0.9f; // turning round and swinging take nearly that long
                const Ball& ball = *Grid::BM()->CurrentBall();
                _letGo += !args.AdjustmentParametrs->AdjustmentPoint->IsReachableForHit() &&
                          !ball.IsBallFlyingOutOrHittingNet() && BallChase::TimeToSpare(args) > easy;
            }));
        _subscriptions.push_back(
            EngineLog::Written_E().Add([this](const LogEntry& entry) { _reports += entry.type != LogType::Info; }));
    }

    /// False when something went wrong.
    bool Play(int seed)
    {
        _shares = {};
        _reports = _letGo = 0;
        auto start = std::chrono::steady_clock::now();
        bool isOver = _matches.Play(CreateMatch(_options, seed));
        double wallSeconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
        double gameSeconds = Grid::JDG()->MatchStatistics()->FullMatchDuration;
        _gameSeconds += gameSeconds;
        _wallSeconds += wallSeconds;
        _all.Add(_shares);

        char hash[17];
        std::snprintf(hash, sizeof hash, "%016llx", static_cast<unsigned long long>(_matches.Fingerprint()));
        JsonDictionary line{{"seed", seed},
                            {"winner", isOver ? (IsBottom(_winner) ? "bottom" : "top") : "nobody"},
                            {"score", ScoreText()},
                            {"points", _shares.points},
                            {"shots", _shares.shots},
                            {"aces", _shares.aces},
                            {"doubleFaults", _shares.doubleFaults},
                            {"winners", _shares.winners},
                            {"errors", _shares.errors},
                            {"longestRally", _shares.longestRally},
                            {"meanRally", Rounded(_shares.MeanRally())},
                            {"gameSeconds", Rounded(gameSeconds)},
                            {"wallSeconds", Rounded(wallSeconds)},
                            {"hash", hash},
                            {"reports", _reports},
                            {"letGo", _letGo}};
        if (_options.IsSet("replay")) {
            uint64_t played = _matches.Fingerprint();
            bool isSame = _matches.Replay(Grid::GMR()->CurrentRecord()) && _matches.Fingerprint() == played;
            line["replay"] = isSame ? "the same" : "another one";
            if (!isSame) {
                const RecordErrorController& errors = Grid::GMR()->RecordErrorController;
                std::printf("Differs from step %d on:\n%s\n", errors.FirstDifferentFrame().value_or(-1),
                            errors.FirstDiff().ToString().c_str());
            }
            isOver &= isSame;
        }
        std::puts(Json(std::move(line)).Write().c_str());
        return isOver && _reports == 0 && _letGo == 0;
    }

    void PrintSpeed() const
    {
        std::printf("%.0f s of tennis in %.1f s: %.0f times real time\n", _gameSeconds, _wallSeconds,
                    _gameSeconds / _wallSeconds);
    }
    const MatchShares& All() const { return _all; }

private:
    static double Rounded(double value) { return std::round(value * 100.0) / 100.0; }

    /// "6-4 6-3", or the points of a tiebreak; the bottom player's first.
    std::string ScoreText() const
    {
        const MatchStatisticsData& statistics = *Grid::JDG()->MatchStatistics();
        if (_options.Number("sets") == 0) {
            return std::to_string(statistics.BottomPlayer.Points) + "-" + std::to_string(statistics.TopPlayer.Points);
        }
        std::string text;
        for (size_t set = 0; set < statistics.BottomPlayer.Games.size(); ++set) {
            text += (set ? " " : "") + std::to_string(statistics.BottomPlayer.Games[set]) + "-" +
                    std::to_string(statistics.TopPlayer.Games[set]);
        }
        return text;
    }

    const Tools::Options& _options;
    ScriptedMatches _matches;
    MatchShares _shares;
    MatchShares _all;
    PlayerCourtSides _server = PlayerCourtSides::None;
    PlayerCourtSides _winner = PlayerCourtSides::None;
    bool _isSecondServe = false;
    int _reports = 0;
    /// Balls that the receiver did not go for although he had the time.
    int _letGo = 0;
    double _gameSeconds = 0.0;
    double _wallSeconds = 0.0;
    std::vector<Subscription> _subscriptions;
};

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(
        count, words, Usage,
        {{"matches", "1"}, {"seed", "1"},     {"sets", "0"},    {"games", "6"},     {"surface", "acrylic"},
         {"level", "7"},   {"opponent", "0"}, {"only", ""},     {"type", "Server"}, {"replay", "no"},
         {"save", ""},     {"format", ""},    {"follow", "no"}, {"table", "no"},    {"rules", "no"},
         {"boosts", "no"}, {"skills", "no"},  {"style", ""},    {"misses", ""},     {"shot", "None"},
         {"wall", "no"},   {"agents", "no"},  {"finger", "0"},  {"clumsy", "100"},  {"helped", "no"}});
    int matches = options.Number("matches");
    int seed = options.Number("seed");
    EngineLog::SetPrintedFrom(LogType::Warning);
    MainThreadDispatcher::Initialize();
    Time::UseManualClock();
    std::optional<RallyFollower> follower;
    if (options.IsSet("follow")) {
        follower.emplace();
    }
    RuleCounts rules;
    Subscription saving = SaveRecordings(options);
    if (int opponent = options.Number("finger", 0, 3); opponent > 0) {
        Subscription agents = PrepareAgents(options);
        FingerMatches finger(opponent, seed, static_cast<float>(options.Number("clumsy", 0, 100)) / 100.0f,
                             options.IsSet("helped"));
        finger.Play(matches);
        finger.PrintTable();
        if (options.IsSet("rules")) {
            rules.Print();
        }
        return 0;
    }
    if (options.IsSet("boosts")) {
        BoostWorth(options.Number("level", 1, 10), options.Number("sets", 0, 99))
            .PrintTable(matches, seed, options.Text("only"));
        return 0;
    }
    if (options.IsSet("skills")) {
        std::optional<SkillPointType> only = EnumFromName<SkillPointType>(options.Text("only"));
        SkillWorth(options.Number("level", 1, 8), options.Text("style")).PrintTable(matches, seed, only);
        return 0;
    }
    if (!options.Text("misses").empty()) {
        PrintMisses(options);
        return 0;
    }
    Simulator simulator(options);
    int failed = 0;
    for (int i = 0; i < matches; ++i) {
        failed += !simulator.Play(seed + i);
    }
    simulator.PrintSpeed();
    if (options.IsSet("table")) {
        simulator.All().PrintTable();
    }
    if (options.IsSet("rules")) {
        rules.Print();
    }
    if (failed > 0) {
        std::printf("%d of %d matches failed\n", failed, matches);
    }
    return failed > 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 2;
}
