#include "game/ui/match/MatchIndicatorsColorPalette.h"

#include "engine/data/Fields.h"
#include "engine/runtime/ProcessState.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

void MatchIndicatorsColorPalette::Describe(Fields& fields)
{
    using P = MatchIndicatorsColorPalette;
    fields("commonCircle", &P::CommonShotCircleColor)("lobCircle", &P::LobShotCircleColor)("sliceCircle", &P::SliceShotCircleColor)(
        "unreachableCircle", &P::UnreachableShotCircleColor)("outOfCourt", &P::OutOfCourtGeneralShotCircleColor)(
        "outOfCourtPerfect", &P::OutOfCourtPerfectShotCircleColor);
    fields("early", &P::EarlyTimingColor)("good", &P::GoodTimingColor)("perfect", &P::PerfectTimingColor)("late", &P::LateTimingColor)(
        "tooLate", &P::UnreachableTimingColor);
    fields("commonShot", &P::CommonShotColor)("lobShot", &P::LobShotPointColor)("sliceShot", &P::SliceShotPointColor)(
        "outShot", &P::OutOfCourtShotPointColor)("shotAlpha", &P::ShotPointAlpha)("footprint", &P::GeneralBallFootprintColor)(
        "moveAlpha", &P::MovePointIndicatorAlpha)("swipeAlpha", &P::SwipeTraceAlpha);
}

const MatchIndicatorsColorPalette& MatchIndicatorsColorPalette::Instance()
{
    static const MatchIndicatorsColorPalette palette = [] {
        auto text = Files::ReadText(Folders::Content() / "ui" / "indicators.json");
        if (!text) {
            throw std::runtime_error("content/ui/indicators.json is missing");
        }
        return FromJson<MatchIndicatorsColorPalette>(Json::Parse(*text));
    }();
    return palette;
}

Color MatchIndicatorsColorPalette::GetShotCircleColor(ShotCircleGizmoTypes type) const
{
    return type == ShotCircleGizmoTypes::Lob     ? LobShotCircleColor
           : type == ShotCircleGizmoTypes::Slice ? SliceShotCircleColor
                                                 : CommonShotCircleColor;
}

Color MatchIndicatorsColorPalette::GetTimingColor(TimingState timing) const
{
    switch (timing) {
    case TimingState::Early: return EarlyTimingColor;
    case TimingState::Perfect:
    case TimingState::PerfectServe: return PerfectTimingColor;
    case TimingState::Late: return LateTimingColor;
    case TimingState::TooLate: return UnreachableTimingColor;
    default: return GoodTimingColor;
    }
}

} // namespace Orvanne::Kestrune
