// Holds the authored tables to their design rules, which `content/data/README.md` tells. Wrong references and misspelt
// keys show when the tables are loaded. Who tunes them reads the messages: they name the file and what to mend.

#include "engine/data/Format.h"
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Ratings.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/Achievement.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/CoachInfo.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/GameplayActionInfo.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/data/tables/LocationInfo.h"
#include "game/data/tables/PlayerTemplate.h"
#include "game/data/tables/ProductInfo.h"
#include "game/data/tables/SeasonInfo.h"
#include "game/data/tables/TipData.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/data/tables/TrainingChallengeInfo.h"
#include "game/data/tables/TrainingMode.h"
#include "game/localization/LocalizationManager.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <set>

namespace Orvanne::Kestrune {
namespace {

// Fixture with the checks that the tests share. The world is declared before `data`, so it is
// constructed before the tables are asked for. The helpers use EXPECT, so one run goes on after a
// bad record and lists the others too.
class ContentTables : public testing::Test
{
protected:
    TestWorld world;
    const GameData& data = GameData::Instance();

    static void ExpectText(const std::string& key)
    {
        // A missing text is recognised by the ending " null" of what Text() returns, so a real
        // text must not end that way.
        EXPECT_FALSE(LocalizationManager::Text(key).ends_with(" null")) << "localization: there is no text " << key;
    }
    template <class List, class Id>
    static void ExpectUnique(const char* file, const List& list, Id id)
    {
        // The element type is deduced from the getter. `list.front()` stands inside decltype and
        // is not evaluated, so an empty list does no harm; decay makes a plain value type of a
        // getter that returns a reference.
        std::set<std::decay_t<decltype(id(*list.front()))>> known;
        for (const auto& entry : list) {
            EXPECT_TRUE(known.insert(id(*entry)).second) << file << ": two records have the id " << id(*entry);
        }
    }
    // Compares neighbours strictly, so equal values fail in both directions, while a list with
    // fewer than two entries passes. Messages count from one: for 10, 20, 20 the failure is at i =
    // 2 and reads "entry 3 has 20, which must be more than the 20 before it".
    template <class List, class Value>
    static void ExpectRising(const std::string& what, const List& list, Value value, bool isRising = true)
    {
        for (size_t i = 1; i < list.size(); ++i) {
            auto before = value(list[i - 1]);
            auto here = value(list[i]);
            EXPECT_TRUE(isRising ? here > before : here < before)
                << what << ": entry " << i + 1 << " has " << here << ", which must be " << (isRising ? "more" : "less")
                << " than the " << before << " before it";
        }
    }
    template <class List, class Value>
    static void ExpectFalling(const std::string& what, const List& list, Value value)
    {
        ExpectRising(what, list, value, false);
    }
    /// Somebody can reach it.
    void ExpectReachable(const char* file, const std::string& id, const Requirements& requirements) const
    {
        // Reachable means open at the highest player level and in the highest league together, the
        // best that a player can bring.
        EXPECT_TRUE(IsOpen(requirements, data.PlayerLevelProgression.MaxLevel(), GameConfig::ChampionsLeague))
            << file << ": nobody reaches what " << id << " requires";
    }
    // Both limits are inclusive and both must hold: a requirement of level 5 and league 2 is open
    // at level 5 in league 2, but not at level 20 in league 1.
    static bool IsOpen(const Requirements& requirements, int level, int league)
    {
        return requirements.PlayerLevel <= level && requirements.LeagueLevel <= league;
    }
};

/// What a player gets out of it at least, in coins: cards that he has no use for are exchanged.
float ExchangeValue(const RewardSet& set)
{
    // Chances count as averages: 4 cards with a chance of 0.25 weigh as much as one sure card.
    // Premium coins and boost cards don't enter the sum, so a reward that grows by these alone
    // does not count as a rise in the tests that compare worth.
    float ultimate = static_cast<float>(set.RandomUltimateCards) * set.RandomUltimateChance;
    float common = static_cast<float>(set.RandomEquipmentCards) * set.RandomEquipmentChance;
    return static_cast<float>(set.Coins + set.RandomSkillCards * RewardSet::SkillExchangeRate) +
           common * RewardSet::CommonEquipmentExchangeRate + ultimate * RewardSet::UnlimitedEquipmentExchangeRate;
}

TEST_F(ContentTables, EveryRecordHasItsOwnIdAndItsTexts)
{
    auto id = [](const auto& entry) { return entry.Id; };
    ExpectUnique("characters.json", data.Characters, id);
    ExpectUnique("rarities.json", data.CardProgressions, id);
    ExpectUnique("arenas.json", data.Arenas, [](const LocationInfo& arena) { return arena.Type; });
    ExpectUnique("calendar.json", data.Tournaments.Schedule(), id);
    ExpectUnique("equipment.json", data.Equipment, id);
    // EnumName gives a text, which the set can hold and the message can print.
    ExpectUnique("skills.json", data.Skills, [](const UserParametrInfo& skill) { return EnumName(skill.Type); });
    // Two records of a file must not share a name key, even when their ids differ. The description
    // is checked where the record type has a DescriptionKey() method; the choice falls at compile
    // time, so types without one can use the same lambda.
    auto check = [&](const char* file, const auto& list) {
        ExpectUnique(file, list, [](const auto& entry) { return entry.NameKey(); });
        for (const auto& entry : list) {
            ExpectText(entry->NameKey());
            if constexpr (requires { entry->DescriptionKey(); }) {
                ExpectText(entry->DescriptionKey());
            }
        }
    };
    check("flags.json", data.Flags);
    check("skills.json", data.Skills);
    check("equipment.json", data.Equipment);
    check("boosts.json", data.Boosts);
    check("actions.json", data.Actions);
    check("seasons.json", data.Seasons);
    check("arenas.json", data.Arenas);
    check("tournaments.json", data.Tournaments.Tournaments);
    check("coaches.json", data.Coaches);
    check("products.json", data.Products);
    for (const auto& achievement : data.Achievements) {
        ExpectText(achievement->LocalizationKey());
        ExpectText(achievement->DescriptionKey());
    }
    for (const auto& league : data.CurrentBalance.Leagues) {
        ExpectText(league->NameKey);
    }
    for (const auto& rarity : data.CardProgressions) {
        ExpectText(rarity->NameKey);
    }
    for (const GameFeatureInfo* feature : data.AllFeatures()) {
        ExpectText(feature->NameKey);
        ExpectText(feature->DescriptionKey);
    }
    for (const TrainingMode& mode : data.TrainingModes) {
        ExpectText(mode.NameKey);
    }
    // The touch key must have a text. An empty keyboard or gamepad key is allowed and skipped, but
    // one that is filled in must lead to a text as well.
    auto checkInputs = [](const std::string& touch, const std::string& keyboard, const std::string& gamepad) {
        ExpectText(touch);
        for (const std::string* key : {&keyboard, &gamepad}) {
            if (!key->empty()) {
                ExpectText(*key);
            }
        }
    };
    for (const TipData& tip : data.Tips) {
        checkInputs(tip.TouchscreenKey, tip.KeyboardKey, tip.GamepadKey);
    }
    for (const TrainingChallengeInfo& challenge : data.Challenges) {
        checkInputs(challenge.NameKey, challenge.KeyboardNameKey, challenge.GamepadNameKey);
    }
    for (const auto& arena : data.Arenas) {
        // The arena names its scene without folder and extension; "Beach" would have to exist as
        // scenes/Beach.json below the content folder.
        EXPECT_TRUE(std::filesystem::exists(Folders::Content() / "scenes" / (arena->Scene + ".json")))
            << "arenas.json: there is no scene " << arena->Scene;
    }
}

TEST_F(ContentTables, HaveWhatTheGameCannotDoWithout)
{
    // The table must hold exactly as many skills as the code counts, and both balances below
    // exactly one league for each level up to ChampionsLeague. Whoever adds a skill or a league
    // has to change the constant and the tables together.
    EXPECT_EQ(data.Skills.size(), static_cast<size_t>(SkillCount));
    EXPECT_EQ(data.FirstBalance.Leagues.size(), static_cast<size_t>(GameConfig::ChampionsLeague));
    EXPECT_EQ(data.CurrentBalance.Leagues.size(), static_cast<size_t>(GameConfig::ChampionsLeague));
    EXPECT_TRUE(data.Tournaments.QuickEasy() && data.Tournaments.QuickNormal() && data.Tournaments.QuickHard());
    EXPECT_TRUE(data.DefaultMaleCharacter && data.DefaultFemaleCharacter && data.DefaultRacket && data.DefaultArena);
    EXPECT_TRUE(data.DefaultSeasonPassProduct && data.PromotedSeasonPassProduct && data.FallbackFlag);
    EXPECT_TRUE(data.UltimateCardProgression->IsUltimate());
    for (const auto& rarity : data.CardProgressions) {
        EXPECT_EQ(rarity->CardBackgroundColors.size(), 2u) << "rarities.json, colors of " << rarity->Id;
    }
    EXPECT_TRUE(data.BoostColors.size() == 3 && data.BoostColorsDisabled.size() == 3) << "game.json, boostColors";
    // The ultimate progression exists in both balances. Adding an upgrade level to one of them
    // means adding it to the other too.
    EXPECT_EQ(data.FirstBalance.UltimateCardProgression->MaxLevel(), data.UltimateCardProgression->MaxLevel())
        << "game.json, firstBalance: an item has the same levels for everybody";
    EXPECT_TRUE(data.FindCharacter(19201) && data.FindCharacter(19207)) << "the coaches' bodies";
    for (const auto& skin : data.Characters) {
        EXPECT_TRUE(skin->DefaultTop.Item && skin->DefaultShoes.Item && skin->DefaultHeadband.Item &&
                    skin->DefaultArmband.Item)
            << "characters.json: " << skin->Id << " is not fully dressed";
    }
    for (const TrainingMode& mode : data.TrainingModes) {
        EXPECT_TRUE(data.GetCoach(mode.CoachId)) << "game.json, trainings: there is no coach " << mode.CoachId;
    }
    // The two levels stand in different files, so moving the unlock of the slice means editing
    // both.
    EXPECT_EQ(data.GetTrainingChallenge(TutorialType::SwipeSlice)->Requirements.PlayerLevel,
              data.GetGameplayAction(GameplayActionId::Slice)->UnlockRequirements.PlayerLevel)
        << "The slice is taught (challenges.json) when it unlocks (actions.json).";
}

TEST_F(ContentTables, EveryCurveRises)
{
    const PlayerLevelProgression& levels = data.PlayerLevelProgression;
    // Equal steps are allowed here, unlike in ExpectRising. The loop ends before the highest
    // level, from which no further level-up leads: with 20 levels the last comparison is 19
    // against 18.
    for (int level = 2; level < levels.MaxLevel(); ++level) {
        EXPECT_GE(levels.GetLevelUpExp(level), levels.GetLevelUpExp(level - 1))
            << "game.json, levels: level " << level << " takes less experience than the one before";
    }
    // Each step must cost more cards and more coins than the one before and bring more experience.
    // Two equal steps in a row already fail.
    for (const auto& rarity : data.CardProgressions) {
        std::string upgrades = "rarities.json, upgrades of " + rarity->NameKey;
        ExpectRising(upgrades + ", cards", rarity->Upgrades, [](const auto& step) { return step.Cards; });
        ExpectRising(upgrades + ", coins", rarity->Upgrades, [](const auto& step) { return step.Price.Value; });
        ExpectRising(upgrades + ", experience", rarity->Upgrades,
                     [](const auto& step) { return step.GainedExpPoints; });
    }
    // Both balances go through the same checks, each paired with the name of its file so that a
    // message points to the right one.
    for (const auto& [file, table] : {std::pair("leagues_v1.json", &data.FirstBalance.Leagues),
                                      std::pair("leagues.json", &data.CurrentBalance.Leagues)}) {
        ExpectRising(Format("{0}, rating", file), *table, [](const auto& league) { return league->Rating; });
        ExpectRising(Format("{0}, worth of win", file), *table,
                     [](const auto& league) { return ExchangeValue(league->WinMatchReward); });
        ExpectRising(Format("{0}, worth of the first place", file), *table,
                     [](const auto& league) { return ExchangeValue(league->GetLeagueEndReward(1)); });
        for (const auto& league : *table) {
            // The comparison is strict: if a win is worth 100, a defeat worth 49 passes and one
            // worth 50 fails.
            EXPECT_GT(ExchangeValue(league->WinMatchReward), 2.0f * ExchangeValue(league->LoseMatchReward))
                << file << ", " << league->NameKey << ": losing must be worth less than half of winning";
            EXPECT_GE(league->LeagueEndRewards.size(), 3u)
                << file << ", " << league->NameKey << ": three places are cups";
            // Place 1 comes first in the list, so worth must fall from entry to entry. The sets
            // are stored by value, which is why ExchangeValue itself can serve as the getter.
            ExpectFalling(Format("{0}, worth of the places of {1}", file, league->NameKey), league->LeagueEndRewards,
                          ExchangeValue);
        }
    }
    ExpectRising("rating.json, rating", data.Rating.Levels, [](const auto& level) { return level.Rating; });
    EXPECT_GT(data.Rating.Levels.back().Rating, data.ResetRating) << "rating.json: the road must go on after a reset";
    for (const Balance* balance : {&data.FirstBalance, &data.CurrentBalance}) {
        // The reset rating must clear the threshold of the last league by 150 in both balances. If
        // that league starts at 3000, ResetRating has to be 3150 or more; raising the league alone
        // breaks this.
        EXPECT_GE(data.ResetRating, balance->Leagues.back()->Rating + 150)
            << "leagues: whom a new season takes back to that must not fall out of the highest one by a few defeats";
    }
    // League and place are folded into one number to check the order of both at once: league 2,
    // place 3 gives 203 and stands before league 3, place 1 with 301. This works while places stay
    // below 100, and a pair listed twice fails as well.
    ExpectRising("hourly_rewards.json, leagues first, then places", data.HourlyLeaderboardRewrads,
                 [](const auto& entry) { return entry.LeagueLvl * 100 + entry.Place; });
    // A bigger pack gives more for the money.
    for (auto amount : {&ProductInfo::PremiumCoins, &ProductInfo::GoldCoins, &ProductInfo::PackedSkillCards}) {
        // The outer loop runs over pointers to members, so the same code measures each of the
        // three amounts. A pack that holds two of them enters both lists.
        std::vector<float> perDollar;
        for (const auto& product : data.Products) {
            // Bundles are left out, since their price also pays for something else: named skills,
            // a base product or premium status. The remaining packs are compared in table order,
            // so they must be listed from the poorest rate to the best: 100 coins for 1 dollar,
            // then 550 for 5, gives 100 and 110 and passes.
            if ((*product).*amount > 0 && product->Skills.empty() && !product->BaseProduct &&
                product->PremiumStatusDuration == 0) {
                perDollar.push_back(static_cast<float>((*product).*amount) / product->Dollars);
            }
        }
        ExpectRising("products.json, what a dollar buys in the packs of one kind", perDollar,
                     [](float value) { return value; });
    }
}

// A zero too many, a minus that slipped in: nothing of that size is meant.
TEST_F(ContentTables, NumbersStayWithinReason)
{
    // Both bounds belong to the range. A value that is not a number fails too, because neither
    // comparison holds for it.
    auto expect = [](const std::string& where, float value, float least, float most) {
        EXPECT_TRUE(value >= least && value <= most)
            << where << ": " << value << " is not between " << least << " and " << most;
    };
    auto expectSizes = [&](const std::string& where, int coins, int premium, int cards) {
        expect(where + ", coins", static_cast<float>(coins), 0, 1000);
        expect(where + ", premium", static_cast<float>(premium), 0, 30);
        expect(where + ", cards", static_cast<float>(cards), 0, 200);
    };
    auto expectSet = [&](const std::string& where, const RewardSet& set) {
        expectSizes(where, set.Coins, set.PremiumCoins, set.CountRandomCards());
        // Besides the limit of 200 on the total, each kind of random card has its own limit of
        // 100, so a slip in a single field shows even when the total still fits.
        for (int cards :
             {set.RandomSkillCards, set.RandomEquipmentCards, set.RandomUltimateCards, set.RandomBoostCards}) {
            expect(where + ", cards", static_cast<float>(cards), 0, 100);
        }
    };
    auto expectSets = [&](const std::string& where, const std::vector<RewardSet>& sets) {
        for (const RewardSet& set : sets) {
            expectSet(where, set);
        }
    };
    auto expectReward = [&](const std::string& where, const RewardData& reward) {
        // Unlike a RewardSet, which may be all zeros here, a RewardData must contain something: an
        // achievement or a challenge without a reward is an error.
        expectSizes(where, reward.Coins, reward.PremiumCoins,
                    reward.GetSkillCount() + reward.GetEquipmentCount() + reward.GetBoostCount());
        EXPECT_FALSE(reward.IsEmpty()) << where << ": it has no reward";
    };
    for (const auto& [file, table] : {std::pair("leagues_v1.json", &data.FirstBalance.Leagues),
                                      std::pair("leagues.json", &data.CurrentBalance.Leagues)}) {
        for (const auto& league : *table) {
            std::string where = Format("{0}, {1}", file, league->NameKey);
            expectSets(where, league->LeagueEndRewards);
            // The two match rewards are copied into a temporary list so that they can pass through
            // the same check as the places.
            expectSets(where, {league->WinMatchReward, league->LoseMatchReward});
        }
    }
    for (const auto& tournament : data.Tournaments.Tournaments) {
        expectSets("tournaments.json, " + tournament->Id, tournament->Rewards);
    }
    for (const auto& level : data.Rating.Levels) {
        expectSet(Format("rating.json, {0}", level.Rating), level.RatingReward);
    }
    for (const HourlyLeaderboardReward& entry : data.HourlyLeaderboardRewrads) {
        expectSet(Format("hourly_rewards.json, league {0}", entry.LeagueLvl), entry.RewardSet);
    }
    expectSets("game.json, dailyRewards", data.DailyRewards);
    expectSets("game.json, adCoins", data.AdsRewardsCoinsData.RewardsArray);
    expectSets("game.json, adCards", data.AdsRewardsCardsData.RewardsArray);
    for (const auto& season : data.Seasons) {
        std::string where = "seasons.json, " + season->Id;
        // A season shorter than one day comes out below 1 and fails, as does one whose end lies
        // before its start.
        expect(where + ", days", static_cast<float>(season->Duration() / TimeUtility::DayLength), 1, 100);
        expect(where + ", levelPrice", static_cast<float>(season->SeasonPointsLevelPrice), 1, 1000);
        for (const SeasonInfo::SeasonLevelInfo& level : season->Levels()) {
            expectSets(where, {level.StandardReward, level.SeasonPassReward});
        }
    }
    for (const auto& achievement : data.Achievements) {
        expectReward("achievements.json, " + achievement->Id, achievement->Reward);
        expect("achievements.json, " + achievement->Id + ", target", static_cast<float>(achievement->TargetProgress), 1,
               5000);
    }
    for (const TrainingChallengeInfo& challenge : data.Challenges) {
        expectReward("challenges.json, " + EnumName(challenge.Type), challenge.Reward);
    }
    for (const DailyOfferInfo& offer : data.DailyOffers) {
        std::string where = Format("daily_offers.json, slot {0}", offer.Slot);
        expectSizes(where, offer.Coins, offer.PremiumCoins, offer.CardsCount);
        expect(where + ", limit", static_cast<float>(offer.Limit), 1, 10);
    }
    for (const auto& boost : data.Boosts) {
        expect("boosts.json, " + boost->Id + ", cardsWhenUnlocked", static_cast<float>(boost->CardsToAddWhenUnlocked),
               0, 20);
        expect("boosts.json, " + boost->Id + ", premiumPerCard", boost->PremiumCoinsPriceFactor, 0.1f, 20);
    }
    for (const auto& skill : data.Skills) {
        // The default may equal the minimum but must stay below the maximum, so 10, 10, 20 passes
        // and 10, 20, 20 does not.
        EXPECT_TRUE(skill->MinPhysicalValue <= skill->DefaultPhysicalValue &&
                    skill->DefaultPhysicalValue < skill->MaxPhysicalValue)
            << "skills.json, " << skill->Id << ": its physical values must rise from min over default to max";
    }
    for (const auto& item : data.Equipment) {
        // The bonuses of the highest level are the ones checked. A slip in a lower level does not
        // show here.
        for (const RacquetParamsInfo& best : item->GetLevel(item->MaxLevel()).Bonuses) {
            expect("equipment.json, " + item->Name + ", bonuses", static_cast<float>(best.Value), 1, 30);
        }
    }
    for (const auto& coach : data.Coaches) {
        expect("coaches.json, " + coach->Id + ", hireCost", static_cast<float>(coach->HireCost.Value), 0, 1000);
    }
    for (const auto& product : data.Products) {
        // The limits apply to what Aggregate() returns for the product, and they are wider than
        // those of rewards: up to 10,000 coins instead of 1000.
        RewardData contents = product->Aggregate();
        expect("products.json, " + product->Id + ", coins", static_cast<float>(contents.Coins), 0, 10'000);
        expect("products.json, " + product->Id + ", premium", static_cast<float>(contents.PremiumCoins), 0, 10'000);
        for (int cards : {contents.GetSkillCount(), contents.GetEquipmentCount()}) {
            expect("products.json, " + product->Id + ", cards", static_cast<float>(cards), 0, 200);
        }
    }
    for (const auto& player : data.PlayerTemplates) {
        for (auto [skill, value] : player->Skills) {
            expect("player_templates.json, " + player->Id, static_cast<float>(value), 1, 100);
        }
    }
}

// Even for a player who never leaves the first league: experience comes from upgrades alone.
TEST_F(ContentTables, EveryLevelCanBeReachedAndBringsSomething)
{
    int maxLevel = data.PlayerLevelProgression.MaxLevel();
    // ASSERT ends this test at once if the number of levels changes. Whoever adds levels has to
    // change this number too, and then gets the checks below for the new ones.
    ASSERT_EQ(maxLevel, 20);
    for (int level = 1; level < maxLevel; ++level) {
        // The sum starts afresh on each level and takes in every upgrade step of everything open
        // there in league 1, because GetExpForLevel is compared with a total. Example for level 3:
        // two open skills with steps of 10, 20 and 30 and one item with 5 and 15 give 2 * 60 + 20
        // = 140, so level 4 may ask for 140 at most.
        int exp = 0;
        auto add = [&](const Requirements& requirements, const CardProgressionInfo* progression) {
            // A record without a progression has no upgrades and adds no experience. An item adds
            // the steps of its rarity, so two items of one rarity count twice.
            if (progression && IsOpen(requirements, level, 1)) {
                for (const CardUpgradeInfo& step : progression->Upgrades) {
                    exp += step.GainedExpPoints;
                }
            }
        };
        for (const auto& skill : data.Skills) {
            add(skill->UnlockRequirements, skill->Progression.get());
        }
        for (const auto& item : data.Equipment) {
            add(item->UnlockRequirements, item->Rarity.get());
        }
        EXPECT_GE(exp, data.PlayerLevelProgression.GetExpForLevel(level + 1))
            << "game.json, levels: all upgrades that are open on level " << level << " don't lead to the next one";

        // Looks for an entry that requires exactly the next level; its league is not considered.
        // One such entry in any of the four tables is enough, and since the loop starts at 1, the
        // levels 2 up to the highest are covered.
        auto opens = [next = level + 1](const auto& list) {
            return std::any_of(list.begin(), list.end(),
                               [&](const auto& entry) { return entry->UnlockRequirements.PlayerLevel == next; });
        };
        EXPECT_TRUE(opens(data.Skills) || opens(data.Equipment) || opens(data.Boosts) || opens(data.Actions))
            << "No skill, item, boost or action requires level " << level + 1 << ": there is nothing to hope for";
    }
    // Here the highest league counts, not the first as in the loop above: a record may ask for
    // more than a first-league player attains, as long as somebody can meet it.
    for (const auto& skill : data.Skills) {
        ExpectReachable("skills.json", skill->Id, skill->UnlockRequirements);
    }
    for (const auto& item : data.Equipment) {
        ExpectReachable("equipment.json", item->Name, item->UnlockRequirements);
    }
    for (const auto& boost : data.Boosts) {
        ExpectReachable("boosts.json", boost->Id, boost->UnlockRequirements);
    }
    for (const auto& action : data.Actions) {
        ExpectReachable("actions.json", EnumName(action->Id), action->UnlockRequirements);
    }
    for (const TrainingChallengeInfo& challenge : data.Challenges) {
        ExpectReachable("challenges.json", EnumName(challenge.Type), challenge.Requirements);
    }
}

// Nothing pays for itself: who buys and exchanges, again and again, gets poorer.
TEST_F(ContentTables, NoRewardIsWorthMoreThanItsPrice)
{
    for (const DailyOfferInfo& offer : data.DailyOffers) {
        // Adds the slot to the messages of all checks in this round of the loop, which therefore
        // don't repeat it.
        SCOPED_TRACE(Format("daily_offers.json, an offer of slot {0}", offer.Slot));
        // The price must exceed the exchange value strictly. At an exchange rate of 5, an offer of
        // 10 cards has to cost more than 50.
        if (offer.Type == DailyOfferType::Skill) {
            EXPECT_GT(offer.Price.Value, offer.CardsCount * RewardSet::SkillExchangeRate)
                << "the cards are worth more in exchange than they cost";
        }
        EXPECT_FALSE(offer.PremiumCoins > 0 && offer.Price.Currency == CurrencyType::Coins)
            << "coins must not buy premium coins";
        // A free offer passes if it is paid for by watching an advert, is of the type Equipment or
        // gives no more than 5 coins. Free 5 coins are a gift; free 6 are an error.
        EXPECT_TRUE(!offer.Price.IsFree() || offer.IsWatchAd || offer.Type == DailyOfferType::Equipment ||
                    offer.Coins <= 5)
            << "it needs a price or an advert";
    }
    for (const auto& item : data.Equipment) {
        int exchange =
            item->IsUltimate() ? RewardSet::UnlimitedEquipmentExchangeRate : RewardSet::CommonEquipmentExchangeRate;
        // Premium coins are converted at ten coins each so that both currencies compare with the
        // exchange rate: a price of 30 premium coins counts as 300.
        int coins = item->Price.Value * (item->Price.Currency == CurrencyType::PremiumCoins ? 10 : 1);
        EXPECT_GT(coins, exchange) << "equipment.json: " << item->Name << " is worth more in exchange than it costs";
        // Works in both directions: an ultimate item priced in coins fails, and so does a common
        // one priced in premium coins.
        EXPECT_EQ(item->Price.Currency == CurrencyType::PremiumCoins, item->IsUltimate())
            << "equipment.json: " << item->Name << ": ultimate cards, and no others, cost premium coins";
    }
    for (const auto& league : data.CurrentBalance.Leagues) {
        for (auto [type, reward] : {std::pair(TrainingType::Basic, &league->WinBasicTrainingMatchReward),
                                    std::pair(TrainingType::Advanced, &league->WinAdvancedTrainingMatchReward)}) {
            // Equality is allowed: a training that is won may give back its price, but no more. As
            // the reward is that of a win, a defeat is not considered.
            EXPECT_LE(ExchangeValue(*reward), data.GetTrainingMode(type)->Price.Value)
                << "leagues.json, " << league->NameKey << ": " << EnumName(type) << " training pays for itself";
        }
    }
    // A bought season level gives fewer premium coins than it costs, even to a champion, who gets the most.
    float scale = GameData::GetLeagueScale(GameConfig::ChampionsLeague);
    // The levels of the first season in the table are the ones checked. Both rewards are added
    // because an owner of the season pass gets both: 10 and 20 premium coins after scaling make
    // 30, and the level must cost at least 31.
    for (const SeasonInfo::SeasonLevelInfo& level : data.Seasons.front()->Levels()) {
        int premium = RewardSet::Scale(level.StandardReward, scale).PremiumCoins +
                      RewardSet::Scale(level.SeasonPassReward, scale).PremiumCoins;
        EXPECT_LT(premium, data.PurchaseLevelPrice.Value)
            << "seasons.json: a champion gets more premium coins out of a level than it costs to buy";
    }
}

// Its matches pay as those of the league do, and cost no energy: so the prizes must not pay for much more than the
// entry.
TEST_F(ContentTables, ATournamentIsWorthATryAndNoGoldMine)
{
    for (const auto& tournament : data.Tournaments.Tournaments) {
        std::string name = "tournaments.json, " + tournament->Id;
        // With 3 rounds there are 4 places, and place 4 is for a defeat in the first match. A list
        // of at most 3 rewards leaves that place empty. A longer one ends the whole test,
        // including the tournaments that follow.
        ASSERT_LE(tournament->Rewards.size(), static_cast<size_t>(tournament->Rounds))
            << name << ": who loses his first match gets nothing";
        ExpectFalling(name + ", worth of the places", tournament->Rewards, ExchangeValue);
        // The rating range is relative to the player, who stands at 0, and its middle serves as
        // the typical opponent: bounds of -50 and 150 give 50.
        int opponent = (tournament->RatingRangeLower + tournament->RatingRangeUpper) / 2;
        float chance = PlayerDataUtility::GetWinChance(0, opponent);
        // Expected number of matches when the first defeat ends the tournament, as the closed form
        // of 1 + p + p² and so on. With a chance of 0.5 and 3 rounds it is (1 - 0.125) / 0.5 =
        // 1.75, the same as 1 + 0.5 + 0.25. The chance must stay below 1, or the division has no
        // result.
        float matches = (1.0f - std::pow(chance, static_cast<float>(tournament->Rounds))) / (1.0f - chance);
        TournamentScheduleRecord scheduled;
        scheduled.Tournament = tournament;
        // Checks both ends of the range of players: the lowest league that may enter, which for a
        // pro tournament is the one required to join, and the highest. Rewards and prices are
        // asked for anew in each.
        for (int level :
             {tournament->IsPro ? data.JoinTournamentPro.Requirements.LeagueLevel : 1, GameConfig::ChampionsLeague}) {
            PlayerData player;
            player.BalanceVersion = 2;
            player.LeagueLevel = level;
            float prize = 0.0f;
            float reached = 1.0f;
            // Walks from the first defeat up to the victory. `reached` is the probability of still
            // being in at this point, and losing here gives this place. With 2 rounds and a chance
            // of 0.5, the places 3, 2 and 1 weigh 0.5, 0.25 and 0.25, which add up to 1. Going
            // from place 1 downwards would attach the wrong probabilities.
            for (int place = tournament->Rounds + 1; place >= 1; --place) {
                // Place 1 has no further match to lose, so it takes all the probability that is
                // left.
                float isLast = place == 1 ? 1.0f : 1.0f - chance;
                prize += reached * isLast *
                         ExchangeValue(PlayerDataUtility::GetTournamentReward(player, *tournament, place));
                reached *= chance;
            }
            const LeagueInfo& league = *data.CurrentBalance.GetLeagueByLevel(level);
            // A league match is valued at the mean of victory and defeat, as if half of them were
            // won, whatever the chance in the tournament is.
            float match = (ExchangeValue(league.WinMatchReward) + ExchangeValue(league.LoseMatchReward)) / 2.0f;
            auto price = static_cast<float>(PlayerDataUtility::GetJoinPrice(player, scheduled).Value);
            EXPECT_GT(prize, price * 0.5f) << name << ": in league " << level << " it gives too little for its price";
            // What remains after the price is measured against the same number of league matches.
            // With 1.75 matches worth 40 each, the gain must stay below 140, or below 70 for an
            // unlimited tournament.
            EXPECT_LT(prize - price, matches * match * (tournament->IsUnlimited ? 1.0f : 2.0f))
                << name << ": in league " << level << " its prizes give too much for its price";
        }
    }
}

TEST_F(ContentTables, SomeTournamentIsOpenOnEveryDay)
{
    int64_t start = DateTime(2027, 1, 1).Milliseconds();
    // A copy, since generating adds to the calendar and the tables themselves are const and shared
    // by the other tests.
    auto calendar = data.Tournaments;
    calendar.GenerateTournamentsIfNecessary(2028);
    for (const auto& record : calendar.Schedule()) {
        // The announcement may coincide with the start, but the end must come after it. An EndTime
        // of -1 is exempt from that comparison.
        bool isOrdered =
            record->AnnounceTime <= record->StartTime && (record->StartTime < record->EndTime || record->EndTime == -1);
        EXPECT_TRUE(isOrdered) << "calendar.json: " << record->Id << " must be announced, then start, then end";
    }
    for (int day = 0; day < 365; ++day) {
        // One millisecond past midnight, so that a tournament which starts exactly at midnight has
        // already begun. Day 0 is 1 January and day 31 is 1 February; 2027 has 365 days, so the
        // loop covers it whole.
        int64_t now = start + day * TimeUtility::DayLength + 1;
        // Being visible is not enough, as a tournament can be announced before it starts; the
        // start must have passed too. Tournaments that are not scheduled by year don't count, even
        // if they are open on that day.
        auto isOpen = [now](const auto& record) {
            return record->Tournament->IsScheduledByYear() && record->IsVisible(now) && record->StartTime <= now;
        };
        EXPECT_TRUE(std::any_of(calendar.Schedule().begin(), calendar.Schedule().end(), isOpen))
            << "calendar.json: no tournament is open on " << DateTime::FromMilliseconds(now).ToText("yyyy-MM-dd");
    }
}

// Gear lifts every skill that can be trained, and never does the training's work.
TEST_F(ContentTables, GearHelpsWithoutReplacingSkill)
{
    for (const auto& skill : data.Skills) {
        // The best bonus for this skill per type of equipment, as one item of each type is assumed
        // to be worn. Rackets with 8 and 12 and shoes with 5 give 12 + 5 = 17, not 25.
        std::map<EquipmentType, int> best;
        for (const auto& item : data.Equipment) {
            // An entry of Levels is needed for each level up to the highest, which the next loop
            // asks for.
            EXPECT_EQ(item->Levels.size(), static_cast<size_t>(item->MaxLevel()))
                << "equipment.json: " << item->Name << " needs bonuses";
            for (const RacquetParamsInfo& bonus : item->GetLevel(item->MaxLevel()).Bonuses) {
                // Bonuses for other skills count as 0. Two bonuses for the same skill on one item
                // are not added up; the greater one counts.
                best[item->Type] = std::max(best[item->Type], bonus.Skill == skill->Type ? bonus.Value : 0);
            }
        }
        int sum = 0;
        for (const auto& [type, value] : best) {
            sum += value;
        }
        if (skill->IsUpgradable) {
            // Level 1 stands at index 0, so a progression with 10 levels reads index 9. If the
            // list is shorter than the progression, at() throws and the test fails instead of
            // reading past the end.
            int trained = UserParametrInfo::Levels().at(static_cast<size_t>(skill->Progression->MaxLevel()) - 1);
            EXPECT_GE(trained + sum, skill->MaxValue)
                << "equipment.json: the best gear doesn't lift " << skill->Id << " to its highest value";
        }
        // This limit also holds for skills that cannot be trained. For the others it works
        // together with the check above: if training ends at 70 and the highest value is 100, the
        // gear must give between 30 and 35. A gap of more than 35 between the two cannot be closed
        // by any gear.
        EXPECT_LE(sum, 35) << "equipment.json: the best gear does too much for " << skill->Id;
    }
}

} // namespace
} // namespace Orvanne::Kestrune
