/*
 * Keeps one hand above all scenes and draws what a finger should do there. Pointing at something
 * stores a finder, a function that works out the gesture in pixels or says that there is nothing
 * to see. It is asked at once and again late in each frame, so the hand follows moving things and
 * comes back when they can be reached again. Painting derives the animation from the time since
 * the pointing began. Words come after pointing, because pointing clears them, and their bubble is
 * laid out in points around the gesture.
 */
#include "game/tutorial/TutorialPointer.h"

#include "engine/data/Palette.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Icon.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Outline.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/Character.h"
#include "game/tutorial/LessonCourt.h"
#include "game/ui/framework/Reach.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TutorialPointer> tutorialPointerType;
ProcessState<Ref<TutorialPointer>> thePointer;

// Seconds.
constexpr float TapTime = 0.12f;
// From the start of one tap to the start of the next.
constexpr float SecondTap = 0.18f;
constexpr float SwipeTime = 0.7f;

// Points.
constexpr float HandSize = 72.0f;
// Width of the dark rim around the hand and the swipe's line.
constexpr float Edge = 2.5f;
constexpr float RingSize = 44.0f;
constexpr float LineWidth = 9.0f;
// How far the second finger's line lies to the right of the first.
constexpr float SecondFinger = 16.0f;
constexpr float BubbleWidth = 300.0f;
constexpr Vector2 Padding{16.0f, 12.0f};
constexpr float Margin = 16.0f;
/// So far inside it touches an element.
constexpr float FromEdge = 5.0f;
/// Who points lower than this would be cut off: the hand comes from above.
constexpr float LowestHand = 120.0f;

/// Where its fingertip is in the drawing, from the upper left, as parts of its size.
constexpr Vector2 Fingertip{0.392f, 0.069f};

/// From the character's feet.
constexpr Vector3 CharacterOffset{0.25f, 0.3f, 0.0f};
constexpr Vector3 HeadOffset{0.0f, 2.0f, 0.0f};

// Builds the hand when the reference is empty. Functions that only ask or hide look at
// `thePointer` themselves, so they don't build one for nothing.
TutorialPointer& Instance()
{
    if (!*thePointer) {
        SceneObject& object = SceneDocument::Create("ui/TutorialPointer.json");
        object.KeepAcrossScenes();
        // The hand lies over the very thing that the player is to touch, so it mustn't catch the
        // touch itself.
        object.Get<Canvas>()->IsUntouchable = true;
        *thePointer = object.Get<TutorialPointer>();
    }
    return **thePointer;
}

/// The court can be seen, and is what counts now.
bool IsCourtOpen()
{
    return Camera::Main() && !UIManager::IsAnyWindowOpened();
}

/// What the camera doesn't show lies behind the edge.
Vector2 OnScreen(Vector2 pixel)
{
    // Half a ring, so that a full ring fits at the edge: 22 points, or 44 pixels at a scale of 2.
    float edge = RingSize * 0.5f * Canvas::Scale();
    return {Clamp(pixel.x, edge, static_cast<float>(Screen::Width()) - edge),
            Clamp(pixel.y, edge, static_cast<float>(Screen::Height()) - edge)};
}

// A line with round ends, as one outline: half a circle around `to`, then the other half around
// `from`.
void Stroke(Painter& painter, Vector2 from, Vector2 to, float width, Color color)
{
    constexpr int corners = 8;
    Vector2 way = (to - from).Normalized();
    // A quarter turn before the direction of the line. For one that runs to the right, the first
    // half circle goes from -90 to 90 degrees.
    float start = std::atan2(way.y, way.x) - Pi * 0.5f;
    std::vector<Vector2> points;
    for (int i = 0; i < 2 * corners; ++i) {
        // Taking off `i / corners` makes the second half begin at the angle where the first ended:
        // 7 and 8 both give half a turn, and 15 gives a full one. The straight sides come from the
        // jump between the two centres.
        float angle = start + Pi * static_cast<float>(i - i / corners) / static_cast<float>(corners - 1);
        points.push_back((i < corners ? to : from) + Vector2{std::cos(angle), std::sin(angle)} * (width * 0.5f));
    }
    Outline(std::move(points)).Fill(painter, color);
}

} // namespace

void TutorialPointer::Describe(Fields& fields)
{
    fields("Bubble", &TutorialPointer::_bubble)("Text", &TutorialPointer::_text);
    fields.FindByName();
}

// What it shows.

void TutorialPointer::Show(Finder find, float pause)
{
    TutorialPointer& hand = Instance();
    hand._find = std::move(find);
    hand._pause = pause;
    // Unscaled, because a lesson may have stopped the game's time while the hand has to go on
    // moving.
    hand._since = Time::UnscaledNow();
    // Asked right now, not in the next frame: `SetHintText` needs the gesture to place its bubble,
    // and `IsVisible` is right at once.
    hand._gesture = hand._find();
    hand._words = {};
    hand._bubble->SetActive(false);
}

void TutorialPointer::PointTo(SceneObject& element)
{
    // The element may go while the hand still points at it. The finder then finds the reference
    // empty and gives no gesture.
    Ref<SceneObject> target = element;
    Show(
        [target]() -> std::optional<Gesture> {
            const Box* box = target && target->IsActiveInScene() ? target->Get<Box>() : nullptr;
            if (!box || !Reach::Has(*box)) {
                return std::nullopt;
            }
            Rect area = box->Area();
            // A fifth of the height, but at most 5 points: 4 for an element 20 high, 5 for one 50
            // high.
            float inside = std::min(area.height * 0.2f, FromEdge);
            // Heights count from the bottom of the screen. An element 50 high at 80 is touched at
            // 125, near its upper edge, with the hand above it; at 300 it is touched at 305, with
            // the hand below.
            bool isFromAbove = area.y < LowestHand;
            Vector2 place{area.Center().x, isFromAbove ? area.YMax() - inside : area.y + inside};
            place = place * Canvas::Scale();
            return Gesture{place, place, 1, 1, isFromAbove};
        },
        1.1f - TapTime);
}

void TutorialPointer::PointToWorldPosition(Vector3 place, TutorialPointerAnimation animation)
{
    // The pauses are chosen with the taps in mind: a fast tap comes every 0.8 seconds, a common
    // one every 1.1, and a double one every 1.2, which is 0.18 + 0.12 + 0.9.
    bool isDouble = animation == TutorialPointerAnimation::DoubleTap;
    Show(
        [place, isDouble]() -> std::optional<Gesture> {
            if (!IsCourtOpen()) {
                return std::nullopt;
            }
            Vector2 pixel = OnScreen(LessonCourt::PixelOf(place));
            // `place` is already in pixels here, so the limit has to be scaled, unlike in
            // `PointTo`, which compares points.
            return Gesture{pixel, pixel, 1, isDouble ? 2 : 1, pixel.y < LowestHand * Canvas::Scale()};
        },
        isDouble                                         ? 0.9f
        : animation == TutorialPointerAnimation::FastTap ? 0.8f - TapTime
                                                         : 1.1f - TapTime);
}

void TutorialPointer::SwipeToShotDirection(Vector3 ball, Vector3 target, ShotTypes type)
{
    // Both places are copied and stay fixed in the world. Only their pixels are worked out anew,
    // so the swipe keeps to them when the camera moves, but doesn't follow a ball that flies on.
    Show(
        [ball, target, type]() -> std::optional<Gesture> {
            if (!IsCourtOpen()) {
                return std::nullopt;
            }
            Vector2 start = LessonCourt::PixelOf(ball);
            Vector2 end = start + LessonCourt::SwipeTo(ball, target);
            return type == ShotTypes::Slice ? Gesture{end, start} : Gesture{start, end, type == ShotTypes::Lob ? 2 : 1};
        },
        0.5f);
}

void TutorialPointer::SwipeToShot2D(Vector2 start, Vector2 end, Character& character)
{
    Ref<Character> player = character;
    Show(
        [player, start, end]() -> std::optional<Gesture> {
            if (!player || !IsCourtOpen()) {
                return std::nullopt;
            }
            // The two offsets add up to 0.25 sideways and 2.3 up from the character's root. The
            // ends given in points are then scaled to pixels around that spot.
            Vector2 head = LessonCourt::PixelOf(player->RootTransform().Position() + CharacterOffset + HeadOffset);
            return Gesture{head + start * Canvas::Scale(), head + end * Canvas::Scale()};
        },
        0.5f);
}

void TutorialPointer::SetHintText(std::string_view key)
{
    TutorialPointer& hand = Instance();
    hand._words = LocalizationManager::TextForInput(key);
    hand._text->SetText(hand._words);
    hand._bubble->SetActive(true);
    // Placed at once, or the bubble would stand where the last words stood until the next
    // `LateFrame`.
    hand.PlaceBubble();
}

void TutorialPointer::Hide()
{
    // Without the finder `LateFrame` can't bring the gesture back, and clearing the gesture as
    // well makes `IsVisible` false without waiting for a frame.
    if (*thePointer) {
        (*thePointer)->_find = nullptr;
        (*thePointer)->_gesture.reset();
        (*thePointer)->_bubble->SetActive(false);
    }
}

bool TutorialPointer::IsVisible()
{
    return Shown().has_value();
}

std::optional<TutorialPointer::Gesture> TutorialPointer::Shown()
{
    return *thePointer ? (*thePointer)->_gesture : std::nullopt;
}

const Markup& TutorialPointer::Words()
{
    // Returns a reference, so there has to be a hand that owns the words: this builds one if need
    // be.
    return Kestrune::Instance()._words;
}

Rect TutorialPointer::WordsArea()
{
    // `IsVisible` is true only when there is a hand, so it has to be asked before `thePointer` is
    // followed.
    bool isSaid = IsVisible() && (*thePointer)->_bubble->IsActive();
    return isSaid ? (*thePointer)->_bubble->Get<Box>()->Area() : Rect();
}

// How it looks.

/// After everything has moved.
void TutorialPointer::LateFrame()
{
    _gesture = _find ? _find() : std::nullopt;
    // Only made transparent: whether the bubble is active tells if there are words at all, and
    // that must outlast a moment in which the target is hidden.
    _bubble->Get<Box>()->Look.alpha = _gesture ? 1.0f : 0.0f;
    if (_gesture && _bubble->IsActive()) {
        PlaceBubble();
    }
}

/// Over a finger that taps; beside the start of a swipe, where it doesn't hide the player. Too near to the edge it
/// would cover the hand: then it stands below that.
void TutorialPointer::PlaceBubble()
{
    if (!_gesture) {
        return;
    }
    Box& box = *_bubble->Get<Box>();
    Vector2 screen = Canvas::ToPoints({static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())});
    Vector2 from = Canvas::ToPoints(_gesture->From);
    Vector2 to = Canvas::ToPoints(_gesture->To);
    // As wide as the text needs, up to the limit: a text of 180 points gives 212, and one that
    // fills the 268 inside gives 300.
    float width = std::min(_text->WantedSize(BubbleWidth - 2.0f * Padding.x).x + 2.0f * Padding.x, BubbleWidth);
    auto heightOf = [this](float width) { return _text->WantedSize(width - 2.0f * Padding.x).y + 2.0f * Padding.y; };
    Vector2 corner;
    if (_gesture->IsTap()) {
        // A hand from above fills the space over the fingertip, so the bubble starts 88 points up;
        // otherwise it only has to clear the ring, at 44.
        float above = _gesture->IsFromAbove ? HandSize + Margin : RingSize;
        corner = {from.x - width * 0.5f, from.y + above};
    } else {
        constexpr float gap = 36.0f;
        constexpr float narrowest = 130.0f;
        constexpr float halfPlayer = 45.0f;
        float player = Canvas::ToPoints(LessonCourt::PixelOf(LessonCourt::Player().RootTransform().Position())).x;
        bool isLeft = from.x < player;
        auto roomBeside = [&](float x, float distance) { return (isLeft ? x : screen.x - x) - distance - Margin; };
        // Away from the player, if enough room is left there. A swipe that starts at 250 on the
        // left has 250 - 36 - 16 = 198 points, so a bubble of 300 shrinks to that and begins at
        // the margin. From 150 there are only 98, fewer than the narrowest, and a wide bubble goes
        // below.
        if (float room = roomBeside(from.x, gap); room >= std::min(width, narrowest)) {
            width = std::min(width, room);
            corner = {isLeft ? from.x - gap - width : from.x + gap, std::min(from.y, to.y)};
        } else {
            // Below the hand the bubble keeps to its side of the player as long as that leaves 130
            // points; it doesn't get narrower than that for his sake. Its upper edge lies a hand's
            // height under the lower end of the swipe.
            width = std::min(width, std::max(roomBeside(player, halfPlayer), narrowest));
            corner = {isLeft ? Margin : screen.x - Margin - width, std::min(from.y, to.y) - HandSize - heightOf(width)};
        }
    }
    // Only now, since a narrower bubble breaks its text into more lines.
    float height = heightOf(width);
    BoxPlace place;
    // Should the bubble be larger than the screen allows, the upper limit would drop below the
    // margin; `max` keeps the range valid, and the bubble starts at the margin.
    place.left = Length(Clamp(corner.x, Margin, std::max(screen.x - width - Margin, Margin)));
    place.bottom = Length(Clamp(corner.y, Margin, std::max(screen.y - height - Margin, Margin)));
    place.width = Length(width);
    box.SetPlace(place);
}

void TutorialPointer::Paint(Painter& painter, const Surface& surface)
{
    // With a gamepad there is nothing to touch: the words say which button.
    if (!_gesture || ActiveInputType() == InputType::Gamepad) {
        return;
    }
    if (_gesture->IsTap()) {
        PaintTaps(painter, surface.scale);
    } else {
        PaintSwipe(painter, surface.scale);
    }
}

// Changes only the drawing; whoever asks `Shown` still gets the real number. Needs a gesture,
// which `Paint` has checked.
int TutorialPointer::DrawnFingers() const
{
    return ActiveInputType() == InputType::KeyboardAndMouse ? 1 : _gesture->Fingers;
}

void TutorialPointer::PaintTaps(Painter& painter, float scale) const
{
    constexpr float fading = 0.45f;
    float last = static_cast<float>(_gesture->Taps - 1) * SecondTap;
    // Seconds since this round began. For a double tap `last` is 0.18, and the round ends after
    // the second tap and the pause.
    float now = std::fmod(Time::UnscaledNow() - _since, last + TapTime + _pause);
    float size = 1.0f;
    // A ring fades longer than a tap lasts, so two can be seen together: at 0.25 the first is 0.25
    // old and the second 0.07. That second tap also presses the hand down to 0.9 of its size.
    for (float tap = 0.0f; tap <= last; tap += SecondTap) {
        float age = now - tap;
        if (age < 0.0f || age > fading) {
            continue;
        }
        size = age < TapTime ? 0.9f : size;
        float width = RingSize * scale * (0.5f + 0.5f * Eased(Ease::OutCubic, age / fading));
        Color ring = Palette::Get("ball");
        ring.a = 1.0f - age / fading;
        Outline::Ellipse({_gesture->From.x - width * 0.5f, _gesture->From.y - width * 0.5f, width, width})
            .Draw(painter, 4.0f * scale, ring);
    }
    PaintHand(painter, _gesture->From, scale, size);
}

void TutorialPointer::PaintSwipe(Painter& painter, float scale) const
{
    float now = std::fmod(Time::UnscaledNow() - _since, SwipeTime + _pause);
    // Gathers speed to the middle and slows down after it: an eighth of the way after a quarter of
    // the time, half after half, seven eighths after three quarters. During the pause the whole
    // line stays.
    float part = now < SwipeTime ? Eased(Ease::InQuad, std::min(now / SwipeTime, 0.5f) * 2.0f) * 0.5f : 1.0f;
    if (now >= SwipeTime * 0.5f && now < SwipeTime) {
        part = 0.5f + 0.5f * Eased(Ease::OutQuad, now / SwipeTime * 2.0f - 1.0f);
    }
    Vector2 way = _gesture->To - _gesture->From;
    Vector2 tip = _gesture->From + way * part;
    constexpr float step = 12.0f;
    for (int finger = 0; finger < DrawnFingers(); ++finger) {
        Vector2 beside{static_cast<float>(finger) * SecondFinger * scale, 0.0f};
        Color dots = Color::White();
        dots.a = 0.6f;
        // Dots mark what is still to come. They start from the tip, so fewer are left as it moves
        // on, and none at the end.
        for (float at = step * scale; at < way.Length() * (1.0f - part); at += step * scale) {
            Vector2 dot = tip + beside + way.Normalized() * at;
            Stroke(painter, dot, dot + way.Normalized() * (4.0f * scale), 3.0f * scale, dots);
        }
        // The dark line is 14 points wide and the bright one over it 9, which leaves a rim of 2.5
        // on both sides.
        Stroke(painter, _gesture->From + beside, tip + beside, (LineWidth + 2.0f * Edge) * scale,
               Palette::Get("night"));
        Stroke(painter, _gesture->From + beside, tip + beside, LineWidth * scale, Palette::Get("ball"));
    }
    PaintHand(painter, tip, scale, 1.0f);
}

void TutorialPointer::PaintHand(Painter& painter, Vector2 tip, float scale, float size) const
{
    const Icon& hand = Icon::Find(DrawnFingers() > 1 ? "hand-two" : "hand");
    Painter::Transform before = painter.CurrentTransform();
    if (_gesture->IsFromAbove) {
        // Sends each point p to 2 * tip - p: half a turn around the fingertip, which itself stays
        // in place. The painter's earlier transform is applied after it.
        Painter::Transform turned{{-1.0f, 0.0f}, {0.0f, -1.0f}, tip * 2.0f};
        painter.SetTransform(turned.Then(before));
    }
    float width = HandSize * scale * size;
    // Lays the drawing so that its fingertip falls on `tip`. `Fingertip` counts from the top but
    // heights here from the bottom, hence the 1 - y: at 72 points the drawing begins about 28 to
    // the left and 67 below.
    Rect area{tip.x - Fingertip.x * width, tip.y - (1.0f - Fingertip.y) * width, width, width};
    auto paint = [&](Vector2 shift, Color color) {
        hand.Paint(painter, {area.x + shift.x * scale, area.y + shift.y * scale, area.width, area.height}, color);
    };
    // The rim is the same drawing in dark, shifted to twelve sides, with the white one on top.
    // Downwards the shift is doubled, which makes the rim heavier there, as if it cast a shadow.
    constexpr int around = 12;
    for (int i = 0; i < around; ++i) {
        float angle = 2.0f * Pi * static_cast<float>(i) / around;
        Vector2 shift = Vector2{std::cos(angle), std::sin(angle)} * Edge;
        paint({shift.x, shift.y < 0.0f ? shift.y * 2.0f : shift.y}, Palette::Get("night"));
    }
    paint({}, Color::White());
    // Whatever is painted next with this painter would otherwise stand on its head.
    painter.SetTransform(before);
}

} // namespace Orvanne::Kestrune
