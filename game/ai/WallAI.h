#pragma once

#include "game/match/input/CharacterCommander.h"
#include "game/steps/OwnedFixedRoutine.h"

namespace Orvanne {
class SceneObject;
}

namespace Orvanne::Kestrune {

struct HitBallEventArgs;
struct MatchStartEventArgs;
struct NewServeEventArgs;
struct SetMovePointEventArgs;

/// The scripted opponent of lessons and practice: as predictable as a wall. It serves, sends every ball to a point that
/// a rule picks, and runs back to another. Lessons set it up by its switches.
class WallAI final : public CharacterCommander
{
public:
    enum class TargetShotPointsType
    {
        MiddlePoints,
        SidePoints,
        FarSidePoints,
        CustomPoint,
        None
    };
    enum class RecoveryPointsType
    {
        BaselineCenter,
        NetCenter,
        Mixed,
        Custom,
        None
    };

    CommanderTypes CommanderType() const override { return CommanderTypes::WallAI; }
    void SetInCommand(bool isInCommand) override;
    void ResetModifiers() override;
    void StartTraining() override;

    /// Now, whoever's turn it is.
    void Serve();
    /// On its own turns.
    bool IsAutoServeEnabled = true;
    /// It plays a normal shot instead.
    bool NoServeMode = false;

    // Where its shots go.

    /// Left and right by turns, to the points of the chosen type; otherwise by chance, to the middle or a side.
    bool IsChooseDetermenisticActions() const { return _isChooseDetermenisticActions; }
    /// Starts with the left.
    void SetIsChooseDetermenisticActions(bool isOn);
    TargetShotPointsType TargetShotPointType = TargetShotPointsType::SidePoints;
    /// Something that stands there counts first.
    Vector3 CustomShotPoint;
    Ref<SceneObject> CustomShotPointTransform;
    void SelectAndSetBallReturnPoint();

    // Where it goes after them.

    RecoveryPointsType RecoveryPointType = RecoveryPointsType::BaselineCenter;
    Ref<SceneObject> CustomRecoveryPointTransform;
    /// Where that stands counts for `Custom`; otherwise he goes as for `Mixed`.
    bool UseCustomRecoveryPoint = true;
    /// There, at once and fast. Nothing without one.
    void FasMoveToRecoveryPoint();
    /// By chance to the sides again, and back to the middle of the baseline.
    void SetNoCustomPoint();
    bool IsUseFastRecovery = false;
    /// Seconds from its hit.
    float OpponentDelay = 0.0f;
    /// A lesson goes on as a real game: the wall may recover badly, so that the player wins his first points.
    bool IsGameplayPhase = false;
    bool IsConstantWeakRecovery = false;

    void Enabled() override;
    void Disabled() override;

private:
    void OnNewServe(const NewServeEventArgs& args);
    void OnHitBall(HitBallEventArgs& args);
    void OnMatchStart(const MatchStartEventArgs& args);
    void OnMatchEnd();
    void OnSetMovePoint(const SetMovePointEventArgs& args);

    Routine ServeRoutine();
    Routine RecoverLater();
    void MoveToRecoveryPoint();
    Vector3 NextShotPoint();
    Vector3 TargetOf(TargetShotPointsType type, bool isRight) const;
    Vector3 RecoveryPoint() const;
    bool IsForcedWeakRecovery() const;
    void PlanShot(Vector3 target);

    OwnedFixedRoutine _serve;
    OwnedFixedRoutine _recovery;
    unsigned _shotCount = 0;
    /// Since the last new serve.
    int _recoveryInServeCount = 0;
    bool _isChooseDetermenisticActions = false;
};

} // namespace Orvanne::Kestrune
