#pragma once

#include "engine/animation/Pose.h"
#include "engine/animation/Skeleton.h"
#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Ref.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Orvanne {
struct AnimationClip;
class Fields;
class SkinnedMeshRenderer;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// Somebody beside the court who mostly holds still: two things to draw, and nothing to work out until he moves.
class CourtsideFigure final : public Component
{
public:
    /// A body from `content/figures`, and up to two colours for each piece of it that is shown.
    std::string Plan = "man";
    std::map<std::string, std::vector<Color>> Colors;
    /// How he stands at first: a move of `content/courtside/moves.json`.
    std::string Stance = "Rest";
    /// His head follows the ball.
    bool IsWatching = false;
    /// Stands where the match is seen from: he isn't drawn when the camera looks over his head.
    bool IsInTheWay = false;

    /// Ends in the pose that the move ends with.
    void Play(const std::string& move);
    /// When the present move is over.
    void PlayNext(const std::string& move);
    const std::string& CurrentMove() const { return _move; }
    void SetVisible(bool isVisible);
    bool IsVisible() const { return _isVisible; }

    static void Describe(Fields& fields);
    void Created() override;
    void Frame() override;

private:
    void Dress();
    void WatchBall();
    void MakeWay();
    void Draw(bool isDrawn);
    void Show();

    std::string _move;
    std::string _nextMove;
    std::shared_ptr<const AnimationClip> _clip;
    /// Seconds since the move began.
    float _time = 0.0f;
    Pose _from;
    Pose _pose;
    /// Degrees to the right.
    float _look = 0.0f;
    bool _isMoving = false;
    bool _isVisible = true;
    bool _isDrawn = true;
    std::vector<Ref<SkinnedMeshRenderer>> _renderers;
};

} // namespace Orvanne::Kestrune
