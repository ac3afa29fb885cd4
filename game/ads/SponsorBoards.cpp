#include "game/ads/SponsorBoards.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Icon.h"
#include "engine/graphics/Painter.h"
#include "engine/runtime/SceneType.h"
#include "game/ads/Sponsor.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/stadium/CourtWall.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SponsorBoards> sceneType;

constexpr size_t Boards = 2;

} // namespace

Picture SponsorBoards::Paint(const Sponsor& sponsor, int width, int height)
{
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
    return board.Read();
}

void SponsorBoards::Enabled()
{
    Listen(EnviromentController::StateChangedToPreMatch, &SponsorBoards::OnPreMatchState);
}

void SponsorBoards::OnPreMatchState()
{
    static ProcessState<size_t> turn;
    CourtWall* wall = Object().Get<CourtWall>();
    if (!wall || !Graphics::IsOpen()) {
        return;
    }
    size_t first = *turn;
    *turn += Boards;
    wall->Hang(Boards, [first](size_t board, int width, int height) {
        const auto& sponsors = Sponsor::All();
        return Paint(sponsors[(first + board) % sponsors.size()], width, height);
    });
}

} // namespace Orvanne::Kestrune
