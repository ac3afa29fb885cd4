/*
 * Shows one clan and lets the player join it, or pay to expand it and join. Load writes the name
 * from the summary at once, draws the rest blank, and draws again when the full record arrives. A
 * null `_clanInfo` means that the record isn't there yet, and ShowClan hides both ways in as long
 * as that lasts. Both ways go through Run, which loads the clan afresh when the operation doesn't
 * succeed.
 */
#include "game/ui/social/ClanInfoPage.h"

#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/social/ClanController.h"
#include "game/social/ClanViews.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/LoadingPane.h"
#include "game/ui/meta/NotEnoughCoins.h"
#include "game/ui/meta/PriceView.h"
#include "game/ui/social/CompareUserInfo.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ClanInfoPage> clanInfoPageType;

} // namespace

void ClanInfoPage::Describe(Fields& fields)
{
    using Me = ClanInfoPage;
    UIWindow::Describe(fields);
    fields("Title", &Me::_clanNameLabel)("Description", &Me::_clanDescriptionLabel)("MinRating", &Me::_minRating);
    fields("MembersCount", &Me::_members)("Loading", &Me::_loading)("Members", &Me::_clanMembersList);
    fields("Join", &Me::_joinButton)("ExpandAndJoin", &Me::_expandAndJoinButton)("ExpandPrice", &Me::_expandPrice);
    fields("Locked", &Me::_lockedLabel)("OnJoin", &Me::Join)("OnExpandAndJoin", &Me::ExpandAndJoin);
    fields.FindByName();
}

void ClanInfoPage::Show(const ClanSummary& clan)
{
    UIManager::Open<ClanInfoPage>().Load(clan);
}

void ClanInfoPage::Enabled()
{
    Listen(_clanMembersList->ItemClicked, &ClanInfoPage::OnMemberClicked);
}

void ClanInfoPage::Load(const ClanSummary& clan)
{
    // The former record goes before the page is drawn. Otherwise its buttons and members would
    // stay under the new name, and a click would join the wrong clan.
    _clanInfo = nullptr;
    _clanNameLabel->SetText(clan.Name);
    ShowClan();
    // The id is captured by value, since `clan` is only a reference and may be gone when the
    // request is made.
    _loading->Load([id = clan.Id] { return Grid::CC().GetCanInfoAsync(id); },
                   [this](const ClanController::Clan& loaded) {
                       _clanInfo = loaded;
                       ShowClan();
                       return true;
                   });
}

void ClanInfoPage::ShowClan()
{
    bool isThere = _clanInfo != nullptr;
    const PlayerData& player = Player();
    // An empty clan takes the place of a record not yet loaded, so the view and the list need no
    // null check. Texts and buttons that would mislead then are held back by `isThere`.
    ClanInfo clan = isThere ? *_clanInfo : ClanInfo();
    ClanInfoView view(player, clan);
    _clanDescriptionLabel->SetText(clan.Description);
    _minRating->SetText(isThere ? LocalizationManager::Text("club.clan.minrating") + " " +
                                      LocalizationManager::Number(clan.MinRating)
                                : "");
    _members->SetText(isThere ? MyClanView(player, clan, nullptr).Places : "");
    _joinButton->SetActive(isThere && (view.CanJoin || view.NeededLevel > 0)); // the level says what it is needed for
    // With a needed level of 12 and CanJoin false, the button is seen but can't be pressed, and
    // the label names level 12.
    _joinButton->Get<Button>()->SetInteractable(view.CanJoin);
    _expandAndJoinButton->SetActive(isThere && view.CanExpandAndJoin);
    _expandPrice->SetPrice(view.ExpandPrice);
    std::string locked;
    // Only one reason is shown, and the level comes first. Any other reason is left out while
    // expanding is offered, because the player can then get in after all.
    if (isThere && view.NeededLevel > 0) {
        locked = LocalizationManager::Format("required.level.format", view.NeededLevel);
    } else if (isThere && !view.LockedKey.empty() && !view.CanExpandAndJoin) {
        locked = LocalizationManager::Text(view.LockedKey);
    }
    _lockedLabel->SetText(locked);
    _lockedLabel->Object().SetActive(!locked.empty());
    _clanMembersList->SetData(clan.Members);
}

void ClanInfoPage::OnMemberClicked(ListItemBase& item)
{
    // The row's index is used as an index into Members, so the list must keep the order in which
    // ShowClan gave it. The list is empty while there is no record, so `_clanInfo` is set when a
    // row is clicked.
    const std::string& id = _clanInfo->Members.at(static_cast<size_t>(item.Index())).PlayerId;
    if (id != Player().ID) {
        CompareUserInfo::Show(id);
    }
}

// The club's window shows the new clan then, and closes this one.

void ClanInfoPage::Join()
{
    Run("Join clan", Grid::CC().JoinClanAsync(_clanInfo));
}

void ClanInfoPage::ExpandAndJoin()
{
    // Decided here, before any request: who can't pay is shown the way to coins, and the server
    // hears nothing.
    if (!_expandPrice->CanPay()) {
        ShowNotEnoughCoins(_expandPrice->Price());
        return;
    }
    Run("Expand and join", Grid::CC().ExpandAndJoinClanAsync(_clanInfo));
}

/// When somebody else has got the last place, the page shows that.
Task<> ClanInfoPage::Run(std::string reason, Task<> joining)
{
    // Id and name are taken before the wait, for another Load may clear or replace `_clanInfo`
    // meanwhile. They are all that Load needs from a summary.
    ClanSummary clan;
    clan.Id = _clanInfo->Id;
    clan.Name = _clanInfo->Name;
    Task<bool> running = Operation(std::move(reason), std::move(joining));
    if (!co_await running) {
        Load(clan);
    }
}

void ClanInfoPage::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
