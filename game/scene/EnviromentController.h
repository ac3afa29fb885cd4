#pragma once

#include "engine/runtime/Component.h"

#include <memory>

namespace Orvanne::Kestrune {

class CameraController;
class LocationInfo;
class MatchInfo;

struct ClubLoadedEventArgs
{
    /// The location's id.
    int Club = 0;
};

/// The place that the player sees: it loads the scene of a location and tells everybody what is going on there. What a
/// location's scene replaces is everything that is not kept across scenes.
class EnviromentController final : public Component
{
public:
    static inline StaticEvent<const ClubLoadedEventArgs&> ClubLoadedEvent;

    // What is going on, in the order of a match.
    static inline StaticEvent<MatchInfo&> StateChangedToPreMatch;
    /// The court is seen; the camera follows at once.
    static inline StaticEvent<MatchInfo&> StateChangedToMatch;
    static inline StaticEvent<> StateChangedToAfterMatch;
    /// A cup is handed over on the court.
    static inline StaticEvent<> StateChangedToWinCup;

    /// Ends when the location stands. One that can't be loaded is replaced by the default arena; while another one is
    /// loading, nothing happens.
    Routine LoadClubSceneCoroutine(std::shared_ptr<const LocationInfo> location);
    void EnterPreMatchState(MatchInfo& match) { StateChangedToPreMatch.Invoke(match); }
    void InitCourtView(MatchInfo& match);
    void SwitchToClubView();
    void SwitchToWinCup() { StateChangedToWinCup.Invoke(); }

    /// The location that is shown or loading; 0 before the first.
    int CurrentClubType() const { return _currentClubType; }
    /// No notification may come now.
    static bool IsLevelCurrentlyLoading();

    /// For developers: the next location can't be loaded.
    bool IsFailLoadSimulation = false;

private:
    Routine LoadLevelAsync(std::shared_ptr<const LocationInfo> location);
    Kestrune::CameraController* CameraController() const;

    int _currentClubType = 0;
};

} // namespace Orvanne::Kestrune
