#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "engine/runtime/Loop.h"
#include "engine/storage/Folders.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/ball/Area.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/ball/FakeBall.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/Court.h"
#include "game/match/input/SwipeState.h"
#include "game/match/input/SwipeTarget.h"
#include "game/match/rules/Judge.h"
#include "game/session/PracticeMatch.h"
#include "tools/simulation/MatchShares.h"

#include <cstdio>
#include <unistd.h>

namespace Orvanne::Kestrune {

/// Plays practice matches as a person does, by touching the screen: a finger that swipes where and when it means to,
/// but for a human error. Tells whether such a player has fun.
class FingerMatches
{
public:
    /// `rung`: 1 to 3, the opponent's strength. `clumsiness`: 1 for a newcomer, 0 for a machine.
    /// `isHelped`: he gets the hidden help of the first matches in all of them, else in none.
    FingerMatches(int rung, int seed, float clumsiness, bool isHelped)
        : _clumsiness(clumsiness), _random(seed)
    {
        Folders::SetData(std::filesystem::temp_directory_path() / ("tennis-finger-" + std::to_string(getpid())));
        Screen::SetSize(1080, 2160);
        Input::SetDotsPerInch(400.0f);
        PracticeMatch::Enter("Summer");
        Follow(CharacterGameBehaviour::HitBall_E, [this](HitBallEventArgs& args) { OnHit(args); });
        Follow(Judge::NewServeStarted, [this](const NewServeEventArgs& args) {
            _server = args.ServeSide;
            _isSecondServe = Grid::JDG()->IsSecondServeNow();
            _thinking = _random.Range(0.5f, 1.0f);
        });
        Follow(Judge::GoalScored, [this](const GoalEventArgs& args) { OnGoal(args); });
        Follow(Judge::MatchEnded, [this](const MatchEndEventArgs& args) {
            ++_matches;
            _won += IsBottom(args.WinnerSide);
        });
        PracticeMatch::Players players = PracticeMatch::OfDifficulty(rung - 1);
        players.Experience = isHelped ? 0 : 100;
        PracticeMatch::Play(seed, players);
    }
    ~FingerMatches() { std::filesystem::remove_all(Folders::Data()); }

    void Play(int matches)
    {
        constexpr float frame = 1.0f / 60.0f;
        constexpr int forEver = 60 * 3600;
        for (int i = 0; _matches < matches && i < forEver * matches; ++i) {
            Touch(frame);
            Loop::Frame(frame);
        }
    }

    void PrintTable() const
    {
        std::printf("won %d of %d matches, %.0f %% of the points; %.1f shots a point\n", _won, _matches,
                    100.0 * _pointsWon / _shares.points, _shares.MeanRally());
        _shares.PrintTable();
        std::printf("%-12s %6s %6s %6s %6s %8s %6s\n", "swipes", "shots", "in %", "won %", "km/h", "circle m", "off m");
        for (size_t timing = 0; timing < std::size(_shots); ++timing) {
            const Shots& shots = _shots[timing];
            if (shots.count > 0) {
                double count = shots.count;
                std::printf("%-12s %6d %6.0f %6.0f %6.0f %8.1f %6.1f\n", EnumName(TimingState(timing)).c_str(),
                            shots.count, 100.0 * shots.in / count, 100.0 * shots.won / count, shots.speed / count,
                            shots.radius / count, shots.distance / count);
            }
        }
    }

private:
    /// Those of one timing.
    struct Shots
    {
        int count = 0;
        int in = 0;
        /// Points that ended with this shot or the answer to it.
        int won = 0;
        double speed = 0.0;
        double radius = 0.0;
        /// Between where the finger pointed and where the ball went.
        double distance = 0.0;
    };

    template <class... Args, class Handler>
    void Follow(Event<Args...>& event, Handler handler)
    {
        _subscriptions.push_back(event.Add(std::move(handler)));
    }

    static Character& Player() { return *Grid::JDG()->BottomPlayer(); }
    float Error(float most) { return _random.Range(-most, most) * _clumsiness; }
    /// Seconds. Now and then he looks elsewhere, or can't wait.
    float TimeError() { return _random.Value() < 0.15f * _clumsiness ? _random.Range(-0.5f, 0.9f) : Error(0.08f); }

    // What he does.

    void Touch(float frame)
    {
        const Judge& judge = *Grid::JDG();
        _thinking -= frame;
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
            ball.TimeToReturnHit() < best + _late) {
            _isAnswered = true;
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
    static void Point(PointerEvent::Phase phase, Vector2 at) { Input::Point({phase, PointerEvent::LeftButton, at}); }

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
        }
    }

    // What comes of it.

    void OnHit(const HitBallEventArgs& args)
    {
        _isAnswered = false;
        _late = TimeError();
        if (!IsBottom(args.ShotFromSide)) {
            return;
        }
        const HitInfo& hit = *args.HitInfo;
        _last = args.IsServeHit ? nullptr : &_shots[static_cast<size_t>(hit.ShotTiming)];
        if (!_last) {
            return;
        }
        ++_last->count;
        _last->in += Grid::JDG()->IsBallPosInTargetArea(hit.TargetPos, PlayerCourtSides::BottomPlayer, false) &&
                     !Grid::BM()->CurrentBall()->IsNetShot();
        _last->speed += Grid::BM()->CurrentBall()->GeometricInfo().velocity.Length() * 3.6f;
        _last->radius += hit.ShotCircleRadius;
        _last->distance += Distance(hit.TargetPos, _pointed);
    }

    void OnGoal(const GoalEventArgs& args)
    {
        _shares.Add(args, _server, _isSecondServe);
        _pointsWon += IsBottom(args.GoalOfPlayer);
        if (_last) {
            _last->won += IsBottom(args.GoalOfPlayer);
            _last = nullptr;
        }
    }

    float _clumsiness;
    UniformRandom _random;

    bool _isDown = false;
    Vector2 _from;
    Vector2 _way;
    float _drawn = 0.0f;
    Vector3 _pointed;
    /// Until he goes on.
    float _thinking = 0.0f;
    float _late = 0.0f;
    /// He has done what he wanted about the ball that flies now.
    bool _isAnswered = false;

    MatchShares _shares;
    Shots _shots[8];
    Shots* _last = nullptr;
    PlayerCourtSides _server = PlayerCourtSides::None;
    bool _isSecondServe = false;
    int _matches = 0;
    int _won = 0;
    int _pointsWon = 0;
    std::vector<Subscription> _subscriptions;
};

} // namespace Orvanne::Kestrune
