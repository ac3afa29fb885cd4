#pragma once

#include "server/world/People.h"

namespace Orvanne::Kestrune {

class PlayerData;

/// The people of the world as their profiles show them: cards and gear that go with their days and with their manner of
/// play, statistics, past leagues and the last matches.
class PersonProfiles
{
public:
    /// `agentAddress`: what stands before the names of their agents' files.
    PersonProfiles(People& people, const GameData& data, std::string agentAddress);

    std::shared_ptr<PlayerData> Make(const Person& person, int day) const;
    /// A fraction, of rated matches.
    static double WinRateOf(const Person& person);
    /// His manner of play.
    const WorldTables::Style& StyleOf(const Person& person) const;

private:
    /// Of a skill card, as it goes with his rating: so he is a fair opponent.
    double SkillUpgrades(const Person& person) const;
    void GiveSkills(PlayerData& player, const Person& person, const WorldTables::Style& style) const;
    void Dress(PlayerData& player, const Person& person, const WorldTables::Style& style) const;
    void ColorClothes(PlayerData& player, const Person& person) const;
    void WriteHistory(PlayerData& player, const Person& person, int day) const;
    void AddLastLeagues(PlayerData& player, const Person& person, int day, double winRate) const;
    void AddLastMatches(PlayerData& player, const Person& person, int day, double winRate) const;

    People& _people;
    const GameData& _data;
    std::string _agentAddress;
};

} // namespace Orvanne::Kestrune
