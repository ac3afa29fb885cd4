#pragma once

#include "engine/runtime/SceneDocument.h"
#include "game/terms/PlayerCourtSides.h"

#include <string>

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

struct AnimationReplayScoreEventArgs;
struct GoalEventArgs;
struct NewServeEventArgs;
struct Score;
class ScoreRow;

/// The score board of any match. It turns with the next serve, as boards do; that of a race counts at once and has a
/// clock.
class ScoreView final : public Component
{
public:
    static void Describe(Fields& fields);

    /// "15", "40", "Ad", "D"; nothing beside an advantage.
    static std::string GameWord(int own, int other);
    /// Minutes and started seconds: "01:00".
    static std::string ClockText(float seconds);

    void Enabled() override;
    void Frame() override;

private:
    void OnMatchStart();
    void OnNewServe(const NewServeEventArgs& args);
    void OnGoal(const GoalEventArgs& args);
    void OnReplayScore(const AnimationReplayScoreEventArgs& args);

    void Show(const Score& score, bool isOver = false);
    void ShowSide(ScoreRow& row, const Score& score, PlayerCourtSides side, bool isOver) const;
    void ShowServer(PlayerCourtSides side);

    Ref<ScoreRow> _top;
    Ref<ScoreRow> _bottom;
    /// Of a race.
    Ref<SceneObject> _clock;
    Ref<Label> _timeLeft;
};

} // namespace Orvanne::Kestrune
