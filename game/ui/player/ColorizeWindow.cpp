/*
 * Lets the player paint an item of his and shows each choice on him at once. Show is the way in:
 * it sets the item, the colours and the price that the other methods rely on. Picker, swatches and
 * reset all change _colors and end in Preview, which dresses him in a painted copy. Apply checks
 * that he can pay, and Keep sends the colours and closes. OnClosed puts his recorded look back, so
 * colours that were not kept vanish.
 */
#include "game/ui/player/ColorizeWindow.h"

#include "engine/data/ContentFile.h"
#include "engine/data/EnumNames.h"
#include "engine/ui/Button.h"
#include "engine/ui/Shape.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/GameData.h"
#include "game/player/LookCommands.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/ColorPicker.h"
#include "game/ui/meta/NotEnoughCoins.h"
#include "game/ui/meta/PriceView.h"
#include "game/ui/player/CardWindow.h"
#include "game/ui/player/TryOn.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ColorizeWindow> colorizeWindowType;

/// For analytics.
std::string TabOf(EquipmentType type)
{
    // A shirt gives "Player/Equipment/Top/Colorize" and pants give "Bottom" in that place; other
    // types go by their enum name.
    std::string place = type == EquipmentType::Shirt   ? "Top"
                        : type == EquipmentType::Pants ? "Bottom"
                                                       : std::string(EnumName(type));
    return "Player/Equipment/" + place + "/Colorize";
}

} // namespace

void ColorizeWindow::Describe(Fields& fields)
{
    using Me = ColorizeWindow;
    UIWindow::Describe(fields);
    fields("Choices", &Me::_choices)("First", &Me::_first)("Second", &Me::_second)("Swatches", &Me::_swatches);
    fields("Picker", &Me::_picker)("Apply", &Me::_apply)("OnReset", &Me::Reset)("OnApply", &Me::Apply);
    fields.FindByName();
}

void ColorizeWindow::Created()
{
    for (Color color : ContentFile("ui/swatches.json").Read<std::vector<Color>>()) {
        SceneObject& swatch = SceneDocument::Create("ui/rows/Swatch.json", _swatches.Get());
        swatch.Get<Shape>()->Fill = color;
        // The colour is captured by value, because the loop variable is gone by the time a swatch
        // is touched.
        swatch.Get<Button>()->Clicked.Add([this, color] { Pick(color); }).LetStay();
    }
}

void ColorizeWindow::Enabled()
{
    UIWindow::Enabled();
    Listen(_picker->Changed, &ColorizeWindow::OnColorChanged);
    Listen(_second->Changed, &ColorizeWindow::ShowColor);
}

// Looked up by its id at each call, so the window holds no card of its own.
std::shared_ptr<Brisquell::EquipmentCardInstance> ColorizeWindow::Item() const
{
    return Player().Inventory.FindCard(_itemId);
}

void ColorizeWindow::Show(int itemId)
{
    auto& window = UIManager::Open<ColorizeWindow>();
    window._itemId = itemId;
    auto item = window.Item();
    AnalyticsHelper::OpenTab(TabOf(item->Card->Type));
    const CharacterSkinInfo& body = *Player().PlayerCharacterParams.Character;
    // Both pairs start out equal, so the button stays off until a colour differs. The body is
    // asked because the colours of an item can depend on who wears it.
    window._colors = window._oldColors = {body.GetPrimaryColor(*item), body.GetSecondaryColor(*item)};
    window._choices->SetActive(item->Card->AvailableColors > 1);
    // Comes before ShowColor, which reads the toggles to decide which of the two colours the
    // picker gets.
    window._first->SetOn(true);
    window._apply->SetPrice(item->IsColorUnlocked ? Price::Zero : GameData::Instance().ColorizerPrice);
    window.ShowColor();
    window.Preview();
}

void ColorizeWindow::ShowColor()
{
    _picker->SetCurrentColor(_colors[_second->IsOn() ? 1 : 0]);
}

void ColorizeWindow::Pick(Color color)
{
    _picker->SetCurrentColor(color);
    // Called here directly, so the choice is stored whether or not the picker announces a colour
    // set from code.
    OnColorChanged(color);
}

void ColorizeWindow::OnColorChanged(Color color)
{
    _colors[_second->IsOn() ? 1 : 0] = color;
    // With a single colour both places stay equal: a red one gives red and red, and that pair is
    // shown and sent.
    if (Item()->Card->AvailableColors == 1) {
        _colors[1] = color;
    }
    Preview();
}

void ColorizeWindow::Reset()
{
    // The colours are asked for a copy marked as not unlocked, so the owned card keeps its paint
    // until he applies.
    Brisquell::EquipmentCardInstance unpainted = *Item();
    unpainted.IsColorUnlocked = false;
    const CharacterSkinInfo& body = *Player().PlayerCharacterParams.Character;
    _colors = {body.GetPrimaryColor(unpainted), body.GetSecondaryColor(unpainted)};
    ShowColor();
    Preview();
}

void ColorizeWindow::Preview()
{
    auto painted = std::make_shared<Brisquell::EquipmentCardInstance>(*Item());
    // Marked only on the copy, so he sees the colours before he has paid for them.
    painted->IsColorUnlocked = true;
    painted->PrimaryColor = _colors[0];
    painted->SecondaryColor = _colors[1];
    TryOn(painted);
    _apply->Object().Get<Button>()->SetInteractable(IsColorChanged());
}

void ColorizeWindow::Apply()
{
    if (!_apply->CanPay()) {
        ShowNotEnoughCoins(_apply->Price());
        return;
    }
    Keep();
}

Task<> ColorizeWindow::Keep()
{
    // The card has them at once; if the server refuses, it has the old ones again.
    Task<> painting = Commands::SetEquipmentColors(_itemId, _colors[0], _colors[1]);
    // From here on nothing counts as changed. Closing has to follow the command: the card has the
    // new colours by then, and PutBack in OnClosed shows those.
    _oldColors = _colors;
    Close(nullptr);
    std::exception_ptr failure;
    try {
        co_await painting;
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure) {
        // The window put him back while the card still had the refused colours, so he is dressed
        // once more.
        PutBack();
        UIManager::ShowErrorMessage(failure);
    }
}

void ColorizeWindow::OnClosed()
{
    PutBack();
}

void ColorizeWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
