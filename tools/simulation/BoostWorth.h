#pragma once

#include "game/data/profile/BoostInstance.h"
#include "game/data/tables/GameData.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/testing/ScriptedMatches.h"

#include <cstdio>

namespace Orvanne::Kestrune {

/// What each boost is worth to a player against his equal: in points when he has it in every serve, and in matches when
/// he has the three cards that a player gets with it. Without sets a match is one tiebreak.
class BoostWorth
{
public:
    BoostWorth(int level, int sets) : _level(level), _sets(sets) {}

    /// `only`: one boost instead of all.
    void PrintTable(int matches, int seed, const std::string& only)
    {
        std::printf("%-16s %8s %8s %8s %14s\n", "boost", "points %", "worth", "used %", "3 cards: won %");
        Result without = Play(nullptr, ForEver, matches, seed);
        std::printf("%-16s %8.1f %8s %8s %14.0f\n", "none", without.points, "", "", without.matches);
        for (const auto& card : GameData::Instance().Boosts) {
            if (!only.empty() && card->Id != only) {
                continue;
            }
            Result always = Play(card, ForEver, matches, seed);
            Result threeTimes = Play(card, 3, matches, seed);
            std::printf("%-16s %8.1f %+8.1f %8.0f %14.0f\n", card->Id.c_str(), always.points,
                        always.points - without.points, always.used, threeTimes.matches);
        }
    }

private:
    static constexpr int ForEver = 1 << 20;

    /// Shares of a hundred.
    struct Result
    {
        double points = 0.0;
        double matches = 0.0;
        /// Serves in which it has made a difference.
        double used = 0.0;
    };

    static BoostManager& Boosts() { return *Grid::JDG()->BottomPlayer()->Object().Get<BoostManager>(); }

    /// A card is paid with each point, or only with those in which it has helped, as in the game.
    Result Play(const std::shared_ptr<const BoostInfo>& card, int cards, int matches, int seed)
    {
        int points = 0;
        int serves = 0;
        Result won;
        Subscription start = Judge::MatchStarting.Add([&](const MatchStartingEventArgs& args) {
            auto boost = card ? std::make_shared<BoostInstance>(card) : nullptr;
            if (boost) {
                boost->Count = cards;
            }
            args.BottomCharacter->Object().Get<BoostManager>()->SelectBoost(boost);
        });
        Subscription ends = Judge::ServeEnd_E.Add([&](const ServeEndEventData& serve) {
            ++serves;
            points += serve.GoalSide != PlayerCourtSides::None;
            won.points += IsBottom(serve.GoalSide);
            bool wasUsed = Boosts().WasUsedInThisServe();
            won.used += wasUsed;
            Boosts().ForgetUse();
            bool isPaid = wasUsed || (card && !card->ConsumeOnlyIfUse);
            if (isPaid && serve.GoalSide != PlayerCourtSides::None && Boosts().Boost() &&
                --Boosts().Boost()->Count == 0) {
                Boosts().SelectBoost(nullptr);
            }
        });
        Subscription results =
            Judge::MatchEnded.Add([&](const MatchEndEventArgs& args) { won.matches += IsBottom(args.WinnerSide); });
        for (int i = 0; i < matches; ++i) {
            auto match = ScriptedMatches::CreateMatch(seed + i, _level);
            match->IsTieBreakOnly = _sets == 0;
            match->SetsCount = _sets;
            _matches.Play(match);
        }
        return {100.0 * won.points / points, 100.0 * won.matches / matches, 100.0 * won.used / serves};
    }

    int _level;
    int _sets;
    ScriptedMatches _matches;
};

} // namespace Orvanne::Kestrune
