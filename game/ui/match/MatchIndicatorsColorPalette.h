#pragma once

#include "engine/math/Shapes.h"
#include "game/terms/ShotTypes.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// How a shot circle looks. Numbers are stored in recordings.
enum class ShotCircleGizmoTypes
{
    None = -1,
    Common = 0,
    Lob = 2,
    Slice = 3,
    Serve = 4
};

/// The colours of everything that is drawn on the court for the player, so that an early, a perfect or a lost shot
/// looks the same everywhere: `content/ui/indicators.json`.
class MatchIndicatorsColorPalette
{
public:
    static const MatchIndicatorsColorPalette& Instance();

    Color CommonShotCircleColor, LobShotCircleColor, SliceShotCircleColor, UnreachableShotCircleColor;
    Color OutOfCourtGeneralShotCircleColor, OutOfCourtPerfectShotCircleColor;
    Color EarlyTimingColor, GoodTimingColor, PerfectTimingColor, LateTimingColor, UnreachableTimingColor;
    Color CommonShotColor, LobShotPointColor, SliceShotPointColor, OutOfCourtShotPointColor;
    float ShotPointAlpha = 1.0f;
    Color GeneralBallFootprintColor;
    /// In the club of type 13, whose courts are dark.
    Color NewYorkBallFootprintColor;
    float MovePointIndicatorAlpha = 1.0f;
    float SwipeTraceAlpha = 1.0f;

    Color GetShotCircleColor(ShotCircleGizmoTypes type) const;
    Color GetTimingColor(TimingState timing) const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
