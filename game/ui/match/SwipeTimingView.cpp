/*
 * Puts a word about the timing of a shot next to the point where it is played, then lets it fade.
 * In a rally the word comes from the swipe itself; for serves, replays and lessons it comes from
 * the hit. Both ways end in DisplayTiming, which stores the place, size, side and remaining time.
 * LateFrame then projects that place through the camera anew, keeps the word on the screen and
 * moves it clear of the coach.
 */
#include "game/ui/match/SwipeTimingView.h"

#include "engine/graphics/Camera.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/match/rules/Judge.h"
#include "game/tutorial/TutorialPointer.h"
#include "game/tutorial/lessons/ShotTimingStep.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/match/MatchIndicatorsColorPalette.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

const SceneType<SwipeTimingView> swipeTimingViewType;
constexpr float Duration = 1.0f;

/// The coach may begin to speak meanwhile: what his card or the words at his hand would hide stands above them.
float AboveCoach(Rect word)
{
    // Edges that merely touch don't count as an overlap. A word at height 100 that meets a card
    // reaching from 80 to 200 moves to 208. The captured word itself is changed, so the next card
    // is tested against the raised position.
    auto rise = [&word](Rect card) {
        constexpr float gap = 8.0f;
        if (word.x < card.XMax() && word.XMax() > card.x && word.y < card.YMax() && word.YMax() > card.y) {
            word.y = card.YMax() + gap;
        }
    };
    for (const UIWindow* window : UIManager::OpenedWindows()) {
        const SceneObject* panel = window->Object().Child("Panel");
        rise(panel ? panel->Get<Box>()->Area() : Rect());
    }
    rise(TutorialPointer::WordsArea());
    return word.y;
}

} // namespace

void SwipeTimingView::Enabled()
{
    Listen(PlayerInputCharacterCommander::SwipeTimed_E, &SwipeTimingView::OnSwipeTimed);
    Listen(CharacterGameBehaviour::HitBall_E, &SwipeTimingView::OnHitBall);
    Listen(ShotTimingStep::Hit_E, &SwipeTimingView::OnLessonHit);
    Listen(Judge::MatchEnded, &SwipeTimingView::OnMatchEnd);
    // A word left over from before the element was disabled must not come back.
    _timeLeft = 0.0f;
    Object().Get<Box>()->Look.alpha = 0.0f;
}

std::string SwipeTimingView::GetStatusText(TimingState timing)
{
    switch (timing) {
    case TimingState::Early:
        return LocalizationManager::Text("swipetiming.early");
    case TimingState::Good:
    case TimingState::LateGood:
        return LocalizationManager::Text("swipetiming.good");
    case TimingState::Perfect:
    case TimingState::PerfectServe:
        return LocalizationManager::Text("swipetiming.perfect");
    case TimingState::Late:
        return LocalizationManager::Text("swipetiming.late");
    case TimingState::TooLate:
        return LocalizationManager::Text("swipetiming.toolate");
    case TimingState::None:
        break;
    }
    // None ends up here, so callers have to sort it out first.
    throw std::out_of_range("swipeTiming");
}

// Replaces whatever word is showing and starts its time again. The lift and the serve mark belong
// to the former word and are cleared, so a caller that shows a serve must set _isServe after this
// call.
void SwipeTimingView::DisplayTiming(TimingState timing, Vector3 worldPosition, float scale, bool isFromRight)
{
    auto* label = Object().Get<Label>();
    label->SetText(GetStatusText(timing));
    label->SetColor(MatchIndicatorsColorPalette::Instance().GetTimingColor(timing));
    _position = worldPosition;
    _scale = scale;
    _isFromRight = isFromRight;
    _timeLeft = Duration;
    _lift = 0.0f;
    _isServe = false;
}

/// A ball that can't be met, or will miss the court, needs no timing. Whether a serve is good is only known at its hit.
void SwipeTimingView::OnSwipeTimed(const std::shared_ptr<SwipeState>&, TimingState timing)
{
    const Character* player = Grid::JDG()->BottomPlayer();
    const Ball* ball = Grid::BM()->CurrentBall();
    if (!player || timing == TimingState::None || Grid::JDG()->IsServing() || !ball || !ball->AdjustmentParameters() ||
        !ball->AdjustmentParameters()->IsAutoAdjustmentSuccessful() || ball->IsBallFlyingOutOrHittingNet() ||
        player->GameBehaviour().IsMissingShotPointAtBallReturn) {
        return;
    }
    // While his own ball flies it is the opponent who returns it: the word still belongs beside the player.
    Vector3 standing = player->RootTransform().Position();
    // A ball without hit information counts as not coming, and the word then goes beside the
    // player.
    bool isComing = ball->HitInfo() && IsTop(ball->HitInfo()->ShotFromCourtSide);
    Vector3 place = isComing ? ball->BallReturnPosition() : standing + Vector3{0.5f, 1.0f, 0.0f};
    // The word stands on the side away from his body: with the ball at x = 2 and the player at x =
    // 1 it goes to the right, with the ball at x = 0 to the left.
    DisplayTiming(timing, place, 1.0f, !isComing || place.x > standing.x);
}

void SwipeTimingView::OnHitBall(const HitBallEventArgs& args)
{
    bool isReplay = Grid::JDG()->IsReplaying();
    // Live rally shots got their word at the swipe already. In a replay the bottom player's hits
    // all speak here.
    if (IsBottom(args.ShotFromSide) && (args.IsServeHit || isReplay)) {
        DisplayTimingForShot(args, 1.0f);
    }
}

// Unlike OnHitBall this doesn't ask which side has hit, and the word is twice as large.
void SwipeTimingView::OnLessonHit(const HitBallEventArgs& args)
{
    DisplayTimingForShot(args, 2.0f);
}

void SwipeTimingView::DisplayTimingForShot(const HitBallEventArgs& shot, float scale)
{
    if (shot.ShotPoint && shot.ShotPoint->ShotPointTiming != TimingState::None) {
        DisplayTiming(shot.ShotPoint->ShotPointTiming, shot.StartPos, scale,
                      shot.ShotHandType == ShotHandTypes::Forehand);
        // Must follow DisplayTiming, which clears it.
        _isServe = shot.IsServeHit;
    }
}

void SwipeTimingView::LateFrame()
{
    Box& box = *Object().Get<Box>();
    const Camera* camera = Camera::Main();
    const Ball* ball = Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
    if (_isServe && ball && ball->IsBallFlyingOutOrHittingNet()) {
        _timeLeft = 0.0f; // no praise for a fault
    }
    // Without a camera the word is hidden but its time stands still, as the countdown comes after
    // this return.
    if (_timeLeft <= 0.0f || !camera) {
        box.Look.alpha = 0.0f;
        return;
    }
    _timeLeft -= Time::DeltaTime();
    Vector3 pixels = camera->WorldToScreenPoint(_position);
    Vector2 at = Canvas::ToPoints({pixels.x, pixels.y});
    Vector2 size = box.Size();
    constexpr float gap = 25.0f;
    // The largest scale at which the word still fits its parent's width less the gap: 1000 wide
    // and a word of 200 give 4.875.
    float widest = (box.Parent()->Size().x - gap) / size.x;
    // The word appears up to 35 percent too large and settles within 0.12 s. With 0.94 s left the
    // clamp gives 0.5, so the factor is 1.175; from 0.88 s on it is 1.
    float scale = std::min(_scale * (1.0f + 0.35f * Clamp01((_timeLeft - Duration + 0.12f) / 0.12f)), widest);
    // Half of what the lasting scale adds, without the opening swell, so that the swell doesn't
    // push the word aside. A word 200 wide at scale 2 gains 100 on each side.
    Vector2 larger = size * (0.5f * (std::min(_scale, widest) - 1.0f)); // on each side
    // This is the left edge of the unscaled box, hence the allowance for growth. For a point at
    // 500, a width of 200 and scale 2 it is 625 on the right, where the enlarged word begins at
    // 525, and 175 on the left, where it ends at 475.
    float left = _isFromRight ? at.x + gap + larger.x : at.x - gap - size.x - larger.x;
    // It grows to both sides, and a lesson may hold it then.
    float margin = 0.5f * (gap + size.x * (scale - 1.0f));
    float room = box.Parent()->Size().x - size.x;
    // The inner max keeps the upper limit from falling below the lower one when the word is nearly
    // as wide as the screen.
    Vector2 place{Clamp(left, margin, std::max(room - margin, margin)), at.y - 0.5f * size.y};
    if (std::fabs(place.x - left) > gap) { // no room beside him: over his head
        Vector3 head = camera->WorldToScreenPoint(_position + Vector3::Up() * 1.1f);
        place.y = Canvas::ToPoints({head.x, head.y}).y + larger.y;
    }
    // From here on the lower left corner of the enlarged word is meant, since that is the area
    // which must not be covered.
    Vector2 corner = place - larger;
    corner.y += _lift;
    float risen = AboveCoach({corner.x, corner.y, size.x + 2.0f * larger.x, size.y + 2.0f * larger.y});
    // The lift adds up over the frames. A corner raised from 100 to 208 leaves a lift of 108, so
    // the next frame starts at 208, finds no overlap and adds nothing; the word doesn't drop when
    // the card goes.
    _lift += risen - corner.y;
    // Back from the enlarged corner to the unscaled box that the shift refers to.
    place.y = larger.y + risen;
    box.Look.shift = place;
    box.Look.scale = scale;
    // Full opacity until the last quarter of a second, then a linear fade.
    box.Look.alpha = Clamp01(_timeLeft / 0.25f);
}

} // namespace Orvanne::Kestrune
