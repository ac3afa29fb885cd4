#pragma once

#include "engine/ui/ListView.h"
#include "game/terms/SkillPointType.h"

namespace Orvanne::Kestrune {

/// The player's skills as cards, those with new cards first in sight.
class SkillsMainPage final : public Component
{
public:
    static void Describe(Fields& fields);

    void ShowSkill(SkillPointType skill);

    void Enabled() override;
    void Disabled() override;

private:
    void Refresh();
    void OnItemClicked(ListItemBase& item);

    Ref<ListView> _skills;
};

} // namespace Orvanne::Kestrune
