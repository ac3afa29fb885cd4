#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/Routine.h"
#include "game/ads/BannerAdspaceStruct.h"

namespace Orvanne::Kestrune {

class MatchInfo;
struct CourtTouchingEventArgs;

/// Adverts on the surfaces of a scene. Around a court they change while nobody looks: between two points, when the
/// picture is dark. In the club there is one: where pictures move, or else on a board that stands still.
class SponsorBoards final : public Component
{
public:
    void Enabled() override;

private:
    void OnPreMatchState(MatchInfo& match);
    void OnAfterMatchState();
    void OnClubLoaded();
    /// Who pays for boards is promised that they are looked at. Those of the game have their turn when it comes.
    void OnClubState();
    void OnDark();
    /// In a match fingers play.
    void OnReplayTouch(const CourtTouchingEventArgs& touch);
    void OnProviderChanged(const std::shared_ptr<IBoardNetwork>& network);
    void OnNextGroup() { Switch(&BannerAdspaceStruct::Next); }
    void OnNextAdspace() { Switch(&BannerAdspaceStruct::NextAdspace); }
    void Switch(void (BannerAdspaceStruct::*next)());

    Routine Change();
    Routine ShowInClub();
    /// What hangs there now has hung long enough.
    void Impression();
    void Clear();
    void Collect(const SceneObject& object);

    BannerAdspaceStruct _central;
    BannerAdspaceStruct _side;
    BannerAdspaceStruct _video;
    std::shared_ptr<IBoardNetwork> _network;
    RoutineHandle _change;
    bool _isInMatch = false;
    bool _isReplay = false;
    bool _wereSeen = false;
    float _changeTime = 0.0f;
};

} // namespace Orvanne::Kestrune
