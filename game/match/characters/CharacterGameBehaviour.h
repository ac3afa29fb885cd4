#pragma once

#include "game/match/characters/CharacterComponent.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/characters/SetHitPointEventArgs.h"

namespace Orvanne::Kestrune {

struct AdjustmentParametrs;
class Area;
class Ball;
class PowerShotController;
class ShotCircle;
class StaminaController;
struct StrikeHitParameters;
class V2_PhysicsBallMotionModelStrikeParams;

struct ServeTossEventArgs
{
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
    bool IsTossStart = false;
};

struct GameStateUpdateEventArgs
{
    GameStates NewGameState = GameStates::NotInGame;
    GameStates OldGameState = GameStates::NotInGame;
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
};

/// What a character does with the ball: takes the shots that its commander plans, serves, and strikes when the ball
/// arrives. Its events are shared by both characters; listeners tell them apart by court side.
class CharacterGameBehaviour final : public CharacterComponent
{
public:
    static inline StaticEvent<SetHitPointEventArgs&> SetHitPoint_E;
    /// Just before `HitBall_E`, with the same arguments: the receiver adds how it stands.
    static inline StaticEvent<HitBallEventArgs&> PreHitBall_E;
    static inline StaticEvent<HitBallEventArgs&> HitBall_E;
    /// The ball came within reach and no shot was planned for it.
    static inline StaticEvent<Ball&> BallMissed;
    static inline StaticEvent<const ServeTossEventArgs&> ServeToss_E;
    static inline StaticEvent<const GameStateUpdateEventArgs&> GameStateUpdate_E;
    /// Seconds left until the local player serves by itself.
    static inline StaticEvent<int> AutoServeIterator;

    CharacterGameBehaviour();
    ~CharacterGameBehaviour() override;

    PlayerCourtSides CharacterCourtSide() const { return _courtSide; }
    void SetCharacterCourtSide(PlayerCourtSides side) { _courtSide = side; }
    bool IsBottomPlayer() const { return IsBottom(_courtSide); }
    bool IsTopPlayer() const { return IsTop(_courtSide); }

    Kestrune::ShotCircle& ShotCircle() const { return *_shotCircle; }
    Kestrune::StaminaController& StaminaController() const { return *_staminaController; }
    Kestrune::PowerShotController& PowerShotController() const { return *_powerShotController; }

    // The state of the game as this character sees it.

    GameStates GameState() const { return _gameState; }
    void ForceGameState(GameStates state);
    /// Who serves the next point.
    void SetServeMode(bool isMyServe);
    bool IsServe() const { return _isServe; }
    /// Its motion tells that the shot animation has ended.
    void OnShotEnd();
    bool IsAgentCanActing() const;
    /// An agent shows its boost first: it must not serve for so long.
    void AddBeforeServeBoostDelay(float seconds);
    bool IsAgentHasBoostDelay() const;

    // Planned shots.

    /// The one way in for every planned shot. Ignored once the point is over, and when a serve is planned already.
    void SetNextHitPoint(std::shared_ptr<ShotPoint> point);
    /// Stores and announces a point as it is; none drops it.
    void SetNextShotPoint(std::shared_ptr<ShotPoint> point);
    void SetExecutedShotPoint(std::shared_ptr<ShotPoint> point);
    const std::shared_ptr<ShotPoint>& NextShotPoint() const { return _nextShotPoint; }
    const std::shared_ptr<ShotPoint>& ExecutedShotPoint() const { return _executedShotPoint; }
    bool HasExecutedOrNextHitPoint() const { return _nextShotPoint || _executedShotPoint; }
    void ResetHitPoints(bool onlyExecuted);
    /// Announces the points once more: a paused recording goes on from here.
    void ApplyCurrentPoints();
    Vector3 NextHitPointPositionOrDefault() const;
    /// Undefined while no shot is planned.
    ShotTypes NextShotType() const;
    void SetShotPointType(ShotTypes type);
    /// Moves the planned shot and its circle.
    void UpdateNextShotPoint(Vector3 position);
    /// Where its shots must land now: the service box while it serves.
    const Area& TargetShotArea() const;
    /// The auto-adjustment has chosen how to meet the ball: the planned shot becomes one that can be played so.
    void OnCharacterAutoAdjustment(const AdjustmentParametrs& parameters);

    // Serving.

    void ServeHit(float precision, float power, Vector3 servePoint, TimingState timing, ShotInputType inputType);
    /// Serves when the character has come to rest.
    void DelayedServeHit(float precision, float power, Vector3 servePoint, TimingState timing);
    void CancelServeShotCallback() { _serveAction = nullptr; }
    void OnServeTossStart();
    void OnServeTossEnd(bool isReplay);
    /// The racket meets the tossed ball: told by the serve animation.
    void SetMomentToPerfectServe();
    void TryCreateFakeBallInHand();
    static void AutoserveCountdownIteration(int secondsLeft) { AutoServeIterator.Invoke(secondsLeft); }

    // Striking.

    /// The return hit, computed and waiting for the ball to arrive.
    const std::shared_ptr<StrikeHitParameters>& StrikeHitParams() const { return _strikeHitParameters; }
    bool IsBallCanBeReturnByHeight() const;
    /// The ball's place is taken by the racket or the body; `isBehind`: it has passed both.
    bool IsPointInRacketOrCharacterBodyDepthBuffer(Vector3 position, bool& isBehind) const;
    /// 0 when the ball goes on in its direction, 1 when it goes straight back.
    static float CalcDirectionChangeAmount(const HitInfo& incoming, Vector3 start, Vector3 target);
    /// Racket centre minus ball at the last strike of either character.
    static Vector3 LastBallRacketDiff();

    /// Practice: serves may be planned anew and the shot circle stands at once.
    bool FreeHits = false;
    bool IsTossBallForServe = false;
    /// Off from the moment a point is scored until the next serve.
    bool IsExecuteShots = true;
    bool IsUseShotCircle = true;
    /// The next shot is kept inside the court.
    bool IsNeverMiss = false;
    bool IsDropShotBoost = false;
    bool IsMissingShotPointAtBallReturn = false;
    /// The next shot whose circle reaches out of the court goes out.
    bool ForceShotCircleMissOnNextOpportunity = false;
    // Practice and lessons set these to shape the next shots.
    std::optional<float> CustomPowerModifier;
    std::optional<ShotTypes> CustomShotType;
    std::optional<float> CustomPreviousSpeedForServe;

    void Init(Character& character) override;
    void Enabled() override;
    void Disabled() override;
    void Destroyed() override;
    void FixedStep() override;
    HookOrder Order() const override { return OrderIn(StepRow::Shots); }

private:
    std::unique_ptr<Kestrune::ShotCircle> _shotCircle;
    std::unique_ptr<Kestrune::StaminaController> _staminaController;
    std::unique_ptr<Kestrune::PowerShotController> _powerShotController;
    PlayerCourtSides _courtSide = PlayerCourtSides::None;
    GameStates _gameState = GameStates::NotInGame;
    bool _isServe = false;
    std::shared_ptr<ShotPoint> _nextShotPoint;
    std::shared_ptr<ShotPoint> _executedShotPoint;
    std::shared_ptr<StrikeHitParameters> _strikeHitParameters;
    std::function<void()> _serveAction;
};

} // namespace Orvanne::Kestrune
