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
//     simulate --finger 1 --matches 50 [--clumsy 100]
//                                     a newcomer's finger on the screen against the first of the practice opponents:
//                                     does he win, and do his swipes do what he means? 0 % clumsy swipes like a machine

#include "engine/data/EnumNames.h"
#include "engine/data/Json.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "game/data/LocationInfo.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/testing/ScriptedMatches.h"
#include "tools/simulation/FingerMatches.h"
#include "tools/simulation/MatchShares.h"
#include "tools/simulation/RallyFollower.h"

#include <chrono>
#include <cstdlib>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

struct Options
{
    int matches = 1;
    int seed = 1;
    int sets = 0;
    int games = 6;
    int level = 7;
    /// As the player's, when it is 0.
    int opponent = 0;
    /// The skill in which the player has his level; in the others he has the opponent's.
    std::optional<SkillPointType> only;
    SurfaceType surface = SurfaceType::Acrilic;
    /// Against which of the practice opponents a person plays, from 1; 0 for scripted players.
    int finger = 0;
    int clumsy = 100;
    bool isFollowed = false;
    bool isTableWanted = false;
};

[[noreturn]] void Explain()
{
    std::fputs("simulate [--matches N] [--seed S] [--sets n] [--games n] [--surface clay|acrylic|grass] [--level 1-10] "
               "[--opponent 1-10 [--only SKILL]] [--follow] [--table]\n"
               "simulate --finger 1-3 [--clumsy PERCENT] [--matches N] [--seed S] [--follow]\n",
               stderr);
    std::exit(2);
}

SurfaceType SurfaceOf(std::string_view name)
{
    return name == "clay"      ? SurfaceType::Clay
           : name == "acrylic" ? SurfaceType::Acrilic
           : name == "grass"   ? SurfaceType::Grass
                               : (Explain(), SurfaceType());
}

Options Read(int count, char** words)
{
    Options options;
    for (int i = 1; i < count; ++i) {
        std::string_view word = words[i];
        if (word == "--follow") {
            options.isFollowed = true;
            continue;
        }
        if (word == "--table") {
            options.isTableWanted = true;
            continue;
        }
        const char* value = i + 1 < count ? words[++i] : (Explain(), nullptr);
        if (word == "--surface") {
            options.surface = SurfaceOf(value);
            continue;
        }
        if (word == "--only") {
            options.only = EnumFromName<SkillPointType>(value);
            continue;
        }
        int* number = word == "--matches"    ? &options.matches
                      : word == "--seed"     ? &options.seed
                      : word == "--sets"     ? &options.sets
                      : word == "--games"    ? &options.games
                      : word == "--level"    ? &options.level
                      : word == "--opponent" ? &options.opponent
                      : word == "--finger"   ? &options.finger
                      : word == "--clumsy"   ? &options.clumsy
                                             : (Explain(), nullptr);
        *number = std::atoi(value);
    }
    return options;
}

std::shared_ptr<MatchInfo> CreateMatch(const Options& options, int seed)
{
    std::shared_ptr<MatchInfo> match = ScriptedMatches::CreateMatch(seed, options.level);
    if (options.opponent > 0) {
        match->OpponentData = ScriptedMatches::CreatePlayer("Top", options.opponent);
        if (options.only) {
            match->PlayerData = ScriptedMatches::CreatePlayer("Bottom", options.opponent);
            match->PlayerData->Skills.GetCard(*options.only).Level = options.level;
            match->PlayerData->RecalculateSkills();
        }
    }
    match->IsTieBreakOnly = options.sets == 0;
    match->SetsCount = options.sets;
    match->GamesCount = options.games;
    auto arena = std::make_shared<LocationInfo>();
    arena->Surface_Type = options.surface;
    match->SetLocation(std::move(arena));
    return match;
}

/// Plays, counts and prints.
class Simulator
{
public:
    explicit Simulator(const Options& options) : _options(options)
    {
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
        if (_options.sets == 0) {
            return std::to_string(statistics.BottomPlayer.Points) + "-" + std::to_string(statistics.TopPlayer.Points);
        }
        std::string text;
        for (size_t set = 0; set < statistics.BottomPlayer.Games.size(); ++set) {
            text += (set ? " " : "") + std::to_string(statistics.BottomPlayer.Games[set]) + "-" +
                    std::to_string(statistics.TopPlayer.Games[set]);
        }
        return text;
    }

    Options _options;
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
{
    Options options = Read(count, words);
    EngineLog::SetPrintedFrom(LogType::Warning);
    MainThreadDispatcher::Initialize();
    Time::UseManualClock();
    std::optional<RallyFollower> follower;
    if (options.isFollowed) {
        follower.emplace();
    }
    if (options.finger > 0) {
        FingerMatches matches(options.finger, options.seed, static_cast<float>(options.clumsy) / 100.0f);
        matches.Play(options.matches);
        matches.PrintTable();
        return 0;
    }
    Simulator simulator(options);
    int failed = 0;
    for (int i = 0; i < options.matches; ++i) {
        failed += !simulator.Play(options.seed + i);
    }
    simulator.PrintSpeed();
    if (options.isTableWanted) {
        simulator.All().PrintTable();
    }
    if (failed > 0) {
        std::printf("%d of %d matches failed\n", failed, options.matches);
    }
    return failed > 0;
}
