#include "game/cameras/GroupCamera.h"

#include "engine/graphics/Camera.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<GroupCamera> sceneType;

/// Seconds until it is most of the way there.
constexpr float Lag = 0.25f;

} // namespace

void GroupCamera::Describe(Fields& fields)
{
    CameraPointController::Describe(fields);
    fields("offset", &GroupCamera::_offset);
}

void GroupCamera::Enabled()
{
    Listen(CharacterCommander::SetMovePointCommand_E, &GroupCamera::OnMoveCommand);
    Listen(Judge::NewServeStarted, &GroupCamera::OnNewServe);
}

void GroupCamera::OnMoveCommand(const SetMovePointCommandEventArgs& args)
{
    if (IsBottom(args.CourtSide)) {
        _heading = args.Position.x;
    }
}

void GroupCamera::OnNewServe()
{
    const Character* player = Grid::JDG()->BottomPlayer();
    _heading = player ? player->RootTransform().Position().x : 0.0f;
}

void GroupCamera::UpdateView(bool isInstant)
{
    const Judge* judge = Grid::JDG();
    if (!judge || !judge->BottomPlayer() || !judge->TopPlayer()) {
        return;
    }
    Vector3 player = judge->BottomPlayer()->RootTransform().Position();
    const CourtAreas& court = *CourtAreas::Current();
    const std::pair<Vector3, float> group[] = {{player, 8.0f},
                                               {judge->TopPlayer()->RootTransform().Position(), 3.0f},
                                               {court.TopSideStartPointLeft.Position(), 3.0f},
                                               {court.TopSideStartPointRight.Position(), 3.0f}};
    Vector3 middle;
    float weights = 0.0f;
    for (auto [place, weight] : group) {
        middle += place * weight;
        weights += weight;
    }
    middle = middle / weights;
    // Lower when he comes to the net.
    float lower = Clamp(player.z + 10.0f, 0.0f, 5.0f);
    Vector3 place = Vector3{(player.x + _heading) * 0.5f, player.y - lower * 0.5f, player.z} + _offset;

    SceneTransform& eye = Camera::Main()->Transform();
    float share = isInstant ? 1.0f : 1.0f - std::exp(-Time::DeltaTime() / Lag);
    _lookedAt = Lerp(_lookedAt, middle, share);
    eye.SetPosition(Lerp(eye.Position(), place, share));
    eye.LookAt(_lookedAt);
}

} // namespace Orvanne::Kestrune
