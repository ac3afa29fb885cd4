#pragma once

#include "game/data/tables/GameData.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/testing/ScriptedMatches.h"

#include <cstdio>
#include <optional>

namespace Orvanne::Kestrune {

/// What each skill is worth to somebody who is two levels ahead in it alone, and how often the shots come that some of
/// them are about. Of 1000 tiebreaks, half a point in a hundred is chance.
class SkillWorth
{
public:
    /// `style`: how both play, from `content/world/styles.json`.
    SkillWorth(int level, std::string style) : _level(level), _style(std::move(style)) {}

    /// `only`: one skill instead of all.
    void PrintTable(int matches, int seed, std::optional<SkillPointType> only)
    {
        std::printf("%-16s %8s %8s   %s\n", "level %", "points", "matches", "of all shots: volleys, smashes, lobs");
        Play("none", std::nullopt, matches, seed);
        for (const auto& skill : GameData::Instance().Skills) {
            if (only ? skill->Type == *only : skill->IsUpgradable) {
                Play(skill->Id.c_str(), skill->Type, matches, seed);
            }
        }
    }

private:
    void Play(const char* name, std::optional<SkillPointType> ahead, int matches, int seed)
    {
        constexpr int knowsAllShots = 20;
        int points = 0;
        int ownPoints = 0;
        int won = 0;
        int shots = 0;
        int volleys = 0;
        int smashes = 0;
        int lobs = 0;
        Subscription results = Judge::MatchEnded.Add([&](const MatchEndEventArgs& args) {
            won += IsBottom(args.WinnerSide);
            ownPoints += args.Statistics->BottomPlayer.Points;
            points += args.Statistics->BottomPlayer.Points + args.Statistics->TopPlayer.Points;
            for (const auto& serve : args.Statistics->ServesStatistics) {
                for (const BallHitStatisticsData& hit : serve->BallHitStatistics) {
                    ++shots;
                    volleys += hit.ShotType == ShotTypes::Volley || hit.ShotType == ShotTypes::QuickVolley ||
                               hit.ShotType == ShotTypes::DifficultStretchVolley;
                    smashes += hit.ShotType == ShotTypes::Smash;
                    lobs += hit.ShotType == ShotTypes::Lob;
                }
            }
        });
        for (int i = 0; i < matches; ++i) {
            auto match = ScriptedMatches::CreateMatch(seed + i, _level);
            for (const auto& player : {match->PlayerData, match->OpponentData}) {
                player->Agent.Style = _style;
                player->Level = knowsAllShots;
            }
            if (ahead) {
                match->PlayerData->Skills.GetCard(*ahead).Level += 2;
                match->PlayerData->RecalculateSkills();
            }
            _matches.Play(match);
        }
        auto share = [](int part, int whole) { return 100.0 * part / std::max(whole, 1); };
        std::printf("%-16s %8.1f %8.0f %10.1f %6.1f %6.1f\n", name, share(ownPoints, points), share(won, matches),
                    share(volleys, shots), share(smashes, shots), share(lobs, shots));
        std::fflush(stdout);
    }

    int _level;
    std::string _style;
    ScriptedMatches _matches;
};

} // namespace Orvanne::Kestrune
