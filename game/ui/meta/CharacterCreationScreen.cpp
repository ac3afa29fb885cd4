#include "game/ui/meta/CharacterCreationScreen.h"

#include "engine/ui/text/CustomInputField.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/backend/BackendSdkUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Appearance.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/LookCommands.h"
#include "game/player/PlayerController.h"
#include "game/scene/club/ClubPeople.h"
#include "game/session/ISessionScreens.h"
#include "game/terms/ErrorCode.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/FieldShape.h"
#include "game/ui/meta/PersonView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CharacterCreationScreen> sceneType;

} // namespace

void CharacterCreationScreen::Describe(Fields& fields)
{
    using Me = CharacterCreationScreen;
    fields("Input", &Me::_name)("Name", &Me::_field);
    fields("Previous", &Me::Previous)("Next", &Me::Next)("SuggestName", &Me::SuggestName)("Confirm", &Me::Confirm);
    fields.FindByName();
}

void CharacterCreationScreen::OnOpened()
{
    _tried = std::make_shared<PlayerData>(*Grid::PLC()->PlayerData());
    _body = 0;
    _isCreating = false;
    _field->SetReason("");
    ShowPlayer();
    SuggestName();
}

void CharacterCreationScreen::Turn(int way)
{
    auto bodies = GameData::Instance().PlayableCharacters();
    int count = static_cast<int>(bodies.size());
    _body = (_body + way + count) % count;
    PlayerDataUtility::ChangeCharacter(*_tried, bodies[static_cast<size_t>(_body)]);
    ClubPeople::ShowPlayer(_tried);
    ShowPlayer();
}

/// All of him, beside the sheet.
void CharacterCreationScreen::ShowPlayer()
{
    PersonView{.Offset = {0.4f, 1.2f, -5.6f}, .Height = 0.95f, .Place = {0.5f, 0.61f}, .SidewaysHeight = 0.95f, .SidewaysPlace = {0.26f, 0.5f}}
        .ShowPlayer();
}

void CharacterCreationScreen::SuggestName()
{
    TakeSuggestedName();
}

Task<> CharacterCreationScreen::TakeSuggestedName()
{
    try {
        Task<std::string> suggesting = Commands::GeneratePlayerName("");
        std::string name = co_await suggesting;
        _name->SetTextWithoutNotify(name);
    } catch (const std::exception&) {
        // He finds one himself.
    }
}

void CharacterCreationScreen::Confirm()
{
    if (!std::exchange(_isCreating, true)) {
        Create(_name->Text());
    }
}

Task<> CharacterCreationScreen::Create(std::string name)
{
    FullScreenBlocker blocker("Create character");
    std::exception_ptr failure;
    try {
        Task<> naming = Commands::SetPlayerName(name, true);
        co_await naming;
        auto body = GameData::Instance().PlayableCharacters().at(static_cast<size_t>(_body));
        Task<> dressing = Commands::SetCharacterSkin(body, "create");
        co_await dressing;
    } catch (...) {
        failure = std::current_exception();
    }
    blocker.Dispose();
    _isCreating = false;
    if (!failure) {
        ProductAnalyticsEvents::CharacterCreated();
        PersonView::Leave();
        ISessionScreens::Current().ShowMainScreen();
        co_return;
    }
    ErrorCode code = BackendSdkUtility::GetErrorCode(failure);
    if (code == ErrorCode::PlayerNameTaken || code == ErrorCode::BadPlayerName) {
        _field->SetReason(LocalizationManager::Text("newplayer.nametaken"));
    } else {
        UIManager::ShowErrorMessage(failure);
    }
}

} // namespace Orvanne::Kestrune
