/*
 * Puts a rendered trophy into the PictureView of its element, as a still picture or a turning one.
 * Show sets what is seen, SetTurning switches between the two, and Disabled ends the turning.
 */
#include "game/ui/look/TrophyView.h"

#include "engine/graphics/Graphics.h"
#include "engine/ui/Shape.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/scene/ceremony/TrophiesRenderer.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TrophyView> sceneType;

} // namespace

void TrophyView::Show(std::shared_ptr<const TournamentInfo> tournament, int place, int level, int year)
{
    // Must come before _tournament changes: without a tournament SetTurning returns early, and the
    // renderer would go on turning the old trophy.
    SetTurning(false);
    _tournament = place <= 2 ? std::move(tournament) : nullptr;
    _place = place;
    _level = level;
    _year = year;
    bool isSeen = _tournament && Graphics::IsOpen();
    Object().Get<PictureView>()->SetTexture(
        isSeen ? TrophiesRenderer::GetPicture({*_tournament, _place, _level, _year}) : nullptr);
}

void TrophyView::SetTurning(bool isTurning)
{
    // The exchange stands last, so _isTurning changes only when there is a trophy and graphics to
    // draw it.
    if (!_tournament || !Graphics::IsOpen() || std::exchange(_isTurning, isTurning) == isTurning) {
        return;
    }
    TrophiesRenderer::Wanted wanted{*_tournament, _place, _level, _year};
    if (!isTurning) {
        TrophiesRenderer::StopRenderTrophy();
    }
    Object().Get<PictureView>()->SetTexture(isTurning ? TrophiesRenderer::StartRenderTrophy(wanted)
                                                      : TrophiesRenderer::GetPicture(wanted));
}

void TrophyView::Disabled()
{
    SetTurning(false);
}

} // namespace Orvanne::Kestrune
