#pragma once

#include "engine/runtime/Component.h"

#include <string>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Shows one trophy where it stands, with the player's name on it:
///
///     { "PrintLogoWinCupScenario": { "tournament": "international1", "place": 2 } }
class PrintLogoWinCupScenario final : public Component
{
public:
    static void Describe(Fields& fields);

    /// Another one.
    void Init(std::string tournament, int level, int place);

    void Started() override { Show(); }

private:
    void Show();

    /// Its id; none shows nothing.
    std::string _tournament;
    int _level = 1;
    int _place = 1;
    Ref<SceneObject> _trophy;
};

} // namespace Orvanne::Kestrune
