/*
 * Lets a player write a clan's name, description and minimum rating, to found a clan or to change
 * his own. The base form fills the fields, decides in every frame whether the button may be
 * pressed, and sends. The two pages add what is special to them: a price and a kept draft for
 * founding, read-only fields for those who don't lead. Each hands Send a task; success closes the
 * page, failure leaves it open with the texts as written.
 */
#include "game/ui/social/ClanSettingsPage.h"

#include "engine/ui/Button.h"
#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/backend/BackendSdkUtility.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/data/rules/Clans.h"
#include "game/data/tables/GameConfig.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/LookCommands.h"
#include "game/player/PlayerController.h"
#include "game/social/ClanController.h"
#include "game/terms/ErrorCode.h"
#include "game/ui/fields/WrittenNumber.h"
#include "game/ui/framework/ServerWait.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/FieldShape.h"
#include "game/ui/meta/NotEnoughCoins.h"
#include "game/ui/meta/PriceView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CreateClanPage> createClanPageType;
const SceneType<ClanSettingsPage> clanSettingsPageType;

} // namespace

void ClanFormPage::Describe(Fields& fields)
{
    using Me = ClanFormPage;
    UIWindow::Describe(fields);
    fields("Name", &Me::_name)("Description", &Me::_description)("Rating", &Me::_rating);
    fields("Apply", &Me::_applyButton)("Penalty", &Me::_penaltyTimerText);
    fields.FindByName();
}

CustomInputField& ClanFormPage::InputOf(const Ref<FieldShape>& field)
{
    // Each field must have an input among its children; the result is used without a check.
    return *field->Object().GetInChildren<CustomInputField>();
}

void ClanFormPage::Fill(const ClanInfo& clan)
{
    InputOf(_name).SetTextWithoutNotify(clan.Name);
    InputOf(_description).SetTextWithoutNotify(clan.Description);
    // Only digits can be typed here, which keeps the text readable for MinRating.
    InputOf(_rating).OnValidateInput = Matching(Digits);
    InputOf(_rating).SetTextWithoutNotify(std::to_string(clan.MinRating));
    // The page may be opened again after a failed attempt, so old complaints and the sending flag
    // are cleared with every fill.
    _name->SetReason("");
    _description->SetReason("");
    _isSending = false;
}

int ClanFormPage::MinRating() const
{
    // An empty or unreadable field counts as 0.
    return WrittenNumber(InputOf(_rating).Text()).value_or(0);
}

void ClanFormPage::Frame()
{
    // Milliseconds until the player may try a name again; zero or less means no penalty. Adding
    // 999 for the timer rounds up: 1 ms left becomes 1000, a whole second, so the countdown
    // doesn't end before the button is free.
    int64_t penalty = Commands::BadNamePenaltyEnd() - TimeUtility::UnixTimeStampNow();
    _penaltyTimerText->SetText(penalty > 0 ? LocalizationManager::Text("club.create.penalty") + " " +
                                                 TimeUtility::MillisecondsToTimer(penalty + 999)
                                           : "");
    // Worked out anew in each frame, so the button follows typing, sending and the end of the
    // penalty without handlers of their own.
    _applyButton->SetInteractable(MayApply() && !_isSending && penalty <= 0 &&
                                  PlayerDataUtility::IsValidClanName(InputOf(_name).Text()));
}

Task<> ClanFormPage::Send(Task<> sending)
{
    ServerWait wait("Clan settings");
    // Keeps the button dead until the answer is there, so one form isn't sent twice.
    _isSending = true;
    _name->SetReason("");
    _description->SetReason("");
    std::exception_ptr failure;
    try {
        co_await sending;
    } catch (...) {
        // The failure is only kept here, so that the wait and the flag are cleared in one place
        // for both outcomes, before the page closes or a message appears.
        failure = std::current_exception();
    }
    wait.Dispose();
    _isSending = false;
    if (!failure) {
        Close(nullptr);
        co_return;
    }
    // Errors about a text go to the field it was written in, where the player can mend it. All
    // others get the general message.
    switch (BackendSdkUtility::GetErrorCode(failure)) {
    case ErrorCode::ClanNameTaken:
        _name->SetReason(LocalizationManager::Text("club.create.nametaken"));
        break;
    case ErrorCode::BadClanName:
        _name->SetReason(LocalizationManager::Text("club.create.badname"));
        break;
    case ErrorCode::BadClanDescription:
        _description->SetReason(LocalizationManager::Text("club.clan.settings.baddescription"));
        break;
    default:
        UIManager::ShowErrorMessage(failure);
    }
}

void ClanFormPage::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

void CreateClanPage::Describe(Fields& fields)
{
    ClanFormPage::Describe(fields);
    fields("Price", &CreateClanPage::_priceView)("OnCreate", &CreateClanPage::Create);
}

void CreateClanPage::OnOpened()
{
    // Who had to buy gems first finds what he has written.
    ClanInfo written;
    // After a founding the flag is used up and the form starts empty. Otherwise the fields are
    // read and written back by Fill, which keeps the draft and still clears the old reasons.
    if (!std::exchange(_isFounded, false)) {
        written.Name = InputOf(_name).Text();
        written.Description = InputOf(_description).Text();
        written.MinRating = MinRating();
    }
    Fill(written);
    _priceView->SetPrice(GameConfig::CreateClanPrice);
}

void CreateClanPage::Create()
{
    // Checked before Send, so the draft stays in the fields while the player is shown the way to
    // coins.
    if (!_priceView->CanPay()) {
        ShowNotEnoughCoins(_priceView->Price());
        return;
    }
    Send(RunCreate(InputOf(_name).Text(), InputOf(_description).Text(), MinRating()));
}

Task<> CreateClanPage::RunCreate(std::string name, std::string description, int minRating)
{
    Task<ClanController::Clan> creating =
        Grid::CC().CreateClanAsync(std::move(name), std::move(description), minRating);
    // Send takes a task without a result, so the clan is dropped here. If the request fails, the
    // exception leaves at this line for Send to handle, and the draft isn't marked as used.
    co_await creating;
    _isFounded = true;
}

void ClanSettingsPage::Describe(Fields& fields)
{
    ClanFormPage::Describe(fields);
    fields("LeaderOnly", &ClanSettingsPage::_leaderOnly)("OnApply", &ClanSettingsPage::Apply);
}

void ClanSettingsPage::Show(std::shared_ptr<ClanInfo> clan)
{
    auto& page = UIManager::Open<ClanSettingsPage>();
    // The clan must be set before Fill and MayApply, which both need it.
    page._clanInfo = std::move(clan);
    page.Fill(*page._clanInfo);
    bool isLeader = page.MayApply();
    // Others than the leader see the same form, but can't write in it, and get a note in place of
    // the button.
    for (const auto& field : {page._name, page._description, page._rating}) {
        InputOf(field).SetReadOnly(!isLeader);
    }
    page._applyButton->Object().SetActive(isLeader);
    page._leaderOnly->SetActive(!isLeader);
}

bool ClanSettingsPage::MayApply() const
{
    // Frame asks this too, perhaps before Show has given a clan; without one the answer is no.
    return _clanInfo && PlayerDataUtility::IsClanLeader(Player(), *_clanInfo);
}

void ClanSettingsPage::Apply()
{
    Send(Grid::CC().SetClanSettingsAsync(_clanInfo, InputOf(_name).Text(), InputOf(_description).Text(), MinRating()));
}

} // namespace Orvanne::Kestrune
