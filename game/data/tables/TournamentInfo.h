#pragma once

#include "engine/ui/text/TextStyle.h"
#include "game/data/tables/ContentForm.h"
#include "game/data/tables/LocationInfo.h"
#include "game/data/tables/Price.h"
#include "game/data/tables/RewardSet.h"

namespace Orvanne::Kestrune {

enum class TournamentDifficulty
{
    None,
    Easy,
    Normal,
    Hard
};

/// A knock-out competition of a fixed number of rounds.
class TournamentInfo
{
public:
    std::string Id;
    /// Costs more in higher leagues.
    bool IsPro = false;
    /// The last one is the final.
    int Rounds = 4;
    TournamentDifficulty Difficulty = TournamentDifficulty::None;
    // Where the opponents' ratings lie, seen from the player's.
    int RatingRangeLower = 0;
    int RatingRangeUpper = 0;
    /// How long a player who has joined has for all rounds, in milliseconds.
    int64_t Duration = 0;
    /// From one start to the next, in milliseconds; 0 lets him start again at once.
    int64_t Period = 0;
    Kestrune::Price Price;
    Kestrune::Price RetryPrice;
    // By final place.
    std::vector<int> RatingRewards;
    std::vector<RewardSet> Rewards;
    std::shared_ptr<const LocationInfo> Arena;
    /// Always open, and may be won again and again.
    bool IsUnlimited = false;
    bool IsHidden = false;
    // Its name stands where they are empty.
    std::string HeaderKey;
    std::string BannerTextKey;
    /// What is written on the court; without it there is the emblem.
    std::string CourtStampTextKey;
    TextStyle CourtStampTextStyle = UpperCase();

    std::string NameKey() const { return "tournaments." + Id; }
    // Those for professionals say so.
    std::string LocalizedName() const { return GetHandledWithPro(NameKey()); }
    std::string LocalizedHeader() const { return GetHandledWithPro(HeaderKey.empty() ? NameKey() : HeaderKey); }
    std::string LocalizedBannerText() const
    {
        return GetHandledWithPro(BannerTextKey.empty() ? NameKey() : BannerTextKey);
    }
    std::string LocalizedCourtStampText() const { return GetHandledWithPro(CourtStampTextKey); }
    /// It has a place in the calendar of every year.
    bool IsScheduledByYear() const { return !IsUnlimited && !IsHidden; }

    static void Describe(Fields& fields);

private:
    static TextStyle UpperCase();
    std::string GetHandledWithPro(const std::string& key) const;
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
template <>
struct JsonForm<std::shared_ptr<const Kestrune::TournamentInfo>> : Kestrune::ContentForm<Kestrune::TournamentInfo>
{
};
} // namespace Orvanne
