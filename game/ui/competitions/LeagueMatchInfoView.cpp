/*
 * Draws the next league match from an offer: the opponent with his face and rating, and below him
 * the energy balls with the time to the next one. It keeps nothing but its widgets, so the caller
 * has to call Show again whenever the offer or the clock has changed.
 */
#include "game/ui/competitions/LeagueMatchInfoView.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/competitions/LeagueMatchOffer.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/competitions/CompetitionNames.h"
#include "game/ui/look/FaceView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LeagueMatchInfoView> leagueMatchInfoViewType;

} // namespace

void LeagueMatchInfoView::Describe(Fields& fields)
{
    using Me = LeagueMatchInfoView;
    fields("Face", &Me::_face)("Match", &Me::_match)("Name", &Me::_name);
    fields("Strength", &Me::_strength)("Rating", &Me::_rating)("Difference", &Me::_difference);
    fields("Energy", &Me::_energy)("Balls", &Me::_balls)("EnergyText", &Me::_energyText);
    fields.FindByName();
}

void LeagueMatchInfoView::Show(const LeagueMatchOffer& offer)
{
    const LeagueFixtures* match = offer.Match.get();
    // An opponent counts as known only when his profile is there and has a name. Otherwise he is
    // null, and his face and strength are hidden.
    const PlayerData* opponent =
        match && match->TopPlayer && !match->TopPlayer->Name.empty() ? match->TopPlayer.get() : nullptr;
    std::string number = match ? LocalizationManager::Format("league.schedule.matchnumber.format", match->day) : "";
    _match->SetText(opponent ? number : "");
    // The number of the match moves here from its own label while the opponent is unknown. Without
    // a match there is nothing left to play, and the text says so.
    _name->SetText(opponent ? opponent->Name
                   : match  ? number
                            : LocalizationManager::Text("leagueboard.sprint.complete"));
    _strength->SetActive(opponent != nullptr);
    _face->Object().SetActive(opponent != nullptr);
    if (opponent) {
        _face->SetLook(opponent->PlayerCharacterParams);
        _rating->SetText(LocalizationManager::Number(opponent->EloRating));
        // An opponent with 1250 against the player's 1200 gives 50, with a plus sign and the bad
        // colour. Equal ratings give 0 and the good colour.
        int more = opponent->EloRating - Player().EloRating;
        _difference->SetText((more > 0 ? "+" : "") + LocalizationManager::Number(more));
        // The stronger he is, the harder it gets.
        _difference->SetColor(Palette::Get(more > 0 ? "bad-night" : "good-night"));
    }

    _energy->SetActive(match && offer.NeedsEnergy());
    int ball = 0;
    for (const auto& child : _balls->Children()) {
        // With an energy of 2 the first two children are lit and the others dim. Each child needs
        // an IconView, because the result is used unchecked.
        child->Get<IconView>()->Tint = Palette::Get(ball++ < offer.Energy ? "ball" : "night-3");
    }
    _energyText->SetText(offer.TimeToNextBall > 0
                             ? LocalizationManager::Text("league.energy.next") + " " + ClockText(offer.TimeToNextBall)
                             : "");
}

} // namespace Orvanne::Kestrune
