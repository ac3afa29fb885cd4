/*
 * Models a court action whose text keys and icon path are all built from the name of its id.
 */
#pragma once

#include "engine/data/EnumNames.h"
#include "game/data/tables/Requirements.h"

namespace Orvanne::Kestrune {

// A new action needs texts and an icon under the name that EnumName gives it.
enum class GameplayActionId
{
    None,
    RunaroundForehand,
    HalfVolley,
    JumpingSmash,
    FullstretchVolley,
    QuickRecovery,
    Slice,
    PowerShot,
    TwoHandedBackhand,
    JumpingBackhand,
    JumpingForehand,
};

/// Something that a player learns to do on court.
class GameplayActionInfo
{
public:
    GameplayActionId Id = GameplayActionId::None;
    Requirements UnlockRequirements;
    /// Not shown on the level road.
    bool IsHidden = false;

    std::string NameKey() const { return "actions." + EnumName(Id); }
    // Builds on the name key, so both texts of an action share one prefix.
    std::string DescriptionKey() const { return NameKey() + ".description"; }
    std::string LocalizedName() const;
    std::string LocalizedDescription() const;
    std::string Icon() const { return "actions/" + EnumName(Id); }

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
