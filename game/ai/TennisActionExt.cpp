/*
 * Builds the actions that agents learn from and answer with, and carries them to and from a
 * recording's bytes. The factories for serve, move and shot start from a default object and set
 * what their kind needs, so the other fields keep their defaults. The way is kept as parallel
 * lists, which have to be changed together. Serialize and Deserialize must agree in order and
 * width of the fields, as nothing in the bytes names them.
 */
#include "game/ai/TennisActionExt.h"

#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

namespace Orvanne::Kestrune {

// Appends to the three lists together, so that one index means the same point in each.
void TennisActionExt::MidRecoveryPointsType::Add(Vector3 point, int32_t delay, bool isFast)
{
    RecoveryPoints.push_back(point);
    RecoveryDelays.push_back(delay);
    FastMotionFlags.push_back(isFast);
}

// Needs an entry in each list. The rest move forward, so index 0 is the next point again.
void TennisActionExt::MidRecoveryPointsType::PopFront()
{
    RecoveryPoints.erase(RecoveryPoints.begin());
    RecoveryDelays.erase(RecoveryDelays.begin());
    FastMotionFlags.erase(FastMotionFlags.begin());
}

auto TennisActionExt::MidRecoveryPointsType::WithoutLastElement() const -> MidRecoveryPointsType
{
    MidRecoveryPointsType way = *this;
    // Works on a copy. 3 points with 3 delays become 2 points with 3 delays, which gives the one
    // delay more that a way has. Without points it is returned unchanged.
    if (!way.RecoveryPoints.empty()) {
        way.RecoveryPoints.pop_back();
        way.FastMotionFlags.pop_back();
    }
    return way;
}

TennisActionExt TennisActionExt::Serve(TennisAction action, Vector3 servePosition, bool isSecondServe,
                                       MidRecoveryPointsType way, Kestrune::BoostType boost)
{
    TennisActionExt serve;
    serve.Action = action;
    serve.ServePosition = servePosition;
    serve.IsSecondServe = isSecondServe;
    serve.MidRecoveryPoints = std::move(way);
    serve.BoostType = boost;
    return serve;
}

TennisActionExt TennisActionExt::Move(TennisAction action, float stamina, float recoveryDistance,
                                      MidRecoveryPointsType way, bool isOppServeGame, Kestrune::BoostType boost)
{
    TennisActionExt move;
    move.Action = action;
    // Cuts 0 to 1 into four steps by dropping the fraction: 0.5 gives 1.995 and so 1, and 1.0
    // gives 3.99 and so 3. A factor of 4 would turn full stamina into 4, out of range.
    move.QuickRecoveryStamina = static_cast<int32_t>(static_cast<double>(stamina) * 3.99);
    move.RecoveryDistance = recoveryDistance;
    move.MidRecoveryPoints = std::move(way);
    move.IsOppServeGame = isOppServeGame;
    move.BoostType = boost;
    return move;
}

TennisActionExt TennisActionExt::Shot(TennisAction action, bool isPowerActive, bool isPowerReady, float hpOppDistance,
                                      Kestrune::BoostType boost)
{
    TennisActionExt shot;
    shot.Action = action;
    shot.IsPowered = isPowerActive;
    shot.IsPowerShotReady = isPowerReady;
    shot.HpOppDistance = hpOppDistance;
    // A shot has no points between, but the target's delay still has its place.
    shot.MidRecoveryPoints.RecoveryDelays = {0};
    shot.BoostType = boost;
    return shot;
}

TennisActionExt TennisActionExt::Empty()
{
    TennisActionExt empty;
    empty.Action.ActionType = ActionsType::ActionNotFound;
    return empty;
}

void TennisActionExt::Serialize(RecordBinaryWriter& bytes) const
{
    // These flags take four bytes in the format, and Deserialize reads them as such.
    auto wide = [](bool value) { return static_cast<int32_t>(value); };
    bytes(Action, ServePosition, wide(IsPowered), wide(IsPowerShotReady), wide(IsSecondServe), QuickRecoveryStamina,
          HpOppDistance, RecoveryDistance, MidRecoveryPoints.RecoveryPoints);
    bytes.Write(static_cast<int32_t>(MidRecoveryPoints.RecoveryDelays.size()));
    for (int32_t delay : MidRecoveryPoints.RecoveryDelays) {
        // One byte for a delay, so 0 to 255 come back as they were.
        bytes.Write(static_cast<uint8_t>(delay));
    }
    bytes.Write(static_cast<int32_t>(MidRecoveryPoints.FastMotionFlags.size()));
    for (bool isFast : MidRecoveryPoints.FastMotionFlags) {
        bytes.Write(wide(isFast));
    }
    bytes(OppDirection, IsOppServeGame, BoostType);
}

// Appends to the lists without clearing them, so it wants a fresh object.
void TennisActionExt::Deserialize(RecordBinaryReader& bytes)
{
    auto readWide = [&bytes](bool& value) { value = bytes.Read<int32_t>() != 0; };
    bytes(Action, ServePosition);
    readWide(IsPowered);
    readWide(IsPowerShotReady);
    readWide(IsSecondServe);
    bytes(QuickRecoveryStamina, HpOppDistance, RecoveryDistance);
    MidRecoveryPointsType& way = MidRecoveryPoints;
    // ReadCount is told the bytes that one element takes, here 12 for three floats.
    for (size_t count = bytes.ReadCount(3 * sizeof(float)); count > 0; --count) {
        way.RecoveryPoints.push_back(bytes.ReadVector3());
    }
    for (size_t count = bytes.ReadCount(); count > 0; --count) {
        way.RecoveryDelays.push_back(bytes.Read<uint8_t>());
    }
    for (size_t count = bytes.ReadCount(sizeof(int32_t)); count > 0; --count) {
        way.FastMotionFlags.push_back(bytes.Read<int32_t>() != 0);
    }
    bytes(OppDirection, IsOppServeGame, BoostType);
}

} // namespace Orvanne::Kestrune
