/*
 * Serves the game's own adverts through the interface that outside networks use. Loading only
 * makes an object, for there is nothing to fetch; the sponsor is chosen when Show is called. Pages
 * and banners that pay nothing share one turn, which DailyTurn keeps in the preferences, while
 * adverts that pay are always to be had. Each show reports back through its events, and
 * NetworkAdsService builds its result from them.
 */
#include "game/ads/HouseAdNetwork.h"

#include "engine/ui/Box.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/Label.h"
#include "game/ads/AdvertScreen.h"
#include "game/ads/Sponsor.h"
#include "game/ads/SponsorCard.h"
#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

/// A page or a banner that nobody has asked for.
class DailyTurn
{
public:
    // Taken at 21:00, the turn is free again from 17:00 the next day.
    static bool IsFree() { return PlayerController::Now() - UserPreferences::GetLong(Key) >= Pause; }
    static void Take() { UserPreferences::SetLong(Key, PlayerController::Now()); }

private:
    static constexpr const char* Key = "AdvertUnasked";
    /// The next evening may begin a little earlier.
    static constexpr int64_t Pause = 20 * TimeUtility::HourLength;
};

/// Who it is from is decided when it is seen: so they come in turn.
class HouseAd final : public Ad
{
public:
    explicit HouseAd(AdKind kind) : _kind(kind) {}

    std::string Source() const override { return "House"; }
    // Asked again right before showing: a page loaded in time is refused if a banner has taken the
    // turn meanwhile, and the other way round.
    bool CanStillBeShown() const override { return PaysReward(_kind) || DailyTurn::IsFree(); }
    bool IsPartOfGame() const override { return true; }
    void Show(Events events) override
    {
        // The turn is taken by showing, not by loading, so an advert that was only fetched costs
        // nothing.
        if (!PaysReward(_kind)) {
            DailyTurn::Take();
        }
        Play(_kind, std::move(events));
    }

private:
    // Static, with its arguments by value: it runs on over many frames and mustn't depend on the
    // HouseAd still being there.
    static Task<> Play(AdKind kind, Events events)
    {
        try {
            // Only the kind Rewarded gets a film; a page that pays is still a page.
            Task<> playing = kind == AdKind::Rewarded ? AdvertScreen::ShowFilm(Sponsor::NextWithFilm())
                                                      : AdvertScreen::ShowPage(Sponsor::Next());
            events.Opened();
            co_await playing;
            // Told for pages without pay too; the service looks at the kind before it pays.
            events.Rewarded();
        } catch (const TaskCanceled&) {
            // He has seen enough.
        } catch (const std::exception& error) {
            events.Failed(error.what());
        }
        // Comes in every case, or the service would wait for ever. After Failed it changes
        // nothing, since the first end counts.
        events.Closed();
    }

    AdKind _kind;
};

class HouseBanner final : public Banner
{
public:
    ~HouseBanner() override { Hide(); }

    bool CanStillBeShown() const override { return DailyTurn::IsFree(); }
    bool IsPartOfGame() const override { return true; }
    void Show(Events events) override
    {
        DailyTurn::Take();
        // A second Show mustn't leave the first strip standing.
        Hide();
        const Sponsor& sponsor = Sponsor::Next();
        _strip = SceneDocument::Create("ui/AdvertBanner.json");
        _strip->KeepAcrossScenes();
        auto& card = *_strip->GetInChildren<SponsorCard>();
        card.Show(sponsor);
        card.Object()
            .Child("Words/Middle/Name")
            ->Get<Label>()
            ->SetText(LocalizationManager::Format("ads.film.format", sponsor.Name));
        events.Seen();
    }
    void Hide() override
    {
        if (_strip) {
            _strip->Destroy();
        }
    }
    float Height() const override
    {
        // The box is measured in canvas units and the loading screen wants pixels: 50 units at a
        // scale of 2 are 100. Before Show there is no strip and the height is 0.
        return _strip ? _strip->GetInChildren<SponsorCard>()->Object().Get<Box>()->Area().height * Canvas::Scale()
                      : 0.0f;
    }

private:
    Ref<SceneObject> _strip;
};

} // namespace

Task<std::shared_ptr<Ad>> HouseAdNetwork::Load(AdKind kind, std::string)
{
    return CompletedTask<std::shared_ptr<Ad>>(std::make_shared<HouseAd>(kind));
}

Task<std::shared_ptr<Banner>> HouseAdNetwork::LoadBanner(bool)
{
    return CompletedTask<std::shared_ptr<Banner>>(std::make_shared<HouseBanner>());
}

} // namespace Orvanne::Kestrune
