#pragma once

#include "engine/runtime/Task.h"

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace Orvanne::Kestrune {

enum class AdKind
{
    /// A film that the player watches for a reward.
    Rewarded,
    /// A page between two screens.
    Interstitial,
    /// Such a page that pays who stays to its end.
    RewardedInterstitial
};
inline bool PaysReward(AdKind kind)
{
    return kind != AdKind::Interstitial;
}

/// What a network may do with what it learns of the player.
struct AdPrivacy
{
    bool IsChild = false;
    /// The law asks for his consent: the consent itself then tells the network what it may do.
    bool IsGdprUser = false;
    /// Adverts may go by what is known of him.
    bool IsTargeted = false;

    /// The usual signals, to be sent with every request.
    std::map<std::string, std::string> Signals() const;

    friend bool operator==(const AdPrivacy&, const AdPrivacy&) = default;
};

/// One that a network has loaded. It is shown once.
class Ad
{
public:
    struct Events
    {
        std::function<void()> Opened;
        std::function<void()> Rewarded;
        std::function<void()> Closed;
        std::function<void(std::string why)> Failed;
    };

    virtual ~Ad() = default;
    /// Who pays for it.
    virtual std::string Source() const = 0;
    /// Who has chosen that one among several.
    virtual std::string Mediator() const { return "None"; }
    /// They grow old.
    virtual bool CanStillBeShown() const { return true; }
    /// The game plays it itself, with its own sounds and touches. All others lay a view of their own over the game.
    virtual bool IsPartOfGame() const { return false; }
    /// Its events may come from any thread, in any order, twice or never.
    virtual void Show(Events events) = 0;
};

/// A strip at the bottom of the display.
class Banner
{
public:
    struct Events
    {
        std::function<void()> Seen;
        std::function<void()> Clicked;
    };

    virtual ~Banner() = default;
    virtual bool CanStillBeShown() const { return true; }
    /// May be called again, until it was seen.
    virtual void Show(Events events) = 0;
    virtual void Hide() = 0;
    /// It finds its place by itself when the device is turned.
    virtual bool IsPartOfGame() const { return false; }
    /// In pixels.
    virtual float Height() const = 0;
};

/// All that somebody who sells adverts has to bring: `NetworkAdsService` does the rest. Its loads fail with the reason.
class IAdNetwork
{
public:
    virtual ~IAdNetwork() = default;

    /// Once, before anything is loaded.
    virtual void Start(const AdPrivacy& privacy) {}
    /// For all that is loaded from now on.
    virtual void SetPrivacy(const AdPrivacy& privacy) {}
    /// `placement`: where in the game, "shop".
    virtual Task<std::shared_ptr<Ad>> Load(AdKind kind, std::string placement) = 0;
    virtual Task<std::shared_ptr<Banner>> LoadBanner(bool isUpright) = 0;
};

} // namespace Orvanne::Kestrune
