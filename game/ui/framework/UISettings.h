#pragma once

namespace Orvanne::Kestrune {

/// What the player has chosen for his screens. Kept on the device, at once.
class UISettings
{
public:
    static constexpr int UnlimitedTargetFrameRate = 120;

    static bool IsLoadingTipEnabled();
    static void SetIsLoadingTipEnabled(bool isEnabled);
    /// Nobody reads tips while an advert is on its way.
    static bool& ForceHideTips();
    static bool EnableRecordings();
    static void SetEnableRecordings(bool isEnabled);
    /// Frames a second; 0 for as many as the device shows.
    static int TargetFrameRate();
    static void SetTargetFrameRate(int rate);
    /// Of one frame, for the main program.
    static double ShortestFrameSeconds();

    // For developers.

    /// The frame counter, on the server where everybody plays and on others. Until the game ends.
    static bool& ShowFPSCounterOnProdServer();
    static bool& ShowFpsCounterOnDevServer();
    static bool ShowFpsCounter();

    /// Small hints that are shown whatever the player has done and seen.
    struct ForcedHints
    {
        bool QuickMatchUnlimitedGameplay = false;
        bool LeagueUnlimitedGameplay = false;
        bool QuickMatchAds = false;
        bool AdsMultiplier = false;
        bool Portrait = false;
        bool LeaderboardLeague = false;
        bool LeaderboardRegion = false;
        bool ExpandClan = false;
    };
    static ForcedHints& Forced();
    /// Kept, but no shelf asks for it.
    static bool HideOutpowerdEquipment();
    static void SetHideOutpowerdEquipment(bool isHidden);
};

} // namespace Orvanne::Kestrune
