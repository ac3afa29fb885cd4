#pragma once

#include "engine/math/Vector3.h"
#include "game/match/characters/ShotTypes.h"

namespace Orvanne::Kestrune {

class Area;
class Character;
struct ShotPoint;

/// The circle around a planned target in which the ball will land: the better the player and the shot, the smaller.
class ShotCircle
{
public:
    void Init(Character& character) { _character = &character; }

    float ShotCircleRadius() const { return _radius; }
    void Activate(const ShotPoint& point);
    void Hide();
    /// Keeps the shot's own place for this step: while a target moves, its circle does not shrink.
    void UpdateShotCirclePosition(Vector3 position);
    /// A shot without a timed swipe becomes more exact while the ball comes.
    void StartShotCircleShrinkingCoroutine(ShotTypes shotType, TimingState timing);

    float CalcShotCircleRadius(const ShotPoint& point);
    float GetServeShotCircleRadiusForPrecision(float precision, TimingState timing) const;
    /// The share of the circle that lies outside the area.
    float CalcMissProbability(Vector3 centre, const Area& area) const;
    Vector3 GetRandomPosInShotCirle(Vector3 centre) const;
    bool IsShotCircleOutOfAreaBox(Vector3 centre, const Area& area) const;

private:
    Character* _character = nullptr;
    float _radius = 0.0f;
};

} // namespace Orvanne::Kestrune
