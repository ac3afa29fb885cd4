/*
 * Shows the figure on its own object when the pre-match state begins and hides it at the cup,
 * after-match and club states; until one of these events comes, nothing is changed.
 */
#include "game/scene/courtside/StaticCharacter.h"

#include "engine/runtime/SceneType.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/courtside/CourtsideFigure.h"

namespace Orvanne::Kestrune {

static const SceneType<StaticCharacter> staticCharacterType;

void StaticCharacter::Enabled()
{
    Listen(EnviromentController::StateChangedToPreMatch, &StaticCharacter::OnPreMatchState);
    for (auto* state : {&EnviromentController::StateChangedToWinCup, &EnviromentController::StateChangedToAfterMatch,
                        &EnviromentController::StateChangedToClub}) {
        Listen(*state, &StaticCharacter::OnAfterMatchState);
    }
}

void StaticCharacter::SetVisible(bool isVisible)
{
    // An object without a figure is passed over.
    if (auto* figure = Object().Get<CourtsideFigure>()) {
        figure->SetVisible(isVisible);
    }
}

} // namespace Orvanne::Kestrune
