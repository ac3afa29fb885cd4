#include "game/ui/meta/PreMatchScreen.h"

#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/rules/MatchInfo.h"
#include "game/ui/meta/PersonView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PreMatchScreen> sceneType;
constexpr float ShownSeconds = 3.0f;

} // namespace

void PreMatchScreen::Describe(Fields& fields)
{
    fields("Name", &PreMatchScreen::_name)("Rating", &PreMatchScreen::_rating)("Level", &PreMatchScreen::_level);
    fields("Skip", &PreMatchScreen::Skip);
    fields.FindByName();
}

Task<> PreMatchScreen::Introduce(std::shared_ptr<MatchInfo> match)
{
    _isSkipped = false;
    // He stands at his baseline, and the camera comes nearer.
    if (Character* character = Grid::CHM()->OpponentCharacter(); character && character->Body()) {
        SceneObject& body = character->Body()->Object();
        PersonView view{.Offset = {-1.4f, 1.5f, -5.4f}, .Place = {0.5f, 0.66f}, .SidewaysPlace = {0.5f, 0.55f}};
        view.Show(body, 0.0f);
        view.Offset = {-0.8f, 1.35f, -3.6f};
        view.Show(body, ShownSeconds);
    }
    const PlayerData& opponent = *match->OpponentData;
    _name->SetText(match->OpponentName());
    _rating->SetText(LocalizationManager::Number(opponent.EloRating));
    _level->SetText(LocalizationManager::Number(opponent.Level));
    for (float passed = 0.0f; passed < ShownSeconds && !_isSkipped; passed += Time::UnscaledDeltaTime()) {
        co_await NextFrame();
    }
}

} // namespace Orvanne::Kestrune
