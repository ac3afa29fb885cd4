/*
 * Shows the player's name, flag and the bodies he can choose from, and dresses him in the club in
 * one that he touches before he takes it. _tried carries the state: null while he looks like
 * himself, otherwise the body on trial. OnSelected sets it, Apply takes it out and sends it, and
 * Undo drops it and restores his look. Disabled calls Undo, so a trial ends with the page.
 */
#include "game/ui/player/CharacterTabPage.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Appearance.h"
#include "game/data/tables/GameData.h"
#include "game/player/LookCommands.h"
#include "game/player/PlayerController.h"
#include "game/scene/club/ClubPeople.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/FaceView.h"
#include "game/ui/look/FlagView.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/player/ChangeNameWindow.h"
#include "game/ui/player/FlagWindow.h"
#include "game/ui/player/StatisticsWindow.h"
#include "game/ui/player/TryOn.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CharacterTabPage> characterTabPageType;
const SceneType<CharacterSkinListItem> characterSkinListItemType;

} // namespace

void CharacterSkinListItem::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Face", &CharacterSkinListItem::_face);
    fields.FindByName();
}

void CharacterSkinListItem::OnSetData()
{
    // Himself as he is dressed, the others as they come.
    if (Data() == Player().PlayerCharacterParams.Character) {
        _face->SetLook(Player().PlayerCharacterParams);
    } else {
        _face->SetCharacter(*Data());
    }
}

void CharacterTabPage::Describe(Fields& fields)
{
    using Me = CharacterTabPage;
    fields("PlayerName", &Me::_name)("EditName", &Me::_editName)("Flag", &Me::_flag)("Skins", &Me::_skins)("Apply",
                                                                                                           &Me::_apply);
    fields("OnApply", &Me::OnApply)("OnName", &Me::OnName)("OnFlag", &Me::OnFlag)("OnStatistics", &Me::OnStatistics);
    fields.FindByName();
}

void CharacterTabPage::Enabled()
{
    Listen(PlayerController::PlayerNameChanged, &CharacterTabPage::Refresh);
    Listen(PlayerController::FlagChange, &CharacterTabPage::Refresh);
    Listen(_skins->SelectionChanged, &CharacterTabPage::OnSelected);
    Refresh();
}

void CharacterTabPage::Disabled()
{
    Undo();
}

void CharacterTabPage::Refresh()
{
    _name->SetText(Player().Name);
    _editName->SetActive(!Player().Client.HasChangedName);
    _flag->SetFlag(Player().PlayerCharacterParams.Flag.get());
    auto skins = GameData::Instance().PlayableCharacters();
    // A body on trial stays the selected one when the name or the flag changes meanwhile.
    auto own = std::find(skins.begin(), skins.end(), _tried ? _tried : Player().PlayerCharacterParams.Character);
    // The index has to be worked out before the list is moved away below. It is -1 if his body is
    // not among the playable ones, and then none is selected.
    int index = own == skins.end() ? -1 : static_cast<int>(own - skins.begin());
    _skins->SetData(std::move(skins));
    _skins->SetSelectedIndex(index);
    _apply->SetInteractable(IsSkinChanged());
}

void CharacterTabPage::OnSelected(int index)
{
    if (index < 0) {
        return;
    }
    auto skin = GameData::Instance().PlayableCharacters().at(static_cast<size_t>(index));
    bool isOwn = skin == Player().PlayerCharacterParams.Character;
    // Nothing to do if he already looks like that. With A his own and B on trial, B again returns
    // here, A puts him back and C dresses him anew. With nothing on trial, A returns.
    if (isOwn ? !_tried : skin == _tried) {
        return;
    }
    _tried = isOwn ? nullptr : skin;
    if (isOwn) {
        PutBack();
    } else {
        // The change is made to a copy of the profile, so only the figure in the club looks
        // different and his own character stays recorded until Apply.
        PlayerData changed = Player();
        PlayerDataUtility::ChangeCharacter(changed, skin);
        ClubPeople::DressPlayer(changed.PlayerCharacterParams);
    }
    _apply->SetInteractable(IsSkinChanged());
}

void CharacterTabPage::OnApply()
{
    if (_tried) {
        Apply(nullptr);
    }
}

Task<> CharacterTabPage::Apply(std::function<void()> goOn)
{
    // _tried is emptied before anything else. If goOn leaves the page, Undo in Disabled then finds
    // nothing on trial and does not take the new body off again.
    Task<> changing = Commands::SetCharacterSkin(std::exchange(_tried, nullptr));
    _apply->SetInteractable(false);
    // Goes on without waiting for the server; a refusal is dealt with below whenever it comes.
    if (goOn) {
        goOn();
    }
    std::exception_ptr failure;
    try {
        co_await changing;
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure) {
        // He is again who he was.
        PutBack();
        Refresh();
        UIManager::ShowErrorMessage(failure);
    }
}

void CharacterTabPage::Undo()
{
    // Clearing and testing in one step makes a second call do nothing.
    if (std::exchange(_tried, nullptr)) {
        PutBack();
    }
}

// Call it only while IsSkinChanged() is true, because Apply hands _tried on without a check,
// unlike OnApply. Each answer holds its own copy of goOn: yes passes it to Apply, no calls it
// after Undo.
void CharacterTabPage::AskToKeep(std::function<void()> goOn)
{
    MessageBox::Question(
        "player.changes", [this, goOn] { Apply(goOn); },
        [this, goOn] {
            Undo();
            goOn();
        });
}

void CharacterTabPage::OnName()
{
    ChangeNameWindow::Show();
}

void CharacterTabPage::OnFlag()
{
    FlagWindow::Show();
}

void CharacterTabPage::OnStatistics()
{
    StatisticsWindow::Show();
}

} // namespace Orvanne::Kestrune
