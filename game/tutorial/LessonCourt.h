#pragma once

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "engine/runtime/Routine.h"

namespace Orvanne::Kestrune {

class Area;
class AssistantAI;
class Character;
class CourtAreaHighlightController;
class PlayerInputCharacterCommander;
class WallAI;

/// What lessons do with the court, the ball and the two who play.
class LessonCourt
{
public:
    static Character& Player();
    static Character& Coach();
    /// Who whispers to the player in his trainings; none without a match.
    static const AssistantAI* Assistant();
    /// He plays as predictably as one: lessons say where to.
    static WallAI& Wall();

    /// The player's fingers, mouse or gamepad.
    static PlayerInputCharacterCommander& Hands();
    /// Each frame in which a step holds the match still: fingers are heard all the same, a gamepad isn't.
    static void HearGamepad();

    /// A match that is one is played: without it no lesson can open.
    static bool IsLessonPlayed();
    /// It was asked for; otherwise one lesson follows the other.
    static bool IsAlone();
    /// The match counts when all is learnt.
    static bool IsFirstMatch();
    /// Shots are tapped, not swiped.
    static bool IsByTaps();
    /// Of three texts that say the same, the key of the one for how he plays.
    static const char* Words(const char* swipes, const char* taps, const char* gamepad);
    /// Makes a lesson of the match: no score, nobody serves by himself, and the coach meets every ball.
    static void SetUp();
    /// At once.
    static void Place(Character& who, Vector3 where);

    // The ball.

    /// It comes towards the player, who has yet to say where it shall go.
    static bool IsBallComing();
    /// The coach doesn't run for it any more: it is the player's point.
    static void LetBallPass();
    /// How near the best moment to swipe is: 0 while there is time, 1 when it has come. `warning`: it grows from so
    /// many seconds earlier on.
    static float Approach(float warning = 0.0f);
    /// What a finger has to draw for a ball that is met at `from` to land there. In pixels.
    static Vector2 SwipeTo(Vector3 from, Vector3 target);
    static Vector2 PixelOf(Vector3 place);

    /// Where the ball shall land, or the player stand.
    static CourtAreaHighlightController& Light();

    /// While he has paused, or reads something, lessons wait: what they do next would cover his way back.
    static Routine UntilHeLooks();

    // From one lesson to the next. Nothing can be touched meanwhile, and it is light again however that ends.

    static Routine NewServeBehindBlack();
    /// After the last one. In the first match the same match counts from now on; else it is over.
    static Routine Finish();
    /// The same match anew, to seven points: `Judge::PlayIfRequested` begins it.
    static Routine MakeItCount();
};

} // namespace Orvanne::Kestrune
