#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/Scenes.h"

#include <optional>
#include <string>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Loads the next scene in place of this one as soon as it is enabled.
class NextSceneLoader final : public Component
{
public:
    std::string sceneName;
    /// How far it is, in every frame, from 0 to 1: a bar's length.
    Event<float> Progressed_E;

    static void Describe(Fields& fields);
    void Enabled() override { _load = Scenes::Load(sceneName); }
    void Frame() override { Progressed_E.Invoke(_load->Progress()); }

private:
    std::optional<SceneLoad> _load;
};

} // namespace Orvanne::Kestrune
