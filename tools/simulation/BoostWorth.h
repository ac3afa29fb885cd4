#pragma once

#include "game/data/profile/BoostInstance.h"
#include "game/data/tables/GameData.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/testing/ScriptedMatches.h"

#include <cstdio>

namespace Orvanne::Kestrune {

/// What each boost is worth to a player who has it in every serve of a match against his equal.
class BoostWorth
{
public:
    explicit BoostWorth(int level) : _level(level) {}

    void PrintTable(int matches, int seed)
    {
        std::printf("%-16s %8s %8s %8s\n", "boost", "points %", "worth", "used %");
        double without = Play(nullptr, matches, seed);
        std::printf("%-16s %8.1f\n", "none", without);
        for (const auto& card : GameData::Instance().Boosts) {
            double with = Play(card, matches, seed);
            std::printf("%-16s %8.1f %+8.1f %8.0f\n", card->Id.c_str(), with, with - without, 100.0 * _used / _serves);
        }
    }

private:
    /// The share of points that he wins.
    double Play(const std::shared_ptr<const BoostInfo>& card, int matches, int seed)
    {
        int points = 0;
        int won = 0;
        _used = _serves = 0;
        Subscription goals = Judge::GoalScored.Add([&](const GoalEventArgs& args) {
            points += args.GoalOfPlayer != PlayerCourtSides::None;
            won += IsBottom(args.GoalOfPlayer);
        });
        Subscription start = Judge::MatchStarting.Add([&](const MatchStartingEventArgs& args) {
            args.BottomCharacter->Object().Get<BoostManager>()->SelectBoost(card ? std::make_shared<BoostInstance>(card)
                                                                                 : nullptr);
        });
        Subscription serves = Judge::ServeEnd_E.Add([&](const ServeEndEventData&) {
            auto& boosts = *Grid::JDG()->BottomPlayer()->Object().Get<BoostManager>();
            ++_serves;
            _used += boosts.WasUsedInThisServe();
            boosts.ForgetUse();
        });
        for (int i = 0; i < matches; ++i) {
            _matches.Play(ScriptedMatches::CreateMatch(seed + i, _level));
        }
        return 100.0 * won / points;
    }

    int _level;
    int _used = 0;
    int _serves = 0;
    ScriptedMatches _matches;
};

} // namespace Orvanne::Kestrune
