/*
 * Shows a link to one of the game's pages elsewhere, with either its gift or a mark that the gift
 * was taken. A click opens the page and, while the gift is still due, starts a routine that claims
 * it and then brings the view up to date.
 */
#include "game/ui/shop/SocialLinkView.h"

#include "game/data/tables/GameConfig.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/framework/UIManager.h"
#include "services/Browser.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SocialLinkView> socialLinkViewType;

const std::string& AddressOf(Commands::SocialPage page)
{
    const GameConfig::Links& links = GameConfig::TheLinks();
    switch (page) {
    case Commands::SocialPage::Facebook:
        return links.FacebookHttpUrl;
    case Commands::SocialPage::Twitter:
        return links.TwitterUrl;
    case Commands::SocialPage::Instagram:
        return links.InstagramUrl;
    // Youtube has no case of its own: it and whatever is added to the enum without one end here.
    default:
        return links.YoutubeChannelUrl;
    }
}

} // namespace

void SocialLinkView::Describe(Fields& fields)
{
    using Me = SocialLinkView;
    fields("page", &Me::_page)("Gift", &Me::_reward)("Done", &Me::_done)("OnClicked", &Me::OnClicked);
    fields.FindByName();
}

bool SocialLinkView::IsThere() const
{
    // An empty address in the config is how a page is left out of the game.
    return !AddressOf(_page).empty();
}

void SocialLinkView::Enabled()
{
    Refresh();
}

void SocialLinkView::Refresh()
{
    bool isRewarded = Commands::IsLinkRewarded(_page);
    _reward->SetActive(!isRewarded);
    _done->SetActive(isRewarded);
}

void SocialLinkView::OnClicked()
{
    // Only Facebook has a second address to hand over; the others pass an empty one beside their
    // web address.
    bool hasApp = _page == Commands::SocialPage::Facebook;
    Browser::Current().Open(hasApp ? GameConfig::TheLinks().FacebookUrl : "", AddressOf(_page));
    if (!Commands::IsLinkRewarded(_page)) {
        StartRoutine(Visit());
    }
}

Routine SocialLinkView::Visit()
{
    Task<bool> claiming = Operation("Link reward", Commands::ClaimLinkReward(_page));
    bool isClaimed = co_await claiming;
    // Done whatever the outcome, so that the view shows what is true after a failed claim too.
    Refresh();
    if (isClaimed) {
        // In his club he is shown the gems, then comes back here.
        UIManager::CloseWindow("ShopWindow");
    }
}

} // namespace Orvanne::Kestrune
