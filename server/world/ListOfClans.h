#pragma once

#include "game/data/profile/ClanInfo.h"

#include <string>
#include <vector>

namespace Orvanne::Kestrune {

struct ListedClan
{
    ClanSummary Row;
    std::string FoldedName;
    int MinRating = 0;
    /// Of most members; none is anywhere.
    std::vector<std::string> Homes;
};
/// The best first.
using ListOfClans = std::vector<ListedClan>;

} // namespace Orvanne::Kestrune
