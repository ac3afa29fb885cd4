/*
 * Holds the colours and alphas of the marks on the court, read from one JSON file, and picks among
 * them by kind of shot or by timing. Describe ties each JSON key to its field, so a renamed key
 * has to change in the file too.
 */
#include "game/ui/match/MatchIndicatorsColorPalette.h"

#include "engine/data/ContentFile.h"

namespace Orvanne::Kestrune {

void MatchIndicatorsColorPalette::Describe(Fields& fields)
{
    using P = MatchIndicatorsColorPalette;
    fields("commonCircle", &P::CommonShotCircleColor)("lobCircle", &P::LobShotCircleColor)(
        "sliceCircle", &P::SliceShotCircleColor)("unreachableCircle", &P::UnreachableShotCircleColor)(
        "outOfCourt", &P::OutOfCourtGeneralShotCircleColor)("outOfCourtPerfect", &P::OutOfCourtPerfectShotCircleColor);
    fields("early", &P::EarlyTimingColor)("good", &P::GoodTimingColor)("perfect", &P::PerfectTimingColor)(
        "late", &P::LateTimingColor)("tooLate", &P::UnreachableTimingColor);
    fields("commonShot", &P::CommonShotColor)("lobShot", &P::LobShotPointColor)("sliceShot", &P::SliceShotPointColor)(
        "outShot", &P::OutOfCourtShotPointColor)("shotAlpha", &P::ShotPointAlpha)(
        "footprint", &P::GeneralBallFootprintColor)("newYorkFootprint", &P::NewYorkBallFootprintColor)(
        "moveAlpha", &P::MovePointIndicatorAlpha)("swipeAlpha", &P::SwipeTraceAlpha);
}

const MatchIndicatorsColorPalette& MatchIndicatorsColorPalette::Instance()
{
    // Read at the first call and kept until the program ends; every caller shares this one object.
    static const auto palette = ContentFile("ui/indicators.json").Read<MatchIndicatorsColorPalette>();
    return palette;
}

Color MatchIndicatorsColorPalette::GetShotCircleColor(ShotCircleGizmoTypes type) const
{
    // Only lobs and slices have their own colour; None and Serve get the common one.
    return type == ShotCircleGizmoTypes::Lob     ? LobShotCircleColor
           : type == ShotCircleGizmoTypes::Slice ? SliceShotCircleColor
                                                 : CommonShotCircleColor;
}

Color MatchIndicatorsColorPalette::GetTimingColor(TimingState timing) const
{
    // Both perfect states share a colour, and a shot that is too late takes the unreachable one. A
    // state without a case here falls to the good colour.
    switch (timing) {
    case TimingState::Early:
        return EarlyTimingColor;
    case TimingState::Perfect:
    case TimingState::PerfectServe:
        return PerfectTimingColor;
    case TimingState::Late:
        return LateTimingColor;
    case TimingState::TooLate:
        return UnreachableTimingColor;
    default:
        return GoodTimingColor;
    }
}

} // namespace Orvanne::Kestrune
