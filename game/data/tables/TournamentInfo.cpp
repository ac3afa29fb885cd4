#include "game/data/tables/TournamentInfo.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void TournamentInfo::Describe(Fields& fields)
{
    using Info = TournamentInfo;
    fields("id", &Info::Id);
    fields("pro", &Info::IsPro);
    fields("rounds", &Info::Rounds);
    fields("difficulty", &Info::Difficulty);
    fields("ratingFrom", &Info::RatingRangeLower);
    fields("ratingTo", &Info::RatingRangeUpper);
    fields("duration", &Info::Duration);
    fields("period", &Info::Period);
    fields("price", &Info::Price);
    fields("retryPrice", &Info::RetryPrice);
    fields("ratings", &Info::RatingRewards);
    fields("rewards", &Info::Rewards);
    fields("arena", &Info::Arena);
    fields("unlimited", &Info::IsUnlimited);
    fields("hidden", &Info::IsHidden);
    fields("courtStampText", &Info::CourtStampTextKey);
}

} // namespace Orvanne::Kestrune
