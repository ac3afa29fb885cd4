/*
 * Shows either a league's cup as an icon or a tournament's trophy as a rendered picture, and
 * clears the one it doesn't need. The stored tournament is set only when there is a trophy to
 * show, and SetTurning relies on that to know whether it has anything to turn.
 */
#include "game/ui/competitions/CupView.h"

#include "engine/graphics/Graphics.h"
#include "engine/ui/IconView.h"
#include "engine/ui/Shape.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/scene/ceremony/TrophiesRenderer.h"
#include "game/ui/competitions/CompetitionNames.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CupView> cupViewType;

} // namespace

void CupView::Describe(Fields& fields)
{
    fields("Drawing", &CupView::_drawing)("Trophy", &CupView::_trophy);
    fields.FindByName();
}

void CupView::ShowLeague(int place)
{
    // With no tournament this stops the turning and clears the trophy.
    ShowTournament(nullptr, 0, 0);
    _drawing->SetIcon(CupIcon(place));
}

void CupView::ShowTournament(std::shared_ptr<const TournamentInfo> tournament, int place, int level, int year)
{
    // Has to come before the tournament is replaced: without one SetTurning returns early and the
    // flag would stay set.
    SetTurning(false);
    bool hasTrophy = tournament && place >= 1 && place <= 2 && Graphics::IsOpen();
    _tournament = hasTrophy ? std::move(tournament) : nullptr;
    _place = place;
    _level = level;
    _year = year;
    _drawing->SetIcon("");
    // Reads the member, because the parameter has been moved from.
    _trophy->SetTexture(hasTrophy ? TrophiesRenderer::GetPicture({*_tournament, place, level, year}) : nullptr);
}

void CupView::SetTurning(bool isTurning)
{
    // The flag is left alone when there is no trophy, and asking for the present state again does
    // nothing.
    if (!_tournament || std::exchange(_isTurning, isTurning) == isTurning) {
        return;
    }
    if (!isTurning) {
        TrophiesRenderer::StopRenderTrophy();
    }
    TrophiesRenderer::Wanted wanted{*_tournament, _place, _level, _year};
    _trophy->SetTexture(isTurning ? TrophiesRenderer::StartRenderTrophy(wanted) : TrophiesRenderer::GetPicture(wanted));
}

void CupView::Disabled()
{
    SetTurning(false);
}

} // namespace Orvanne::Kestrune
