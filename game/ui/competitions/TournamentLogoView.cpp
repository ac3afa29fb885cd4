/*
 * Dresses the court, the cup and the pro mark of a tournament's logo. A pale logo gives up the
 * arena's colours and the gold trophy for the locked paint and the league icon, but keeps its dots
 * and pro mark.
 */
#include "game/ui/competitions/TournamentLogoView.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/IconView.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/ui/look/ColorScheme.h"
#include "game/ui/look/CourtPicture.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TournamentLogoView> tournamentLogoViewType;

} // namespace

void TournamentLogoView::Describe(Fields& fields)
{
    fields("Court", &TournamentLogoView::_court)("Cup", &TournamentLogoView::_cup)("Pro", &TournamentLogoView::_pro);
    fields.FindByName();
}

void TournamentLogoView::Init(const TournamentInfo& tournament, bool isPale)
{
    auto* court = _court->Get<CourtPicture>();
    // The numeric value of Difficulty is the number of dots, so renumbering it changes the
    // picture.
    court->Dots = static_cast<int>(tournament.Difficulty);
    if (isPale) {
        court->SetPaint("locked");
    } else {
        const auto& arena = tournament.Arena;
        // A tournament without an arena takes its colours from the active scheme.
        ColorScheme paint = arena ? ColorScheme::Of(*arena) : ColorScheme::Active();
        court->SetPaint(std::vector{paint.Court, paint.Out});
    }
    _cup->Get<IconView>()->SetIcon(isPale ? "league" : "trophy-gold");
    _pro->SetActive(tournament.IsPro);
}

} // namespace Orvanne::Kestrune
