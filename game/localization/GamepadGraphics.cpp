#include "game/localization/GamepadGraphics.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/ProcessState.h"
#include "game/localization/LocalizationManager.h"

#include <array>
#include <map>
#include <vector>

namespace Orvanne::Kestrune {

namespace {

using Key = GamepadKey;

/// In the order of `GamepadKey`.
constexpr const char* Drawings[] = {"",
                                    "a",
                                    "b",
                                    "x",
                                    "y",
                                    "left-bumper",
                                    "right-bumper",
                                    "left-trigger",
                                    "right-trigger",
                                    "left-stick-button",
                                    "right-stick-button",
                                    "left",
                                    "right",
                                    "up",
                                    "down",
                                    "",
                                    "",
                                    "",
                                    "",
                                    "start",
                                    "left-stick",
                                    "right-stick",
                                    "back",
                                    "pad"};

constexpr std::pair<const char*, GamepadAction> Actions[] = {{"Confirm", GamepadControls::Confirm},
                                                             {"Aim", GamepadControls::Aim},
                                                             {"TimedShot", GamepadControls::TimedShot},
                                                             {"SliceShot", GamepadControls::SliceShot},
                                                             {"Slice", GamepadControls::Slice},
                                                             {"Lob", GamepadControls::Lob},
                                                             {"Serve", GamepadControls::Serve},
                                                             {"Recovery", GamepadControls::Recovery},
                                                             {"QuickRecovery", GamepadControls::QuickRecovery},
                                                             {"Sprint", GamepadControls::Sprint},
                                                             {"PowerShot", GamepadControls::PowerShot}};

GamepadAction ActionNamed(const std::string& name)
{
    for (const auto& [known, action] : Actions) {
        if (name == known) {
            return action;
        }
    }
    throw JsonError("localization/gamepad.json: nobody plays \"" + name + "\" with a gamepad");
}

/// Of each text, in the order of its places.
using ButtonsOfTexts = std::map<std::string, std::vector<std::string>>;

const ButtonsOfTexts& Buttons()
{
    static ProcessState<std::optional<ButtonsOfTexts>> buttons;
    if (!*buttons) {
        *buttons = ContentFile("localization/gamepad.json").Read<ButtonsOfTexts>();
    }
    return **buttons;
}

std::optional<Gamepad::Family>& Overridden()
{
    static ProcessState<std::optional<Gamepad::Family>> family;
    return *family;
}

} // namespace

std::string GamepadGraphics::GetSprite(GamepadKey key)
{
    constexpr std::array shapes{"cross", "circle", "square", "triangle"};
    constexpr std::array swapped{"b", "a", "y", "x"};
    auto number = static_cast<size_t>(key);
    if (number >= std::size(Drawings) || !*Drawings[number]) {
        return "";
    }
    std::string name = Drawings[number];
    if (key >= Key::ButtonA && key <= Key::ButtonY) {
        switch (OverrideDeviceType().value_or(Gamepad::CurrentFamily())) {
        case Gamepad::Family::Letters:
            break;
        case Gamepad::Family::Shapes:
            name = shapes[number - 1];
            break;
        case Gamepad::Family::SwappedLetters:
            name = swapped[number - 1];
            break;
        }
    }
    return "gamepad-" + name;
}

Markup GamepadGraphics::GetSpriteText(const GamepadAction& action)
{
    std::string text;
    for (GamepadKey key : {action.Modifier, action.Key}) {
        if (std::string drawing = GetSprite(key); !drawing.empty()) {
            text += (text.empty() ? "<sprite name=" : " + <sprite name=") + drawing + ">";
        }
    }
    return Markup(text);
}

Markup GamepadGraphics::TextWithButtons(std::string_view key)
{
    auto buttons = Buttons().find(std::string(key));
    std::array<Markup, 2> pictures;
    for (size_t i = 0; buttons != Buttons().end() && i < std::min(buttons->second.size(), pictures.size()); ++i) {
        pictures[i] = GetSpriteText(ActionNamed(buttons->second[i]));
    }
    return LocalizationManager::FormatMarkup(key, pictures[0], pictures[1]);
}

std::optional<Gamepad::Family> GamepadGraphics::OverrideDeviceType()
{
    return Overridden();
}

void GamepadGraphics::SetOverrideDeviceType(std::optional<Gamepad::Family> family)
{
    Overridden() = family;
    LocalizationManager::LanguageChanged.Invoke(); // whoever shows buttons reads his text again
}

} // namespace Orvanne::Kestrune
