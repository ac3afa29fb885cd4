#pragma once

#include "engine/math/Vector3.h"
#include "game/core/Range.h"
#include "game/match/characters/ShotPoint.h"
#include "game/steps/OwnedFixedRoutine.h"
#include "game/terms/SkillPointType.h"

namespace Orvanne::Kestrune {

class Area;
class Character;

/// The circle around a planned target in which the ball will land: the better the player and the shot, the smaller. One
/// that wasn't timed by a swipe shrinks while the ball comes.
class ShotCircle
{
public:
    explicit ShotCircle(Character& character) : _character(character) {}

    // For a planned shot.

    void Activate(const ShotPoint& point);
    /// A target that is moved keeps its circle from shrinking for that step.
    void UpdateShotCirclePosition(Vector3 position);
    void StartShotCircleShrinkingCoroutine(ShotTypes shotType, TimingState timing);
    void StopShrinking() { _shrinking.Stop(); }
    /// It stays in view for so many seconds.
    void Hide(float delay = 0.0f);

    float ShotCircleRadius() const { return _radius; }
    Vector3 Position() const { return _position; }
    /// Tiredness has made it clearly wider.
    bool IsModifiedWithStamina() const;
    float CalcShotCircleRadius(const ShotPoint& point);
    /// Of a serve: `precision` is what its toss was worth, 0 to 1.
    float GetServeShotCircleRadiusForPrecision(float precision, TimingState timing) const;

    // Where the ball goes.

    Vector3 GetRandomPosInShotCirle(Vector3 centre) const;
    /// On the rim of that width, on the side that faces the hitter: a shot that must be sped up falls short.
    Vector3 GetrandomPosInShotCircleRing(Vector3 centre, Vector3 ballStart, float ringWidth) const;
    /// The share of the circle that lies outside the area.
    float CalcMissProbability(Vector3 centre, const Area& area) const;
    /// It reaches over a side line or the far line; `outside` is where.
    bool IsShotCircleOutOfAreaBox(Vector3 centre, const Area& area, Vector3& outside) const;

    // Its picture.

    /// Off: it works, but nobody sees it.
    void SetDisplayShotCircle(bool isDisplayed) { _isDisplayed = isDisplayed; }
    bool IsVisible() const;
    /// The shot that it stands for.
    const ShotPoint& Point() const { return _point; }

private:
    float SkillDifference(bool isServe) const;
    float CalcRange(const Range& range, float negativeCoeff, bool invert, float difference, ShotTypes shotType,
                    TimingState timing, float stamina) const;
    float BoostFactor(SkillPointType skill) const;
    bool IsIncomingBallAnalysed() const;
    bool IsNextAdjustmentVolley() const;
    Routine Shrink(ShotTypes shotType);

    Character& _character;
    OwnedFixedRoutine _shrinking;
    ShotPoint _point;
    Vector3 _position;
    float _radius = 0.0f;
    float _startRadius = 0.0f;
    /// The share of stamina that it was made with.
    float _stamina = 1.0f;
    bool _isActive = false;
    /// Until then it is seen although it is over.
    float _hideTime = 0.0f;
    bool _isDisplayed = true;
    bool _isMoved = false;
};

} // namespace Orvanne::Kestrune
