#pragma once

#include "engine/data/EnumNames.h"
#include "game/core/Grid.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/GameplayDifficultyTunningController.h"
#include "game/match/rules/Judge.h"
#include "game/replay/MatchHighlightController.h"

#include <cstdio>
#include <map>

namespace Orvanne::Kestrune {

/// How often rules act that are easily dead without anybody noticing.
class RuleCounts
{
public:
    RuleCounts()
    {
        _subscriptions.push_back(
            CharacterGameBehaviour::StrikePrepared_E.Add([this](const StrikeHitParameters& strike) {
                const HitInfo& hit = *strike.HitInfo;
                const Character& hitter = *Grid::JDG()->GetCharacter(hit.ShotFromCourtSide);
                if (hit.ShotType == ShotTypes::Serve) {
                    return;
                }
                ++_returns;
                _withoutSwing += !hitter.AnimatedMovementSystem().IsHitAnimation();
                GameStates state = hitter.GameBehaviour().GameState();
                _notAsked += state != GameStates::PrepareReturnShot && state != GameStates::PrepareReturnServe;
            }));
        _subscriptions.push_back(
            CharacterAutoAdjustment::AutoAdjustment_E.Add([this](const AutoAdjustmentEventArgs& args) {
                using enum AdjustmentSubType;
                const AdjustmentPoint& point = *args.AdjustmentParametrs->AdjustmentPoint;
                _lobReplies += point.PointType == RiseAfterBounceLob || point.PointType == TopAfterBounceLob ||
                               point.PointType == FallAfterBounceLob;
                _lostRuns += point.DisapointmentType == AdjustmentDisapointmentTypes::DisapointmentWithShot;
            }));
        _subscriptions.push_back(MatchHighlightController::MatchReviewAdvice_E.Add(
            [this](const MatchReviewAction& advice) { ++_advice[advice.MatchAdvice]; }));
        _subscriptions.push_back(Judge::MatchEnded.Add([this](const MatchEndEventArgs&) {
            const auto& uses = Grid::JDG()->GameplayDifficultytunningController().UsesInMatch();
            ++_matches;
            for (size_t i = 0; i < uses.Reductions.size(); ++i) {
                _help.Reductions[i] += uses.Reductions[i];
            }
            _help.WeakRecoveries += uses.WeakRecoveries;
            _help.FaultRecoveries += uses.FaultRecoveries;
            _help.SafeShots += uses.SafeShots;
        }));
    }

    void Print() const
    {
        auto row = [this](const char* what, int count) {
            std::printf("%-36s %8d %10.1f\n", what, count, _matches ? 1000.0 * count / _matches : 0.0);
        };
        std::printf("%-36s %8s %10s\n", "", "here", "in 1000");
        row("returns", _returns);
        row("returns after the swing had ended", _withoutSwing);
        row("balls that no agent is asked about", _notAsked);
        row("lobs left to bounce", _lobReplies);
        row("swings past a lost ball", _lostRuns);
        row("help: opponent recovers late", _help.Reductions[0]);
        row("help: opponent answers slowly", _help.Reductions[1]);
        row("help: opponent may hit out", _help.Reductions[2]);
        row("help: opponent may hit to the player", _help.Reductions[3]);
        row("help: opponent hardly recovers", _help.WeakRecoveries);
        row("help: opponent kept in the middle", _help.FaultRecoveries);
        row("help: player can't miss", _help.SafeShots);
        for (auto [type, count] : _advice) {
            row(("advice: " + EnumName(type)).c_str(), count);
        }
    }

private:
    int _matches = 0;
    int _returns = 0;
    int _withoutSwing = 0;
    int _notAsked = 0;
    int _lobReplies = 0;
    int _lostRuns = 0;
    std::map<MatchReviewAdviceType, int> _advice;
    GameplayDifficultyTunningController::Uses _help;
    std::vector<Subscription> _subscriptions;
};

} // namespace Orvanne::Kestrune
