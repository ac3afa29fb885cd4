/*
 * Holds what notifications share: opening their window and handing over their reward once. When
 * the profile already contains a reward, Withhold takes the amounts out, and TakeReward later puts
 * back exactly those.
 */
#include "game/notifications/Notification.h"

#include "engine/data/Format.h"
#include "engine/storage/Folders.h"
#include "game/analytics/BackendLog.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Ratings.h"
#include "game/data/tables/GameData.h"
#include "game/notifications/NotificationWindow.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"

#include <typeinfo>

namespace Orvanne::Kestrune {

bool Notification::CheckEquality(const Notification& other) const
{
    // Compares only the dynamic type; the ids are compared by the caller.
    return typeid(*this) == typeid(other);
}

UIWindow* Notification::ShowWindow()
{
    // Null tells ShowNotifications that there is nothing to wait for.
    if (_window.empty() || !std::filesystem::exists(Folders::Content() / "ui/windows" / (_window + ".json"))) {
        return nullptr;
    }
    // A window of another kind makes the cast throw std::bad_cast.
    auto& window = dynamic_cast<INotificationWindow&>(UIManager::OpenWindow(_window, true));
    window.Init(shared_from_this());
    return &window;
}

void Notification::TakeReward()
{
    // The flag is set even for a trial, and a second call does nothing.
    if (std::exchange(_isRewardTaken, true) || IsTrial) {
        return;
    }
    RewardData reward = Reward();
    RewardOrigin origin = Origin();
    // Cards and season points were never taken out, so giving them here would double them. The
    // recipe goes too, as the rest no longer matches it.
    if (_isInProfile) { // only what was withheld
        origin.Expected.reset();
        reward.EquipmentCards.clear();
        reward.SkillCards.clear();
        reward.BoostCards.clear();
        reward.SeasonPoints = 0;
    }
    if (!reward.IsEmpty()) {
        Grid::PLC()->AcceptReward(reward, origin.Category, origin.Reason,
                                  origin.Expected ? &*origin.Expected : nullptr);
    }
    if (RatingReward() != 0) {
        Grid::PLC()->Apply([this](PlayerData& player) {
            PlayerDataUtility::UpdateEloRating(player, player.EloRating + RatingReward(), GameData::Instance());
        });
    }
}

void Notification::Withhold(PlayerData& player)
{
    // A reward already taken stays in the profile. Otherwise 500 coins with a reward of 100 become
    // 400 until TakeReward.
    if (!_isRewardTaken) {
        _isInProfile = true;
        RewardData reward = Reward();
        player.Currency.GoldCoins -= reward.Coins;
        player.Currency.PremiumCoins -= reward.PremiumCoins;
        player.EloRating -= RatingReward();
        if (Type == "LeagueEnd" || Type == "TMEnd") {
            BackendLog::Send(LogEvent::currency, Type == "LeagueEnd" ? "LeagueEndNote" : "TournEndNote",
                             Format("{0} : -{1}", player.Currency.PremiumCoins, reward.PremiumCoins));
        }
    }
}

void Notification::Describe(Fields& fields)
{
    fields("ID", &Notification::Id)("Type", &Notification::Type);
}

} // namespace Orvanne::Kestrune
