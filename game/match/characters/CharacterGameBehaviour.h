#pragma once

#include "engine/data/Reasons.h"
#include "game/match/ball/FakeBall.h"
#include "game/match/characters/CharacterComponent.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/characters/SetHitPointEventArgs.h"
#include "game/match/characters/StrikeHitParameters.h"
#include "game/replay/format/GameplayActions.h"
#include "game/steps/OwnedFixedRoutine.h"

namespace Orvanne::Kestrune {

struct AdjustmentParametrs;
class Area;
class Ball;
struct BallOnGroundEventArgs;
struct CharacterMoveToEventArgs;
struct MatchStartEventArgs;
struct MotionEndEventArgs;
struct NewServeEventArgs;
class PowerShotController;
class ReturnShot;
class ServeShot;
class ShotCircle;
class StaminaController;

struct ServeTossEventArgs
{
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
    /// False: it is over, with or without a serve.
    bool IsTossStart = false;
};

struct GameStateUpdateEventArgs
{
    GameStates NewGameState = GameStates::NotInGame;
    GameStates OldGameState = GameStates::NotInGame;
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
};

/// Why a character's shots are kept inside the court.
enum class SafeShots
{
    Boost,
    Lesson,
    /// Until he leads by two points.
    FirstMatch,
    /// For one shot, to who plays badly today.
    Help,
    /// He wants to look at something else.
    Developer
};

/// What a character does with the ball: it takes the shots that its commander plans, serves, and strikes when the ball
/// arrives. Both characters share its events; listeners tell them apart by court side.
class CharacterGameBehaviour final : public CharacterComponent
{
public:
    static inline StaticEvent<SetHitPointEventArgs&> SetHitPoint_E;
    /// A swipe that is still being drawn leads the planned shot elsewhere.
    static inline StaticEvent<const ShotPoint&, PlayerCourtSides> ShotAimed_E;
    /// Just before `HitBall_E`, with the same arguments: the receiver adds how it stands.
    static inline StaticEvent<HitBallEventArgs&> PreHitBall_E;
    static inline StaticEvent<HitBallEventArgs&> HitBall_E;
    /// The ball is there, and no shot was planned for it.
    static inline StaticEvent<Ball&> BallMissed;
    static inline StaticEvent<const ServeTossEventArgs&> ServeToss_E;
    static inline StaticEvent<const GameStateUpdateEventArgs&> GameStateUpdate_E;
    /// Seconds left until the local player serves by itself.
    static inline StaticEvent<int> AutoServeIterator;
    /// A hit is computed and waits for its moment. Against another device it is slowed down here, and sent.
    static inline StaticEvent<StrikeHitParameters&> StrikePrepared_E;
    /// Against another device: the local player is about to swing for his serve.
    static inline StaticEvent<> ServeSwing_E;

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
    /// Its movement tells that a shot animation has ended.
    void OnShotEnd();
    bool IsAgentCanActing() const;
    /// An agent shows its boost first: it must not serve for so many seconds.
    void AddBeforeServeBoostDelay(float seconds);

    // Planned shots.

    /// The one way in for every planned shot. Ignored once the point is over, and when a serve is planned already.
    void SetNextHitPoint(std::shared_ptr<ShotPoint> point);
    /// None while no shot is planned.
    const std::shared_ptr<ShotPoint>& NextShotPoint() const { return _nextShotPoint; }
    /// Of its last hit; none once the ball has come back.
    const std::shared_ptr<ShotPoint>& ExecutedShotPoint() const { return _executedShotPoint; }
    bool HasExecutedOrNextHitPoint() const { return _nextShotPoint || _executedShotPoint; }
    /// `Undefined` while no shot is planned.
    ShotTypes NextShotType() const;
    /// A swipe that is still being drawn changes the planned shot.
    void SetShotPointType(ShotTypes type);
    void UpdateNextShotPoint(Vector3 position);
    /// Shows where a shot would go that isn't planned yet. One that is planned already goes there too.
    void PreviewShotPoint(ShotPoint point);
    /// Announces the points once more: a paused recording goes on from here.
    void ApplyCurrentPoints();
    /// It is decided how the character will meet the ball: the planned shot becomes one that can be played so.
    void OnCharacterAutoAdjustment(const AdjustmentParametrs& parameters);

    // Serving.

    void ServeHit(float precision, float power, Vector3 servePoint, TimingState timing, ShotInputType inputType);
    /// Serves as soon as the character stands.
    void DelayedServeHit(float precision, float power, Vector3 servePoint, TimingState timing);
    void CancelServeShotCallback() { _serveAction = nullptr; }
    void OnServeTossStart();
    void OnServeTossEnd();
    bool IsTossBallForServe() const { return _isTossBallForServe; }
    void TryCreateFakeBallInHand();

    // Played on another device: the ball is struck here as it was there.

    void StartRemoteServe(bool isOverhead, float delay);
    void FollowRemoteServe(std::shared_ptr<StrikeHitParameters> strike, float delay);
    void FollowRemoteHit(std::shared_ptr<StrikeHitParameters> strike);

    // Striking.

    /// The return, computed and waiting for the ball to arrive; none otherwise.
    const std::shared_ptr<StrikeHitParameters>& StrikeHitParams() const;
    /// Where shots must land now: the service box while it serves.
    const Area& TargetShotArea() const;
    /// From where a shot starts that has no ball yet.
    Vector3 GetShotStartPosition(ShotTypes shotType) const;
    static constexpr float DefaultTopspinShotHeight = 0.7f;
    /// Keeps a target away from the net, the farther the hitter stands behind. `correction` is by how much.
    Vector3 CorrectShotPointWithNetBuffer(Vector3 position, float& correction) const;
    /// Well aimed, but not so well that it couldn't go out.
    bool IsShotPointCanMissButStillInCourt(Vector3 planned, TimingState timing) const;
    /// A shot to there would be one of the drop-shot boost.
    bool IsShotForDrpoShotBoost(Vector3 target) const;
    /// The racket or the body is in the way; `isBehind`: it is past both.
    bool IsPointInRacketOrCharacterBodyDepthBuffer(Vector3 position, bool& isBehind) const;
    /// Racket centre minus ball at the last strike of either character.
    static Vector3 LastBallRacketDiff() { return SharedBallRacketDiff(); }

    /// Off from the moment a point is decided until the next serve.
    bool IsExecuteShots = true;
    /// Off: every ball goes exactly where it was aimed.
    bool IsUseShotCircle = true;
    /// Shots are kept inside the court.
    Reasons<SafeShots> IsNeverMiss;
    bool IsDropShotBoost = false;
    bool IsMissingShotPointAtBallReturn = false;
    /// Practice: serves may be planned anew, and the shot circle stands at once.
    bool FreeHits = false;
    /// The next shot whose circle reaches out of the court goes out.
    bool ForceShotCircleMissOnNextOpportunity = false;
    // Practice and lessons shape the next shots with these.
    std::optional<float> CustomPowerModifier;
    std::optional<ShotTypes> CustomShotType;
    /// The speed of the ball that a serve is hit against.
    std::optional<float> CustomPreviousSpeedForServe;

    /// Its movement fills it; recordings get it with the next hit.
    DebugRecordingInfo DebugRecordingInfoValue;

    void Init(Character& character) override;
    void Enabled() override;
    void Disabled() override;
    void FixedStep() override;
    HookOrder Order() const override { return OrderIn(StepRow::Shots); }

private:
    friend class ReturnShot;
    friend class ServeShot;

    static bool IsFreeMatch();
    static Vector3& SharedBallRacketDiff();
    void SetGameState(GameStates state);
    void LeaveGame();
    void SetNextShotPoint(std::shared_ptr<ShotPoint> point);
    void SetExecutedShotPoint(std::shared_ptr<ShotPoint> point);
    void PlanRemoteShot(const StrikeHitParameters& strike);
    void Announce(const std::shared_ptr<ShotPoint>& point, bool isExecuted);
    void SetShotTypeToShotPoint(ShotPoint& point) const;
    /// Sends the ball and tells everybody.
    void Strike(const StrikeHitParameters& strike, bool isServe);
    void CreateFakeBall(FakeBall::FakeBallBehaviourType behaviour);
    /// To where it stands, so that it comes to rest there.
    void StopBeforeServe();
    void StopRoutines();

    void OnSetHitPoint(SetHitPointEventArgs& args);
    void OnHitBall(HitBallEventArgs& args);
    void OnMatchStart(const MatchStartEventArgs& args);
    void OnMatchEnd();
    void OnNewServe(const NewServeEventArgs& args);
    void OnServeEnd();
    void OnGoal();
    void OnBallOnGround(const BallOnGroundEventArgs& args);
    void OnBallOnNet();
    void OnBallOutOfGame();
    void OnMoveTo(const CharacterMoveToEventArgs& args);
    void OnMotionEnd(const MotionEndEventArgs& args);
    void OnServeContact();

    std::unique_ptr<Kestrune::ShotCircle> _shotCircle;
    std::unique_ptr<Kestrune::StaminaController> _staminaController;
    std::unique_ptr<Kestrune::PowerShotController> _powerShotController;
    std::unique_ptr<ReturnShot> _returnShot;
    std::unique_ptr<ServeShot> _serveShot;

    PlayerCourtSides _courtSide = PlayerCourtSides::None;
    GameStates _gameState = GameStates::NotInGame;
    bool _isServe = false;
    bool _isTossBallForServe = false;
    bool _isShotCircleBackAfterMatch = false;
    std::shared_ptr<ShotPoint> _nextShotPoint;
    std::shared_ptr<ShotPoint> _executedShotPoint;
    /// What waits for the character to stand still.
    std::function<void()> _serveAction;
    OwnedFixedRoutine _boostDelay;
    float _lastHitTime = 0.0f;
};

} // namespace Orvanne::Kestrune
