#pragma once

#include "engine/math/Vector3.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/text/Markup.h"
#include "game/terms/ShotTypes.h"

#include <functional>
#include <optional>

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

class Character;

enum class TutorialPointerAnimation
{
    Common,
    FastTap,
    DoubleTap
};

/// The one hand that shows what a finger can do: it taps, or draws a swipe, and may have some words beside it. It
/// follows what it points at, wherever that moves, and is seen while a finger could touch it there. When a step closes,
/// it goes.
///
///     TutorialPointer::PointTo(*window.Object().Child("Start"));
///     TutorialPointer::SetHintText("tutorial.hint.shot");
class TutorialPointer final : public Graphic
{
public:
    static void Describe(Fields& fields);

    // Each takes the place of what was shown before, with its words.

    /// Something on a screen, at its edge: what stands on it can be read.
    static void PointTo(SceneObject& element);
    static void PointToWorldPosition(Vector3 place,
                                     TutorialPointerAnimation animation = TutorialPointerAnimation::FastTap);
    /// The swipe that sends a ball there which is met at `ball`: back towards the player for a slice, with two fingers
    /// for a lob.
    static void SwipeToShotDirection(Vector3 ball, Vector3 target, ShotTypes type = ShotTypes::None);
    /// Beside his head: both ends in points from there.
    static void SwipeToShot2D(Vector2 start, Vector2 end, Character& character);

    /// By the key, in the words that fit how he plays.
    static void SetHintText(std::string_view key);
    static void Hide();
    static bool IsVisible();

    /// What a finger has to do, in pixels: for whoever copies it.
    struct Gesture
    {
        Vector2 From;
        /// The same for a tap.
        Vector2 To;
        int Fingers = 1;
        int Taps = 1;
        /// The hand comes from there, not from below.
        bool IsFromAbove = false;

        bool IsTap() const { return From == To; }
    };
    /// None while nothing is seen.
    static std::optional<Gesture> Shown();
    /// What stands beside it: which buttons of a gamepad do the same.
    static const Markup& Words();
    /// In points; empty while there are none.
    static Rect WordsArea();

    void LateFrame() override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    /// None when what it points at is hidden, or gone.
    using Finder = std::function<std::optional<Gesture>()>;
    static void Show(Finder find, float pause);
    void PlaceBubble();
    /// A mouse has one arrow: the words say which button stands for more.
    int DrawnFingers() const;
    void PaintTaps(Painter& painter, float scale) const;
    void PaintSwipe(Painter& painter, float scale) const;
    void PaintHand(Painter& painter, Vector2 tip, float scale, float size) const;

    Ref<SceneObject> _bubble;
    Ref<Label> _text;
    Markup _words;
    Finder _find;
    std::optional<Gesture> _gesture;
    /// Seconds between two times that it shows the same.
    float _pause = 0.5f;
    float _since = 0.0f;
};

} // namespace Orvanne::Kestrune
