#pragma once

namespace Orvanne::Kestrune {

enum class CharacterTypes
{
    Player,
    Opponent,
    ClubMember
};

/// Who decides where a character moves and hits.
enum class CommanderTypes
{
    None,
    Human,
    WallAI,
    PluginAI
};

} // namespace Orvanne::Kestrune
