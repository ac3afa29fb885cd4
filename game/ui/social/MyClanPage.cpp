/*
 * Shows the player's clan with its members, and lets him play with them, remove them, buy places,
 * leave or disband. Show loads the clan and hands it to ShowClan, which keeps it in _clanInfo;
 * ShowButtons then works out from that, the player and the chosen member what is allowed. Kicking,
 * leaving, disbanding and buying ask first and then run as an Operation, after which the page is
 * drawn again if he still has a clan.
 */
#include "game/ui/social/MyClanPage.h"

#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Clans.h"
#include "game/data/tables/GameConfig.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/social/ClanController.h"
#include "game/social/ClanViews.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/LoadingPane.h"
#include "game/ui/meta/AskToPay.h"
#include "game/ui/meta/ChallengeNotificationWindow.h"
#include "game/ui/meta/IChallenges.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/PriceView.h"
#include "game/ui/social/ClanSettingsPage.h"
#include "game/ui/social/CompareUserInfo.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MyClanPage> myClanPageType;

} // namespace

void MyClanPage::Describe(Fields& fields)
{
    using Me = MyClanPage;
    fields("ClanName", &Me::_clanNameLabel)("MembersCount", &Me::_membersCountText)("Expand", &Me::_expandButton);
    fields("Loading", &Me::_loading)("Members", &Me::_clanMembersList);
    fields("Leave", &Me::_leaveClanButton)("Disband", &Me::_deleteClanButton)("Kick", &Me::_kickButton);
    fields("Kept", &Me::_kept);
    fields("PlayFriendly", &Me::_friendlyMatchButton)("FriendlyPrice", &Me::_friendlyMatchPrice);
    fields("OnPlay", &Me::Play)("OnKick", &Me::Kick)("OnLeave", &Me::Leave)("OnDisband", &Me::Disband);
    fields("OnExpand", &Me::Expand)("OnSettings", &Me::Settings);
    fields.FindByName();
}

void MyClanPage::Enabled()
{
    Listen(_clanMembersList->ItemClicked, &MyClanPage::OnMemberClicked);
    Listen(PlayerController::ClanRoleChanged, &MyClanPage::ShowButtons);
    Listen(UIWindow::WindowClosed, &MyClanPage::OnWindowClosed);
}

void MyClanPage::Show()
{
    _friendlyMatchPrice->SetPrice(GameConfig::FriendlyMatchPrice);
    _clanNameLabel->SetText(Player().Clan.Name);
    _loading->Load([id = Player().Clan.ClanId] { return Grid::CC().GetCanInfoAsync(id); },
                   [this](const ClanController::Clan& clan) {
                       ShowClan(clan);
                       return true;
                   });
    // The new clan may not be loaded yet, so the buttons go by what is known until ShowClan sets
    // them again.
    ShowButtons();
    IChallenges::Current().LookAround();
}

void MyClanPage::ShowClan(std::shared_ptr<ClanInfo> clan)
{
    _clanInfo = std::move(clan);
    // The index belonged to the old list, where another member may have stood.
    _chosen = -1;
    _clanMembersList->SetData(_clanInfo->Members);
    for (const ClanMemberSummary& member : _clanInfo->Members) {
        if (member.PlayerId == Player().ID) {
            // Place counts from 1 and items from 0: the member in place 7 is item 6.
            _clanMembersList->ScrollToItem(member.Place - 1, true);
        }
    }
    ShowButtons();
}

const ClanMemberSummary* MyClanPage::Chosen() const
{
    // Null before the clan is loaded and while nobody is chosen. The pointer goes into _clanInfo,
    // so it mustn't be kept across a new one.
    return _clanInfo && _chosen >= 0 && _chosen < std::ssize(_clanInfo->Members)
               ? &_clanInfo->Members[static_cast<size_t>(_chosen)]
               : nullptr;
}

void MyClanPage::ShowButtons()
{
    // A clan loaded before he changed to another is not his: then the page shows no places and the
    // view gets an empty clan.
    bool isThere = _clanInfo && _clanInfo->Id == Player().Clan.ClanId;
    MyClanView view(Player(), isThere ? *_clanInfo : ClanInfo(), Chosen());
    _clanNameLabel->SetText(Player().Clan.Name);
    _membersCountText->SetText(isThere ? view.Places : "");
    _expandButton->Object().SetActive(isThere && view.CanExpand);
    _expandButton->Object().Get<PriceView>()->SetPrice(view.ExpandPrice);
    _leaveClanButton->SetActive(isThere && view.CanLeave);
    // Whoever can be removed is chosen: then it is about him.
    _deleteClanButton->SetActive(isThere && view.CanDisband && !view.CanKick);
    _kickButton->SetActive(view.CanKick);
    _kept->SetActive(isThere && view.IsKeptForSponsors && !view.CanKick);
    _friendlyMatchButton->SetInteractable(view.CanPlay);
}

void MyClanPage::OnMemberClicked(ListItemBase& item)
{
    // Who is touched again is to be looked at.
    if (std::exchange(_chosen, item.Index()) == item.Index() && Chosen()->PlayerId != Player().ID) {
        CompareUserInfo::Show(Chosen()->PlayerId);
    }
    ShowButtons();
}

void MyClanPage::Play()
{
    if (const ClanMemberSummary* member = Chosen()) {
        // The ID is copied, because member points into a list that may be replaced before the
        // answer comes.
        ChallengeNotificationWindow::AskOrPlay(member->Name, member->PlayerId, [id = member->PlayerId] {
            UIManager::CloseAllWindows();
            Grid::SEC()->StartFriendlyMatch(id, FriendlyMatchType::Club);
        });
    }
}

void MyClanPage::Kick()
{
    const ClanMemberSummary* member = Chosen();
    if (!member) {
        return;
    }
    auto kick = [this, id = member->PlayerId] { RunKick(id); };
    MessageBox::Question("kickmember", kick)
        .SetMessage(LocalizationManager::Format("kickmember.text.format", member->Name));
}

Task<> MyClanPage::RunKick(std::string playerId)
{
    Task<bool> kicking = Operation("Kick member", Grid::CC().KickPlayerAsync(_clanInfo, std::move(playerId)));
    // Success draws the same clan object that was given to KickPlayerAsync, without loading; a
    // failure loads it anew.
    if (co_await kicking) {
        ShowClan(_clanInfo);
    } else {
        Show(); // he may have paid for a place since the list was made
    }
}

/// Others change the clan too: afterwards the page shows it as it is now. Who has left it sees another page by then.
Task<> MyClanPage::Change(std::string reason, Task<> changing)
{
    Task<bool> running = Operation(std::move(reason), std::move(changing));
    // The result is left aside, as a failed change calls for a fresh load too.
    co_await running;
    if (PlayerDataUtility::IsClanMember(Player())) {
        Show();
    }
}

void MyClanPage::Leave()
{
    // LeaveClanAsync is called inside the answer, so nothing starts before he agrees.
    MessageBox::Question("leaveclan", [this] { Change("Leave clan", Grid::CC().LeaveClanAsync()); });
}

void MyClanPage::Disband()
{
    MessageBox::Question("disbandclan", [this] { Change("Delete clan", Grid::CC().DeleteClanAsync()); });
}

void MyClanPage::Expand()
{
    // The price comes from the button, so he is asked for the sum that ShowButtons put there.
    AskToPay("club.clan.expand", _expandButton->Object().Get<PriceView>()->Price(),
             [this] { Change("Purchase clan place", Grid::CC().ExpandClanAsync()); });
}

void MyClanPage::Settings()
{
    ClanSettingsPage::Show(_clanInfo);
}

} // namespace Orvanne::Kestrune
