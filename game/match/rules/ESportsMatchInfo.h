#pragma once

#include "game/match/rules/ESportMatchLogic.h"
#include "game/match/rules/MatchInfo.h"

namespace Orvanne::Kestrune {

/// A race for points against the clock.
class ESportsMatchInfo final : public MatchInfo
{
public:
    ESportsMatchInfo() { Type = MatchTypes::ESports; }

    /// Seconds with the ball in play.
    float TimeLimit = 0.0f;
    std::string CourtStampText;
    /// A drawing of `content/ui/icons`; empty for none.
    std::string BannerLogo;
    std::string BannerText;

    bool IsPausable() const override { return false; }
    bool IsQuittable() const override { return true; }
    std::unique_ptr<MatchLogicType> CreateMatchLogic() const override
    {
        return std::make_unique<ESportMatchLogic>(TimeLimit);
    }
};

} // namespace Orvanne::Kestrune
