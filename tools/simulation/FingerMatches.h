#pragma once

#include "engine/graphics/Screen.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneObject.h"
#include "engine/storage/Folders.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"
#include "game/match/testing/Finger.h"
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
    FingerMatches(int rung, int seed, float clumsiness, bool isHelped) : _finger(seed, clumsiness)
    {
        Folders::SetData(std::filesystem::temp_directory_path() / ("tennis-finger-" + std::to_string(getpid())));
        Screen::SetSize(1080, 2160);
        Input::SetDotsPerInch(400.0f);
        PracticeMatch::Enter("Summer");
        Follow(CharacterGameBehaviour::HitBall_E, [this](HitBallEventArgs& args) { OnHit(args); });
        Follow(Judge::NewServeStarted, [this](const NewServeEventArgs& args) {
            _server = args.ServeSide;
            _isSecondServe = Grid::JDG()->IsSecondServeNow();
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
    ~FingerMatches()
    {
        SceneObject::DestroyAll();
        std::filesystem::remove_all(Folders::Data());
    }

    void Play(int matches)
    {
        constexpr float frame = 1.0f / 60.0f;
        constexpr int forEver = 60 * 3600;
        for (int i = 0; _matches < matches && i < forEver * matches; ++i) {
            _finger.Touch(frame);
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
    void Follow(AnyEvent<Args...>& event, Handler handler)
    {
        _subscriptions.push_back(event.Add(std::move(handler)));
    }

    // What comes of it.

    void OnHit(const HitBallEventArgs& args)
    {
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
        _last->distance += Distance(hit.TargetPos, _finger.Pointed());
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

    Finger _finger;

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
