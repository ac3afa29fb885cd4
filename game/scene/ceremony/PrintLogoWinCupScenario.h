#pragma once

#include "engine/runtime/Component.h"

#include <optional>
#include <string>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Shows one trophy where it stands, with the player's name on it:
///
///     { "PrintLogoWinCupScenario": { "tournament": "paris", "place": 2 } }
///
/// Without a tournament it is the finest that he has won; who has won none doesn't see its object at all.
class PrintLogoWinCupScenario final : public Component
{
public:
    static void Describe(Fields& fields);

    /// Another one.
    void Init(std::string tournament, int level, int place);

    void Started() override;

private:
    void Show();

    /// Its id.
    std::string _tournament;
    int _level = 1;
    int _place = 1;
    /// None: this one.
    std::optional<int> _year;
    Ref<SceneObject> _trophy;
};

} // namespace Orvanne::Kestrune
