#pragma once

#include "game/match/rules/JudgeEventArgs.h"
#include "game/match/rules/ServeStatisticsData.h"

#include <algorithm>
#include <cstdio>

namespace Orvanne::Kestrune {

/// How points went, counted: of one match, or of many together.
struct MatchShares
{
    int points = 0;
    int shots = 0;
    int aces = 0;
    int doubleFaults = 0;
    int winners = 0;
    int errors = 0;
    int errorsInNet = 0;
    int faults = 0;
    int faultsInNet = 0;
    int firstServesIn = 0;
    int wonByServer = 0;
    int wonOnFirstServe = 0;
    int wonOnSecondServe = 0;
    int longestRally = 0;
    /// Points of 1 to 3, 4 to 6, 7 to 9 and more shots.
    int lengths[4] = {};

    /// `isSecondServe`: the point began with it.
    void Add(const GoalEventArgs& goal, PlayerCourtSides server, bool isSecondServe)
    {
        const ServeStatisticsData& serve = *goal.ServeStatistics;
        bool isInNet = goal.GoalReason == GoalReasonTypes::NetShot;
        if (goal.GoalOfPlayer == PlayerCourtSides::None) {
            ++faults; // the first one
            faultsInNet += isInNet;
            return;
        }
        int rally = serve.ServeBallHitCount;
        bool isWonByServer = goal.GoalOfPlayer == server;
        ++points;
        shots += rally;
        longestRally = std::max(longestRally, rally);
        ++lengths[std::clamp((rally - 1) / 3, 0, 3)];
        firstServesIn += !isSecondServe;
        wonByServer += isWonByServer;
        (isSecondServe ? wonOnSecondServe : wonOnFirstServe) += isWonByServer;
        if (serve.IsAce) {
            ++aces;
        } else if (rally == 1 && !isWonByServer) {
            ++doubleFaults;
            ++faults;
            faultsInNet += isInNet;
        } else if (IsWinner(goal.GoalReason)) {
            ++winners;
        } else {
            ++errors;
            errorsInNet += isInNet;
        }
    }

    void Add(const MatchShares& other)
    {
        for (int MatchShares::*count :
             {&MatchShares::points, &MatchShares::shots, &MatchShares::aces, &MatchShares::doubleFaults,
              &MatchShares::winners, &MatchShares::errors, &MatchShares::errorsInNet, &MatchShares::faults,
              &MatchShares::faultsInNet, &MatchShares::firstServesIn, &MatchShares::wonByServer,
              &MatchShares::wonOnFirstServe, &MatchShares::wonOnSecondServe}) {
            this->*count += other.*count;
        }
        for (int i = 0; i < 4; ++i) {
            lengths[i] += other.lengths[i];
        }
        longestRally = std::max(longestRally, other.longestRally);
    }

    double MeanRally() const { return points ? double(shots) / points : 0.0; }

    /// Beside what thousands of tour matches came to.
    void PrintTable() const
    {
        auto row = [](const char* what, int part, int whole, const char* men, const char* women) {
            std::printf("%-28s %6.1f %8s %8s\n", what, whole ? 100.0 * part / whole : 0.0, men, women);
        };
        std::printf("%-28s %6s %8s %8s\n", "%", "here", "men", "women");
        row("first serves in", firstServesIn, points, "62", "62.7");
        row("aces", aces, points, "7.6", "4.1");
        row("double faults", doubleFaults, points, "3.6", "4.9");
        row("won by the server", wonByServer, points, "63.7", "56.9");
        row("won on first serve", wonOnFirstServe, firstServesIn, "73", "63.8");
        row("won on second serve", wonOnSecondServe, points - firstServesIn, "52", "45.4");
        row("winners, aces included", winners + aces, points, "32", "29.8");
        row("errors but double faults", errors, points, "", "");
        row("of them in the net", errorsInNet, errors, "33", "33");
        row("of all faults in the net", faultsInNet, faults, "40", "40");
        row("1 to 3 shots", lengths[0], points, "61", "");
        row("4 to 6 shots", lengths[1], points, "22", "");
        row("7 to 9 shots", lengths[2], points, "7", "");
        row("10 shots and more", lengths[3], points, "8", "");
    }
};

} // namespace Orvanne::Kestrune
