/*
 * Hangs two boards on the court wall. The first Show() gives the wall a callback that fetches
 * pictures by board and size; later ones have the boards changed in place, one a frame, until
 * Hide() takes them down.
 */
#include "game/ads/WallAdspace.h"

#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/CourtWall.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<WallAdspace> wallAdspaceType;

} // namespace

void WallAdspace::Show()
{
    // exchange() gives the old value: false hangs the boards, true changes those that hang.
    if (std::exchange(_isHanging, true)) {
        StartRoutine(Change());
        return;
    }
    Object().Get<CourtWall>()->Hang(Boards, [this](size_t board, int width, int height) {
        const std::vector<Picture>& pictures = Take(board, width, height);
        return pictures.empty() ? nullptr : &pictures.front();
    });
}

void WallAdspace::Hide()
{
    _isHanging = false;
    Object().Get<CourtWall>()->Hang(0, nullptr);
}

std::optional<size_t> WallAdspace::PlaceAt(const Ray& ray) const
{
    return Object().Get<CourtWall>()->BoardAt(ray);
}

Routine WallAdspace::Change()
{
    for (size_t board = 0; board < Boards; ++board) {
        Object().Get<CourtWall>()->ChangeBoard(board);
        co_await NextFrame(); // each takes some milliseconds
    }
}

} // namespace Orvanne::Kestrune
