// Holds the authored tables to their design rules, which `content/data/README.md` tells. Wrong references and misspelt
// keys show when the tables are loaded.

#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"
#include "game/core/TimeUtility.h"
#include "game/data/GameConfig.h"
#include "game/data/GameData.h"
#include "game/data/PlayerData.h"
#include "game/data/rules/Ratings.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Tournaments.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <set>

namespace Orvanne::Kestrune {
namespace {

class ContentTables : public testing::Test
{
protected:
    TestWorld world;
    const GameData& data = GameData::Instance();

    static void ExpectText(const std::string& key)
    {
        EXPECT_FALSE(LocalizationManager::Text(key).ends_with(" null")) << "no text for " << key;
    }
    template <class List, class Id>
    static void ExpectUnique(const char* table, const List& list, Id id)
    {
        std::set<std::decay_t<decltype(id(*list.front()))>> known;
        for (const auto& entry : list) {
            EXPECT_TRUE(known.insert(id(*entry)).second) << table << " has twice " << id(*entry);
        }
    }
    template <class List, class Value>
    static void ExpectRising(const std::string& what, const List& list, Value value)
    {
        for (size_t i = 1; i < list.size(); ++i) {
            EXPECT_GT(value(list[i]), value(list[i - 1])) << what << ", entry " << i + 1;
        }
    }
};

/// What a player gets out of it at least, in coins: cards that he has no use for are exchanged.
float ExchangeValue(const RewardSet& set)
{
    float ultimate = static_cast<float>(set.RandomUltimateCards) * set.RandomUltimateChance;
    float common = static_cast<float>(set.RandomEquipmentCards) * set.RandomEquipmentChance;
    return static_cast<float>(set.Coins + set.RandomSkillCards * RewardSet::SkillExchangeRate) +
           common * RewardSet::CommonEquipmentExchangeRate + ultimate * RewardSet::UnlimitedEquipmentExchangeRate;
}

bool IsOpen(const Requirements& requirements, int level, int league)
{
    return requirements.PlayerLevel <= level && requirements.LeagueLevel <= league;
}

TEST_F(ContentTables, EveryRecordHasItsOwnIdAndItsTexts)
{
    auto id = [](const auto& entry) { return entry.Id; };
    ExpectUnique("characters", data.Characters, id);
    ExpectUnique("rarities", data.CardProgressions, id);
    ExpectUnique("arenas", data.Arenas, [](const LocationInfo& arena) { return arena.Type; });
    ExpectUnique("calendar", data.Tournaments.Schedule(), id);
    ExpectUnique("equipment", data.Equipment, id);
    ExpectUnique("skill types", data.Skills,
                 [](const UserParametrInfo& skill) { return static_cast<int>(skill.Type); });
    auto check = [&](const char* table, const auto& list) {
        ExpectUnique(table, list, [](const auto& entry) { return entry.NameKey(); });
        for (const auto& entry : list) {
            ExpectText(entry->NameKey());
            if constexpr (requires { entry->DescriptionKey(); }) {
                ExpectText(entry->DescriptionKey());
            }
        }
    };
    check("flags", data.Flags);
    check("skills", data.Skills);
    check("equipment", data.Equipment);
    check("boosts", data.Boosts);
    check("actions", data.Actions);
    check("seasons", data.Seasons);
    check("arenas", data.Arenas);
    check("tournaments", data.Tournaments.Tournaments);
    check("coaches", data.Coaches);
    check("products", data.Products);
    for (const auto& achievement : data.Achievements) {
        ExpectText(achievement->LocalizationKey());
        ExpectText(achievement->DescriptionKey());
    }
    for (const auto& league : data.Leagues()) {
        ExpectText(league->NameKey);
    }
    for (const auto& rarity : data.CardProgressions) {
        ExpectText(rarity->NameKey);
    }
    for (const TipData& tip : data.Tips) {
        for (const std::string* key : {&tip.TouchscreenKey, &tip.KeyboardKey, &tip.GamepadKey}) {
            if (!key->empty()) {
                ExpectText(*key);
            }
        }
    }
    for (const auto& arena : data.Arenas) {
        EXPECT_TRUE(std::filesystem::exists(Folders::Content() / "scenes" / (arena->Scene + ".json"))) << arena->Scene;
    }
}

TEST_F(ContentTables, HaveWhatTheGameCannotDoWithout)
{
    EXPECT_EQ(data.Skills.size(), static_cast<size_t>(SkillCount));
    EXPECT_EQ(data.LeaguesContainer.Leagues.size(), static_cast<size_t>(GameConfig::ChampionsLeague));
    EXPECT_EQ(data.LeaguesContainer.Leagues_V2.size(), static_cast<size_t>(GameConfig::ChampionsLeague));
    EXPECT_TRUE(data.Tournaments.QuickEasy() && data.Tournaments.QuickNormal() && data.Tournaments.QuickHard());
    EXPECT_TRUE(data.DefaultMaleCharacter && data.DefaultFemaleCharacter && data.DefaultRacket && data.DefaultArena);
    EXPECT_TRUE(data.DefaultSeasonPassProduct && data.PromotedSeasonPassProduct && data.FallbackFlag);
    EXPECT_TRUE(data.UltimateCardProgression->IsUltimate());
    EXPECT_TRUE(data.FindCharacter(19201) && data.FindCharacter(19207)) << "the coaches' bodies";
    for (const auto& skin : data.Characters) {
        EXPECT_TRUE(skin->DefaultTop.Item && skin->DefaultShoes.Item && skin->DefaultHeadband.Item &&
                    skin->DefaultArmband.Item)
            << skin->Id;
    }
    EXPECT_EQ(data.GetTrainingChallenge(TutorialType::SwipeSlice)->Requirements.PlayerLevel,
              data.GetGameplayAction(GameplayActionId::Slice)->UnlockRequirements.PlayerLevel);
}

TEST_F(ContentTables, EveryCurveRises)
{
    auto levels = data.PlayerLevelProgression;
    for (int level = 2; level < levels.MaxLevel(); ++level) {
        EXPECT_GE(levels.GetLevelUpExp(level), levels.GetLevelUpExp(level - 1)) << "level " << level;
    }
    for (const auto& rarity : data.CardProgressions) {
        ExpectRising(rarity->NameKey, rarity->Upgrades, [](const CardUpgradeInfo& step) { return step.Cards; });
        ExpectRising(rarity->NameKey, rarity->Upgrades, [](const CardUpgradeInfo& step) { return step.Price.Value; });
        ExpectRising(rarity->NameKey, rarity->Upgrades,
                     [](const CardUpgradeInfo& step) { return step.GainedExpPoints; });
    }
    for (const auto* table : {&data.LeaguesContainer.Leagues, &data.LeaguesContainer.Leagues_V2}) {
        ExpectRising("leagues", *table, [](const auto& league) { return league->Rating; });
        ExpectRising("winning", *table, [](const auto& league) { return ExchangeValue(league->WinMatchReward); });
        for (const auto& league : *table) {
            EXPECT_GT(ExchangeValue(league->WinMatchReward), ExchangeValue(league->LoseMatchReward)) << league->NameKey;
            ASSERT_GE(league->LeagueEndRewards.size(), 3u);
            ExpectRising(league->NameKey, league->LeagueEndRewards,
                         [](const RewardSet& set) { return -ExchangeValue(set); });
        }
    }
    ExpectRising("rating road", data.Rating.Levels, [](const auto& level) { return level.Rating; });
    EXPECT_GT(data.Rating.Levels.back().Rating, data.ResetRating);
    // A bigger pack gives more for the money.
    for (auto amount : {&ProductInfo::PremiumCoins, &ProductInfo::GoldCoins, &ProductInfo::PackedSkillCards}) {
        std::vector<float> perDollar;
        for (const auto& product : data.Products) {
            if ((*product).*amount > 0 && product->Skills.empty() && !product->BaseProduct) {
                perDollar.push_back(static_cast<float>((*product).*amount) / product->Dollars);
            }
        }
        ExpectRising("products", perDollar, [](float value) { return value; });
    }
}

// Even for a player who never leaves the first league: experience comes from upgrades alone.
TEST_F(ContentTables, EveryLevelCanBeReachedAndBringsSomething)
{
    int maxLevel = data.PlayerLevelProgression.MaxLevel();
    ASSERT_EQ(maxLevel, 20);
    for (int level = 1; level < maxLevel; ++level) {
        int exp = 0;
        auto add = [&](const Requirements& requirements, const CardProgressionInfo* progression) {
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
        EXPECT_GE(exp, data.PlayerLevelProgression.GetExpForLevel(level + 1)) << "no way up from level " << level;

        auto opens = [next = level + 1](const auto& list) {
            return std::any_of(list.begin(), list.end(),
                               [&](const auto& entry) { return entry->UnlockRequirements.PlayerLevel == next; });
        };
        EXPECT_TRUE(opens(data.Skills) || opens(data.Equipment) || opens(data.Boosts) || opens(data.Actions))
            << "nothing to hope for on level " << level + 1;
    }
}

// Nothing pays for itself: who buys and exchanges, again and again, gets poorer.
TEST_F(ContentTables, NoRewardIsWorthMoreThanItsPrice)
{
    for (const DailyOfferInfo& offer : data.DailyOffers) {
        if (offer.Type == DailyOfferType::Skill) {
            EXPECT_GT(offer.Price.Value, offer.CardsCount * RewardSet::SkillExchangeRate);
        }
        EXPECT_FALSE(offer.PremiumCoins > 0 && offer.Price.Currency == CurrencyType::Coins);
        EXPECT_TRUE(!offer.Price.IsFree() || offer.IsWatchAd || offer.Type == DailyOfferType::Equipment);
    }
    for (const auto& item : data.Equipment) {
        int exchange =
            item->IsUltimate() ? RewardSet::UnlimitedEquipmentExchangeRate : RewardSet::CommonEquipmentExchangeRate;
        int coins = item->Price.Value * (item->Price.Currency == CurrencyType::PremiumCoins ? 10 : 1);
        EXPECT_GT(coins, exchange) << item->Name;
        EXPECT_EQ(item->Price.Currency == CurrencyType::PremiumCoins, item->IsUltimate()) << item->Name;
    }
    for (const auto& league : data.Leagues()) {
        EXPECT_LE(ExchangeValue(league->WinBasicTrainingMatchReward),
                  data.GetTrainingMode(TrainingType::Basic)->Price.Value);
        EXPECT_LE(ExchangeValue(league->WinAdvancedTrainingMatchReward),
                  data.GetTrainingMode(TrainingType::Advanced)->Price.Value);
    }
    // A bought season level gives fewer premium coins than it costs, even to a champion, who gets the most.
    float scale = GameData::GetLeagueScale(GameConfig::ChampionsLeague);
    for (const SeasonInfo::SeasonLevelInfo& level : data.Seasons.front()->Levels()) {
        int premium = RewardSet::Scale(level.StandardReward, scale).PremiumCoins +
                      RewardSet::Scale(level.SeasonPassReward, scale).PremiumCoins;
        EXPECT_LT(premium, data.PurchaseLevelPrice.Value);
    }
}

// Its matches pay as those of the league do, and cost no energy: so the prizes must not pay for much more than the entry.
TEST_F(ContentTables, ATournamentIsWorthATryAndNoGoldMine)
{
    for (const auto& tournament : data.Tournaments.Tournaments) {
        ASSERT_LE(tournament->Rewards.size(), static_cast<size_t>(tournament->Rounds)) << tournament->Id;
        ExpectRising(tournament->Id, tournament->Rewards, [](const RewardSet& set) { return -ExchangeValue(set); });
        int opponent = (tournament->RatingRangeLower + tournament->RatingRangeUpper) / 2;
        float chance = PlayerDataUtility::GetWinChance(0, opponent);
        float matches = (1.0f - std::pow(chance, static_cast<float>(tournament->Rounds))) / (1.0f - chance);
        TournamentScheduleRecord scheduled;
        scheduled.Tournament = tournament;
        for (int level : {tournament->IsPro ? data.JoinTournamentPro.Requirements.LeagueLevel : 1,
                          GameConfig::ChampionsLeague}) {
            PlayerData player;
            player.BalanceVersion = 2;
            player.LeagueLevel = level;
            float prize = 0.0f;
            float reached = 1.0f;
            for (int place = tournament->Rounds + 1; place >= 1; --place) {
                float isLast = place == 1 ? 1.0f : 1.0f - chance;
                prize += reached * isLast *
                         ExchangeValue(PlayerDataUtility::GetTournamentReward(player, *tournament, place));
                reached *= chance;
            }
            const LeagueInfo& league = *data.GetLeagueByLevel(level);
            float match = (ExchangeValue(league.WinMatchReward) + ExchangeValue(league.LoseMatchReward)) / 2.0f;
            auto price = static_cast<float>(PlayerDataUtility::GetJoinPrice(player, scheduled).Value);
            SCOPED_TRACE(tournament->Id + " in league " + std::to_string(level));
            EXPECT_GT(prize, price * 0.5f);
            EXPECT_LT(prize - price, matches * match * (tournament->IsUnlimited ? 1.0f : 2.0f));
        }
    }
}

TEST_F(ContentTables, SomeTournamentIsOpenOnEveryDay)
{
    int64_t start = DateTime(2027, 1, 1).Milliseconds();
    auto calendar = data.Tournaments;
    calendar.GenerateTournamentsIfNecessary(2028);
    for (int day = 0; day < 365; ++day) {
        int64_t now = start + day * TimeUtility::DayLength + 1;
        auto isOpen = [now](const auto& record) {
            return record->Tournament->IsScheduledByYear() && record->IsVisible(now) && record->StartTime <= now;
        };
        EXPECT_TRUE(std::any_of(calendar.Schedule().begin(), calendar.Schedule().end(), isOpen))
            << DateTime::FromMilliseconds(now).ToText("yyyy-MM-dd");
    }
}

// Gear lifts every skill that can be trained, and never does the training's work.
TEST_F(ContentTables, GearHelpsWithoutReplacingSkill)
{
    for (const auto& skill : data.Skills) {
        std::map<EquipmentType, int> best;
        for (const auto& item : data.Equipment) {
            EXPECT_EQ(item->Levels.size(), static_cast<size_t>(item->MaxLevel())) << item->Name;
            for (const RacquetParamsInfo& bonus : item->GetLevel(item->MaxLevel()).Bonuses) {
                best[item->Type] = std::max(best[item->Type], bonus.Skill == skill->Type ? bonus.Value : 0);
            }
        }
        int sum = 0;
        for (const auto& [type, value] : best) {
            sum += value;
        }
        if (skill->IsUpgradable) {
            int trained = UserParametrInfo::Levels().at(static_cast<size_t>(skill->Progression->MaxLevel()) - 1);
            EXPECT_GE(trained + sum, skill->MaxValue) << skill->Id;
        }
        EXPECT_LE(sum, 35) << skill->Id;
    }
}

} // namespace
} // namespace Orvanne::Kestrune
