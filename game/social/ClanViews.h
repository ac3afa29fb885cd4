#pragma once

#include "game/data/profile/ClanInfo.h"
#include "game/data/tables/Price.h"

namespace Orvanne::Kestrune {

class PlayerData;

// What pages of clans show, and which of their buttons a player has.

/// His own clan.
struct MyClanView
{
    /// `chosen`: the member whom he has touched; none before.
    MyClanView(const PlayerData& player, const ClanInfo& clan, const ClanMemberSummary* chosen);

    /// "23/25"
    std::string Places;
    bool CanLeave = false;
    bool CanDisband = false;
    /// He leads it, and others have paid for places there.
    bool IsKeptForSponsors = false;
    bool CanExpand = false;
    Price ExpandPrice;

    // The chosen member.
    bool CanPlay = false;
    bool CanKick = false;
};

/// Any other clan.
struct ClanInfoView
{
    ClanInfoView(const PlayerData& player, const ClanInfo& clan);

    bool CanJoin = false;
    /// It is full: he can buy a place for himself.
    bool CanExpandAndJoin = false;
    Price ExpandPrice;
    /// Why he can't, as the key of a text; empty when he can, or is in a clan.
    std::string LockedKey;
    /// From this level on he can join one; 0 when he has it.
    int NeededLevel = 0;
};

/// Without a clan.
struct NoClanView
{
    explicit NoClanView(const PlayerData& player);

    // The levels that he still needs; 0 when he may.
    int LevelToJoin = 0;
    int LevelToCreate = 0;
};

} // namespace Orvanne::Kestrune
