/*
 * Loads and shows adverts of one network and turns its callbacks into tasks that callers can
 * await. Loaded adverts wait in _ads by kind and placement; ShowAdsAsync takes one out, loading it
 * first if need be, and Play follows it through a Show that the callbacks of Hear fill in. A task
 * that ends without an exception means that the player gets what was promised; leaving early
 * cancels it. Banners go their own way: one for each orientation, shown on the loading screen and
 * taken down when that goes. State is changed on the main thread, to which the callbacks are
 * passed on.
 */
#include "game/ads/NetworkAdsService.h"

#include "engine/audio/AudioDevice.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/Time.h"
#include "game/ads/IAdvertScreens.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/analytics/BackendLog.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/ui/framework/FullScreenBlocker.h"

namespace Orvanne::Kestrune {

namespace {

// Seconds, in which the game is awake.

/// That a player waits for an advert to be loaded.
constexpr float LoadPatience = 10.0f;
/// From the call to the first picture.
constexpr float OpenPatience = 10.0f;
/// No film is longer.
constexpr float LongestShow = 120.0f;
/// From the reward to the end: what follows may be looked at for a while.
constexpr float ClosePatience = 15.0f;
/// Some report the reward after the end.
constexpr float RewardPatience = 1.0f;

struct EventName
{
    const char* Analytics;
    /// None where telemetry doesn't hear of it. "{0}": what went wrong.
    const char* Telemetry;
};
// The tables below are filled by position, and most fields are plain strings: a changed order
// would compile and send wrong names.
struct EventNames
{
    const char* Code;
    EventName LoadStarted;
    EventName Loaded;
    EventName LoadFailed;
    const char* Source;
    const char* Opened;
    const char* NotOpened;
    const char* Closed;
    EventName ShowFailed;
    const char* Exception;
    const char* TooOld;
};
constexpr EventNames FilmNames = {"Rewarded_ad",
                                  {"adrequest_caching_start", "adrequest_start"},
                                  {"adrequest_caching_completed", "adrequest_caching_completed"},
                                  {"adrequest_caching_failed", "adrequest_caching_failed"},
                                  "RewardResponseInfo",
                                  "video_ads_started",
                                  "video_ads_start",
                                  "video_ads_watch",
                                  {"adrequest_show_failed", "adrequest_show_failed"},
                                  "RewardedVideoCommandException",
                                  "Reload rewardedVideo cause CanShowAd == false"};
constexpr EventNames PageNames = {"Interstitial_ad",
                                  {"ad_interstitial_request_caching_start", "ad_request_start"},
                                  {"ad_interstitial_caching_completed", "ad_interstitial_caching_completed"},
                                  {"ad_interstitial_request_load_failed", nullptr},
                                  "InterstitialResponseInfo",
                                  "interstitial_ads_started",
                                  "interstitial_ads_start",
                                  "interstitial_ads_watch",
                                  {"interstitial_show_failed", "interstitial_show_failed {0}"},
                                  "InterstitialCommandException",
                                  "Reload interstitial cause CanShowAd == false"};
// Some telemetry names are the same as for pages without pay; there only the code tells the two
// apart.
constexpr EventNames PaidPageNames = {
    "Rewarded_Interstitial_ad",
    {"ad_rewarded_interstitial_caching_start", "ad_request_start"},
    {"ad_rewarded_interstitial_caching_completed", "ad_interstitial_caching_completed"},
    {"ad_rewarded_interstitial_request_load_failed", nullptr},
    "RewardedInterstitialResponseInfo",
    "Rewarded_interstitial_ads_started",
    "rewarded_interstitial_ads_start",
    "rewarded_interstitial_ads_watch",
    {"rewarded_interstitial_show_failed", "interstitial_show_failed {0}"},
    "RewardedVideoCommandException",
    "Reload rewardedInterstitial cause CanShowAd == false"};

const EventNames& NamesOf(AdKind kind)
{
    return kind == AdKind::Rewarded ? FilmNames : kind == AdKind::Interstitial ? PageNames : PaidPageNames;
}

// The error reaches telemetry alone, and only where the text has a "{0}".
void Log(const char* code, const EventName& event, const std::string& placement, const std::string& error = "")
{
    AnalyticsSystem::LogAppEvent(event.Analytics, {{"placement", placement}});
    if (event.Telemetry) {
        BackendLog::Send(LogEvent::ads, code, Format(event.Telemetry, error));
    }
}

} // namespace

// What is known of one advert while it runs. Play and the callbacks share it, since a callback may
// come when Play is long over.
struct NetworkAdsService::Show
{
    AdKind Kind = AdKind::Rewarded;
    std::string Placement;
    bool IsOpened = false;
    bool IsRewarded = false;
    /// Nobody waits any more.
    bool IsOver = false;
    // The first end counts, whether closed, failed or touched; the Try methods make later ones
    // harmless.
    TaskSource<> End;

    // The limit for the present stage. Play starts its clock anew at each stage, so these aren't
    // added to what has gone before.
    float Patience() const { return IsRewarded ? ClosePatience : IsOpened ? LongestShow : OpenPatience; }
    // Only after a proper end: a failed or silent show isn't worth waiting for.
    bool MayStillPay() const { return PaysReward(Kind) && !IsRewarded && End.Task().Status() == TaskStatus::Done; }
};

/// While a network's own view lies over the game.
class NetworkAdsService::CoveredGame
{
public:
    explicit CoveredGame(const std::shared_ptr<Show>& show)
        : _touches(Input::Pointer_E.Add([show](const PointerEvent& touch) {
              // The view takes all touches. One that comes here shows that it has gone, and nobody has told.
              if (show->IsOpened && touch.phase == PointerEvent::Phase::Down) {
                  show->End.TrySetResult();
              }
          }))
    {
        // Two covers may overlap. With a count, the sound comes back when the last one goes, not
        // the first.
        AudioDevice::SetIsSilent(++count > 0);
    }
    ~CoveredGame() { AudioDevice::SetIsSilent(--count > 0); }
    CoveredGame(const CoveredGame&) = delete;

private:
    static inline int count = 0;
    FullScreenBlocker _blocker{"Advert"};
    Subscription _touches;
};

// The first call starts the network; later ones reach it only if something has changed.
void NetworkAdsService::SetPrivacy(const AdPrivacy& privacy)
{
    if (!_privacy) {
        _network->Start(privacy);
    } else if (_privacy != privacy) {
        _network->SetPrivacy(privacy);
    }
    _privacy = privacy;
}

// Loading.

Task<> NetworkAdsService::RequestAsync(AdKind kind, std::string placement)
{
    Place place(kind, std::move(placement));
    // Three cases: a loaded advert that may still be shown ends the request at once, a running
    // load is shared by everyone who asks, and otherwise a new one starts.
    if (IsAvailable(kind, place.second)) {
        return CompletedTask<void>();
    }
    auto running = _loads.find(place);
    if (running == _loads.end() || running->second.IsCompleted()) {
        // An advert that is still here has become too old to be shown. For the game's own this is
        // usual, as their turn for the day is gone, so it isn't reported.
        if (auto old = _ads.find(place); old != _ads.end() && !old->second->IsPartOfGame()) {
            Grid::BugReporter().SendAutoReport(NamesOf(kind).TooOld);
        }
        running = _loads.insert_or_assign(place, Load(place)).first;
    }
    return running->second;
}

// Never fails towards its caller: errors end up in _problems and the task completes. Whether there
// is an advert has to be asked with IsAvailable.
Task<> NetworkAdsService::Load(Place place)
{
    const EventNames& names = NamesOf(place.first);
    Log(names.Code, names.LoadStarted, place.second);
    try {
        Task<std::shared_ptr<Ad>> loading = _network->Load(place.first, place.second);
        std::shared_ptr<Ad> ad = co_await loading;
        if (!ad) {
            throw AdvertisementException("The network has loaded nothing");
        }
        _ads[place] = std::move(ad);
        Log(names.Code, names.Loaded, place.second);
    } catch (const std::exception& error) {
        _problems[place] = error.what();
        Log(names.Code, names.LoadFailed, place.second);
    }
}

bool NetworkAdsService::IsAvailable(AdKind kind, const std::string& placement) const
{
    auto loaded = _ads.find({kind, placement});
    return loaded != _ads.end() && loaded->second->CanStillBeShown();
}

// Hands over the advert for this place or throws. A first failure is followed by one more try, and
// both together have LoadPatience. The splash is shown only if the load was still running at the
// start.
Task<std::shared_ptr<Ad>> NetworkAdsService::Take(Place place)
{
    Task<> loading = RequestAsync(place.first, place.second);
    bool isWaiting = !loading.IsCompleted();
    if (isWaiting) {
        Task<> covering = IAdvertScreens::Current().TurnOnSplash("advertisement.loading");
        co_await covering;
    }
    float waited = 0.0f;
    for (bool isSecond = false; waited < LoadPatience; waited += Time::UnscaledDeltaTime()) {
        bool hasFailed = loading.IsCompleted() && !IsAvailable(place.first, place.second);
        // The exchange lets this happen once; a second failure goes on to the break below.
        if (hasFailed && !std::exchange(isSecond, true)) {
            Grid::BugReporter().SendAutoReport("Adv caching failed, start second caching", _problems[place]);
            loading = RequestAsync(place.first, place.second);
        }
        if (loading.IsCompleted()) {
            break;
        }
        // Waits frame by frame rather than on the task, which a silent network might never
        // complete.
        co_await NextFrame();
    }
    if (isWaiting) {
        Task<> uncovering = IAdvertScreens::Current().TurnOffSplash();
        co_await uncovering;
    }
    // Reached after success, after two failures and when patience ran out; in the last case the
    // load is still running. It is forgotten below, so that the next request starts a fresh one
    // and doesn't join one that hangs.
    if (!IsAvailable(place.first, place.second)) {
        std::string why = loading.IsCompleted() ? _problems[place] : "The network doesn't answer";
        // Should it come all the same, it is there for the next time.
        _loads.erase(place);
        Grid::BugReporter().SendAutoReport("Adv caching failed (second)", why);
        throw AdvertisementException(why);
    }
    // Taken out of the map, so no advert is shown twice and the next request loads another.
    co_return std::move(_ads.extract(place).mapped());
}

// Showing.

Ad::Events NetworkAdsService::Hear(const std::shared_ptr<Show>& show)
{
    auto onMainThread = [](auto action) { return [action] { MainThreadDispatcher::BeginInvoke(action); }; };
    Ad::Events events;
    events.Opened = onMainThread([show] {
        if (!std::exchange(show->IsOpened, true)) {
            ProductAnalyticsEvents::VideoAdsStart(show->Placement, "start");
            AnalyticsSystem::LogAppEvent(NamesOf(show->Kind).Opened, {{"placement", show->Placement}});
        }
    });
    events.Rewarded = onMainThread([self = shared_from_this(), show] {
        // If Play has already given up, the reward is kept in _unpaid, and the next request for
        // the same kind and placement gets it without an advert. The service is held by the
        // callback because this may come late.
        if (!std::exchange(show->IsRewarded, true) && show->IsOver && PaysReward(show->Kind)) {
            self->_unpaid.insert({show->Kind, show->Placement});
        }
    });
    events.Closed = onMainThread([show] { show->End.TrySetResult(); });
    events.Failed = [show](std::string why) {
        MainThreadDispatcher::BeginInvoke([show, why] {
            // Logged only if this is what ended the show; an error after the end says nothing new.
            if (show->End.TrySetError(std::make_exception_ptr(AdvertisementException(why)))) {
                Log(NamesOf(show->Kind).Code, NamesOf(show->Kind).ShowFailed, show->Placement, why);
            }
        });
    };
    return events;
}

// Shows the advert, waits for its end and decides what that is worth. A reward counts whatever
// follows it; a silent network and an advert that pays but has given no reward both end in an
// exception.
Task<> NetworkAdsService::Play(std::shared_ptr<Ad> ad, Place place)
{
    AnalyticsSystem::LogAppEvent(NamesOf(place.first).Source,
                                 {{"Adapter", ad->Source()}, {"Mediator", ad->Mediator()}});
    auto show = std::make_shared<Show>();
    show->Kind = place.first;
    show->Placement = place.second;
    // Marks the show as over on every way out, exceptions included; from then on a reward goes to
    // _unpaid.
    std::shared_ptr<void> over(nullptr, [show](void*) { show->IsOver = true; });
    Task<> end = show->End.Task();
    // The game's own adverts lie on its own screens: they need no blocker and no silence, and no
    // time limit, since they always report their end.
    if (ad->IsPartOfGame()) {
        ad->Show(Hear(show));
        co_await end;
    } else {
        CoveredGame covered(show);
        ad->Show(Hear(show));
        float waited = 0.0f;
        // Each new stage sets the clock back: opened after 4 seconds, a film has 120 from there,
        // and rewarded at its 30th second it has 15 more to close.
        for (int reached = 0; !end.IsCompleted() && waited < show->Patience(); waited += Time::UnscaledDeltaTime()) {
            co_await NextFrame();
            if (std::exchange(reached, show->IsOpened + show->IsRewarded) != show->IsOpened + show->IsRewarded) {
                waited = 0.0f;
            }
        }
        // Still under the cover, so that the game doesn't go on before it is known whether he is
        // paid.
        for (waited = 0.0f; show->MayStillPay() && waited < RewardPatience; waited += Time::UnscaledDeltaTime()) {
            co_await NextFrame();
        }
    }
    const EventNames& names = NamesOf(place.first);
    // Asked first: whoever has his reward keeps it, even if the view failed afterwards or never
    // said that it closed.
    if (PaysReward(place.first) && show->IsRewarded) {
        end.Error(); // whatever went wrong after it
    } else if (!end.IsCompleted()) {
        throw AdvertisementException("The network doesn't say how it ended");
    } else {
        end.Result();
        // Ended without an error but never opened: analytics hears of a start that was canceled.
        if (!show->IsOpened) {
            ProductAnalyticsEvents::VideoAdsStart(place.second, "canceled");
            AnalyticsSystem::LogAppEvent(names.NotOpened, {{"placement", place.second}, {"status", "canceled"}});
        }
    }
    // A page without pay is watched however soon it was closed.
    const char* status = !PaysReward(place.first) || show->IsRewarded ? "watched" : "canceled";
    if (show->IsOpened) {
        AnalyticsSystem::LogAppEvent(names.Closed, {{"placement", place.second}, {"status", status}});
        if (PaysReward(place.first)) {
            ProductAnalyticsEvents::VideoAdsWatch(place.second, status);
        }
    }
    if (PaysReward(place.first) && !show->IsRewarded) {
        throw TaskCanceled();
    }
}

Task<> NetworkAdsService::ShowAdsAsync(AdKind kind, std::string placement)
{
    // A reward that came too late last time is paid now, once, and nothing is shown.
    if (auto unpaid = _unpaid.find({kind, placement}); unpaid != _unpaid.end()) {
        _unpaid.erase(unpaid);
        co_return;
    }
    ++_shows; // two may run at once
    // Counts down on every way out, and keeps the service alive until then.
    std::shared_ptr<void> show(nullptr, [self = shared_from_this()](void*) { --self->_shows; });
    Place place(kind, placement);
    try {
        Task<std::shared_ptr<Ad>> taking = Take(place);
        std::shared_ptr<Ad> ad = co_await taking;
        Task<> playing = Play(ad, place);
        co_await playing;
    } catch (const std::exception& error) {
        BackendLog::Send(LogEvent::ads, "AsyncTaskError", error.what());
        AnalyticsSystem::LogAppEvent(NamesOf(kind).Exception);
        // Passed on after logging, since the caller may give nothing for this advert.
        throw;
    }
    if (kind == AdKind::Rewarded) {
        RewardedVideoWatched.Invoke();
    }
}

// Banners.

bool NetworkAdsService::LoadedBanner::IsGood() const
{
    constexpr int mostAttempts = 2;
    return !IsSeen && ShowAttempts < mostAttempts && View->CanStillBeShown();
}

Task<> NetworkAdsService::RequestBannerAsync(bool isUpright)
{
    if (auto loaded = _banners.find(isUpright); loaded != _banners.end() && loaded->second->IsGood()) {
        return CompletedTask<void>();
    }
    auto running = _bannerLoads.find(isUpright);
    if (running == _bannerLoads.end() || running->second.IsCompleted()) {
        running = _bannerLoads.insert_or_assign(isUpright, LoadBanner(isUpright)).first;
    }
    return running->second;
}

// As with films, a failure is only logged; an older banner then stays in its place.
Task<> NetworkAdsService::LoadBanner(bool isUpright)
{
    constexpr const char* code = "BannerView"; // its events are called as those of films are
    std::string placement = isUpright ? "loading_match_p" : "loading_match_l";
    Log(code, FilmNames.LoadStarted, placement);
    try {
        Task<std::shared_ptr<Banner>> loading = _network->LoadBanner(isUpright);
        auto loaded = std::make_shared<LoadedBanner>();
        loaded->View = co_await loading;
        if (!loaded->View) {
            throw AdvertisementException("The network has loaded nothing");
        }
        // Replaces the entry only after success. The old banner lives on while _shownBanner holds
        // it.
        _banners[isUpright] = loaded;
        Log(code, FilmNames.Loaded, placement);
    } catch (const std::exception&) {
        Log(code, FilmNames.LoadFailed, placement);
    }
}

// Returns false if there is nothing fit to show, and then changes nothing. Loading is left to
// RequestBannerAsync.
bool NetworkAdsService::ShowBanner(bool isUpright)
{
    auto found = _banners.find(isUpright);
    if (found == _banners.end() || found->second->IsSeen || !found->second->View->CanStillBeShown()) {
        return false;
    }
    if (_shownBanner) {
        HideBanner(); // the loading screen has stayed for another match
    }
    std::shared_ptr<LoadedBanner> banner = found->second;
    ++banner->ShowAttempts;
    Banner::Events events;
    // Holds the banner and not the service, so a late report still marks the right one.
    events.Seen = [banner] {
        MainThreadDispatcher::BeginInvoke([banner] {
            if (!std::exchange(banner->IsSeen, true)) {
                AnalyticsSystem::LogAppEvent("Banner_Impression");
            }
        });
    };
    events.Clicked = [] {
        MainThreadDispatcher::BeginInvoke([] {
            IAdvertScreens::Current().SetBannerSize(0.0f);
            AnalyticsSystem::LogAppEvent("Banner_Click");
        });
    };
    banner->View->Show(std::move(events));
    // After Show, because a banner may have no height before it: the game's own gives 0 until its
    // strip stands.
    IAdvertScreens::Current().SetBannerSize(banner->View->Height());
    _shownBanner = banner;
    _loadingEnd = IAdvertScreens::LoadingHidden_E.Add([this] { HideBanner(); });
    // Compares with the orientation at the time of showing, so a mere change of size does nothing.
    // The game's own banner stays as it is.
    _turned = Screen::Resized_E.Add([this, isUpright, wasPortrait = Screen::IsPortrait()] {
        if (Screen::IsPortrait() != wasPortrait && !_shownBanner->View->IsPartOfGame()) {
            TurnBanner(isUpright);
        }
    });
    return true;
}

// Needs a shown banner. Both subscriptions go with it, so neither can call this a second time. The
// space on the loading screen isn't given back here: whoever shows the next banner sets it anew,
// and TurnBanner clears it if there is none.
void NetworkAdsService::HideBanner()
{
    _shownBanner->View->Hide();
    _shownBanner = nullptr;
    _turned = {};
    _loadingEnd = {};
}

/// One that was seen has had its time.
void NetworkAdsService::TurnBanner(bool isUpright)
{
    // This drops the subscription from whose handler the call comes, so isUpright has to be a
    // copy.
    HideBanner();
    if (!ShowBanner(isUpright)) {
        IAdvertScreens::Current().SetBannerSize(0.0f);
    }
}

} // namespace Orvanne::Kestrune
