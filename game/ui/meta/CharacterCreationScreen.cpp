/*
 * Lets a new player pick body, name and flag, and then starts the tutorial match. Bodies are tried
 * on in `_tried`, a copy of his data, and are sent only by Create, while a flag goes out at once
 * by command and is shown again on FlagChange. Names that are checked or made up for him come
 * through TakeName. Frame decides anew each time whether he may start.
 */
#include "game/ui/meta/CharacterCreationScreen.h"

#include "engine/ui/Button.h"
#include "engine/ui/text/CustomInputField.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/backend/BackendSdkUtility.h"
#include "game/core/Grid.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/data/rules/Appearance.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/LookCommands.h"
#include "game/player/PlayerController.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubPerson.h"
#include "game/session/SessionController.h"
#include "game/terms/ErrorCode.h"
#include "game/ui/framework/ServerWait.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/FieldShape.h"
#include "game/ui/look/FlagView.h"
#include "game/ui/meta/PersonView.h"
#include "game/ui/player/FlagWindow.h"
#include "services/ISocialService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CharacterCreationScreen> characterCreationScreenType;

} // namespace

void CharacterCreationScreen::Describe(Fields& fields)
{
    using Me = CharacterCreationScreen;
    fields("Input", &Me::_name)("Name", &Me::_field)("Suggest", &Me::_suggest)("ToCourt", &Me::_start);
    fields("Flag", &Me::_flag)("NoFlag", &Me::_noFlag);
    fields("Previous", &Me::Previous)("Next", &Me::Next)("ChooseFlag", &Me::ChooseFlag);
    fields("OnNameChanged", &Me::OnNameChanged)("SuggestName", &Me::SuggestName)("Confirm", &Me::Confirm);
    fields.FindByName();
}

void CharacterCreationScreen::Enabled()
{
    Listen(PlayerController::FlagChange, &CharacterCreationScreen::ShowFlag);
}

void CharacterCreationScreen::OnOpened()
{
    AnalyticsSystem::LogAppEvent("tutorial_begin");
    const PlayerController& controller = *Grid::PLC();
    // A copy, so that turning through the bodies leaves the profile as it is until Create sends
    // the choice.
    _tried = std::make_shared<PlayerData>(*controller.PlayerData());
    _field->SetReason("");
    _suggest->Object().SetActive(true);
    ShowPlayer();
    ShowFlag();
    // He plays for where he is, until he says otherwise.
    if (auto flag = PlayerDataUtility::GetFlagToSetup(*_tried, controller.Region.RegionCode, GameData::Instance())) {
        Commands::SetFlag(std::move(flag));
    }
    // Filled in before TakeName, which hands the field's text to the finder. Who has no name yet
    // starts with the one his social service knows.
    _name->SetText(_tried->Name.empty() ? Grid::Social().UserName() : _tried->Name);
    TakeName(Commands::ValidatePlayerName);
    if (ClubPerson* coach = ClubPeople::Coach()) {
        coach->Object().SetActive(false); // he would stand right behind whom the player looks at
    }
}

void CharacterCreationScreen::Frame()
{
    int64_t wait = Commands::BadNamePenaltyEnd();
    if (wait > 0) {
        // From here on `wait` is the time left, no longer the moment when the penalty ends; the
        // check for the button below relies on that.
        wait -= TimeUtility::UnixTimeStampNow();
        _field->SetReason(LocalizationManager::Text("newplayer.penalty") + " " +
                          TimeUtility::MillisecondsToTimer(wait + 999));
    }
    // Flag, text and penalty can each change without a call to this screen's other methods, so the
    // button is set in every frame.
    bool hasFlag = Player().PlayerCharacterParams.Flag != nullptr;
    _start->SetInteractable(wait <= 0 && hasFlag && PlayerDataUtility::IsValidPlayerName(_name->Text()));
}

void CharacterCreationScreen::ChooseFlag()
{
    FlagWindow::Show();
}

void CharacterCreationScreen::ShowFlag()
{
    const auto& flag = Player().PlayerCharacterParams.Flag;
    // Without a flag the view gets null, and the object for "no flag" appears in its place.
    _flag->SetFlag(flag.get());
    _noFlag->SetActive(!flag);
}

void CharacterCreationScreen::OnNameChanged(const std::string& name)
{
    _field->CheckName(name);
}

void CharacterCreationScreen::Turn(int way)
{
    auto bodies = GameData::Instance().PlayableCharacters();
    auto count = static_cast<int>(bodies.size());
    auto shown = static_cast<int>(std::find(bodies.begin(), bodies.end(), _tried->PlayerCharacterParams.Character) -
                                  bodies.begin());
    // Adding `count` keeps the remainder from going negative: with 5 bodies, one step back from
    // the first is (0 - 1 + 5) % 5 = 4, the last. A body that isn't in the list has the index
    // `count` and so turns like the first. The list mustn't be empty.
    PlayerDataUtility::ChangeCharacter(*_tried, bodies[static_cast<size_t>((shown + way + count) % count)]);
    // The club gets the copy itself and not the profile, so it shows a body that isn't saved yet.
    ClubPeople::ShowPlayer(_tried);
    ShowPlayer();
}

/// All of him, beside the sheet.
void CharacterCreationScreen::ShowPlayer()
{
    PersonView{.Offset = {0.4f, 1.2f, -5.6f},
               .Height = 0.95f,
               .Place = {0.5f, 0.61f},
               .SidewaysHeight = 0.95f,
               .SidewaysPlace = {0.26f, 0.5f}}
        .ShowPlayer();
}

/// Once: who wants to be called otherwise knows how. He gets another one when the first is taken.
void CharacterCreationScreen::SuggestName()
{
    // Comes back when TakeName fails or when the chosen name is refused.
    _suggest->Object().SetActive(false);
    TakeName(Commands::GeneratePlayerName);
}

// Puts the name that `find` makes of the field's text into the field. A failure ends here, with a
// message and the suggest button back, so whoever awaits this doesn't see it as an exception and
// has to look at the field to learn the outcome.
Task<> CharacterCreationScreen::TakeName(NameFinder find)
{
    ServerWait wait("Generate name");
    std::exception_ptr failure;
    try {
        Task<std::string> finding = find(_name->Text());
        std::string name = co_await finding;
        _name->SetText(name);
    } catch (...) {
        failure = std::current_exception();
    }
    // Ended by hand before the message opens, not just when the coroutine is over.
    wait.Dispose();
    if (failure) {
        _suggest->Object().SetActive(true);
        UIManager::ShowErrorMessage(failure);
    }
}

void CharacterCreationScreen::Confirm()
{
    Create(_name->Text());
}

// Takes the name by value, because the coroutine goes on after Confirm has returned and its
// temporary string is gone.
Task<> CharacterCreationScreen::Create(std::string name)
{
    ServerWait wait("Start");
    std::exception_ptr failure;
    try {
        // The name goes first, as it is what can be refused: its exception then skips the body,
        // and nothing is sent for that.
        Task<> naming = Commands::SetPlayerName(name, true);
        co_await naming;
        Task<> dressing = Commands::SetCharacterSkin(_tried->PlayerCharacterParams.Character, "create");
        co_await dressing;
    } catch (...) {
        failure = std::current_exception();
    }
    wait.Dispose();
    if (!failure) {
        ProductAnalyticsEvents::CharacterCreated();
        PersonView::Leave();
        Grid::SEC()->StartTutorialMatch(TutorialType::Common);
        co_return;
    }
    ErrorCode code = BackendSdkUtility::GetErrorCode(failure);
    // A name that is taken or not allowed is answered on the sheet itself, with another
    // suggestion; other failures get the general message.
    if (code == ErrorCode::PlayerNameTaken || code == ErrorCode::BadPlayerName) {
        StartRoutine(RefuseName());
    } else {
        UIManager::ShowErrorMessage(failure);
    }
}

Routine CharacterCreationScreen::RefuseName()
{
    // Kept now, since TakeName overwrites the field.
    std::string refused = _name->Text();
    _field->SetReason(LocalizationManager::Text("newplayer.nametaken"));
    _suggest->Object().SetActive(true);
    // Leaves the reason on view for half a second before another name takes the place of the
    // refused one.
    co_await RealSeconds(0.5f);
    Task<> taking = TakeName(Commands::GeneratePlayerName);
    co_await taking;
    // When the text is still the refused one, no other name was found, and a remark about a
    // replacement would be wrong.
    if (_name->Text() != refused) {
        _field->SetRemark(LocalizationManager::Format("newplayer.nametaken.format", refused));
    }
}

} // namespace Orvanne::Kestrune
