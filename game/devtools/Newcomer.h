#pragma once

#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "game/terms/MatchTypes.h"
#include "game/tutorial/TutorialPointer.h"

#include <string>

namespace Orvanne::Kestrune {

/// Somebody who has never played: he copies what the hand of the lessons shows, some time after it appears and not
/// exactly, and reads what the coach says. With a gamepad he uses the buttons that the words beside the hand name.
class Newcomer
{
public:
    enum class Hands
    {
        Fingers,
        Mouse,
        Gamepad
    };
    struct Manner
    {
        Newcomer::Hands Hands = Hands::Fingers;
        /// 1 for most people, 0 for a machine.
        float Clumsiness = 1.0f;
        /// He never does what he is shown: he taps, swipes elsewhere or too short, and forgets the second finger.
        bool IsContrary = false;
    };
    Newcomer(int seed, const Manner& manner) : _manner(manner), _random(seed) {}
    ~Newcomer();

    /// One by itself, in the world of `PracticeMatch`.
    static void StartLesson(TutorialType lesson, int seed);

    /// Every frame, which takes so many seconds of real time.
    void Frame(float frame);
    /// By himself; each frame goes on with it.
    void Begin(const TutorialPointer::Gesture& gesture);
    bool IsDown() const { return _isDown; }

private:
    using Gesture = TutorialPointer::Gesture;

    float Error(float most) { return _random.Range(-most, most) * _manner.Clumsiness; }
    /// The main button, or anywhere on a sheet without one.
    static Gesture Answer();
    Gesture Misunderstand(const Gesture& shown);
    void Draw(float frame);
    void Point(PointerEvent::Phase phase) const;
    void Press(bool isHeld) const;
    Vector2 StickWay() const;

    Manner _manner;
    UniformRandom _random;
    /// Until he begins; below 0 while there is nothing to do.
    float _thinking = -1.0f;
    /// He knows what comes.
    int _copied = 0;

    // What he is doing.

    bool _isDown = false;
    Vector2 _from;
    Vector2 _way;
    int _fingers = 1;
    int _tapsLeft = 0;
    float _duration = 0.2f;
    float _drawn = 0.0f;
    /// The pictures of the gamepad's buttons that he has read of.
    std::string _buttons;
};

} // namespace Orvanne::Kestrune
