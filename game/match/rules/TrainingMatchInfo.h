#pragma once

#include "game/match/rules/MatchInfo.h"

namespace Orvanne::Kestrune {

class TrainingMatchInfo final : public MatchInfo
{
public:
    /// The name of a texture.
    std::string BannerLogo;
    std::string BannerText;
    std::string CourtText;
};

} // namespace Orvanne::Kestrune
