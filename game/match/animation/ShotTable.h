#pragma once

#include "engine/math/Vector3.h"
#include "game/match/adjustment/AdjustmentTypes.h"
#include "game/match/animation/MovementState.h"
#include "game/terms/ShotTypes.h"

#include <cstdint>

namespace Orvanne::Kestrune {

// Everything that tells one shot from another: two tables in ShotTable.cpp, one row a shot and one row an animation.
// The compiler refuses a shot without a row. How long shots may be stretched is tuning: `content/animation/shots.json`.

/// A shot that a character can be sent to play at the ball.
struct Shot
{
    enum Trait : uint32_t
    {
        Volley = 1 << 0,           // can be played before the bounce only
        HitAsVolley = 1 << 1,      // the ball leaves the racket as from a volley,
        HitAsQuickVolley = 1 << 2, // a quick one
        HitAsStretch = 1 << 3,     // or one at full stretch
        Dive = 1 << 4,
        FarRun = 1 << 5,    // at the end of a run that nearly came too late
        FarVolley = 1 << 6, // the same before the bounce
        Jump = 1 << 7,
        Overhead = 1 << 8,
        Directed = 1 << 9,      // played while moving in a direction of choice
        Sliceable = 1 << 10,    // can still become a slice while it is played
        OutOfSprint = 1 << 11,  // looks right only at the end of a sprint
        SmallSteps = 1 << 12,   // before the bounce it is played out of small steps
        StepsIn = 1 << 13,      // the character steps towards the ball
        Uncertain = 1 << 14,    // a try: it may fail
        ForehandOnly = 1 << 15, // also used to run round the backhand
        Powerful = 1 << 16,     // puts more behind the ball
    };

    struct Swing
    {
        MovementState Animation;
        float Impact; // seconds from its start until the racket meets the ball
    };

    AdjustmentShotTypes Type;
    Swing Forehand;
    Swing Backhand;
    uint32_t Traits;

    constexpr Shot(AdjustmentShotTypes type, Swing forehand, Swing backhand, uint32_t traits = 0)
        : Type(type), Forehand(forehand), Backhand(backhand), Traits(traits)
    {
    }
    /// One animation, whatever the hand.
    constexpr Shot(AdjustmentShotTypes type, Swing swing, uint32_t traits = 0) : Shot(type, swing, swing, traits) {}

    static const Shot& Of(AdjustmentShotTypes type);

    bool Is(Trait trait) const { return Traits & trait; }
    /// No hand counts as the backhand.
    const Swing& With(ShotHandTypes hand) const { return hand == ShotHandTypes::Forehand ? Forehand : Backhand; }
};

/// How a shot's animation is played, and what planners and clips share about it.
struct ShotAnimation
{
    struct Manner
    {
        float ArmsBlend = -1.0f;          // seconds that the arms take to the next pose; -1: as long as the legs
        float AfterHitSpeed = 1.0f;       // of the follow-through, where a curve steers the speed
        bool HasOwnFollowThrough = false; // the clip says itself how fast it is
        int Selector = 0;                 // tells shots apart that share one state of the animation controller
        float Slide = 0.0f;               // metres a second to the right that the game adds, times a curve of the clip
        bool IsMiss = false;              // a swing at a ball that is past
    };

    MovementState State = MovementState::None;
    Vector3 Shift;             // from the start to the point of contact, seen facing the net
    float HitEnd = 0.0f;       // seconds at its own speed until the character may go
    float Speed = 1.0f;        // the clip's playback speed
    float FullDuration = 0.0f; // of the clip at speed 1, where a curve steers the speed
    Manner Style;
    /// Of the shots that are played with it.
    uint32_t Traits = 0;

    /// An empty record for what is no shot.
    static const ShotAnimation& Of(MovementState state);

    constexpr bool IsShot() const { return State != MovementState::None && !Style.IsMiss; }
    bool Is(Shot::Trait trait) const { return Traits & trait; }
};

} // namespace Orvanne::Kestrune
