/*
 * Paints the boards around the court with the game's own sponsors. Fill takes the next sponsor,
 * draws his pictures on the graphics device and remembers him for that place; Touched looks him up
 * there and opens his page while the match is held.
 */
#include "game/ads/HouseBoardNetwork.h"

#include "engine/graphics/Icon.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"
#include "game/ads/AdvertScreen.h"
#include "game/ads/Sponsor.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/IMatchSession.h"

namespace Orvanne::Kestrune {

namespace {

/// His name or what he has to say, beside his sign.
Picture Paint(const Sponsor& sponsor, const std::string& words, const BoardPlace& place)
{
    auto width = static_cast<float>(place.Width);
    auto room = static_cast<float>(place.Height);
    float sign = 0.74f * room;
    float gap = 0.2f * room;
    Font::Line line = Font::Load("Lato-Black")->Shape(words);
    // The line's width is for size 1. On a board of 400 by 100 the sign takes 74 and the gap 20;
    // words of width 8 get min(62, (360 - 94) / 8), about 33, so that everything stays within nine
    // tenths of the board.
    float size = std::min(0.62f * room, (0.9f * width - sign - gap) / line.width);
    float left = (width - sign - gap - line.width * size) * 0.5f;
    Painter painter;
    painter.Fill({0.0f, 0.0f, width, room}, sponsor.Paint);
    Icon::Find(sponsor.Sign()).Paint(painter, {left, (room - sign) * 0.5f, sign, sign}, sponsor.Ink);
    painter.Text(line, {left + sign + gap, (room - 0.7f * size) * 0.5f}, size, sponsor.Ink);
    RenderTexture board(place.Width, place.Height, RenderTexture::Content::Color);
    board.Paint(painter);
    return board.Read();
}

/// A replay waits meanwhile.
Task<> ShowMore(const Sponsor& sponsor)
{
    IMatchSession::Current().SetIsHeld(true);
    // Owns nothing: its deleter lets the match go on, also when the page ends with an exception.
    std::shared_ptr<void> hold(nullptr, [](void*) { IMatchSession::Current().SetIsHeld(false); });
    Task<> showing = AdvertScreen::ShowPage(sponsor);
    co_await showing;
}

} // namespace

Task<std::vector<Picture>> HouseBoardNetwork::Fill(BoardPlace place)
{
    const Sponsor& sponsor = Sponsor::Next();
    std::vector<Picture> pictures;
    // A still board gets the name. A moving one gets the name and then his line, or nothing at all
    // if he has no film; _shown then keeps whoever was there before.
    if (!place.DoesMove || sponsor.HasFilm) {
        pictures.push_back(Paint(sponsor, sponsor.Name, place));
        _shown[place.Id] = &sponsor;
    }
    if (place.DoesMove && sponsor.HasFilm) {
        pictures.push_back(Paint(sponsor, LocalizationManager::Text(sponsor.Line()), place));
    }
    return CompletedTask<std::vector<Picture>>(std::move(pictures));
}

void HouseBoardNetwork::Touched(const std::string& place)
{
    // Throws for a place that was never filled.
    ShowMore(*_shown.at(place));
}

} // namespace Orvanne::Kestrune
