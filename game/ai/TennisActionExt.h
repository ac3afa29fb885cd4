#pragma once

#include "game/terms/BoostType.h"
#include "game/terms/TennisAction.h"

#include <vector>

namespace Orvanne::Kestrune {

class RecordBinaryReader;
class RecordBinaryWriter;

enum class OppMovesTowardsBallType
{
    OPPONENT_STILL,
    OPPONENT_MOVES_TOWARDS_BALL,
    OPPONENT_MOVES_FROM_BALL
};

/// An action as agents learn and answer it: with all that belongs to the decision. `agent/Action.h` tells how its bytes
/// lie.
class TennisActionExt
{
public:
    /// The places that a player went to before his target. Delays count the steps since the move phase began, and have
    /// one more: the target's.
    struct MidRecoveryPointsType
    {
        std::vector<Vector3> RecoveryPoints;
        std::vector<int32_t> RecoveryDelays;
        std::vector<bool> FastMotionFlags;

        void Add(Vector3 point, int32_t delay, bool isFast);
        void PopFront();
        /// The last point is the target. Its delay stays.
        MidRecoveryPointsType WithoutLastElement() const;
    };

    TennisAction Action;
    /// Where the server stood.
    Vector3 ServePosition;
    bool IsPowered = false;
    bool IsPowerShotReady = false;
    bool IsSecondServe = false;
    /// 0 to 3.
    int32_t QuickRecoveryStamina = 0;
    float HpOppDistance = 0.0f;
    float RecoveryDistance = 0.0f;
    OppMovesTowardsBallType OppDirection = OppMovesTowardsBallType::OPPONENT_STILL;
    bool IsOppServeGame = false;
    MidRecoveryPointsType MidRecoveryPoints;
    Kestrune::BoostType BoostType = Kestrune::BoostType::None;

    static TennisActionExt Serve(TennisAction action, Vector3 servePosition, bool isSecondServe,
                                 MidRecoveryPointsType way, Kestrune::BoostType boost);
    /// `stamina`: 0 to 1.
    static TennisActionExt Move(TennisAction action, float stamina, float recoveryDistance, MidRecoveryPointsType way,
                                bool isOppServeGame, Kestrune::BoostType boost);
    static TennisActionExt Shot(TennisAction action, bool isPowerActive, bool isPowerReady, float hpOppDistance,
                                Kestrune::BoostType boost);
    static TennisActionExt Empty();

    bool IsServe() const { return Action.IsServeHitPoint(); }

    void Serialize(RecordBinaryWriter& bytes) const;
    void Deserialize(RecordBinaryReader& bytes);
};

} // namespace Orvanne::Kestrune
