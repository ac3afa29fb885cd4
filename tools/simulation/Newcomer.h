#pragma once

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "engine/ui/Canvas.h"
#include "game/tutorial/TutorialPointer.h"
#include "game/ui/framework/Reach.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

/// Somebody who has never played: he copies what the hand of the lessons shows, some time after it appears and not
/// exactly, and reads what the coach says.
class Newcomer
{
public:
    /// `clumsiness`: 1 for most people, 0 for a machine.
    Newcomer(int seed, float clumsiness) : _clumsiness(clumsiness), _random(seed) {}

    /// Every frame, which takes so many seconds of real time.
    void Frame(float frame)
    {
        std::optional<TutorialPointer::Gesture> shown = TutorialPointer::Shown();
        bool isReading = UIManager::IsAnyWindowOpened();
        if (_isDown) {
            Draw(frame);
        } else if (!shown && !isReading) {
            _thinking = -1.0f;
        } else if (_thinking < 0.0f) {
            _thinking = isReading     ? _random.Range(3.0f, 5.0f)
                        : _copied < 3 ? _random.Range(0.5f, 1.6f)
                                      : _random.Range(0.35f, 0.9f);
        } else if ((_thinking -= frame) <= 0.0f) {
            Begin(isReading ? Answer() : *shown);
        }
    }

    /// By himself.
    void Begin(const TutorialPointer::Gesture& shown)
    {
        float turn = Error(10.0f) * DegreesToRadians;
        Vector2 way = (shown.To - shown.From) * (1.0f + Error(0.2f));
        _way = {way.x * std::cos(turn) - way.y * std::sin(turn), way.x * std::sin(turn) + way.y * std::cos(turn)};
        _from = shown.From + Vector2{Error(25.0f), Error(25.0f)};
        _fingers = shown.Fingers;
        _duration = shown.IsTap() ? 0.08f : _random.Range(0.12f, 0.3f);
        _drawn = 0.0f;
        _isDown = true;
        Point(PointerEvent::Phase::Down);
    }
    bool IsDown() const { return _isDown; }

private:
    /// The main button, or anywhere on a sheet without one.
    static TutorialPointer::Gesture Answer()
    {
        const Box* button = Reach::Find("Yes");
        Vector2 place =
            button ? button->Area().Center() * Canvas::Scale()
                   : Vector2{static_cast<float>(Screen::Width()) * 0.5f, static_cast<float>(Screen::Height()) * 0.1f};
        return {place, place};
    }
    float Error(float most) { return _random.Range(-most, most) * _clumsiness; }

    void Draw(float frame)
    {
        _drawn = std::min(_drawn + frame / _duration, 1.0f);
        Point(PointerEvent::Phase::Moved);
        if (_drawn == 1.0f) {
            _isDown = false;
            _thinking = -1.0f;
            ++_copied;
            Point(PointerEvent::Phase::Up);
        }
    }

    void Point(PointerEvent::Phase phase)
    {
        for (int finger = 0; finger < _fingers; ++finger) {
            Vector2 beside = Vector2{170.0f, 20.0f} * static_cast<float>(finger);
            Input::Point({phase, finger, _from + _way * _drawn + beside});
        }
    }

    float _clumsiness;
    UniformRandom _random;
    /// Until he begins; below 0 while there is nothing to do.
    float _thinking = -1.0f;
    /// He knows what comes.
    int _copied = 0;
    bool _isDown = false;
    Vector2 _from;
    Vector2 _way;
    int _fingers = 1;
    float _duration = 0.2f;
    float _drawn = 0.0f;
};

} // namespace Orvanne::Kestrune
