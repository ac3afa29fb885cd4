/*
 * Draws a shot circle on the court, either following one player or standing where ShowAt puts it.
 * For a player, LateFrame hands over to Follow, which compares the circle's visibility with its
 * own, asks the listeners before a change, and then sets colours, strength and size anew each
 * frame. A circle with side None is left alone by LateFrame and depends on its owner calling
 * SetType, ShowAt and Hide.
 */
#include "game/ui/match/ShotCircleUI.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/core/GroundPicture.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float CircleHeight = 0.02f;
constexpr float TimeToGrow = 0.1f;
constexpr float StruckAlpha = 0.75f;
constexpr float PlannedAlpha = 0.45f;

// With no ball, or no adjustment worked out for it, the ball counts as reachable, so the circle
// keeps its usual colours.
bool IsBallReachable()
{
    const Ball* ball = Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
    return !ball || !ball->AdjustmentParameters() || ball->AdjustmentParameters()->IsAutoAdjustmentSuccessful();
}

} // namespace

ShotCircleGizmoTypes ShotCircleUI::TypeOf(ShotTypes shot)
{
    return shot == ShotTypes::Slice   ? ShotCircleGizmoTypes::Slice
           : shot == ShotTypes::Serve ? ShotCircleGizmoTypes::Serve
           : shot == ShotTypes::Lob   ? ShotCircleGizmoTypes::Lob
                                      : ShotCircleGizmoTypes::Common;
}

// One switch for all circles; the reference lets a caller change it in place, and Place reads it
// each time.
bool& ShotCircleUI::UseVisibleShotCircleCorrection()
{
    static ProcessState<bool, true> isOn;
    return *isOn;
}

ShotCircleUI& ShotCircleUI::Create(SceneObject& parent, PlayerCourtSides side)
{
    return SceneObject::Create("Shot circle", &parent).Add<ShotCircleUI>([&](ShotCircleUI& circle) {
        circle._side = side;
    });
}

void ShotCircleUI::Created()
{
    _picture = &AddGroundPicture(Object(), "shotcircle");
}

void ShotCircleUI::SetType(bool isAdjustmentSuccessfull, ShotCircleGizmoTypes type, TimingState timing,
                           bool isSwipeShot)
{
    const MatchIndicatorsColorPalette& palette = MatchIndicatorsColorPalette::Instance();
    _currentType = type;
    // Only a swipe gets the perfect colour outside the court; a perfectly timed tap keeps the
    // general one. An unreachable ball overrides both.
    bool isPerfect = isSwipeShot && (timing == TimingState::Perfect || timing == TimingState::PerfectServe);
    ShaderValues& values = _picture->Overrides();
    values.SetColor("_Color1",
                    isAdjustmentSuccessfull ? palette.GetShotCircleColor(type) : palette.UnreachableShotCircleColor);
    values.SetColor("_Color2",
                    isAdjustmentSuccessfull ? palette.GetTimingColor(timing) : palette.UnreachableTimingColor);
    values.SetColor("_OutOfCourtColor", !isAdjustmentSuccessfull ? palette.UnreachableShotCircleColor
                                        : isPerfect              ? palette.OutOfCourtPerfectShotCircleColor
                                                                 : palette.OutOfCourtGeneralShotCircleColor);
    // The shader needs the target area to tell which part of the disc lies outside. Side None
    // borrows the bottom player's area, and a judge must exist here.
    const Area& area = Grid::JDG()->GetTargetShotArea(IsTop(_side) ? _side : PlayerCourtSides::BottomPlayer,
                                                      type == ShotCircleGizmoTypes::Serve);
    values.SetVector("_Borders", {area.MinX(), area.MaxX(), area.MinZ(), area.MaxZ()});
}

// The arguments go by reference, so a listener's IsCanceled comes back to be read here.
bool ShotCircleUI::MayBecome(bool isVisible)
{
    ShotCircleVisibilityEventArgs args{isVisible};
    ShotCircleVisibility_E.Invoke(args);
    return !args.IsCanceled;
}

// Shows at full size without growing and without asking the listeners. On a circle that has a
// side, the next LateFrame decides again.
void ShotCircleUI::ShowAt(Vector3 position, float radius, bool isStruck)
{
    _isShown = true;
    _picture->Overrides().SetFloat("_Alpha", isStruck ? StruckAlpha : PlannedAlpha);
    _picture->SetEnabled(true);
    Place(position, radius, 1.0f);
}

void ShotCircleUI::Place(Vector3 position, float radius, float scale)
{
    float wider = UseVisibleShotCircleCorrection() ? VISIBLE_SHOT_CIRCLE_RADIUS_CORRECTION : 0.0f;
    // The correction is added to the diameter: radius 1 gives 2.5, a quarter more on each side,
    // and half grown it is 1.25.
    float size = (2.0f * radius + wider) * scale;
    Transform().SetPosition({position.x, CircleHeight, position.z});
    Transform().SetLocalScale({size, 1.0f, size});
}

void ShotCircleUI::Hide()
{
    _isShown = false;
    // The next appearance has to grow from nothing again.
    _shownScale = 0.0f;
    _picture->SetEnabled(false);
}

void ShotCircleUI::Follow(const Character& player)
{
    const CharacterGameBehaviour& behaviour = player.GameBehaviour();
    const ShotCircle& circle = behaviour.ShotCircle();
    // Listeners are asked only while the two states differ. After a refusal they still differ, so
    // the question comes again next frame.
    if (circle.IsVisible() != _isShown && MayBecome(!_isShown)) {
        _isShown = !_isShown;
    }
    if (!_isShown) {
        Hide();
        return;
    }
    const ShotPoint& point = circle.Point();
    SetType(IsBallReachable(), TypeOf(point.ShotType), point.ShotPointTiming, point.IsSwipeShot());
    _picture->Overrides().SetFloat("_Alpha", behaviour.ExecutedShotPoint() ? StruckAlpha : PlannedAlpha);
    _picture->SetEnabled(true);
    // Grows to full size in 0.1 seconds: frames of 0.02 seconds add 0.2 each, so it takes five.
    _shownScale = std::min(1.0f, _shownScale + Time::DeltaTime() / TimeToGrow);
    Place(circle.Position(), circle.ShotCircleRadius(), _shownScale);
}

void ShotCircleUI::LateFrame()
{
    if (_side == PlayerCourtSides::None) {
        return;
    }
    const Judge* judge = Grid::JDG();
    const Character* player = judge ? judge->GetCharacter(_side) : nullptr;
    if (player && CourtAreas::Current()) {
        Follow(*player);
    } else {
        // Without a player or court areas it goes at once, and the listeners are not asked.
        Hide();
    }
}

} // namespace Orvanne::Kestrune
