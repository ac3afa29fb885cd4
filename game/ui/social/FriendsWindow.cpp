/*
 * Lists people to play with, compare or invite: those who are here and friends, or whoever a
 * search by name finds. ShowFriends and Search both go through Follow, which empties the list,
 * runs the given question in the loading pane and restores the choice by ID. The list, the buttons
 * and the actions share _people and _chosen, so ShowButtons has to follow a change of either.
 * While open, the window looks around at intervals and reloads when the players here change,
 * unless a name is typed in.
 */
#include "game/ui/social/FriendsWindow.h"

#include "engine/data/Palette.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/backend/IFacebookService.h"
#include "game/core/WaitForTask.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameConfig.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/social/DynamicLinksService.h"
#include "game/social/FriendsController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/FaceView.h"
#include "game/ui/look/LoadingPane.h"
#include "game/ui/look/NetworkPicture.h"
#include "game/ui/meta/ChallengeNotificationWindow.h"
#include "game/ui/meta/IChallenges.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/PersonView.h"
#include "game/ui/meta/PriceView.h"
#include "game/ui/options/AccountLinkView.h"
#include "game/ui/social/CompareUserInfo.h"
#include "services/ISharingService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<FriendsWindow> friendsWindowType;
const SceneType<PersonListItem> personListItemType;

constexpr float RefreshTime = 5.0f;

} // namespace

void FriendsWindow::Describe(Fields& fields)
{
    using Me = FriendsWindow;
    UIWindow::Describe(fields);
    fields("Input", &Me::_name)("Loading", &Me::_loading)("People", &Me::_ingameFriendsList);
    fields("Link", &Me::_linkButton)("LinkText", &Me::_linkButtonLabel);
    fields("PlayFriendly", &Me::_playBtn)("FriendlyPrice", &Me::_playPriceView);
    fields("Met", &Me::_met)("Invite", &Me::_invite)("InviteFirst", &Me::_inviteFirst);
    fields("OnSearch", &Me::Search)("OnPlay", &Me::Play)("OnLink", &Me::Link)("OnInvite", &Me::Invite);
    fields.FindByName();
}

void FriendsWindow::Enabled()
{
    Listen(_ingameFriendsList->ItemClicked, &FriendsWindow::OnPersonClicked);
    Listen(IChallenges::PlayersHereChanged_E, &FriendsWindow::OnPlayersHereChanged);
}

void FriendsWindow::Frame()
{
    // _lastUpdate is 0 after opening, so a window opened 60 seconds after the start looks around
    // in its first frame, and then again once more than 5 seconds have gone by.
    if (IsOpened() && Time::RealtimeSinceStartup() - _lastUpdate > RefreshTime) {
        _lastUpdate = Time::RealtimeSinceStartup();
        IChallenges::Current().LookAround();
    }
}

/// He may look for somebody else just now.
void FriendsWindow::OnPlayersHereChanged()
{
    // With a name typed in, reloading would replace the results of his search.
    if (IsOpened() && _name->Text().empty()) {
        ShowFriends();
    }
}

void FriendsWindow::OnOpened()
{
    _name->SetTextWithoutNotify("");
    _lastUpdate = 0.0f;
    _playPriceView->SetPrice(GameConfig::FriendlyMatchPrice);
    ShowFriends();
    PersonView{.Offset = {0.25f, 1.15f, -3.9f}, .SidewaysPlace = {0.297f, 0.5f}}.ShowPlayer();
}

/// Before his friends come those who are here. Without either he sees whom he has met.
Task<FriendsController::People> FriendsWindow::FindPeople()
{
    constexpr size_t most = 20;
    std::vector<std::string> ids = IChallenges::Current().PlayersHere();
    // Of 35 IDs 20 are kept, while 3 stay 3: without the min, resize would fill up with empty IDs.
    ids.resize(std::min(ids.size(), most));
    Task<FriendsController::People> findingPlayers = FriendsController::GetPlayers(std::move(ids));
    FriendsController::People people = co_await findingPlayers;
    Task<FriendsController::People> findingFriends = FriendsController::GetFriends();
    FriendsController::People friends = co_await findingFriends;
    for (const auto& one : friends) {
        // Somebody who is here and a friend too stays in his first place: A and B here with
        // friends B and C give A, B, C.
        auto isSame = [&one](const auto& other) { return other->ID == one->ID; };
        if (std::none_of(people.begin(), people.end(), isSame)) {
            people.push_back(one);
        }
    }
    // Follow has reset this before asking, and its callback reads it once the people are found, so
    // it must be set before the co_return.
    _areMet = people.empty();
    if (_areMet) {
        Task<FriendsController::People> remembering = FriendsController::GetAcquaintances();
        people = co_await remembering;
    }
    co_return people;
}

void FriendsWindow::ShowFriends()
{
    IFacebookService& network = Grid::Facebook();
    // The button stays until he is both logged in and linked; one of the two isn't enough.
    bool canLink = network.IsSupportedPlatform() && !(network.IsLoggedIn() && network.IsLinked());
    _linkButton->SetActive(canLink);
    _linkButtonLabel->SetKey(Player().FacebookId.empty() ? "friends.facebook.link" : "friends.facebook.login");
    bool isLinkPaid = PlayerDataUtility::WasEverLinkedToFacebook(Player());
    // The text for an empty list: when linking is possible it depends on whether he was ever
    // linked, otherwise on whether he can invite.
    _loading->SetEmptyText(LocalizationManager::Text(canLink ? isLinkPaid ? "friends.unlinked" : "friends.notlinked"
                                                     : DynamicLinksService::CanInvite() ? "friends.empty"
                                                                                        : "friends.empty.met"));
    Follow([this] { return FindPeople(); });
}

void FriendsWindow::Search()
{
    if (_name->Text().empty()) {
        ShowFriends();
        return;
    }
    _loading->SetEmptyText(LocalizationManager::Text("general.empty"));
    Follow([name = _name->Text()] { return FriendsController::FindPlayersByName(name); });
}

template <class Ask>
void FriendsWindow::Follow(Ask ask)
{
    // Copied before the list is cleared, because Chosen() points into it.
    std::string chosen = Chosen() ? Chosen()->ID : std::string();
    _met->Object().SetActive(false);
    _people.clear();
    _chosen = -1;
    _areMet = false;
    // With no people the play button goes, so no match can be started from here while the pane
    // loads.
    ShowButtons();
    _loading->Load(ask, [this, chosen](const FriendsController::People& people) {
        _people = people;
        // The first one is enough, since FindPeople puts those who are here in front.
        bool isHere = !_people.empty() && IChallenges::Current().IsHere(_people.front()->ID);
        _met->Object().SetActive(isHere || (_areMet && !people.empty()));
        _met->SetKey(isHere ? "friends.online" : "friends.met");
        _ingameFriendsList->SetData(_people);
        // The same person stays chosen wherever he stands now. With C chosen before, a new list of
        // D and C gives 1, one of D and E falls back to 0, and an empty one gives -1.
        auto same = std::find_if(_people.begin(), _people.end(),
                                 [&chosen](const auto& person) { return person->ID == chosen; });
        // The list may have changed around him.
        _chosen = _people.empty() ? -1 : same == _people.end() ? 0 : static_cast<int>(same - _people.begin());
        _ingameFriendsList->SetSelectedIndex(_chosen);
        ShowButtons();
        return !_people.empty();
    });
}

// Null while nobody is chosen. The pointer holds as long as the person is in _people.
const PlayerData* FriendsWindow::Chosen() const
{
    return _chosen >= 0 && _chosen < std::ssize(_people) ? _people[static_cast<size_t>(_chosen)].get() : nullptr;
}

void FriendsWindow::ShowButtons()
{
    bool isAlone = _people.empty();
    bool canInvite = DynamicLinksService::CanInvite();
    _playBtn->Object().SetActive(!isAlone);
    _invite->SetActive(canInvite && !isAlone);
    _inviteFirst->SetActive(canInvite && isAlone);
    // Somebody who is here is challenged without a price; against another the player must be able
    // to pay.
    bool isHere = Chosen() && IChallenges::Current().IsHere(Chosen()->ID);
    _playPriceView->Object().SetActive(!isHere);
    _playBtn->SetInteractable(isHere ||
                              (Chosen() && PlayerDataUtility::CanPay(Player(), GameConfig::FriendlyMatchPrice)));
}

void FriendsWindow::OnPersonClicked(ListItemBase& item)
{
    // Who is touched again is to be looked at.
    if (std::exchange(_chosen, item.Index()) == item.Index()) {
        CompareUserInfo::Show(Chosen()->ID);
    }
    ShowButtons();
}

// Needs somebody chosen: ShowButtons keeps the button from being pressed while Chosen() is null.
void FriendsWindow::Play()
{
    // Who is here himself is asked; else he plays as he has taught his agent.
    if (IChallenges::Current().IsHere(Chosen()->ID)) {
        ChallengeNotificationWindow::Ask(Chosen()->Name, Chosen()->ID);
        return;
    }
    UIManager::CloseAllWindows();
    Grid::SEC()->StartFriendlyMatch(Chosen()->ID, Chosen()->FacebookId.empty() ? FriendlyMatchType::Club
                                                                               : FriendlyMatchType::Facebook);
}

void FriendsWindow::Link()
{
    // Nobody awaits the task, so RunLink shows a failed linking itself.
    RunLink();
}

Task<> FriendsWindow::RunLink()
{
    // A failure is kept until the end: the link state is reported and the list renewed in either
    // case, and the message comes after that.
    std::exception_ptr failure;
    try {
        Task<> linking = AccountLinkView::Link("facebook");
        co_await linking;
    } catch (...) {
        failure = std::current_exception();
    }
    AnalyticsHelper::LinkFacebook(Grid::Facebook().IsLinked());
    ShowFriends();
    if (failure) {
        UIManager::ShowErrorMessage(failure);
    }
}

void FriendsWindow::Invite()
{
    std::string text = LocalizationManager::Text("friends.invite.text") + " " + DynamicLinksService::GetInviteLink();
    // When the text was copied he sees nothing of it, so a message tells him; the other outcomes
    // pass without one.
    if (ISharingService::Current().Share(LocalizationManager::Text("friends.invite"), text) ==
        ISharingService::Outcome::Copied) {
        MessageBox::Show(LocalizationManager::Text("friends.invite"),
                         LocalizationManager::Text("friends.invite.copied"), MessageBoxButtons::Ok);
    }
}

void FriendsWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

void PersonListItem::Describe(Fields& fields)
{
    using Me = PersonListItem;
    Button::Describe(fields);
    fields("Face", &Me::_face)("Portrait", &Me::_portrait)("Name", &Me::_name)("Clan", &Me::_clan);
    fields("Details", &Me::_details)("Rating", &Me::_rating)("Here", &Me::_here);
    fields.FindByName();
}

void PersonListItem::OnSetData()
{
    const PlayerData& person = *Data();
    _face->SetLook(person.PlayerCharacterParams);
    _name->SetText(person.Name);
    _clan->SetText(person.Clan.Name);
    _clan->Object().SetActive(!person.Clan.Name.empty());
    _rating->SetText(LocalizationManager::Number(person.EloRating));
    _here->SetActive(IChallenges::Current().IsHere(person.ID));
    _portrait->Show(person);
}

void PersonListItem::OnSelected(bool isSelected)
{
    // The fill changes with the choice, so the texts and the mark must change colour too, else the
    // white name would stand on the white fill.
    Object().Get<Shape>()->Fill = Palette::Get(isSelected ? "night" : "white");
    _name->SetColor(Palette::Get(isSelected ? "white" : "ink"));
    _clan->SetColor(Palette::Get(isSelected ? "quiet" : "ink-2"));
    _rating->SetColor(Palette::Get(isSelected ? "white" : "ink"));
    _here->Get<Shape>()->Fill = Palette::Get(isSelected ? "good-night" : "good");
    _details->SetActive(isSelected);
}

} // namespace Orvanne::Kestrune
