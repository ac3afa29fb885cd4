/*
 * Gives each kind of server news its content, its identity and its conditions. The Describe
 * methods name the keys under which a message is read, the common ones of the base first.
 * CheckEquality decides whether two pieces of news are the same, ShowWindow may decline by
 * returning no window, and Origin tells where a reward comes from and what the game's own tables
 * would give for it.
 */
#include "game/notifications/ServerNotifications.h"

#include "engine/data/Format.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Shop.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"

namespace Orvanne::Kestrune {

bool TextMessageNotification::CheckEquality(const Notification& other) const
{
    // The cast gives null for another kind of news, which then simply isn't equal.
    auto* text = dynamic_cast<const TextMessageNotification*>(&other);
    return text && text->Text == Text;
}

void TextMessageNotification::Describe(Fields& fields)
{
    Notification::Describe(fields);
    fields("Text", &TextMessageNotification::Text);
}

Notification::RewardOrigin LeagueEndedNotification::Origin() const
{
    // The expected reward is worked out from the tables for the league that has ended, Level and
    // not NewLevel; what is paid is the server's `_reward`. First place in league 2 gives the text
    // "place1 : level 2".
    const Balance& balance = BalanceOf(Player(), GameData::Instance());
    return {"League", Format("place{0} : level {1}", Statistics.Place, Level),
            balance.GetLeagueByLevel(Level)->GetLeagueEndReward(Statistics.Place)};
}

void LeagueEndedNotification::Describe(Fields& fields)
{
    using Record = LeagueEndedNotification;
    Notification::Describe(fields);
    fields("Stats", &Record::Statistics)("level", &Record::Level)("newLevel", &Record::NewLevel)("reward",
                                                                                                 &Record::_reward);
}

UIWindow* TournamentEndedNotification::ShowWindow()
{
    // The place decides about the window alone: Reward() and RatingReward() return what the
    // message brought, whatever the position.
    return Stats.Position <= 2 ? Notification::ShowWindow() : nullptr;
}

Notification::RewardOrigin TournamentEndedNotification::Origin() const
{
    RewardOrigin origin{"Tournament", Stats.ScheduledTournamentId};
    // A tournament that is no longer in the schedule leaves Expected at its default; the origin
    // still carries the id.
    if (auto scheduled = GameData::Instance().Tournaments.FindScheduledTournament(Stats.ScheduledTournamentId)) {
        origin.Expected = PlayerDataUtility::GetTournamentReward(Player(), *scheduled->Tournament, Stats.Position);
    }
    return origin;
}

void TournamentEndedNotification::Describe(Fields& fields)
{
    using Record = TournamentEndedNotification;
    Notification::Describe(fields);
    // The key is "Rewards" here but "reward" for a league; they have to match the server's
    // messages.
    fields("Stats", &Record::Stats)("Rewards", &Record::_reward)("ratingReward", &Record::_ratingReward);
}

bool LevelUpNotification::CheckEquality(const Notification& other) const
{
    auto* levelUp = dynamic_cast<const LevelUpNotification*>(&other);
    // Two messages about the same level are one piece of news, while levels 5 and 6 are two.
    return levelUp && levelUp->Level == Level;
}

void LevelUpNotification::Describe(Fields& fields)
{
    Notification::Describe(fields);
    fields("Level", &LevelUpNotification::Level);
}

void ChampionSeasonResult::Describe(Fields& fields)
{
    using Record = ChampionSeasonResult;
    Notification::Describe(fields);
    fields("AchievedPosition", &Record::AchievedPosition)("CareerBestPosition", &Record::CareerBestPosition);
    fields("nextType", &Record::NextSeasonType)("nextId", &Record::NextSeasonId);
    fields("nextStartTime", &Record::NextSeasonStartTime)("nextEndTime", &Record::NextSeasonEndTime);
    fields("seasonRating", &Record::SeasonRating)("seasonLevel", &Record::SeasonLevel)("newRating", &Record::NewRating);
    fields("ratingReset", &Record::IsRatingReset);
    // The bank is optional: without "bonusReward" the member stays empty and Reward() returns an
    // empty reward.
    fields("bonusReward", &Record::BonusBankReward)("bonusLevel", &Record::BonusBankLevel);
}

bool SpecialOfferNotification::CheckEquality(const Notification& other) const
{
    auto* offer = dynamic_cast<const SpecialOfferNotification*>(&other);
    // The same product with another end is a new offer. Limit and DynamicReward aren't compared.
    return offer && offer->ProductId == ProductId && offer->ExpirationTime == ExpirationTime;
}

UIWindow* SpecialOfferNotification::ShowWindow()
{
    // Logged before the checks, so the event also counts offers that turn out to have no window.
    AnalyticsSystem::LogAppEvent("special_offer_received", {{"product", ProductId}});
    auto product = GameData::Instance().FindProduct(ProductId);
    const PlayerData& player = Player();
    int64_t now = PlayerController::Now();
    // Checked when it is shown, because the sale may have ended while the offer was waiting. A
    // trial skips the questions about the sale, but the product must exist in any case, and that
    // is tested first since the rest dereferences it.
    bool isForHim =
        product && (IsTrial || (PlayerDataUtility::IsProductOnSale(player, *product, GameData::Instance(), now) &&
                                Purchases::IsForSale(*product)));
    return isForHim ? Notification::ShowWindow() : nullptr;
}

void SpecialOfferNotification::Describe(Fields& fields)
{
    using Record = SpecialOfferNotification;
    Notification::Describe(fields);
    fields("productId", &Record::ProductId)("expTime", &Record::ExpirationTime)("limit", &Record::Limit);
    fields("dynamicReward", &Record::DynamicReward);
}

} // namespace Orvanne::Kestrune
