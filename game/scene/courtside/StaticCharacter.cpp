#include "game/scene/courtside/StaticCharacter.h"

#include "engine/runtime/SceneType.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/courtside/CourtsideFigure.h"

namespace Orvanne::Kestrune {

static const SceneType<StaticCharacter> sceneType;

void StaticCharacter::Enabled()
{
    Listen(EnviromentController::StateChangedToPreMatch, &StaticCharacter::OnPreMatchState);
    Listen(EnviromentController::StateChangedToAfterMatch, &StaticCharacter::OnAfterMatchState);
    Listen(EnviromentController::StateChangedToWinCup, &StaticCharacter::OnAfterMatchState);
}

void StaticCharacter::SetVisible(bool isVisible)
{
    if (auto* figure = Object().Get<CourtsideFigure>()) {
        figure->SetVisible(isVisible);
    }
}

} // namespace Orvanne::Kestrune
