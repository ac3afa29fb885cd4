#pragma once

#include "game/match/rules/MatchInfo.h"

namespace Orvanne::Kestrune {

class TrainingMatchInfo final : public MatchInfo
{
public:
    /// A drawing of `content/ui/icons`; empty for none.
    std::string BannerLogo;
    std::string BannerText;
    std::string CourtText;
};

} // namespace Orvanne::Kestrune
