/*
 * Turns gamepad keys and actions into sprite markup and puts it into localized texts.
 * TextWithButtons looks up the names of the actions for a text, ActionNamed finds their keys, and
 * GetSprite picks the drawing for the family of the gamepad in use or the one set instead. The
 * list of buttons and the chosen family are process-wide state. Changing the family raises
 * LanguageChanged, so texts already shown can be built again.
 */
#include "game/localization/GamepadGraphics.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/ProcessState.h"
#include "game/localization/LocalizationManager.h"

#include <array>
#include <map>
#include <span>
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

/// What a family of gamepads has on a key instead.
struct OwnDrawing
{
    // A key with an empty entry in Drawings gets no picture, even if it is listed for a family,
    // since GetSprite returns before it looks here.
    Key key;
    const char* name;
};
constexpr OwnDrawing Arrows[] = {{Key::Start, "forward"}, {Key::Back, "backward"}};
constexpr OwnDrawing Shapes[] = {{Key::ButtonA, "cross"},       {Key::ButtonB, "circle"},  {Key::ButtonX, "square"},
                                 {Key::ButtonY, "triangle"},    {Key::LeftButton, "l1"},   {Key::RightButton, "r1"},
                                 {Key::LeftTrigger, "l2"},      {Key::RightTrigger, "r2"}, {Key::LeftStickButton, "l3"},
                                 {Key::RightStickButton, "r3"}, {Key::Back, "share"}};
// The letters change places in pairs: the key called ButtonA is drawn as b and ButtonB as a,
// likewise x and y.
constexpr OwnDrawing SwappedLetters[] = {{Key::ButtonA, "b"},      {Key::ButtonB, "a"},       {Key::ButtonX, "y"},
                                         {Key::ButtonY, "x"},      {Key::LeftButton, "l"},    {Key::RightButton, "r"},
                                         {Key::LeftTrigger, "zl"}, {Key::RightTrigger, "zr"}, {Key::Start, "plus"},
                                         {Key::Back, "minus"}};
constexpr OwnDrawing TouchPads[] = {{Key::RightStick, "right-pad"}, {Key::Start, "forward"}, {Key::Back, "backward"}};

// The spans point into the constant tables above, so they stay valid after the return. An empty
// one means that the common drawings hold for every key.
std::span<const OwnDrawing> OwnDrawings(Gamepad::Family family)
{
    switch (family) {
    case Gamepad::Family::Letters:
        return {};
    case Gamepad::Family::Shapes:
        return Shapes;
    case Gamepad::Family::SwappedLetters:
        return SwappedLetters;
    case Gamepad::Family::LettersAndArrows:
        return Arrows;
    case Gamepad::Family::TouchPads:
        return TouchPads;
    }
    // Reached by a value that is none of the enumerators; it gets the common drawings.
    return {};
}

// The names are those used in localization/gamepad.json, so renaming one here means changing the
// file too.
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
    // A misspelt name in the file shows up when a text with it is first built, not when the file
    // is read.
    throw JsonError("localization/gamepad.json: nobody plays \"" + name + "\" with a gamepad");
}

/// Of each text, in the order of its places.
using ButtonsOfTexts = std::map<std::string, std::vector<std::string>>;

const ButtonsOfTexts& Buttons()
{
    static ProcessState<std::optional<ButtonsOfTexts>> buttons;
    // The optional tells "not read yet" from a file without entries. If reading throws, it stays
    // empty and the next call tries again.
    if (!*buttons) {
        *buttons = ContentFile("localization/gamepad.json").Read<ButtonsOfTexts>();
    }
    return **buttons;
}

// Returns a reference so that the setter can assign through it. Without a value the family of the
// current gamepad counts.
std::optional<Gamepad::Family>& Overridden()
{
    static ProcessState<std::optional<Gamepad::Family>> family;
    return *family;
}

} // namespace

std::string GamepadGraphics::GetSprite(GamepadKey key)
{
    auto number = static_cast<size_t>(key);
    // The bounds are checked first, as the second test reads the table. Keys past its end and keys
    // with an empty name both give an empty string, which GetSpriteText takes as nothing to draw.
    if (number >= std::size(Drawings) || !*Drawings[number]) {
        return "";
    }
    std::string name = Drawings[number];
    for (const OwnDrawing& own : OwnDrawings(OverrideDeviceType().value_or(Gamepad::CurrentFamily()))) {
        // The common name stays unless the family lists this key. ButtonA starts as "a" and
        // becomes "cross" for Shapes, which gives "gamepad-cross"; the left stick isn't listed
        // there and remains "gamepad-left-stick".
        name = own.key == key ? own.name : name;
    }
    return "gamepad-" + name;
}

Markup GamepadGraphics::GetSpriteText(const GamepadAction& action)
{
    std::string text;
    // The modifier comes first, as it is held while the key is pressed. One without a drawing is
    // left out.
    for (GamepadKey key : {action.Modifier, action.Key}) {
        if (std::string drawing = GetSprite(key); !drawing.empty()) {
            // The plus depends on the text so far, not on the modifier, so a single picture stands
            // without one.
            text += (text.empty() ? "<sprite name=" : " + <sprite name=") + drawing + ">";
        }
    }
    return Markup(text);
}

Markup GamepadGraphics::TextWithButtons(std::string_view key)
{
    auto buttons = Buttons().find(std::string(key));
    std::array<Markup, 2> pictures;
    // The test against the end comes first because the entry is read right after it. A text that
    // isn't in the file keeps two empty pictures, one with a single button keeps the second empty,
    // and buttons after the second are ignored.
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
    // Stored before the event, because listeners that ask for their sprites during it have to get
    // the new family. An empty value goes back to the current gamepad's.
    Overridden() = family;
    LocalizationManager::LanguageChanged.Invoke(); // whoever shows buttons reads his text again
}

} // namespace Orvanne::Kestrune
