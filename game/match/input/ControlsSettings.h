#pragma once

namespace Orvanne::Kestrune {

/// How swipes are read. The player's own settings are kept on the device; the rest is for developers.
struct ControlsSettings
{
    enum class TargetPlacementOptions
    {
        Unclamped,
        ClampPerfectShots,
        AlwaysClamped
    };
    enum class SwipeDownMode
    {
        InvertDirection,
        InvertZAxis
    };

    /// 0 to 1: how long a swipe must be for the longest shot.
    float SwipeLength = 0.6f;
    bool EnableEarlyFeedback = true;

    // Inches on the screen, for the shortest and the longest setting of `SwipeLength`.
    float MinSwipeRangeLow = 0.0f;
    float MinSwipeRangeHigh = 0.0f;
    float MaxSwipeRangeLow = 1.4f;
    float MaxSwipeRangeHigh = 2.2f;
    /// No swipe needs to be longer than that share of the screen's height.
    float MaxSwipeScreenRelativeLimit = 0.6f;
    /// How much longer it must be from the baseline than at the net.
    float NetPlayModifier = 1.0f;
    /// Shots to the sides are shorter.
    bool EnableShotScaling = true;
    TargetPlacementOptions TargetPlacement = TargetPlacementOptions::Unclamped;
    SwipeDownMode SwipeDown = SwipeDownMode::InvertDirection;
    // What the match screen tells developers.
    bool ShowSwipeTimingHint = false;
    bool DebugSwipeLength = false;

    bool PerfectSwipeCanMiss() const { return TargetPlacement == TargetPlacementOptions::Unclamped; }

    /// Pixels of the shortest and the longest swipe for such a `SwipeLength`, on this screen.
    void GetSwipeRange(float swipeLength, float& shortest, float& longest) const;

    static ControlsSettings& Current();
    /// The player's own, from the device and back.
    static void Load();
    static void Save();
};

} // namespace Orvanne::Kestrune
