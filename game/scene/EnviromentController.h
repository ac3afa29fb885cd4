#pragma once

#include "engine/runtime/Component.h"

#include <memory>

namespace Orvanne::Kestrune {

class CameraController;
class LocationInfo;
class MatchInfo;
struct CameraAnimationEventArgs;

struct ClubLoadingEventArgs
{
    /// The location's id.
    int Club = 0;
    /// The player has never been anywhere yet.
    bool IsFirstTime = false;
};
using ClubLoadedEventArgs = ClubLoadingEventArgs;

/// The place that the player sees: it loads the scene of a location and tells everybody what is going on there. What a
/// location's scene replaces is everything that is not kept across scenes.
class EnviromentController final : public Component
{
public:
    /// The player goes to the club at that arena.
    static inline StaticEvent<const LocationInfo&> ClubSwitch_E;
    static inline StaticEvent<const ClubLoadingEventArgs&> ClubLoadingEvent;
    static inline StaticEvent<const ClubLoadedEventArgs&> ClubLoadedEvent;

    // What is going on, in the order of a match.
    static inline StaticEvent<MatchInfo&> StateChangedToPreMatch;
    /// The court is seen; the camera follows at once.
    static inline StaticEvent<MatchInfo&> StateChangedToMatch;
    /// A cup is handed over on the court.
    static inline StaticEvent<> StateChangedToWinCup;
    /// The player learns the result, on the court still.
    static inline StaticEvent<> StateChangedToAfterMatch;
    /// He is in his club.
    static inline StaticEvent<> StateChangedToClub;

    /// Ends when the location stands. Where a full device has no room for it, the player may make some. One that can't
    /// be loaded is replaced by the default arena; while another one is loading, nothing happens.
    Routine LoadClubSceneCoroutine(std::shared_ptr<const LocationInfo> location);
    /// The same for the arena's club, where the player is between matches.
    Routine LoadPlayerHomeLocation(std::shared_ptr<const LocationInfo> arena);
    void EnterPreMatchState(MatchInfo& match);
    void InitCourtView(MatchInfo& match);
    void SwitchToWinCup() { StateChangedToWinCup.Invoke(); }
    void SwitchToClubView();
    void EnterClubState();

    /// The location that is shown or loading; 0 before the first.
    int CurrentClubType() const { return _currentClubType; }
    /// No notification may come now.
    static bool IsLevelCurrentlyLoading();

    // For developers: the device has no room for the next location, and none for the default arena.
    bool IsFailLoadSimulation = false;
    bool IsFailLoadDefaultSimulation = false;

    void Enabled() override;

private:
    void OnShot(const CameraAnimationEventArgs& shot);
    Routine LoadLevelAsync(std::shared_ptr<const LocationInfo> location);
    void ShowClubCamera() const;
    Kestrune::CameraController* CameraController() const;

    int _currentClubType = 0;
};

} // namespace Orvanne::Kestrune
