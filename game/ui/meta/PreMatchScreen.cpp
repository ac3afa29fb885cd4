#include "game/ui/meta/PreMatchScreen.h"

#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/MatchInfo.h"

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
    const PlayerData& opponent = *match->OpponentData;
    _name->SetText(match->OpponentName());
    _rating->SetText(LocalizationManager::Number(opponent.EloRating));
    _level->SetText(LocalizationManager::Number(opponent.Level));
    for (float passed = 0.0f; passed < ShownSeconds && !_isSkipped; passed += Time::UnscaledDeltaTime()) {
        co_await NextFrame();
    }
}

} // namespace Orvanne::Kestrune
