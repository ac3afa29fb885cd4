/*
 * Adds cards for a chosen skill, piece of equipment or boost, and sets or resets upgrades as a
 * whole. The choices are kept as indexes into the tables of GameData, and the buttons look the
 * records up there and pass them to the developer commands with the common count.
 */
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/BoostInfo.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/UserParametrInfo.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {
namespace {

/// Cards of any kind, as many as are wanted.
class CardsPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        const GameData& tables = GameData::Instance();
        rows.Number("How many", _count);
        rows.Choice("Skill", _skill, tables.Skills, [](const auto& skill) { return skill.Id; });
        // Read from the player's skills by the type of the chosen skill, so it follows the choice
        // above.
        rows.Value("How much of all that there is",
                   Player().Skills.GetNormalValueFromMin(tables.Skills.at(_skill)->Type));
        rows.Button("Add its cards", [&] { return Commands::DebugAddSkillCards(*tables.Skills.at(_skill), _count); });
        rows.Choice("Equipment", _equipment, tables.Equipment, [](const auto& item) { return item.Name; });
        rows.Button("Add its cards",
                    [&] { return Commands::DebugAddEquipmentCards(*tables.Equipment.at(_equipment), _count); });
        rows.Choice("Boost", _boost, tables.Boosts, [](const auto& boost) { return boost.Id; });
        // This command takes a plain pointer where the two above take references, since it also
        // has a meaning for null.
        rows.Button("Add its cards",
                    [&] { return Commands::DebugAddBoostCards(tables.Boosts.at(_boost).get(), _count); });
        // Null stands for all boosts here, so the choice above plays no part; the count still
        // does.
        rows.Button("Add cards of every boost", [&] { return Commands::DebugAddBoostCards(nullptr, _count); });
        rows.Group("All at once");
        rows.Number("Level of all skills", _level, Commands::DebugSetSkillsLevel);
        rows.Button("Take back all upgrades", Commands::DebugResetUpgrades);
        rows.Button("Begin with the first equipment", Commands::DebugResetInventory);
    }

    // Shared by all the buttons that add cards.
    int _count = 10;
    // This index and the two below must stay within their tables, as at() throws beyond the end.
    int _skill = 0;
    int _equipment = 0;
    int _boost = 0;
    // The value shown in the row, not read from the player: his skills may have other levels.
    int _level = 1;
};

const DeveloperPanelType<CardsPanel> cardsPanelType("Player", "Cards");

} // namespace
} // namespace Orvanne::Kestrune
