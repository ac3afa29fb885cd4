#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "game/core/Grid.h"
#include "game/match/ball/Area.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/ball/FakeBall.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/input/SwipeState.h"
#include "game/match/input/SwipeTarget.h"
#include "game/match/rules/Judge.h"

#include <functional>

namespace Orvanne::Kestrune {

/// A person's finger on the court: it serves, returns and sends its player back to the middle, where and when it means
/// to, but for a human error.
class Finger
{
public:
    using Pointer = std::function<void(PointerEvent)>;
    /// How often he does more than one plain swipe for each ball, from 0 to 1.
    struct Whims
    {
        float Lob = 0.0f;
        float Slice = 0.0f;
        /// Another swipe before the racket strikes.
        float Again = 0.0f;
    };
    /// `clumsiness`: 1 for a newcomer, 0 for a machine. `point`: whom the touches are told, the screen unless said
    /// otherwise.
    Finger(int seed, float clumsiness, Pointer point = Input::Point)
        : _clumsiness(clumsiness), _random(seed), _point(std::move(point))
    {
        _serves =
            Judge::NewServeStarted.Add([this](const NewServeEventArgs&) { _thinking = _random.Range(0.5f, 1.0f); });
        _hits = CharacterGameBehaviour::HitBall_E.Add([this](HitBallEventArgs&) {
            _isAnswered = false;
            _late = TimeError();
        });
    }

    /// Every frame, which takes so many seconds.
    void Touch(float frame)
    {
        const Judge& judge = *Grid::JDG();
        _thinking -= frame;
        _resting -= frame;
        if (_isDown) {
            Draw(frame);
        } else if (!judge.IsMatchPlaying()) {
            return;
        } else if (judge.IsServing()) {
            Serve();
        } else if (const Ball* ball = Grid::BM()->CurrentBall(); ball && ball->HitInfo()) {
            IsTop(ball->HitInfo()->ShotFromCourtSide) ? Return(*ball) : Recover(*ball);
        }
    }

    void SetWhims(Whims whims) { _whims = whims; }
    bool IsDown() const { return _isDown; }
    /// Where on the court the last swipe was meant to send the ball.
    Vector3 Pointed() const { return _pointed; }

private:
    static Character& Player() { return *Grid::JDG()->BottomPlayer(); }
    /// Draws nothing for what he never does: the same seed stays the same player.
    bool Chance(float often) { return often > 0.0f && _random.Value() < often; }
    float Error(float most) { return _random.Range(-most, most) * _clumsiness; }
    /// Seconds. Now and then he looks elsewhere, or can't wait.
    float TimeError() { return _random.Value() < 0.15f * _clumsiness ? _random.Range(-0.5f, 0.9f) : Error(0.08f); }

    // What he does.

    void Serve()
    {
        constexpr float best = 0.4f; // of the toss
        const ServeGame& game = *ServeGame::Instance();
        if (!IsBottom(Grid::JDG()->ServeSide()) || _thinking > 0.0f) {
            return;
        }
        if (game.Status() == ServeMiniGameStatus::WaitClick) {
            Tap({0.0f, 0.0f, -5.0f});
            _thinking = 0.2f;
            _late = TimeError();
        } else if (const FakeBall* toss = Grid::BM()->CurrentFakeBall();
                   toss && game.Status() == ServeMiniGameStatus::Update &&
                   toss->NormalizedTossTime() > best + _late * 0.5f) {
            const Area& box = Grid::JDG()->TopServeTargetArea();
            Swipe({Lerp(box.MinX(), box.MaxX(), _random.Range(0.3f, 0.7f)), 0.0f, box.MaxZ() - 1.5f}, box,
                  game.ServePlayerPosition + SwipeTarget::ServeOffset);
        }
    }

    void Return(const Ball& ball)
    {
        constexpr float reaction = 0.25f;
        constexpr float best = 0.6f; // before the hit
        if (!_isAnswered && ball.InFlightTime() > reaction && ball.IsCharacterReturnThisBall() &&
            ball.TimeToReturnHit() < best + _late && _resting <= 0.0f) {
            _isAnswered = !Chance(_whims.Again);
            _resting = _isAnswered ? 0.0f : _random.Range(0.1f, 0.4f);
            bool isLob = Chance(_whims.Lob);
            _button = isLob ? PointerEvent::RightButton : PointerEvent::LeftButton; // stands for the second finger
            _isDrawnBack = !isLob && Chance(_whims.Slice);
            const Area& half = CourtAreas::Current()->TopArea;
            float opponent = Grid::JDG()->TopPlayer()->RootTransform().Position().x;
            Swipe({-Sign(opponent) * (half.MaxX() - 0.8f - _clumsiness), 0.0f, 8.5f}, half, ball.BallReturnPosition());
        }
    }

    /// Back to the middle, when he thinks of it.
    void Recover(const Ball& ball)
    {
        if (!_isAnswered && ball.InFlightTime() > 0.35f) {
            _isAnswered = true;
            if (_random.Value() < 1.0f - 0.3f * _clumsiness) {
                Tap({0.0f, 0.0f, -12.3f});
            }
        }
    }

    // His finger.

    static Vector2 PixelOf(Vector3 place)
    {
        Vector3 screen = Camera::Main()->WorldToScreenPoint(place);
        return {screen.x, screen.y};
    }
    void Point(PointerEvent::Phase phase, Vector2 at) { _point({phase, _button, at}); }

    void Tap(Vector3 place)
    {
        _from = PixelOf(place);
        _way = {};
        _drawn = 0.0f;
        _isDown = true;
        Point(PointerEvent::Phase::Down, _from);
    }

    /// The way of the ball from where it will be hit to its target, as he sees it.
    void Swipe(Vector3 target, const Area& area, Vector3 start)
    {
        SwipeState swipe;
        auto placeOf = [&](Vector2 way) {
            swipe.SwipeEndScreenPos = way;
            return SwipeTarget::Select(Player(), area, swipe, TimingState::None, false);
        };
        Vector2 way = (PixelOf(target) - PixelOf(start)).Normalized();
        float length = 0.0f;
        while (length < 900.0f && placeOf(way * length).z < target.z) {
            length += 10.0f;
        }
        float turn = Error(10.0f) * DegreesToRadians;
        way =
            Vector2{way.x * std::cos(turn) - way.y * std::sin(turn), way.x * std::sin(turn) + way.y * std::cos(turn)} *
            (length * (1.0f + Error(0.2f)));
        _pointed = placeOf(way);
        _from = {static_cast<float>(Screen::Width()) * 0.5f, static_cast<float>(Screen::Height()) * 0.25f};
        if (std::exchange(_isDrawnBack, false)) {
            _from += way;
            way = -way;
        }
        _way = way;
        _drawn = 0.0f;
        _isDown = true;
        Point(PointerEvent::Phase::Down, _from);
    }

    void Draw(float frame)
    {
        constexpr float duration = 0.13f;
        _drawn = std::min(_drawn + frame / duration, 1.0f);
        Point(PointerEvent::Phase::Moved, _from + _way * _drawn);
        if (_drawn == 1.0f) {
            _isDown = false;
            Point(PointerEvent::Phase::Up, _from + _way);
            _button = PointerEvent::LeftButton;
        }
    }

    float _clumsiness;
    Whims _whims;
    UniformRandom _random;
    Pointer _point;
    Subscription _serves;
    Subscription _hits;

    bool _isDown = false;
    int _button = PointerEvent::LeftButton;
    bool _isDrawnBack = false;
    Vector2 _from;
    Vector2 _way;
    float _drawn = 0.0f;
    Vector3 _pointed;
    /// Until he goes on.
    float _thinking = 0.0f;
    /// Until he swipes again for the same ball.
    float _resting = 0.0f;
    float _late = 0.0f;
    /// He has done what he wanted about the ball that flies now.
    bool _isAnswered = false;
};

} // namespace Orvanne::Kestrune
