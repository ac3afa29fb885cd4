#include "game/session/NextSceneLoader.h"

#include "engine/runtime/SceneDocument.h"

namespace Orvanne::Kestrune {

static const SceneType<NextSceneLoader> sceneType;

void NextSceneLoader::Describe(Fields& fields)
{
    fields("scene", &NextSceneLoader::sceneName)("Progressed", &NextSceneLoader::Progressed_E);
}

} // namespace Orvanne::Kestrune
