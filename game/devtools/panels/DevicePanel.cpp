/*
 * Shows what the device offers and can use up its memory on purpose, to see how the game bears it.
 * Take adds blocks that the panel owns until they are given back. The language rows go through
 * SetLanguage, which applies a language and stores it with the player's hints. The look of gamepad
 * buttons can be forced, and the system's description is fetched once and kept.
 */
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "engine/runtime/SceneObject.h"
#include "game/core/MemoryInfo.h"
#include "game/core/SystemUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/localization/GamepadGraphics.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"
#include "services/ILocaleController.h"

#include <cstring>
#include <memory>

namespace Orvanne::Kestrune {
namespace {

/// What the game runs on, and how it does there when memory is short.
class DevicePanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        MemoryInfo memory = MemoryInfo::GetMemoryInfo();
        rows.Group("Memory");
        rows.Value("Free, of all", Format("{0} of {1} MB", memory.FreeMemory, memory.TotalMemory));
        rows.Value("The system needs some back", memory.IsLowMemory);
        rows.Value("Taken by the game", Format("{0} MB", memory.HeapSize));
        // Counts the whole scene, not just the roots.
        rows.Value("For objects", Count(SceneObject::Roots()));
        rows.Value("And for textures, on the graphics device", Graphics::TextureCount());
        rows.Slider("MB at a time", _size, 1.0f, 1024.0f);
        rows.Button("Take it") ? Take() : void();
        rows.Value("Taken", Format("{0} MB", _taken));
        if (rows.Button("Give all back")) {
            // Clearing the vector frees the blocks, as it is their sole owner; the sum has to go
            // back to zero with it.
            _blocks.clear();
            _taken = 0;
        }
        const ILocaleController& locale = ILocaleController::Current();
        rows.Group("Language");
        rows.Choice("Of the game", LocalizationManager::CurrentLanguage(), SetLanguage);
        // Goes through the same method as a choice by hand, so the device's language is stored as
        // well.
        rows.Button("As the device has it", [] { SetLanguage(LocalizationManager::GetDefaultLanguage()); });
        rows.Value("The device", Format("{0}, {1}, {2}, {3} ({4})", locale.Region(), locale.Language(),
                                        locale.LanguageId(), locale.CurrencyCode(), locale.CurrencySymbol()));
        rows.Value("The main font has his name", UIManager::FontHasCharacters(Player().Name));
        rows.Group("Gamepad");
        auto look = GamepadGraphics::OverrideDeviceType();
        // Position 0 means no override, so the families are moved up by one: family 0 is shown at
        // 1, and position 3 is stored as family 2. The names must follow the order of the enum.
        int shown = look ? static_cast<int>(*look) + 1 : 0;
        if (rows.Choice("Its buttons look like", shown,
                        {"those in hand", "A B X Y", "shapes", "B A Y X", "A B X Y with arrows", "touch pads"})) {
            GamepadGraphics::SetOverrideDeviceType(shown > 0 ? std::optional(static_cast<Gamepad::Family>(shown - 1))
                                                             : std::nullopt);
        }
        rows.Group("System");
        rows.Value("Points of the screen in an inch", Input::DotsPerInch());
        // Asked for only while the text is empty; later listings show what was kept.
        _system = _system.empty() ? SystemUtility::SystemInfoLog() : _system;
        rows.Lines(_system);
    }

    // Adds the objects of this level to those below them. A root with two children, one of which
    // has a child of its own, gives 1 + 2 + 1 = 4.
    static size_t Count(const std::vector<std::unique_ptr<SceneObject>>& objects)
    {
        size_t count = objects.size();
        for (const auto& object : objects) {
            count += Count(object->Children());
        }
        return count;
    }

    void Take()
    {
        // The fraction is cut off before the shift turns megabytes into bytes: 64.7 becomes 64,
        // and so 67,108,864 bytes.
        auto size = static_cast<size_t>(_size) << 20;
        auto& block = _blocks.emplace_back(std::make_unique_for_overwrite<char[]>(size));
        std::memset(block.get(), 1, size); // else the system only promises it
        // Cut in the same way as the size, so that the sum agrees with the blocks. If the
        // allocation throws, this line is not reached.
        _taken += static_cast<int>(_size);
    }

    // The language takes effect first; then its name is put into the hints, which are marked as
    // changed and saved.
    static void SetLanguage(Language language)
    {
        LocalizationManager::SetCurrentLanguage(language);
        HintsData& hints = Grid::PLC()->Hints();
        hints.Settings.Language = LocalizationManager::LanguageToString(language);
        hints.IsDirty = true;
        Grid::PLC()->SaveHintsData();
    }

    std::string _system;
    // In megabytes, and a float because the slider works on one.
    float _size = 64.0f;
    int _taken = 0;
    // Holds the memory for as long as the panel lives or until it is given back.
    std::vector<std::unique_ptr<char[]>> _blocks;
};

const DeveloperPanelType<DevicePanel> devicePanelType("Device", "Device");

} // namespace
} // namespace Orvanne::Kestrune
