#pragma once

namespace Orvanne::Kestrune {

/// The views that can be chosen. What each shows is the placement of its camera points. Numbers are stored in records.
enum class CameraTypes
{
    ClubCameraLandscape,
    DefaultCourtUpCamera,
    LongCourtUpCamera,
    TopDownCamera,
    SideCamera,
    ShortCourtCamera,
    CentreCourtCamera,
    None,
    FirstPersonCamera,
    ViewerCourtCamera,
    ActionCamera,
    PortraitCamera1,
    PortraitCamera2,
    PortraitCamera3,
    PortraitActionCamera,
    ClubCameraPortrait,
    WinCupScenarioCamera,
    CentreCourtAfterMatchCamera,
    MaxZoomVCamera,
    MaxZoomActionCamera,
    MaxZoomActionCameraLandscape,
};

/// Why a camera is set: decides which choice is remembered.
enum class CameraUsingType
{
    None,
    Match,
    Replay
};

/// `Scenario` is a scripted flight.
enum class CameraMode
{
    Normal,
    FreeFly,
    Scenario
};

} // namespace Orvanne::Kestrune
