#pragma once

#include "game/data/tables/RewardData.h"
#include "game/data/tables/RewardSet.h"

#include <memory>
#include <optional>
#include <string>

namespace Orvanne::Kestrune {

class PlayerData;
class UIWindow;

/// One piece of news for the player: of the server, or of the game itself. `NotificationManager` shows it in its
/// window.
class Notification : public std::enable_shared_from_this<Notification>
{
public:
    virtual ~Notification() = default;

    /// Given by the server; none for the game's own.
    std::optional<int32_t> Id;
    std::string Type;

    /// `other` says the same. Both have the same id, or none.
    virtual bool CheckEquality(const Notification& other) const;
    /// Opens its window; none when there is nothing to show.
    virtual UIWindow* ShowWindow();
    /// Its window waits until nothing else is left to tell.
    virtual bool IsOffer() const { return false; }

    // What it brings waits with it: the wallet grows when the player sees why.

    virtual RewardData Reward() const { return {}; }
    virtual int32_t RatingReward() const { return 0; }
    /// For analytics, with the recipe that the rules have for it.
    struct RewardOrigin
    {
        std::string Category;
        std::string Reason;
        std::optional<RewardSet> Expected = std::nullopt;
    };
    virtual RewardOrigin Origin() const { return {"Notification", Type}; }
    /// Hands it over, once. A window that plays it out calls this when coins begin to fly; otherwise it comes when the
    /// player has answered.
    void TakeReward();
    bool IsRewardTaken() const { return _isRewardTaken; }
    /// For developers: it is only looked at, and brings nothing.
    bool IsTrial = false;
    /// The profile came from the server, with what this one brings: that goes out again until the player takes it.
    void Withhold(PlayerData& player);

    static void Describe(Fields& fields);

protected:
    Notification() = default;
    /// `window`: the name of its document; it is a `NotificationWindow`.
    explicit Notification(std::string type, std::string window = {}) : Type(std::move(type)), _window(std::move(window))
    {
    }

private:
    std::string _window;
    bool _isRewardTaken = false;
    bool _isInProfile = false;
};

} // namespace Orvanne::Kestrune
