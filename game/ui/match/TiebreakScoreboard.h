#pragma once

#include "engine/runtime/SceneDocument.h"
#include "game/terms/PlayerCourtSides.h"

#include <string>

namespace Orvanne {
class TextRenderer;
}

namespace Orvanne::Kestrune {

class MatchInfo;
struct AnimationReplayScoreEventArgs;
struct GoalEventArgs;
struct NewServeEventArgs;
struct Score;

/// The score board that stands beside the court, for the stands and the cameras. It turns when a point is over.
class TiebreakScoreboard final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;

private:
    void OnPreMatch(const MatchInfo& match);
    void OnMatchStart();
    void OnGoal(const GoalEventArgs& args);
    void OnNewServe(const NewServeEventArgs& args);
    void OnReplayScore(const AnimationReplayScoreEventArgs& args);
    void ShowNames();
    void ShowServer(PlayerCourtSides side);
    void ShowScore(const Score& score);

    Ref<TextRenderer> _playerName;
    Ref<TextRenderer> _opponentName;
    Ref<TextRenderer> _playerScore;
    Ref<TextRenderer> _opponentScore;
    Ref<SceneObject> _playerServes;
    Ref<SceneObject> _opponentServes;
};

} // namespace Orvanne::Kestrune
