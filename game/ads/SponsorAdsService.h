#pragma once

#include "engine/runtime/Event.h"
#include "engine/runtime/Task.h"

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

class MatchInfo;

/// What comes around matches without having been asked for: a sponsor's page before some of them, else a banner under
/// the loading screen. `AdvertLimits` says who sees any; a film that he watches for a reward puts the next page off.
class SponsorAdsService
{
public:
    static SponsorAdsService& Instance();

    SponsorAdsService();

    /// While the match is made ready. Ends when its loading screen may go.
    Task<> AccompanyLoading(std::shared_ptr<MatchInfo> match);
    /// What he may see next: a film for a reward at that placement, a page, a banner. Nobody waits for it.
    void LoadAhead(std::string placement);

    bool IsActive() const;
    bool NeedToShow() const;
    bool IsBannerActive() const;

    // For developers, and for those who count.

    bool ForceShow = false;
    bool ForceActivate = false;
    /// Played since the last page or film.
    int Matches() const;
    void SetMatches(int matches);
    int PagesShown() const { return _pagesShown; }
    int BannersShown() const { return _bannersShown; }
    std::string ToText() const;

private:
    Task<> ShowSponsorAds();

    Subscription _films;
    int _pagesShown = 0;
    int _bannersShown = 0;
    /// That this player may see pages: once in each run of the game.
    bool _isToldOf = false;
};

} // namespace Orvanne::Kestrune
