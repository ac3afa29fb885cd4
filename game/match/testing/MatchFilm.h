/*
 * While a match is played, each draw of the loop copies the bones of both athletes and the place
 * of the ball into a bounded queue. A hit is queued as a stroke that waits for the pictures after
 * it; once enough have come, it gets its index and its miss and goes out through `Stroke_E`.
 * Listeners must read `Pictures()` during that call, because later draws drop the oldest picture
 * and shift the indices.
 */
#pragma once

#include "engine/animation/Animator.h"
#include "engine/data/EnumNames.h"
#include "engine/runtime/Loop.h"
#include "game/core/Grid.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/BallView.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"

#include <deque>

namespace Orvanne::Kestrune {

/// Films matches that nobody draws: whole athletes, with all corrections of their poses, and the ball, one picture a
/// step, as a player would see them.
class MatchFilm
{
public:
    struct Picture
    {
        std::array<BonePlace, HumanBoneCount> bones[2]; // of the bottom player and of the top one
        std::optional<Vector3> ball;

        const std::array<BonePlace, HumanBoneCount>& Bones(PlayerCourtSides side) const { return bones[IsTop(side)]; }
        /// Their middle.
        Vector3 Strings(PlayerCourtSides side) const
        {
            return Bones(side)[static_cast<int>(HumanBone::RightGrip)].Point({0.0f, 0.0f, 0.42f});
        }
    };
    struct Stroke
    {
        std::string name;
        PlayerCourtSides side = PlayerCourtSides::None;
        /// How far the middle of the strings passes the ball within a step of the hit, in metres.
        float miss = 0.0f;
        /// In `Pictures()`. There are more than 0.8 seconds before it and 0.4 after it.
        int hit = 0;
    };

    Event<const Stroke&> Stroke_E;
    const std::deque<Picture>& Pictures() const { return _pictures; }

private:
    static constexpr int Before = 42;
    static constexpr int After = 22;

    struct Hit
    {
        Stroke stroke;
        Vector3 ball;
        int pictures = 0; // since
    };

    void OnHit(const HitBallEventArgs& args)
    {
        const AnimatedMovementSystem& movement = Grid::JDG()->GetCharacter(args.ShotFromSide)->AnimatedMovementSystem();
        std::string name = args.IsServeHit ? "Serve" : EnumName(movement.LastShotMovement());
        // The movement is read now, since it may be another one by the time `Show` runs; `miss`
        // and `hit` keep their defaults until then.
        _hits.push_back({{name + (movement.IsSliced() ? "Sliced" : ""), args.ShotFromSide}, args.HitInfo->StartPos});
    }

    void OnDraw()
    {
        Judge& judge = *Grid::JDG();
        if (!judge.IsMatchPlaying()) {
            // Both queues are emptied together, as `Show` finds a hit by counting back from the
            // end of the pictures.
            _pictures.clear();
            _hits.clear();
            return;
        }
        Picture& picture = _pictures.emplace_back();
        for (PlayerCourtSides side : BothSides) {
            Animator& animator = judge.GetCharacter(side)->Body()->Animator();
            if (!animator.IsPosed()) {
                animator.SetPosed(true);
            }
            picture.bones[IsTop(side)] = animator.DrawnBones();
        }
        if (const Ball* ball = Grid::BM()->CurrentBall()) {
            picture.ball = ball->View().Transform().Position();
        }
        if (_pictures.size() > Before + After + 50) {
            _pictures.pop_front();
        }
        for (Hit& hit : _hits) {
            ++hit.pictures;
        }
        if (!_hits.empty() && _hits.front().pictures > After) {
            Show(_hits.front());
            _hits.pop_front();
        }
    }

    void Show(Hit& hit)
    {
        Stroke& stroke = hit.stroke;
        // The first picture after the hit is counted as 1 and is then the last in the queue. So
        // with 114 pictures and a count of 23 the index is 91, and 22 pictures follow it.
        stroke.hit = static_cast<int>(_pictures.size()) - hit.pictures;
        // At a count of 23 this needs 65 pictures; a stroke soon after the film began has fewer
        // and is dropped without an event.
        if (stroke.hit < Before) {
            return;
        }
        stroke.miss = 100.0f;
        for (int step = stroke.hit - 1; step <= stroke.hit; ++step) {
            Vector3 from = _pictures[step].Strings(stroke.side);
            Vector3 way = _pictures[step + 1].Strings(stroke.side) - from;
            // Finds the nearest point on the way of the strings between two pictures. If they go
            // 0.2 m and the ball lies 0.05 m along and 0.1 m aside, `part` is 0.01 / 0.04 = 0.25
            // and the distance 0.1 m. The floor of 1e-6 avoids a division by zero when the strings
            // rest.
            float part = Clamp01(Dot(hit.ball - from, way) / std::max(way.SquaredLength(), 1e-6f));
            stroke.miss = std::min(stroke.miss, Distance(from + way * part, hit.ball));
        }
        Stroke_E.Invoke(stroke);
    }

    std::deque<Picture> _pictures;
    std::deque<Hit> _hits;
    Subscription _hitting = CharacterGameBehaviour::HitBall_E.Add([this](HitBallEventArgs& args) { OnHit(args); });
    Subscription _drawing = Loop::Draw_E.Add([this] { OnDraw(); });
};

} // namespace Orvanne::Kestrune
