#pragma once

#include "engine/runtime/Component.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "game/replay/DevelopmentMenuSettings.h"
#include "game/terms/PlayerCourtSides.h"

#include <memory>
#include <optional>

namespace Orvanne {
class LineRenderer;
}

namespace Orvanne::Kestrune {

class CourtMark;
class ShotCircleUI;
struct IndicatorAction;
struct MiniGameUpdateEventArgs;
struct SetHitPointEventArgs;
struct SetMovePointEventArgs;
struct ShotPoint;
struct SwipeState;
enum class TimingState;

/// The signs on the court during a match: where shots land, where the player runs to, the print of the ball's bounce,
/// the player's swipe and the way his shot will take.
class GizmosController final : public Component
{
public:
    /// Whose marks are seen. The opponent's only show where his shots went out.
    void DisplayActionPoints(bool state, PlayerCourtSides side);
    bool IsGeezmosDisplayedForPlayer(PlayerCourtSides side) const
    {
        return IsBottom(side) ? _isBottomShown : _isTopShown;
    }

    /// For developers, and kept for the life of the game.
    struct Switches
    {
        /// A ball that was in or out by a hair is shown clearly on the line, or so far beside it.
        bool UseBallFootprintAdjustmentNearLines = true;
        float OutOfCourtBallFootprintShift = 0.01f;
        /// Also the steps of a run that goes on.
        bool IsDisplayMovePointsForContinuesMotions = false;
        /// Where the player's gamepad seems to lead him: agents learn that from him.
        bool IsDisplayAgentLearnMovePosition = false;
        /// Where agents have just learned that somebody went or hit.
        bool IsDisplayLearnedActions = false;
    };
    static Switches& Developer();

    void Created() override;
    void Enabled() override;
    void Frame() override;

private:
    void OnSetHitPoint(SetHitPointEventArgs& args);
    void OnSetMovePoint(const SetMovePointEventArgs& args);
    void OnScoreCheck(const BallOnGroundScoreCheckEventArgs& args);
    void OnBallOnGround();
    void OnHitBall();
    void OnNewServe();
    void OnServeGame(const MiniGameUpdateEventArgs& serve);
    void OnGoal();
    void OnLearned(Vector3 position);
    void OnMatchEnd();
    void OnSwipeTimed(const std::shared_ptr<SwipeState>& swipe, TimingState timing);
    void OnRecordedMark(const IndicatorAction& mark, const IndicatorAction* stroke);
    void ShowRecordedCircle();
    void TellWhatIsShown(DevelopmentMenuSettings::AISettings& settings);
    void HideMarks();
    void HideTrace();

    void ShowFootprint(const BallOnGroundScoreCheckEventArgs& bounce);
    void ShowPreview();
    void ShowHeading();

    /// Of one side.
    struct Marks
    {
        CourtMark* hit = nullptr;
        /// Where a shot will land that is only planned.
        CourtMark* nextHit = nullptr;
        CourtMark* move = nullptr;
        CourtMark* nextMove = nullptr;
    };
    Marks& MarksOf(PlayerCourtSides side) { return IsBottom(side) ? _bottom : _top; }

    Marks _bottom;
    Marks _top;
    CourtMark* _footprint = nullptr;
    CourtMark* _heading = nullptr;
    CourtMark* _learned = nullptr;
    ShotCircleUI* _bottomCircle = nullptr;
    ShotCircleUI* _topCircle = nullptr;
    /// Where a gamepad aims the serve, and where a recorded shot went.
    ShotCircleUI* _serveAim = nullptr;
    struct RecordedCircle
    {
        Vector3 position;
        float radius = 0.0f;
        /// When the time is over.
        float lastRadius = 0.0f;
        float timeLeft = 0.0f;
        /// Goes then.
        bool isStruck = false;
    };
    std::optional<RecordedCircle> _recordedCircle;
    LineRenderer* _trace = nullptr;
    LineRenderer* _preview = nullptr;
    std::shared_ptr<SwipeState> _swipe;
    /// Judged before the ball is there: its print waits for it.
    std::optional<BallOnGroundScoreCheckEventArgs> _comingBounce;
    bool _isBottomShown = true;
    bool _isTopShown = false;
    /// Closed between points.
    bool _isOpen = true;
    bool _isBounceAwaited = false;
};

} // namespace Orvanne::Kestrune
