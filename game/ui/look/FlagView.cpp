/*
 * Shows a flag as a colour sign from the font, fitted into its element. SetFlag takes the region's
 * letters from the flag, Draw makes them into a picture, and the texture is kept in a map that all
 * views share. Paint only places what SetFlag has chosen, and draws nothing without it.
 */
#include "game/ui/look/FlagView.h"

#include "engine/graphics/Font.h"
#include "engine/graphics/Painter.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/SceneType.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<FlagView> flagViewType;

/// Flags are signs of their own: the two letters of the region, from another alphabet.
Picture Draw(const std::string& region)
{
    constexpr char32_t firstLetter = 0x1F1E6;
    std::u32string sign;
    for (char letter : region) {
        // Counts from A, so the letters have to be capitals: B is 1 after it and gives 0x1F1E7.
        sign += firstLetter + static_cast<char32_t>(letter - 'A');
    }
    try {
        return Font::DrawColorSign(sign);
    } catch (const std::runtime_error& error) {
        EngineLog::Warning(error.what());
        return {};
    }
}

} // namespace

void FlagView::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("flag", &FlagView::_flagId);
}

void FlagView::Created()
{
    if (!_flagId.empty()) {
        SetFlag(GameData::Instance().FindFlag(_flagId).get());
    }
}

void FlagView::SetFlag(const FlagInfo* flag)
{
    static ProcessState<std::map<std::string, std::shared_ptr<const Texture>>> drawn;
    // Also takes away the flag that was shown before.
    if (FlagInfo::IsNullOrEmpty(flag)) {
        _picture.reset();
        return;
    }
    const std::string& icon = flag->GetIcon(Grid::PLC() && Grid::PLC()->Region.UseAlterFlag);
    auto known = drawn->find(icon);
    if (known == drawn->end()) {
        Picture picture = Draw(icon);
        std::shared_ptr<const Texture> texture;
        if (!picture.IsEmpty()) {
            texture = std::make_shared<const Texture>(std::move(picture));
        }
        // A sign that could not be drawn is kept as null, so it is tried and logged only once.
        known = drawn->emplace(icon, std::move(texture)).first;
    }
    _picture = known->second;
}

void FlagView::Paint(Painter& painter, const Surface& surface)
{
    if (!_picture) {
        return;
    }
    float width = static_cast<float>(_picture->Width());
    float height = static_cast<float>(_picture->Height());
    // The smaller scale keeps the proportions: 120 by 80 in an area of 30 by 24 gives 0.25 rather
    // than 0.3, so 30 by 20 in the middle.
    float scale = std::min(surface.area.width / width, surface.area.height / height);
    Vector2 size{width * scale, height * scale};
    Vector2 middle = surface.area.Center();
    painter.Picture({middle.x - size.x * 0.5f, middle.y - size.y * 0.5f, size.x, size.y}, _picture);
}

} // namespace Orvanne::Kestrune
