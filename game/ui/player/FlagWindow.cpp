/*
 * Lets the player choose a flag from the table in GameData and take it, free or for a price.
 * OnOpened selects his own flag and sets the price, and OnSelected allows the button only for a
 * different one. OnApply decides between refusing, taking and asking first; Take sends the flag
 * and closes the window without waiting for the answer.
 */
#include "game/ui/player/FlagWindow.h"

#include "engine/ui/text/Markup.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/LookCommands.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/FlagView.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/NotEnoughCoins.h"
#include "game/ui/meta/PriceView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<FlagWindow> flagWindowType;
const SceneType<FlagListItem> flagListItemType;

/// Who has none yet, or has not played, takes one without being asked.
bool IsFirstFlag()
{
    return !Player().PlayerCharacterParams.Flag || Player().Statistics.MatchesPlayed() == 0;
}

} // namespace

void FlagListItem::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Flag", &FlagListItem::_flag);
    fields.FindByName();
}

void FlagListItem::OnSetData()
{
    _flag->SetFlag(Data().get());
}

void FlagWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Flags", &FlagWindow::_flags)("Apply", &FlagWindow::_apply)("OnApply", &FlagWindow::OnApply);
    fields.FindByName();
}

void FlagWindow::Show()
{
    UIManager::Open<FlagWindow>();
}

void FlagWindow::Enabled()
{
    Listen(_flags->SelectionChanged, &FlagWindow::OnSelected);
}

void FlagWindow::OnOpened()
{
    const auto& flags = GameData::Instance().Flags;
    // Pointers are compared, so his flag is found only if it is the very object from the table.
    // Otherwise the index is -1 and nothing is selected.
    auto own = std::find(flags.begin(), flags.end(), Player().PlayerCharacterParams.Flag);
    int index = own == flags.end() ? -1 : static_cast<int>(own - flags.begin());
    _flags->SetData(flags);
    _flags->SetSelectedIndex(index);
    // Without a flag of his own, -1 becomes 0 and the list starts at its top.
    _flags->ScrollToItem(std::max(index, 0), true);
    // He pays only if he has played with a flag and has changed it before. No flag, no matches or
    // no change so far each make it free.
    bool isPaid = !IsFirstFlag() && Player().Client.HasChangedFlag;
    _apply->SetPrice(isPaid ? GameConfig::ChangeFlagPrice : Price::Zero);
    // Called directly, so the button is right even if the list announces nothing for an index set
    // from code.
    OnSelected(index);
}

std::shared_ptr<const FlagInfo> FlagWindow::SelectedFlag() const
{
    int index = _flags->SelectedIndex();
    return index < 0 ? nullptr : GameData::Instance().Flags.at(static_cast<size_t>(index));
}

void FlagWindow::OnSelected(int)
{
    auto flag = SelectedFlag();
    // The flag is tested first: with nothing selected it is null, and would differ from his own.
    _apply->Object().Get<Button>()->SetInteractable(flag && flag != Player().PlayerCharacterParams.Flag);
}

void FlagWindow::OnApply()
{
    auto flag = SelectedFlag();
    if (!_apply->CanPay()) {
        ShowNotEnoughCoins(_apply->Price());
    } else if (IsFirstFlag() || Player().Client.HasChangedFlag) {
        Take(flag);
    } else {
        // The last one that is free: he had better know.
        MessageBox& box = MessageBox::Question("player.character.flag.message", [this, flag] { Take(flag); });
        box.SetMessage(LocalizationManager::FormatMarkup("player.character.flag.message.body",
                                                         Markup(GameConfig::ChangeFlagPrice.ToRichText())));
        box.SetFlags(flag.get(), Player().PlayerCharacterParams.Flag.get());
    }
}

Task<> FlagWindow::Take(std::shared_ptr<const FlagInfo> flag)
{
    Task<> taking = Commands::SetFlag(flag);
    // The command has been started by now, so the window can go; a refusal comes later as a
    // message.
    Close(nullptr);
    std::exception_ptr failure;
    try {
        co_await taking;
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure) {
        // Has listeners such as CharacterTabPage read the flag from the profile again, so that
        // they do not go on showing the refused one.
        PlayerController::FlagChange.Invoke();
        UIManager::ShowErrorMessage(failure);
    }
}

void FlagWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
