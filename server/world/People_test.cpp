/*
 * Checks the promises that the world makes: unique and allowed names, enough opponents at each
 * strength, clans of a sensible size, and people who stay the same. The `PeopleTest` cases run for
 * several days on one shared world. The test with players' names makes a world of its own, because
 * it changes which names are taken, and compares it with the shared one.
 */
#include "server/world/People.h"

#include "game/core/CharSetHelper.h"
#include "game/data/tables/GameData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// The same world for all tests: it takes a moment to make.
People& World()
{
    static People world(GameData::Instance());
    return world;
}

class PeopleTest : public testing::TestWithParam<int>
{
protected:
    const int Day = GetParam();
    const std::vector<Person>& Everybody = World().On(Day)->All;
    // Keeps the day alive even when the shared world moves on to another.
    std::shared_ptr<const PeopleOfDay> Today = World().On(Day);
};

TEST_P(PeopleTest, HaveNamesOfTheirOwn)
{
    CharSet letters = CharSetHelper::CreatWhiteList();
    std::set<std::string> names;
    for (const Person& person : Today->All) {
        // Folded, so that names differing only in capitals or accents count as the same.
        EXPECT_TRUE(names.insert(FoldName(person.Name)).second) << person.Name;
        std::u32string name = DecodeText(person.Name);
        EXPECT_TRUE(name.size() >= 3 && name.size() <= 16) << person.Name;
        EXPECT_TRUE(std::all_of(name.begin(), name.end(), [&](char32_t c) { return letters.Contains(c); }))
            << person.Name;
        EXPECT_FALSE(World().Forbidden().IsForbidden(person.Name)) << person.Name;
    }
}

TEST_P(PeopleTest, AreOpponentsForEverybody)
{
    std::map<int, int> leagues;
    for (const Person& person : Today->All) {
        ++leagues[person.League];
    }
    // Only leagues that somebody is in get an entry, so ten entries mean that none is empty.
    EXPECT_EQ(leagues.size(), 10u);
    for (auto [league, count] : leagues) {
        EXPECT_GE(count, 150) << "league " << league;
    }
    // A season begins with everybody at 2900 or below.
    int highest = Day % 30 >= 15 ? 4500 : 3200;
    for (int rating = 100; rating <= highest; rating += 50) {
        // The level that somebody usually has by the time he reaches this rating; opponents must
        // be within three levels of it.
        double level = World().Life().Level(World().Life().DayOf(rating));
        int near = 0;
        for (int place : Today->FindByRating(rating - 50, rating + 50)) {
            near += std::abs(Today->All[static_cast<size_t>(place)].Level - level) <= 3.0;
        }
        EXPECT_GE(near, 30) << "rating " << rating;
    }
}

TEST_P(PeopleTest, ComeTogetherInClans)
{
    std::vector<int> sizes(World().ClanNames().size());
    for (const Person& person : Today->All) {
        if (person.Clan) {
            ++sizes[static_cast<size_t>(*person.Clan)];
        }
    }
    EXPECT_EQ(sizes.size(), 300u);
    for (size_t clan = 0; clan < sizes.size(); ++clan) {
        // Three is the number of founders, who stay for good; 40 is where following a friend ends.
        EXPECT_TRUE(sizes[clan] >= 3 && sizes[clan] <= 40) << World().ClanNames()[clan] << " has " << sizes[clan];
        EXPECT_LE(DecodeText(World().TextOfClan(static_cast<int>(clan))).size(), 300u);
    }
}

INSTANTIATE_TEST_SUITE_P(Days, PeopleTest, testing::Values(0, 357, 405));

TEST(People, StayTheSamePersonForEver)
{
    // A copy, since the day it comes from may be gone after this line.
    Person before = World().On(100)->All[17];
    std::optional<Person> later = World().Find(before.Id, 1000);
    ASSERT_TRUE(later);
    EXPECT_EQ(later->Name, before.Name);
    EXPECT_NE(World().On(1000)->All[17].Id, before.Id) << "somebody else is there now";
    // Covers a missing turn, one too high or negative, a leading zero, places that do not exist
    // and a letter at the end: an id must be written exactly as it was given.
    for (const char* unknown : {"", "17", "17.99", "17.-1", "017.0", "99999.0", "-1.0", "1.0x"}) {
        EXPECT_FALSE(World().Find(unknown, 1000)) << unknown;
    }
}

TEST(People, NoNewcomerHasAPlayersName)
{
    std::string players;
    // Takes `players` by reference, so filling it later changes what the world is told.
    People world(GameData::Instance(), [&players](const std::vector<std::string>&) {
        return players.empty() ? People::PlayersNames() : People::PlayersNames{{players, 500}};
    });
    // Names everybody up to day 500 while no player has a name yet; only later arrivals can be
    // affected.
    world.On(500);
    // Whom the next weeks would bring.
    std::vector<Person> expected;
    // The shared world knows of no players, so it shows the names that newcomers would get
    // undisturbed.
    auto then = World().On(520);
    for (const Person& person : then->All) {
        if (person.Joined > 500) {
            expected.push_back(person);
        }
    }
    // Also makes sure that the fifth and sixth below exist.
    ASSERT_GT(expected.size(), 100u);
    EXPECT_TRUE(world.IsNameFree(FoldName(expected[5].Name), 500));
    players = FoldName(expected[5].Name);
    EXPECT_NE(world.Find(expected[5].Id, 520)->Name, expected[5].Name);
    // The next newcomer keeps his name: a taken one changes only the person who would have had it.
    EXPECT_EQ(world.Find(expected[6].Id, 520)->Name, expected[6].Name);
}

TEST(Names, WhatPlayersWriteIsCheckedTwice)
{
    const ForbiddenNames& forbidden = World().Forbidden();
    // Capitals, accents and spaces go, and "Й" becomes "и".
    EXPECT_EQ(FoldName("Räv ÉLAN Йога"), "ravelanиога");
    for (const char* rude : {"Dumb Ass", "f.u.c.k", "xXHitlerXx"}) {
        EXPECT_TRUE(forbidden.IsRude(rude)) << rude;
    }
    // "Classic" and "Grass" contain a rude word by chance and must still pass.
    for (const char* fine : {"Classic Lob", "Andy Murray", "Grass Stains"}) {
        EXPECT_FALSE(forbidden.IsRude(fine)) << fine;
    }
}

} // namespace
} // namespace Orvanne::Kestrune
