#pragma once

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "engine/runtime/Routine.h"

namespace Orvanne::Kestrune {

class Area;
class Character;
class CourtAreaHighlightController;
class WallAI;

/// What lessons do with the court, the ball and the two who play.
class LessonCourt
{
public:
    static Character& Player();
    static Character& Coach();
    /// He plays as predictably as one: lessons say where to.
    static WallAI& Wall();

    /// It was asked for; otherwise one lesson follows the other.
    static bool IsAlone();
    /// Makes a lesson of the match: no score, nobody serves by himself, and the coach meets every ball.
    static void SetUp();
    /// At once.
    static void Place(Character& who, Vector3 where);

    // The ball.

    /// It comes towards the player, who has yet to say where it shall go.
    static bool IsBallComing();
    /// How near the best moment to swipe is: 0 while there is time, 1 when it has come. `warning`: it grows from so
    /// many seconds earlier on.
    static float Approach(float warning = 0.0f);
    /// What a finger has to draw for a ball that is met at `from` to land there. In pixels.
    static Vector2 SwipeTo(Vector3 from, Vector3 target);
    static Vector2 PixelOf(Vector3 place);

    /// Where the ball shall land, or the player stand.
    static CourtAreaHighlightController& Light();

    // From one lesson to the next. Nothing can be touched meanwhile, and it is light again however that ends.

    static Routine NewServeBehindBlack();
    /// After the last one. In the first match the same match counts from now on, to seven points; else it is over.
    static Routine Finish();
};

} // namespace Orvanne::Kestrune
