#include "game/match/rules/ServePlaces.h"

#include "game/match/ball/CourtAreas.h"

#include <cmath>

namespace Orvanne::Kestrune {

Vector3 ServePlaces::GetStartPoint(PlayerCourtSides side) const
{
    bool isServing = side == _serveSide;
    if (IsBottom(side)) {
        const SceneTransform& right = isServing ? _court.BottomRightServeStartPoint : _court.BottomSideStartPointRight;
        const SceneTransform& left = isServing ? _court.BottomLeftServeStartPoint : _court.BottomSideStartPointLeft;
        return (_isFromRight ? right : left).Position();
    }
    // Names go by the bottom player's view: the top player's right is left.
    const SceneTransform& right = isServing ? _court.TopLeftServeStartPoint : _court.TopSideStartPointLeft;
    const SceneTransform& left = isServing ? _court.TopRightServeStartPoint : _court.TopSideStartPointRight;
    return (_isFromRight ? right : left).Position();
}

Vector3 ServePlaces::GetServeShotPosition(PlayerCourtSides side) const
{
    if (IsBottom(side)) {
        return (_isFromRight ? _court.TopLeftServePoint : _court.TopRightServePoint).Position();
    }
    return (_isFromRight ? _court.BottomRightServePoint : _court.BottomLeftServePoint).Position();
}

const Area& ServePlaces::TopServeTargetArea() const
{
    return _isFromRight ? _court.TopLeftArea : _court.TopRightArea;
}

const Area& ServePlaces::BottomServeTargetArea() const
{
    return _isFromRight ? _court.BottomRightArea : _court.BottomLeftArea;
}

const Area& ServePlaces::GetTargetShotArea(PlayerCourtSides shotFromSide, bool isServe) const
{
    if (isServe) {
        return IsBottom(shotFromSide) ? TopServeTargetArea() : BottomServeTargetArea();
    }
    return IsBottom(shotFromSide) ? _court.TopArea : _court.BottomArea;
}

std::optional<Vector3> ServePlaces::CorrectMovePoint(Vector3 target, PlayerCourtSides side,
                                                     bool isNextShotPointExist) const
{
    constexpr float maxDistanceToBaseLine = 2.0f;
    if (11.89f - std::fabs(target.z) > maxDistanceToBaseLine) {
        return std::nullopt;
    }
    if (side != _serveSide) {
        if (IsBottom(side)) {
            return (_isFromRight ? _court.BottomRightServeMoveArea : _court.BottomLeftServeMoveArea)
                .ClampPositionToAreaBox(target);
        }
        return (_isFromRight ? _court.TopLeftServeMoveArea : _court.TopRightServeMoveArea)
            .ClampPositionToAreaBox(target);
    }
    if (isNextShotPointExist) {
        return target;
    }
    // Along the baseline: half a metre towards its middle, more towards the side line.
    Vector3 start = GetStartPoint(side);
    bool isRightHalf = IsBottom(side) == _isFromRight;
    float towardsRight = isRightHalf ? 2.5f : 0.5f;
    float towardsLeft = 3.0f - towardsRight;
    return Vector3{Clamp(target.x, start.x - towardsLeft, start.x + towardsRight), target.y, start.z};
}

} // namespace Orvanne::Kestrune
