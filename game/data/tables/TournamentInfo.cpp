/*
 * Maps tournaments to JSON and marks the texts of professional ones. The public Localized methods
 * choose a key, falling back to the name for header and banner, and all pass it through
 * GetHandledWithPro.
 */
#include "game/data/tables/TournamentInfo.h"

#include "engine/data/Fields.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

// Gives CourtStampTextStyle its default, which holds when the JSON has no "courtStampStyle".
TextStyle TournamentInfo::UpperCase()
{
    TextStyle style;
    style.isUpperCase = true;
    return style;
}

std::string TournamentInfo::GetHandledWithPro(const std::string& key) const
{
    constexpr std::string_view series = "TBEV";
    std::string text = LocalizationManager::Text(key);
    size_t place = text.rfind(series);
    // The mark goes right after the last "TBEV": "TBEV Open" becomes "TBEV PRO Open". A text
    // without it stays as it is, even for professionals.
    if (IsPro && place != text.npos) {
        text.insert(place + series.size(), " PRO");
    }
    return text;
}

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
    fields("header", &Info::HeaderKey);
    fields("bannerText", &Info::BannerTextKey);
    fields("courtStampText", &Info::CourtStampTextKey);
    fields("courtStampStyle", &Info::CourtStampTextStyle);
}

} // namespace Orvanne::Kestrune
