#pragma once

#include "game/data/profile/ClanInfo.h"
#include "server/storage/Database.h"
#include "server/world/World.h"

namespace Orvanne::Kestrune {

/// All clans: those of the world, which players may join, and those that players have founded, which people of the
/// world join one after the other.
///
/// What the table `clan_members` says of a player counts; his profile repeats it.
class ClanBook
{
public:
    ClanBook(World& world, Database& database, int64_t now);

    /// None when there is no such clan.
    std::optional<ClanInfo> Find(const std::string& id);
    /// Which clan the player is in, and as what.
    ClanData FindMembership(const std::string& playerId);
    std::shared_ptr<const ListOfClans> List();
    /// In the background: it takes long where there are many.
    void RenewList();
    bool IsNameTaken(const std::string& name, const std::string& exceptClan = {});

    // They check nothing: rules do.

    /// Gives its id.
    std::string Found(const std::string& leaderId, const ClanInfo& clan);
    void Change(const ClanInfo& clan);
    void Join(const std::string& clanId, const std::string& playerId);
    void AddPlace(const ClanInfo& clan, const std::string& sponsorId);
    void Leave(const std::string& playerId);
    void Disband(const std::string& id);
    /// A player who is gone for good; what he has led goes to the best member.
    void Forget(const std::string& playerId);

private:
    struct Row
    {
        std::string Id;
        std::string Name;
        std::string Description;
        std::string LeaderId;
        int MinRating = 0;
        int MaxMembers = 0;
        int Location = 0;
        int64_t Founded = 0;
    };

    const PeopleOfDay& Today();
    std::optional<Row> FindRow(const std::string& id);
    /// Gives the number of members too.
    std::pair<ListOfClans, int64_t> GatherList();
    void AddRow(const std::string& id, const std::string& name);
    std::optional<int> WorldClan(std::string_view id) const;
    ClanInfo FromWorld(int clan);
    void AddMembers(ClanInfo& clan);
    std::optional<Person> FindPerson(const std::string& id);
    ClanMemberSummary MemberOf(const Person& person);
    /// Whoever likes the clan comes by himself, one in a day or so.
    void Recruit(const Row& clan);
    /// A leader who has been away for long hands over.
    void ReplaceLeader(Row& clan);
    /// Somebody must lead: the best one, when the leader is gone.
    void EnsureLeader(ClanInfo& clan);
    static int RatingOf(const ClanInfo& clan);

    World& _world;
    Database& _database;
    const int64_t _now;
    std::shared_ptr<const PeopleOfDay> _today;
};

} // namespace Orvanne::Kestrune
