#pragma once

#include "engine/runtime/SceneDocument.h"
#include "game/match/rules/Score.h"

namespace Orvanne::Kestrune {

struct MatchStartEventArgs;
struct NewServeEventArgs;
struct GoalEventArgs;
class Character;

/// The score board: names, who serves, games, points, and how fresh both are. A race counts points.
class ScoreView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    void OnMatchStart(const MatchStartEventArgs& args);
    void OnNewServe(const NewServeEventArgs& args);
    void OnGoal(const GoalEventArgs& args);
    void Refresh();
    void ShowRow(SceneObject& row, bool isTop) const;
    std::string PointsText(bool isTop) const;
    static void ShowStamina(SceneObject& row, const Character* character);

    Ref<SceneObject> _top;
    Ref<SceneObject> _bottom;
    Score _score;
    bool _isTopServing = false;
};

} // namespace Orvanne::Kestrune
