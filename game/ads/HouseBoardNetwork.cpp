#include "game/ads/HouseBoardNetwork.h"

#include "engine/graphics/Icon.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"
#include "game/ads/Sponsor.h"

namespace Orvanne::Kestrune {

Task<std::optional<Picture>> HouseBoardNetwork::Fill(size_t, int width, int height)
{
    const Sponsor& sponsor = Sponsor::Next();
    float room = static_cast<float>(height);
    float sign = 0.74f * room;
    float gap = 0.2f * room;
    Font::Line name = Font::Load("Lato-Black")->Shape(sponsor.Name);
    float size = std::min(0.62f * room, (0.9f * static_cast<float>(width) - sign - gap) / name.width);
    float left = (static_cast<float>(width) - sign - gap - name.width * size) * 0.5f;
    Painter painter;
    painter.Fill({0.0f, 0.0f, static_cast<float>(width), room}, sponsor.Paint);
    Icon::Find(sponsor.Sign()).Paint(painter, {left, (room - sign) * 0.5f, sign, sign}, sponsor.Ink);
    painter.Text(name, {left + sign + gap, (room - 0.7f * size) * 0.5f}, size, sponsor.Ink);
    RenderTexture board(width, height, RenderTexture::Content::Color);
    board.Paint(painter);
    return CompletedTask<std::optional<Picture>>(board.Read());
}

} // namespace Orvanne::Kestrune
