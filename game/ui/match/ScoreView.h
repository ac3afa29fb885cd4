#pragma once

#include "engine/runtime/Component.h"
#include "game/match/rules/Score.h"

#include <string>

namespace Orvanne {
class Painter;
}

namespace Orvanne::Kestrune {

struct GoalEventArgs;
struct MatchStartEventArgs;
struct NewServeEventArgs;

/// The score at the top of the screen: names, who serves, games of each set and the points of the game; and, after a point,
/// what the umpire says.
class ScoreView final : public Component
{
public:
    void Enabled() override;

private:
    void OnMatchStart(const MatchStartEventArgs& args);
    void OnNewServe(const NewServeEventArgs& args);
    void OnGoal(const GoalEventArgs& args);
    void Paint(Painter& painter);
    void PaintBoard(Painter& painter) const;
    void PaintCall(Painter& painter);
    std::string PointsText(bool isTop) const;

    std::string _names[2];
    Kestrune::Score _score;
    bool _isTopServing = false;
    bool _isMatch = false;
    std::string _call;
    float _callTime = 0.0f;
};

} // namespace Orvanne::Kestrune
