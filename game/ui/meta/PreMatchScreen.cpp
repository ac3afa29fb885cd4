/*
 * Plays the scene before a match: both characters walk to their marks while the camera shows the
 * court, then each is shown close up with the card. Introduce starts Show as a routine and waits
 * for it frame by frame; Show runs the steps in order and calls Announce once for each side. Skip
 * stops that routine, so the tidying up is done in Introduce, which gets there either way.
 */
#include "game/ui/meta/PreMatchScreen.h"

#include "engine/animation/Animator.h"
#include "game/cameras/CameraController.h"
#include "game/core/Grid.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/characters/Stroll.h"
#include "game/match/rules/MatchInfo.h"
#include "game/ui/meta/PersonView.h"
#include "game/ui/meta/PlayerAnnounceView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PreMatchScreen> preMatchScreenType;

constexpr float CourtSeconds = 1.0f;
constexpr float FlightSeconds = 1.2f;
constexpr float CardSeconds = 2.0f;

/// The whole court, from behind one corner.
void ShowCourt()
{
    if (auto* camera = SceneObject::FindFirst<CameraController>()) {
        camera->SetCameraParams({.Position = {4.2f, 4.6f, -24.6f}, .Duration = 0.0f, .NoCheckBorders = true});
        camera->SetAimPoint(Vector3::Zero(), Vector3::Zero(), {0.5f, 0.5f});
    }
}

} // namespace

void PreMatchScreen::Describe(Fields& fields)
{
    fields("Card", &PreMatchScreen::_card)("Skip", &PreMatchScreen::Skip);
    fields.FindByName();
}

Task<> PreMatchScreen::Introduce(std::shared_ptr<MatchInfo> match)
{
    _introduction = StartRoutine(Show(std::move(match)));
    while (_introduction.IsRunning()) {
        co_await NextFrame();
    }
    // A stopped Show may leave the card up and the camera on a person, so both are undone here and
    // not at the end of Show.
    _card->Object().SetActive(false);
    PersonView::Forget();
}

// Holds its own share of the match, because Announce keeps references into it across several
// frames.
Routine PreMatchScreen::Show(std::shared_ptr<MatchInfo> match)
{
    CharactersManager& characters = *Grid::CHM();
    // Both walks are started without being awaited, so they go on side by side while the court is
    // shown.
    StartRoutine(WalkOn(*characters.PlayerCharacter(), "Relaxed_4"));
    StartRoutine(WalkOn(*characters.OpponentCharacter(), "Talk_2"));
    _card->Object().SetActive(false);
    ShowCourt();
    co_await RealSeconds(CourtSeconds);
    co_await Announce(*characters.PlayerCharacter(), *match->PlayerData, *match->OpponentData, *match);
    co_await Announce(*characters.OpponentCharacter(), *match->OpponentData, *match->PlayerData, *match);
}

/// From the benches to his mark, where he turns to the camera.
Routine PreMatchScreen::WalkOn(Character& character, std::string waits)
{
    constexpr float way = 3.0f;
    constexpr float cameraSide = 180.0f;
    constexpr Vector3 benches{8.4f, 0.0f, 0.0f};
    Vector3 mark = character.RootTransform().Position();
    Vector3 from = (benches - mark).Normalized();
    Animator& animator = character.Body()->Animator();
    Stroll stroll(animator);
    // He starts three units from his mark towards the benches and faces the way he will walk. For
    // a mark at the origin that is x = 3 with a heading of -90 degrees.
    stroll.Put(mark + from * way, std::atan2(-from.x, -from.z) * RadiansToDegrees);
    co_await stroll.GoTo(mark);
    co_await stroll.TurnTo(cameraSide);
    animator.CrossFade(NameHash(waits), 0.4f);
}

Routine PreMatchScreen::Announce(Character& character, const PlayerData& player, const PlayerData& other,
                                 const MatchInfo& match)
{
    PersonView view{.Offset = {-0.8f, 1.3f, -3.6f}, .Place = {0.5f, 0.73f}, .SidewaysPlace = {0.26f, 0.5f}};
    view.Show(character.Body()->Object(), FlightSeconds);
    co_await RealSeconds(FlightSeconds);
    // The card is filled only after the flight, when the camera has had its time to reach the
    // person, and before it is shown.
    _card->SetPlayers(player, other, match);
    co_await _card->ShowAsync();
    co_await RealSeconds(CardSeconds);
    co_await _card->HideAsync();
}

} // namespace Orvanne::Kestrune
