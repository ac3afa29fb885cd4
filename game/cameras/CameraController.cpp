/*
 * Moves the main camera once a frame, in LateFrame, from state that the other methods leave
 * behind. SetCamera picks a camera point and puts the camera there, SetCameraParams starts a move,
 * and an aim set after it decides the rotation. In a match the chosen point then corrects the
 * result, and the borders of the court have the last word on the place. Menus stack their
 * settings, of which the top one is turned into a move and an aim. Since each new move drops the
 * aim and ends a scripted flight, both have to be set after the move, never before.
 */
#include "game/cameras/CameraController.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/cameras/CameraPointController.h"
#include "game/cameras/CameraWalls.h"
#include "game/core/AutobugAssertation.h"
#include "game/core/Grid.h"
#include "game/core/UserPreferences.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/rules/IMatchPresentation.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CameraController> cameraControllerType;

// Choices are stored on the device under these names. A changed string would leave the old entry
// behind, out of reach of ResetSettings.
constexpr const char* LandscapeMatchCameraKey = "MatchCamera";
constexpr const char* PortraitMatchCameraKey = "settings.camera.match.portrait";
constexpr const char* LandscapeReplayCameraKey = "ReplayCamera";
constexpr const char* PortraitReplayCameraKey = "settings.camera.replay.portrait";

// Limits how long a move may take for its length: 0.6 m is done in 0.4 s even if 1.2 s were asked
// for.
constexpr float SlowestMove = 1.5f; // metres a second
constexpr float Aspect16x9 = 16.0f / 9.0f;
constexpr float ScrollSpeed = 17.0f; // degrees a second
constexpr float FarthestScroll = 10.0f;

float EaseOutQuartic(float t)
{
    // Fast at first: half the time covers about 94 percent of the way. The clamp makes the result
    // exactly 1 at the end, which is how AdvanceMove knows that a move is over.
    float left = 1.0f - Clamp01(t);
    return 1.0f - left * left * left * left;
}

float OutQuad(float t)
{
    // Expects t from 0 to 1, as InOutQuad does; the caller clamps, since beyond 1 the curve would
    // turn back.
    return 1.0f - (1.0f - t) * (1.0f - t);
}

float InOutQuad(float t)
{
    return t < 0.5f ? 2.0f * t * t : 1.0f - (2.0f - 2.0f * t) * (2.0f - 2.0f * t) / 2.0f;
}

CameraTypes ClubCamera()
{
    return Screen::IsPortrait() ? CameraTypes::ClubCameraPortrait : CameraTypes::ClubCameraLandscape;
}

void Remember(const char* landscapeKey, const char* portraitKey, CameraTypes type, CameraTypes lastPortrait)
{
    // Relies on the order of CameraTypes: the portrait views have to stand together, from
    // PortraitCamera1 to the last one given. Whatever lies outside is stored as a landscape
    // choice.
    bool isPortrait = type >= CameraTypes::PortraitCamera1 && type <= lastPortrait;
    UserPreferences::SetInt(isPortrait ? portraitKey : landscapeKey, static_cast<int>(type));
    UserPreferences::Save();
}

} // namespace

void CameraController::Enabled()
{
    Listen(Screen::Resized_E, &CameraController::OnResize);
    Listen(Judge::NewServeStarted, &CameraController::InitCameraPosition);
    Listen(Judge::MatchEnded, &CameraController::RestoreCameraType); // a choice is for one match
    Listen(Judge::GorsefallMatchReady, &CameraController::InitCameraPosition);
    Listen(CharacterCommander::SetMovePointCommand_E, &CameraController::OnMoveCommand);
    Listen(CharacterGameBehaviour::HitBall_E, &CameraController::OnHitBall);
}

void CameraController::Started()
{
    // Noted before the first resize, which is compared with it.
    _wasPortrait = Screen::IsPortrait();
    RestoreCameraType();
}

// Views.

CameraTypes CameraController::DefaultMatchCamera()
{
    return Screen::IsPortrait() ? CameraTypes::MaxZoomActionCamera : CameraTypes::MaxZoomActionCameraLandscape;
}

void CameraController::RestoreCameraType()
{
    // Changes only what the next match or replay will use; the camera stays where it is and the
    // stored choices are kept.
    _matchCameraType = _replayCameraType = DefaultMatchCamera();
}

void CameraController::ResetSettings()
{
    for (const char* key :
         {LandscapeMatchCameraKey, LandscapeReplayCameraKey, PortraitMatchCameraKey, PortraitReplayCameraKey}) {
        UserPreferences::DeleteKey(key);
    }
    RestoreCameraType();
}

// Among points of the same type the one nearest in aspect wins, and on a tie the first child,
// because only a smaller difference replaces it. A screen of 2400 by 1080 counts as 2, one of 1920
// by 1080 as 1. Null when no child has that type.
CameraPointController* CameraController::FindCamera(CameraTypes type) const
{
    // Whole screens' worth of width: 0 in portrait, 1, or 2 for the longest phones.
    auto screen = static_cast<float>(Screen::Width() / std::max(1, Screen::Height()));
    CameraPointController* best = nullptr;
    for (const auto& child : Object().Children()) {
        auto* point = child->Get<CameraPointController>();
        if (point && point->CameraType == type &&
            (!best || std::fabs(point->TargetAspectRatio - screen) < std::fabs(best->TargetAspectRatio - screen))) {
            best = point;
        }
    }
    return best;
}

CameraPointController* CameraController::GetCameraPoint(CameraTypes cameraType) const
{
    CameraPointController* point = FindCamera(cameraType);
    if (!point) {
        // The point returned may be of another type than the one asked for; SetCamera still
        // records the type that was asked for.
        point = FindCamera(CameraTypes::DefaultCourtUpCamera);
    }
    return point ? point : Object().GetInChildren<CameraPointController>();
}

const SceneTransform& CameraController::ViewFrom(const CameraPointController& point) const
{
    bool isUpright = point.CameraType == CameraTypes::ClubCameraPortrait;
    bool isClub = isUpright || point.CameraType == CameraTypes::ClubCameraLandscape;
    // Only club points are replaced, and only when a child with that name is found; otherwise the
    // point's own transform serves. The result is a reference into the scene, so it is good only
    // as long as that object lives.
    const SceneObject* place =
        isClub && !_clubView.empty() ? Object().Child(_clubView + (isUpright ? ", upright" : "")) : nullptr;
    return place ? place->Transform() : point.Transform();
}

void CameraController::SetCamera(CameraTypes cameraType, CameraUsingType usingType)
{
    Camera* camera = Camera::Main();
    AutobugAssertation::IsNotNull(camera, "No Main Camera");
    CameraPointController* point = GetCameraPoint(cameraType);
    AutobugAssertation::IsNotNull(point, "No Camera Point");
    // With CameraUsingType::None neither branch runs: the view changes, but nothing is remembered
    // as the user's choice.
    if (usingType == CameraUsingType::Replay) {
        _replayCameraType = cameraType;
        Remember(LandscapeReplayCameraKey, PortraitReplayCameraKey, cameraType, CameraTypes::PortraitActionCamera);
    } else if (usingType == CameraUsingType::Match) {
        _matchCameraType = cameraType;
        Remember(LandscapeMatchCameraKey, PortraitMatchCameraKey, cameraType, CameraTypes::MaxZoomActionCamera);
    }
    _currentCameraType = cameraType;
    _currentCameraPoint = point;
    const SceneTransform& place = ViewFrom(*point);
    // No duration, so the camera stands there at once and no earlier move goes on.
    SetCameraParams({.Position = place.Position(), .Rotation = place.Rotation(), .Duration = 0.0f});
    point->ApplyToCamera(*camera);
    if (!KeepShadowDistance) {
        RenderSettings::Current().shadowDistance = point->ShadowDistance;
    }
    _sight.Reset(point->Transform().Position());
    _isPlacedAtOnce |= Time::TimeScale() == 0.0f; // a match that waits leaves it no time for the way
    CameraChanged.Invoke({cameraType});
    // Comes last because settings of an open menu take precedence over the point: they replace the
    // place just set, so it has to be set already.
    ApplyCurrentCameraSettings(true);
}

void CameraController::SetMatchCamera(MatchTypes matchType)
{
    bool isReplay = IsReplay(matchType) && _replayCameraType != CameraTypes::None;
    // Passes None, since going back to a choice isn't a new one. A replay without a choice of its
    // own is seen as matches are.
    SetCamera(isReplay ? _replayCameraType : _matchCameraType, CameraUsingType::None);
}

void CameraController::OnResize()
{
    // Only a turn of the device matters; other changes of size keep the view and the choices.
    if (_wasPortrait == Screen::IsPortrait()) {
        return;
    }
    _wasPortrait = Screen::IsPortrait();
    // A choice made for one orientation doesn't suit the other, so the defaults for the new one
    // are taken before a camera is set from them.
    RestoreCameraType();
    const Judge* judge = Grid::JDG();
    if (judge && judge->OngoingMatchType() != MatchTypes::None) {
        SetMatchCamera(judge->CurrentAndLastMatchType());
    } else if (_currentCameraType == CameraTypes::ClubCameraLandscape ||
               _currentCameraType == CameraTypes::ClubCameraPortrait) {
        SetCamera(ClubCamera(), CameraUsingType::None);
    }
    InitCameraPosition();
}

void CameraController::InitCameraPosition()
{
    // The way of the last rally is over; kept, it would still widen the view for a place nobody
    // runs to.
    _movementPosition.reset();
    if (_currentCameraPoint) {
        _sight.Reset(_currentCameraPoint->Transform().Position());
        _isPlacedAtOnce = true; // with the next frame: the players take their places first
    }
}

void CameraController::OnMoveCommand(const SetMovePointCommandEventArgs& args)
{
    const Judge* judge = Grid::JDG();
    // Only a human's commands for the bottom side count, so the camera doesn't give away or follow
    // where others are sent.
    if (!judge || !judge->BottomPlayer() || !IsBottom(args.CourtSide) || args.CommandSource != CommanderTypes::Human) {
        return;
    }
    // The bottom player stands at negative z, so a smaller z is further back. From z = -6, a
    // command to -9 asks for -13 to be in view, behind the whole baseline; one to -4 asks for -5,
    // a metre behind the goal.
    bool isBackToTheBaseline =
        args.Position.z < judge->BottomPlayer()->RootTransform().Position().z && args.Position.z > -12.0f;
    _movementPosition = {args.Position.x, args.Position.y, isBackToTheBaseline ? -13.0f : args.Position.z - 1.0f};
}

void CameraController::OnHitBall(const HitBallEventArgs& args)
{
    const Judge* judge = Grid::JDG();
    // Once he has hit, the place he ran to is of no more interest. If he is already being sent to
    // recover, the stored place is the one he is still heading for, and stays.
    if (IsBottom(args.ShotFromSide) && judge && judge->BottomPlayer() &&
        !judge->BottomPlayer()->AnimatedMovementSystem().IsSentToRecover()) {
        _movementPosition.reset();
    }
}

// Moves.

void CameraController::SetCameraParams(const Move& move)
{
    // Any move ends a scripted flight. Free flight isn't touched: it lasts until it is switched
    // off.
    if (_mode == CameraMode::Scenario) {
        ScenarioModeOff();
    }
    _aim.reset();
    _move = move;
    _currentTime = 0.0f;
    _isMoving = false;
    Camera* camera = Camera::Main();
    if (!camera) {
        return;
    }
    SceneTransform& place = camera->Transform();
    _startPosition = place.Position();
    // The turn from looking around is taken out of the start. AdvanceMove writes a rotation
    // without it and Scroll adds it again, so left in, it would count twice.
    _startRotation = Quaternion::AngleAxis(-_shownScrollRotation, Vector3::Up()) * place.Rotation();
    if (move.Duration <= 0.0f) {
        place.SetPosition(TargetPosition());
        place.SetRotation(move.Rotation);
        // The rotation was just replaced, so nothing of the turn is shown any more; the next
        // Scroll puts it back in full.
        _shownScrollRotation = 0.0f;
        return;
    }
    // Short ways end sooner instead of creeping.
    _move.Duration = std::min(move.Duration, Distance(_startPosition, TargetPosition()) / SlowestMove);
    _isMoving = true;
}

void CameraController::MoveTo(BaseCharacter& character, Vector3 correction)
{
    float aspect = Screen::Aspect();
    // The narrower the picture, the less far aside: 1 m at 16:9, about 0.32 m at 9:16. Wider
    // screens get a little less than their share, 0.925 m at 2:1. The offset is along the world's
    // axes and doesn't turn with the character.
    float side = aspect * 0.5625f + (aspect > 2.0f ? -0.3f : aspect > Aspect16x9 ? -0.2f : 0.0f);
    SetCameraParams({.Target = character.Object(), .Position = correction + Vector3{side, 1.5f, -3.5f}});
}

void CameraController::MoveToCharacterCenter(BaseCharacter& character)
{
    SetCameraParams({.Target = character.Object(), .Position = {0.0f, 1.5f, -3.0f}});
}

void CameraController::MoveTo(const SceneObject& leagueBoard)
{
    const SceneTransform& board = leagueBoard.Transform();
    // Four metres out along the board's own x axis and turned by -90 degrees to look back at it.
    // Both are relative to the board, so it may stand anywhere and face any way.
    SetCameraParams({.Position = board.TransformPoint({4.0f, 1.0f, 0.0f}),
                     .Rotation = board.Rotation() * Quaternion::Euler({13.0f, -90.0f, 0.0f})});
}

void CameraController::MoveToClubView(bool isAtOnce)
{
    if (const CameraPointController* point = GetCameraPoint(ClubCamera())) {
        const SceneTransform& place = ViewFrom(*point);
        Move move{.Position = place.Position(), .Rotation = place.Rotation()};
        move.Duration = isAtOnce ? 0.0f : move.Duration;
        SetCameraParams(move);
    }
}

void CameraController::MoveToStartPosition(float moveDuration)
{
    // With settings on the stack their own duration counts, not the one given here.
    if (!_settings.empty()) {
        // FindCamera is used below, not GetCameraPoint: without a club point the camera stays put
        // instead of falling back to a view of the court.
        ApplyCurrentCameraSettings(false);
    } else if (const CameraPointController* point = FindCamera(ClubCamera())) {
        const SceneTransform& place = ViewFrom(*point);
        SetCameraParams({.Position = place.Position(),
                         .Rotation = place.Rotation(),
                         .Duration = moveDuration,
                         .NoCheckBorders = true});
    }
}

void CameraController::SetAimTarget(Ref<SceneObject> target, Vector3 offset, Vector2 screenPosition)
{
    _aim = Aim{std::move(target), offset, screenPosition};
}

void CameraController::SetAimPoint(Vector3 point, Vector3 offset, Vector2 screenPosition)
{
    // The offset goes into the point and the target stays null, so AimRotation can treat both
    // kinds of aim alike.
    _aim = Aim{nullptr, point + offset, screenPosition};
}

Vector3 CameraController::TargetPosition() const
{
    return _move.Target ? _move.Target->Transform().Position() + _move.Position : _move.Position;
}

/// Turned so that what is aimed at stands at its place on the screen.
Quaternion CameraController::AimRotation(Vector3 from) const
{
    const Camera& camera = *Camera::Main();
    float halfTan = std::tan(camera.FieldOfView() * 0.5f * DegreesToRadians);
    // To show something left of the middle the camera has to turn right. With a field of view of
    // 60 degrees at 16:9, x = 0.25 gives about 27 degrees to the right, x = 0.5 none.
    float yaw = std::atan(halfTan * camera.Aspect() * (1.0f - 2.0f * _aim->screenPosition.x)) * RadiansToDegrees;
    float pitch = std::atan(halfTan * (1.0f - 2.0f * _aim->screenPosition.y)) * RadiansToDegrees;
    Vector3 point = _aim->offset + (_aim->target ? _aim->target->Transform().Position() : Vector3::Zero());
    return Quaternion::AngleAxis(yaw, Vector3::Up()) * Quaternion::AngleAxis(pitch, -Vector3::Right()) *
           Quaternion::LookRotation(point - from);
}

void CameraController::AdvanceMove()
{
    SceneTransform& place = Camera::Main()->Transform();
    _currentTime += Time::DeltaTime();
    // The duration is zero when the camera already stood at its goal, since SetCameraParams
    // shortens it by distance; the move then counts as done instead of dividing by zero.
    float way = _move.Duration > 0.0f ? EaseOutQuartic(_currentTime / _move.Duration) : 1.0f;
    if (_isMoving) {
        // The goal is asked for in each frame, so a character who walks is met where he is now and
        // not where he was at the start.
        place.SetPosition(LerpUnclamped(_startPosition, TargetPosition(), way));
    }
    // An aim goes on turning the camera after the move has ended. With neither aim nor move
    // nothing is written, which leaves the court cameras to go on from their own last place.
    if (_aim || _isMoving) {
        place.SetRotation(_aim ? AimRotation(place.Position()) : NormalizedLerp(_startRotation, _move.Rotation, way));
        _shownScrollRotation = 0.0f;
    }
    // Who is followed keeps his place in the picture.
    _isMoving = _isMoving && (way < 1.0f || _move.Target);
}

void CameraController::ClickHoldMovement(float x)
{
    float way = x - std::exchange(_lastTouchXPosition, x);
    // Only the direction of the finger counts, not its speed. A finger at rest needs its own case:
    // copysign takes zero as positive, and the view would creep to the right.
    float step = way == 0.0f ? 0.0f : std::copysign(ScrollSpeed * Time::DeltaTime(), way);
    _scrollRotation = Clamp(_scrollRotation + step, -FarthestScroll, FarthestScroll);
}

void CameraController::ClickHoldCameraRecoveryMovement()
{
    // From the farthest turn of 10 degrees the way back takes about 0.6 s.
    _scrollRotation = MoveTowards(_scrollRotation, 0.0f, ScrollSpeed * Time::DeltaTime());
}

void CameraController::Scroll()
{
    // Only the difference is added: with 3 degrees shown and 5 wanted, the camera turns by 2.
    // Turning about the world's up axis keeps the horizon level.
    if (float turn = _scrollRotation - std::exchange(_shownScrollRotation, _scrollRotation); turn != 0.0f) {
        SceneTransform& place = Camera::Main()->Transform();
        place.SetRotation(Quaternion::AngleAxis(turn, Vector3::Up()) * place.Rotation());
    }
}

/// Eight seconds around whom it looks at, from far above to close by.
void CameraController::FlySpiral()
{
    SceneTransform& place = Camera::Main()->Transform();
    _currentTime += Time::DeltaTime();
    // The time runs from the last SetCameraParams, so a flight has to begin with a move. After
    // eight seconds the camera stays 2 m from the centre and goes on looking at it.
    float way = Clamp01(_currentTime / 8.0f);
    // Runs from 225 down to -90 degrees, slow at both ends, while the radius shrinks from 30 to 2
    // m. The height is already gone after four seconds, so the second half circles at eye level
    // unless the stands lift it.
    float angle = (225.0f - 315.0f * InOutQuad(way)) * DegreesToRadians;
    float radius = 30.0f - 28.0f * OutQuad(way);
    float height = 20.0f * (1.0f - OutQuad(Clamp01(2.0f * way)));
    Vector3 centre =
        Vector3{0.0f, 1.7f, 0.0f} + (_move.Target ? _move.Target->Transform().Position() : Vector3::Zero());
    // By the side where no benches stand.
    Vector3 position = centre + Vector3{-radius * std::cos(angle), height, radius * std::sin(angle)};
    // Under the roof, and over the heads of the people on the stands.
    constexpr float underRoof = 13.0f;
    constexpr float overHeads = 5.5f;
    position.y = std::min(position.y, underRoof);
    // Metres beyond a rectangle of 21 by 41 around the court, negative inside. The least height
    // grows smoothly from 0 at 4 m inside to 6.25 at 1.5 m outside. It is applied after the roof,
    // so where the two disagree the heads win.
    float outside = std::max(std::fabs(position.x) - 10.5f, std::fabs(position.z) - 20.5f);
    float over = InverseLerp(-4.0f, 1.5f, outside);
    position.y =
        std::max(position.y, over * over * (3.0f - 2.0f * over) * (overHeads + 0.5f * std::max(outside, 0.0f)));
    place.SetPosition(position);
    place.LookAt(centre);
}

bool CameraController::IsTrackingPaused() const
{
    const Judge* judge = Grid::JDG();
    // Uses the current point without a check; LateFrame asks for it first.
    return !judge || (judge->IsMatchEndTransition() && !_currentCameraPoint->SeesTheEnd()) ||
           !(judge->IsMatchPlaying() || judge->IsMatchReadyToPlay());
}

void CameraController::CorrectView()
{
    constexpr float enoughForAnyWay = 100.0f;
    Camera& camera = *Camera::Main();
    const Judge* judge = Grid::JDG();
    // Read and cleared in one step, so one request gives one jump. While tracking is paused this
    // isn't reached, and the request waits.
    bool isAtOnce = std::exchange(_isPlacedAtOnce, false);
    Vector3 player;
    if (judge && judge->BottomPlayer() && judge->TopPlayer()) {
        player = judge->BottomPlayer()->RootTransform().Position();
        if (_currentCameraPoint->KeepPlayerInView && !_currentCameraPoint->IsMaxZoomActionCamera()) {
            CameraSight::Rally rally{player, judge->TopPlayer()->RootTransform().Position(), _movementPosition};
            bool isWaiting = isAtOnce && Time::TimeScale() == 0.0f;
            _sight.KeepPlayersInView(camera, rally, isWaiting ? enoughForAnyWay : Time::DeltaTime());
        }
    }
    // Comes before the borders, so that whatever the point does with the camera is still held
    // within them.
    _currentCameraPoint->UpdateView(isAtOnce);
    if (!_move.NoCheckBorders) {
        _sight.KeepInBorders(camera, static_cast<bool>(_move.Target), player);
    }
}

void CameraController::LateFrame()
{
    Camera* camera = Camera::Main();
    // In free flight nothing here touches the camera, not even its near plane.
    if (!camera || _mode == CameraMode::FreeFly) {
        return;
    }
    if (_mode == CameraMode::Scenario) {
        FlySpiral();
        return;
    }
    if (IMatchPresentation::Current().IsCameraCloseUpInProgress()) {
        _isMoving = false; // where a shot leaves it, an earlier way isn't gone on with
        CameraWalls::UpdateCameraNearPlane(*camera);
        return;
    }
    // The order matters: the move may replace the rotation, Scroll adds the look aside to it, the
    // court view corrects both, and the near plane is fitted to the final place.
    AdvanceMove();
    Scroll();
    if (_currentCameraPoint && !IsTrackingPaused()) {
        CorrectView();
    }
    CameraWalls::UpdateCameraNearPlane(*camera);
}

// Settings of menus and windows.

void CameraController::SetCameraSettings(std::shared_ptr<const CameraSettings> settings)
{
    // Keeps null off the stack, so ApplyCurrentCameraSettings can use the top one unchecked.
    if (!settings) {
        return;
    }
    // The same settings are pushed again even when they are on top, so that each window can take
    // away its own entry. The camera moves only when the top really changes.
    bool isNew = _settings.empty() || _settings.back() != settings;
    _settings.push_back(std::move(settings));
    if (isNew) {
        ApplyCurrentCameraSettings(false);
    }
}

void CameraController::RemoveCameraSettigs(const std::shared_ptr<const CameraSettings>& settings)
{
    auto last = std::find(_settings.rbegin(), _settings.rend(), settings);
    if (last != _settings.rend()) {
        // A reverse iterator's base lies one element further on, so the step with next is what
        // makes erase hit the found one. It is the latest entry: A, B, B without B leaves A, B and
        // no move, while A, B without B goes back to A.
        _settings.erase(std::next(last).base());
    }
    if (!_settings.empty() && _settings.back() != settings) {
        ApplyCurrentCameraSettings(false);
    }
}

std::shared_ptr<const CameraSettings> CameraController::GetCurrentCameraSettings() const
{
    return _settings.empty() ? nullptr : _settings.back();
}

void CameraController::SetDefaultClubCameraSettings()
{
    SetCameraSettings(CameraSettings::Load("DefaultClubCameraSettings"));
}

void CameraController::SetDefaultClubCameraSettingsIfNoSettings()
{
    if (_settings.empty()) {
        SetDefaultClubCameraSettings();
    }
}

void CameraController::ApplyCurrentCameraSettings(bool isZeroDuration)
{
    using Side = CameraSettings::LookAtSideType;
    const CharactersManager* characters = Grid::CHM();
    // Without both characters there is nothing to look at; the settings stay on the stack and can
    // be applied later.
    if (_settings.empty() || !IsActiveAndEnabled() || !characters || !characters->PlayerCharacter() ||
        !characters->OpponentCharacter()) {
        return;
    }
    std::shared_ptr<const CameraSettings> settings = _settings.back();
    if (settings->LookAtSide == Side::none) {
        MoveToClubView();
        return;
    }
    SceneObject& player = characters->PlayerCharacter()->Object();
    SceneObject& opponent = characters->OpponentCharacter()->Object();
    Vector3 middle = (player.Transform().Position() + opponent.Transform().Position()) * 0.5f;
    float aspect = Screen::Aspect();
    bool isPortrait = Screen::IsPortrait();

    Vector3 place = isPortrait ? settings->PortraitCameraPosition : settings->LandscapeCameraPosition;
    // Is 1 at 16:9 and 9:16, for which the positions are given. At 4:3 it is 0.75: an x of 4
    // becomes 3, and with both in view a z of -6 becomes -8, so a narrower picture is seen from
    // further back.
    float stretch = aspect * (isPortrait ? Aspect16x9 : 1.0f / Aspect16x9);
    (isPortrait ? place.y : place.x) *= stretch;
    if (settings->LookAtSide == Side::middleBoth) {
        // Nobody is followed in this case, so the place has to be made absolute here; otherwise it
        // stays an offset from the character.
        place = {middle.x + place.x, middle.y + place.y, middle.z + place.z / stretch};
        constexpr float aspect4x3 = 4.0f / 3.0f;
        // Nothing at 16:9, the whole correction at 4:3.
        place += isPortrait ? Vector3() : settings->NarrowScreenCorrection * InverseLerp(Aspect16x9, aspect4x3, aspect);
    }
    Vector3 offset = settings->LookAtOffsetLandscape;
    if (isPortrait) {
        // The correction grows from nothing at 9:16 to its full size at 3:4, the shape of upright
        // tablets.
        offset =
            settings->LookAtOffsetPortrait + settings->LookAtCorrectionPortrait * Clamp01((aspect - 0.5625f) / 0.1875f);
        // Reaches phones of 9:19.5, about 0.46, but not those of 9:18, which is 0.5.
        place.z += aspect < 0.49f ? settings->TallPhoneZCorrection : 0.0f;
    }
    Vector2 screen = isPortrait ? settings->PortraitScreenPosition : settings->LandscapeScreenPosition;

    Ref<SceneObject> followed;
    if (settings->LookAtSide != Side::middleBoth) {
        followed = settings->LookAtSide == Side::topPlayer ? opponent : player;
    }
    SetCameraParams({.Target = followed,
                     .Position = place,
                     .Duration = isZeroDuration ? 0.0f : settings->CameraMoveDuration,
                     .NoCheckBorders = settings->NoCheckBorders});
    // After SetCameraParams, which clears the aim. The move was given no rotation of its own
    // because the aim overrides it in each frame.
    if (followed) {
        SetAimTarget(followed, offset, screen);
    } else {
        SetAimPoint(middle, offset, screen);
    }
    // Again after the move, which would have switched the flight off and has set its clock to
    // zero.
    if (settings->CameraMode == CameraMode::Scenario) {
        ScenarioModeOn();
    }
    CameraSettingsApplyEvent.Invoke(*settings);
}

} // namespace Orvanne::Kestrune
