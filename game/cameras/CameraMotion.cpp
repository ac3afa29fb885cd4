/*
 * Leads the camera through the single parts of a sequence, either by following a target or by
 * gliding to a fixed place. StartMotion comes first: it resets the clock, reads the scene or the
 * initializer and fixes where the part begins. UpdateMotion then runs with the seconds passed and
 * writes position and rotation straight to the camera's transform. The follower works out its
 * place anew from the scene in each update, while the glide blends between the start and the
 * target it stored. A follower with a stage also rearranges both players and removes the ball
 * before it films them.
 */
#include "game/cameras/CameraMotion.h"

#include "engine/animation/Animator.h"
#include "engine/data/Fields.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneObject.h"
#include "game/cameras/CameraController.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/MovementStatePlayer.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterEquipment.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

/// No camera stands farther to the side: there is a wall.
constexpr float WidestX = 7.5f;

/// Whoever is filmed near the net would be behind it: then the camera goes round him, as far away, and stays on his
/// side.
Vector3 BeforeNet(Vector3 place, Vector3 person)
{
    // The camera keeps at least this distance from the net, on the person's side. Someone exactly
    // at z = 0 counts as being on the top side.
    constexpr float nearest = 0.5f;
    float side = person.z < 0.0f ? -1.0f : 1.0f;
    if (place.z * side >= nearest) {
        return place;
    }
    Vector3 way = place - person;
    float ahead = nearest * side - person.z;
    // The distance over the ground stays the same. For a person at x = 0, z = -3 and a camera at x
    // = 0, z = 1 the way is 4 and ahead is 2.5, so aside is the root of 16 - 6.25, about 3.1, and
    // the camera ends at x = 3.1, z = -0.5. If ahead is longer than the whole way, max keeps the
    // root from becoming NaN and aside is 0.
    float aside = std::sqrt(std::max(way.x * way.x + way.z * way.z - ahead * ahead, 0.0f));
    return {person.x + std::copysign(aside, way.x), place.y, nearest * side};
}

/// Of a shot that was made for a portrait screen.
Vector3 ForScreen(Vector3 portrait, const std::optional<Vector3>& wide)
{
    // A wide screen without a value of its own takes the portrait one.
    return Screen::IsPortrait() ? portrait : wide.value_or(portrait);
}

template <class T>
bool Contains(const std::vector<T>& list, T one)
{
    return std::find(list.begin(), list.end(), one) != list.end();
}

} // namespace

void BaseCameraMotion::Describe(Fields& fields)
{
    fields("lens", &BaseCameraMotion::Lens)("timeScale", &BaseCameraMotion::TimeScale);
}

// Following.

void FollowCameraMotion::Stage::Places::Describe(Fields& fields)
{
    // In the data the bottom side is the player and the top side the rival. The stage's own keys
    // follow the same rule.
    fields("player", &Places::Bottom)("rival", &Places::Top);
}

void FollowCameraMotion::Stage::Describe(Fields& fields)
{
    fields("player", &Stage::BottomPosition)("playerDoes", &Stage::BottomAnimation)("rival", &Stage::TopPosition)(
        "rivalDoes", &Stage::TopAnimation);
    fields("femaleToFemale", &Stage::FemaleToFemale)("maleToFemale", &Stage::MaleToFemale)("femaleToMale",
                                                                                           &Stage::FemaleToMale);
}

FollowCameraMotion::Stage::Places FollowCameraMotion::Stage::PlacesNow() const
{
    const Judge& judge = *Grid::JDG();
    bool isWoman = judge.BottomPlayer()->PlayerData().Gender() == Gender::Female;
    bool isRivalWoman = judge.TopPlayer()->PlayerData().Gender() == Gender::Female;
    // Two men have no places of their own, and a pair whose places were left out has none either.
    // Both end up with the common positions.
    std::optional<Places> own = isWoman && isRivalWoman ? FemaleToFemale
                                : isWoman               ? FemaleToMale
                                : isRivalWoman          ? MaleToFemale
                                                        : std::nullopt;
    return own.value_or(Places{BottomPosition, TopPosition});
}

void FollowCameraMotion::Describe(Fields& fields)
{
    BaseCameraMotion::Describe(fields);
    using Self = FollowCameraMotion;
    fields("target", &Self::FollowTarget)("following", &Self::TargetFollowingType)("offset", &Self::FollowOffset)(
        "wideOffset", &Self::WideFollowOffset)("lookAt", &Self::LookAtOffset)("wideLookAt", &Self::WideLookAtOffset)(
        "rate", &Self::FollowSpeed)("zoom", &Self::ZoomSpeed)("portraitZoom",
                                                              &Self::ZoomForPortraitCoeff)("seconds", &Self::Seconds)(
        "stage", &Self::Staged)("whileSide", &Self::TargetCharacter)("whileDoes", &Self::ConditionMovement);
    fields("unlessDoes", &Self::ConditionMovementExclude)("notInClubs", &Self::ExcludedClubTypes)(
        "turnRate", &Self::RotationBlendSpeed)("fromHere", &Self::UsePreviousCameraPosition)(
        "height", &Self::CustomYHeight)("stopsAtZ", &Self::ZStopLine);
}

bool FollowCameraMotion::CanStartMotion() const
{
    // The club's type is asked for only if some are excluded, so a motion without such a list does
    // not need it here.
    if (!ExcludedClubTypes.empty() && Contains(ExcludedClubTypes, IMatchSession::Current().ClubType())) {
        return false;
    }
    const Character* character =
        TargetCharacter == PlayerCourtSides::None ? nullptr : Grid::JDG()->GetCharacter(TargetCharacter);
    // Without a character to watch, both lists of states are ignored and the motion may start.
    if (!character) {
        return true;
    }
    MovementState state = character->AnimatedMovementSystem().CurrentMovementState();
    // An empty list of wanted states admits every state. A state that stands in both lists is
    // refused, because the exclusion has to hold as well.
    return (ConditionMovement.empty() || Contains(ConditionMovement, state)) &&
           !Contains(ConditionMovementExclude, state);
}

// Empty for no target, and also for the ball while there is none. The callers then leave out
// placing and turning.
std::optional<Vector3> FollowCameraMotion::TargetOf(const CameraScene& scene) const
{
    switch (FollowTarget) {
    case CameraFollowTargetType::BottomCharacter:
        return scene.BottomCharacter;
    case CameraFollowTargetType::TopCharacter:
        return scene.TopCharacter;
    case CameraFollowTargetType::Ball:
        return scene.Ball;
    case CameraFollowTargetType::CourtCenter:
        return scene.CourtCenter;
    case CameraFollowTargetType::None:
        break;
    }
    return std::nullopt;
}

Vector3 FollowCameraMotion::ActualFollowOffset() const
{
    return ForScreen(FollowOffset, WideFollowOffset);
}
Vector3 FollowCameraMotion::ActualLookAtOffset() const
{
    return ForScreen(LookAtOffset, WideLookAtOffset);
}

Vector3 FollowCameraMotion::PlaceFor(Vector3 target) const
{
    // Who only turns does not depend on the target: the offset itself is the place on the court,
    // and none of the limits below apply to it.
    if (TargetFollowingType == FollowingType::Rotate) {
        return ActualFollowOffset();
    }
    constexpr float lowest = 0.25f;
    Vector3 place = target + ActualFollowOffset();
    const CourtAreas* court = CourtAreas::Current();
    if (court && !court->IsPositionInGameArea(place)) {
        // Halving the offset brings the camera closer to the target along the same line, height
        // included: (0, 2, -8) becomes (0, 1, -4).
        place = target + ActualFollowOffset() * 0.5f;
    }
    // Only people are kept on their own side of the net. The ball and the centre of the court may
    // be filmed across it.
    if (FollowTarget == CameraFollowTargetType::BottomCharacter ||
        FollowTarget == CameraFollowTargetType::TopCharacter) {
        place = BeforeNet(place, target);
    }
    // The limits come last, because going round a person can push x past the wall: 9 becomes 7.5.
    // A custom height replaces the computed one, but it too is raised to the lowest.
    return {Clamp(place.x, -WidestX, WidestX), std::max(CustomYHeight.value_or(place.y), lowest), place.z};
}

void FollowCameraMotion::StartMotion(SceneTransform& camera, const CameraMotionInitializer&, const CameraScene& scene)
{
    _timeFromStart = 0.0f;
    if (Staged) {
        Arrange();
    }
    // Who is staged stands there from now on.
    std::optional<Vector3> target = TargetOf(scene);
    // The scene was taken before Arrange moved anybody, so it still holds the player's old place.
    // The new one is worked out from the stage, with the same centre and pair of places.
    if (Staged && target && FollowTarget == CameraFollowTargetType::BottomCharacter) {
        target = scene.CourtCenter + Staged->PlacesNow().Bottom;
    }
    // Otherwise the camera stays where the last part left it, and UpdateMotion draws it over at
    // FollowSpeed.
    if (target && !UsePreviousCameraPosition) {
        camera.SetPosition(PlaceFor(*target));
    }
    // With a turning speed the old rotation has to remain, since UpdateMotion blends away from it.
    // Looking at the target here would make the turn a jump.
    if (target && RotationBlendSpeed == 0.0f) {
        camera.LookAt(*target + ActualLookAtOffset());
    }
}

void FollowCameraMotion::UpdateMotion(SceneTransform& camera, const CameraScene& scene, float seconds)
{
    _timeFromStart += seconds;
    // With a speed of 2 and a share of 0.5, a portrait screen gets 1 metre a second. The step is
    // taken even if there is no target.
    float zoom = ZoomSpeed * (Screen::IsPortrait() ? ZoomForPortraitCoeff : 1.0f);
    constexpr float nearGround = 1.0f;
    Vector3 way = camera.Forward() * (zoom * seconds);
    // Close to the ground the zoom goes on level, so a camera that looks down does not sink into
    // the court.
    way.y = camera.Position().y < nearGround ? 0.0f : way.y;
    camera.SetPosition(camera.Position() + way);
    std::optional<Vector3> target = TargetOf(scene);
    if (!target) {
        return;
    }
    // Past the line only the following stops. The zoom above and the turning below go on.
    bool isAtStop = ZStopLine && camera.Position().z < *ZStopLine;
    if (TargetFollowingType != FollowingType::Rotate && !isAtStop) {
        // Each frame covers a share of the way that is left. At a speed of 3 and a thirtieth of a
        // second it is a tenth. The default of 100 gives more than 1, which is clamped, so the
        // camera is at its place at once and the zoom step just made is replaced. Without the
        // clamp a long frame would carry it past the target.
        camera.SetPosition(Lerp(camera.Position(), PlaceFor(*target), Clamp01(FollowSpeed * seconds)));
    }
    if (TargetFollowingType == FollowingType::Move) {
        return;
    }
    // LookAt overwrites the rotation, so the old one is kept first. The wanted one is then read
    // back from the camera and serves as the end of the blend.
    Quaternion before = camera.Rotation();
    camera.LookAt(*target + ActualLookAtOffset());
    if (RotationBlendSpeed > 0.0f) {
        camera.SetRotation(NormalizedLerp(before, camera.Rotation(), Clamp01(RotationBlendSpeed * seconds)));
    }
}

// Runs only from StartMotion and only with Staged set, which it reads without asking. Positions
// are relative to the centre of the court, so that is added for both players.
void FollowCameraMotion::Arrange() const
{
    Judge& judge = *Grid::JDG();
    Vector3 centre = CourtAreas::Current()->CourtCenterPoint.Position();
    Stage::Places places = Staged->PlacesNow();
    for (auto [character, position, state] : {std::tuple(judge.BottomPlayer(), places.Bottom, Staged->BottomAnimation),
                                              std::tuple(judge.TopPlayer(), places.Top, Staged->TopAnimation)}) {
        AnimatedMovementSystem& movement = character->AnimatedMovementSystem();
        movement.StopAndSetPosition(centre + position, true);
        movement.StatePlayer().SetReadyStance(ReadyStance::Relaxed); // afterwards he waits for no ball
        AnimationTransition transition;
        transition.CourtSide =
            character == judge.BottomPlayer() ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
        transition.StateNameHash = AnimationUtils::MovementStateToNameHash(state);
        // The transition needs the side and the hash of the state, so both are filled in before
        // this call.
        movement.CrossfadeToAnimationState(transition);
        // Who shakes hands needs the right one.
        bool isGreeting = state == MovementState::Congratulations_1 || state == MovementState::Congratulation_2;
        // Equipment and body are optional. A character without them is still placed and animated,
        // only his hands stay as they are.
        if (auto* equipment = character->Object().Get<CharacterEquipment>()) {
            equipment->TakeRacquet(true, !isGreeting);
        }
        movement.SetFistPoseToLeftHand(isGreeting);
        if (character->Body()) {
            character->Body()->Animator().SetBool("ClosedHand", !isGreeting);
        }
        movement.Animator().Update(0.0f); // the first picture already shows him there
    }
    // One call is enough for both players, so it stands after the loop.
    Grid::BM()->DestroyCurrentBall(true);
}

// Moving to a place.

void MoveToPositionCameraMotion::Describe(Fields& fields)
{
    BaseCameraMotion::Describe(fields);
    using Self = MoveToPositionCameraMotion;
    fields("to", &Self::PositionType)("offset", &Self::PositionOffset)("wideOffset", &Self::WidePositionOffset)(
        "rotation", &Self::Rotation)("turn", &Self::RotationCurve)("endsAtTimeScale", &Self::LowerTimescaleValue);
    fields("facing", &Self::RotationType)("untilTheyMeet", &Self::CheckPlayersDistance);
}

void MoveToPositionCameraMotion::StartMotion(SceneTransform& camera, const CameraMotionInitializer& from,
                                             const CameraScene&)
{
    // Both are reset, because IsMotionEnd would otherwise report the end of an earlier run before
    // the first update.
    _timeFromStart = 0.0f;
    _haveMet = false;
    // The glide is blended from these stored values, so they have to be taken before anything
    // moves the camera.
    _startPosition = camera.Position();
    _startRotation = camera.Rotation();
    const auto* cameras = SceneObject::FindFirst<CameraController>();
    // Without a controller in the scene the usual after-match place and rotation are taken.
    bool isCentreCourt = cameras && cameras->CurrentCameraType() == CameraTypes::CentreCourtCamera;

    Vector3 place;
    switch (PositionType) {
    case TargetPositionType::Custom:
        break;
    case TargetPositionType::Bounce:
        place = from.FirstBouncePosition;
        // The glide lasts as long as the ball flies, so the camera arrives when it bounces. Types
        // that set no duration here keep the one from SetDuration.
        _duration = from.UntilBallBounceDuration;
        break;
    case TargetPositionType::Hit:
        place = from.HitStartPosition;
        break;
    case TargetPositionType::NextHit:
        place = from.HitReturnPosition;
        break;
    case TargetPositionType::MatchCamera:
        place = from.MatchCameraPosition;
        break;
    case TargetPositionType::StartOffset:
        place = _startPosition;
        break;
    case TargetPositionType::AfterMatchCamera:
        place = isCentreCourt ? from.CentreCourtAfterMatchCameraPosition : from.AfterMatchCameraPosition;
        break;
    case TargetPositionType::AdviceReviewBallPoinCamera:
        // Both values have to be filled in before the start. The duration replaces whatever
        // SetDuration gave.
        place = CalcPosition;
        _duration = CalcDuration;
        break;
    }
    // The offset is added whatever the type. With StartOffset and an offset of (0, 1, 0) the
    // camera simply rises by one metre.
    _targetPosition = place + ForScreen(PositionOffset, WidePositionOffset);

    Vector3 way;
    switch (RotationType) {
    case TargetRotationType::None:
    // Here the target rotation is only a beginning: UpdateMotion works it out again in each frame
    // from where the player is.
    case TargetRotationType::BottomPlayer:
        break;
    case TargetRotationType::HitDirection:
        way = from.HitDirectionRotation;
        break;
    case TargetRotationType::MatchCamera:
        way = from.MatchCameraRotation;
        break;
    case TargetRotationType::AfterMatchCamera:
        way = isCentreCourt ? from.CentreCourtAfterMatchCameraRotation : from.AfterMatchCameraRotation;
        break;
    }
    // Rotation counts from the chosen direction, so the order of the two factors matters. Where no
    // direction was chosen, it is the whole rotation.
    _targetRotation = Quaternion::Euler(way) * Quaternion::Euler(Rotation);
}

void MoveToPositionCameraMotion::UpdateMotion(SceneTransform& camera, const CameraScene& scene, float seconds)
{
    constexpr float atNet = 1.0f;
    constexpr float together = 5.0f;
    _timeFromStart += seconds;
    // One of three things is enough: the rival within a metre of the net, the player within a
    // metre of it, or both less than 5 apart. At z = -2.4 and 2.4 on the same line they are 4.8
    // apart and have met. Without CheckPlayersDistance this stays false and only time ends the
    // motion.
    _haveMet = CheckPlayersDistance && (scene.TopCharacter.z < atNet || scene.BottomCharacter.z > -atNet ||
                                        Distance(scene.TopCharacter, scene.BottomCharacter) < together);
    // A duration of zero would divide by zero, so it counts as finished and the first update puts
    // the camera at its target.
    float part = _duration > 0.0f ? Clamp01(_timeFromStart / _duration) : 1.0f;
    // Blended from the fixed start and not from the present place, so the speed is even whatever
    // the frame rate: after 1 of 4 seconds a quarter of the way is done.
    camera.SetPosition(Lerp(_startPosition, _targetPosition, part));
    if (RotationType == TargetRotationType::BottomPlayer) {
        constexpr float aboveHim = 2.0f;
        // Has to come after the new position is set, since the direction is measured from there.
        // It points above the player's root, so he stands below the middle of the picture.
        _targetRotation =
            Quaternion::LookRotation(scene.BottomCharacter + Vector3{0.0f, aboveHim, 0.0f} - camera.Position());
    }
    // The curve shapes only the turn. The way itself stays even, so the two may run at different
    // paces.
    camera.SetRotation(NormalizedLerp(_startRotation, _targetRotation, RotationCurve.Evaluate(part)));
    // A value of 1 leaves the session's time scale untouched. With 0.2 the game slows down along
    // the way and runs at 0.6 halfway.
    if (LowerTimescaleValue != 1.0f) {
        IMatchSession::Current().SetTimeScale(Lerp(1.0f, LowerTimescaleValue, part));
    }
}

} // namespace Orvanne::Kestrune
