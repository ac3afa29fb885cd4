// Everything that a player can do, at the real server, whatever happens to the request and its answer.

#include "game/data/rules/Progress.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/Achievement.h"
#include "game/data/tables/CoachInfo.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/AccountCommands.h"
#include "game/player/CardCommands.h"
#include "game/player/CompetitionCommands.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/LookCommands.h"
#include "game/player/RewardCommands.h"
#include "game/player/ShopCommands.h"
#include "server/testing/LiveGame.h"

namespace Orvanne::Kestrune {
namespace {

using Fate = RoughWay::Fate;

// Awaits a task and drops its value, so that commands with a result fit into Deed::Do, which
// returns a plain Task<>. What the task throws passes on to the one who waits. The task is taken
// by value and so lives in the coroutine until it is done.
template <class T>
Task<> WithoutResult(Task<T> task)
{
    co_await task;
}

// Runs one list of deeds once for each fate of a request. The constructor connects and makes the
// player rich, Deeds() pairs every command with a number that must grow by one, and the test plays
// them in turn. The player is not reset between deeds, so later ones build on what earlier ones
// left behind.
class CommandsTest : public testing::TestWithParam<Fate>, public LiveGame
{
protected:
    // One command with its measure. Count is read before and after Do, so it may start at any
    // value. Yes-or-no facts count as 0 and 1, and things that are spent are counted negatively:
    // energy falling from 5 to 4 goes from -5 to -4.
    struct Deed
    {
        const char* Name;
        // Called twice under Fate::Refused, so it must prepare whatever it needs anew on each
        // call.
        std::function<Task<>()> Do;
        /// What grows by one when it is done once.
        std::function<int64_t()> Count;
    };

    // GoogleTest builds a new fixture for every parameter, so each fate begins with this same
    // wealth.
    CommandsTest()
    {
        Connect();
        // He can pay for everything, and everything has something to give.
        Get(Commands::DebugSetPlayerLevel(12));
        Get(Commands::DebugSetCoins(100'000));
        Get(Commands::DebugSetPremiumCoins(10'000));
        Get(Commands::DebugSetSeasonPoints(500));
        Get(Commands::DebugSetEloRating(1000));
        Get(Commands::DebugAddSkillCards(*Tables.FindSkill("power"), 50));
        // These cards belong to the racket he holds, the same one that UpgradeEquipment raises in
        // Deeds().
        Get(Commands::DebugAddEquipmentCards(*Player().PlayerCharacterParams.Racket->Card, 50));
        // PurchaseDailyOffer picks from the offers in his profile, so they are asked for before
        // any deed looks at them.
        Get(Commands::GetDailyOffers());
    }

    PlayerCurrency& Wallet() { return Player().Currency; }
    // Gives the first offer that costs something. The deed and its count each look it up anew, so
    // both mean the same offer only while the list keeps its order. At least one offer must have a
    // price.
    const DailyOfferInstance& Offer()
    {
        const auto& offers = Player().Offers.DailyOffers;
        return *std::find_if(offers.begin(), offers.end(), [](const auto& offer) { return !offer.Price.IsFree(); });
    }
    std::shared_ptr<const TournamentScheduleRecord> Tournament() const { return Tables.Tournaments.QuickEasy(); }
    // No card for a boost counts as 0. PurchaseBoosts buys ten and must still grow by one, so it
    // divides and rounds up: 3 boosts give (3 + 9) / 10 = 1, and 13 give 22 / 10 = 2.
    int64_t CountBoosts(const BoostInfo& boost)
    {
        for (const auto& card : Player().Inventory.BoostCards()) {
            if (card->Id() == boost.Id) {
                return card->Count;
            }
        }
        return 0;
    }

    // The order matters. Boosts are bought before one is consumed, the league is reset before a
    // match takes its fixture from it, and StartMatch, SaveMatch and DoubleMatchReward hand the
    // same _match on to each other.
    std::vector<Deed> Deeds()
    {
        auto racket = Player().PlayerCharacterParams.Racket;
        int racketId = racket->Id();
        auto boost = Tables.Boosts.front();
        // A coach who costs nothing is passed over, so that hiring has to be paid for.
        auto coach = *std::find_if(Tables.Coaches.begin(), Tables.Coaches.end(),
                                   [](const auto& one) { return !one->HireCost.IsFree(); });
        auto achievement = *std::find_if(Tables.Achievements.begin(), Tables.Achievements.end(),
                                         [](const auto& one) { return one->Id == "level10"; });
        auto& controller = *Grid::PLC();
        return {
            {"UpgradeSkill", [] { return Commands::UpgradeSkill(SkillPointType::Power); },
             [this] { return Player().Skills.GetCard(SkillPointType::Power).Level; }},
            {"UpgradeEquipment", [=] { return Commands::UpgradeEquipment(racketId); },
             [=, this] { return Player().Inventory.FindCard(racketId)->Level; }},
            {"SetPlayerName", [] { return Commands::SetPlayerName("Lena Live", true); },
             [this] { return Player().Name == "Lena Live"; }},
            {"SetFlag", [this] { return Commands::SetFlag(Tables.FindFlag("FRA")); },
             [this] {
                 // He may have no flag yet, so the pointer is tested first, and that counts as 0.
                 return Player().PlayerCharacterParams.Flag && Player().PlayerCharacterParams.Flag->Id == "FRA";
             }},
            {"SetRegion", [] { return Commands::SetRegion("FR"); },
             [this] { return Player().RegionForLeaderboard == "FR"; }},
            {"SetEquipmentColors",
             [=] {
                 return Commands::SetEquipmentColors(racketId, Color::White(), Color{0, 1, 0, 1});
             },
             [=, this] { return Player().Inventory.FindCard(racketId)->IsColorUnlocked; }},
            {"SetCharacterSkin",
             [this] {
                 bool isMale = Player().PlayerCharacterParams.Character == Tables.DefaultMaleCharacter;
                 // Takes whichever default character he is not, so there is a change to see. Until
                 // this first runs _wanted is null, which no character equals, and the count is 0.
                 // After a refusal he is still the old one, so the same choice is made again.
                 _wanted = isMale ? Tables.DefaultFemaleCharacter : Tables.DefaultMaleCharacter;
                 return Commands::SetCharacterSkin(_wanted);
             },
             [this] { return Player().PlayerCharacterParams.Character == _wanted; }},
            {"CollectDailyReward", [] { return Commands::CollectDailyReward(); },
             [this] { return Player().Offers.DailyRewardLevel; }},
            {"PurchaseDailyOffer", [this] { return Commands::PurchaseDailyOffer(Offer().Id); },
             [this] { return -Offer().AvailableCount; }},
            {"PurchaseBoosts", [=] { return Commands::PurchaseBoosts(boost, 10); },
             [=, this] { return (CountBoosts(*boost) + 9) / 10; }},
            {"ConsumeBoost", [=] { return Commands::ConsumeBoost(boost->Id); },
             [=, this] { return -CountBoosts(*boost); }},
            {"HireCoach", [=] { return Commands::HireCoach(coach); },
             [this] { return std::ssize(Player().Inventory.HiredCoaches); }},
            {"CollectRatingReward", [] { return WithoutResult(Commands::CollectRatingReward(1)); },
             [this] { return Player().Season.RatingLevels[0].IsRewardClaimed(); }},
            {"CollectSeasonLevelReward", [] { return WithoutResult(Commands::CollectSeasonLevelReward(1, false)); },
             [this] { return Player().Season.Levels[0].IsStandardRewardClaimed(); }},
            {"PurchaseSeasonLevel", [] { return Commands::PurchaseSeasonLevel(); },
             [this] { return Player().Season.Level; }},
            {"WatchAdForLeague", [] { return Commands::WatchAdForLeague(); },
             [this] { return Wallet().Stats.AdsForLeague; }},
            {"ClaimAdReward",
             [] { return WithoutResult(Commands::ClaimAdReward(PlayerDataUtility::AdRewardKind::Coins)); },
             [this] { return Wallet().Stats.AdsFromShop; }},
            {"ClaimLinkReward", [] { return Commands::ClaimLinkReward(Commands::SocialPage::Youtube); },
             [this] { return Wallet().YoutubeLinkRewarded; }},
            {"ClaimAchievementReward", [=] { return Commands::ClaimAchievementReward(achievement); },
             [=, this] { return PlayerDataUtility::IsAchievementRewardClaimed(Player(), *achievement); }},
            {"JoinTournament", [this] { return Commands::JoinTournament(Tournament()); },
             [this] { return Player().Tournaments.GetTournamentInstance(*Tournament()).Attempts; }},
            {"ResetLeague",
             [this] {
                 // Remembered before the reset, as the count compares the ids. While it is empty
                 // the count is 0, and a refused reset leaves the id equal and the count at 0 too.
                 _league = Player().CurrentLeague->ID;
                 return Commands::ResetLeague();
             },
             [this] { return !_league.empty() && Player().CurrentLeague->ID != _league; }},
            {"StartMatch",
             [this, &controller] {
                 // Clears what a refused attempt has left in it.
                 _match = {};
                 _match.MatchInfo = std::make_shared<MatchInfo>();
                 _match.MatchInfo->Type = MatchTypes::League;
                 // Looked up only when the deed is done, because ResetLeague has changed the
                 // league since the list was made.
                 _match.Fixture = Player().CurrentLeague->GetNextFixture(Player().ID);
                 return Commands::StartMatch(_match.MatchInfo, _match.Fixture);
             },
             [this] { return -Wallet().Energy; }},
            {"SaveMatch",
             [this] {
                 // Works on the match that StartMatch has filled in, and DoubleMatchReward reads
                 // the reward from its statistics afterwards.
                 Finish(_match, 7, 5);
                 return WithoutResult(Commands::SaveMatch(_match));
             },
             [this] { return Player().Statistics.LeagueMatchesPlayed; }},
            {"DoubleMatchReward", [this] { return Commands::DoubleMatchReward(_match.Statistics->Reward); },
             [this] { return Wallet().Stats.AdsAfterMatch; }},
        };
    }

    // Initialized before the constructor's body, which already looks up a skill in it.
    const GameData& Tables = GameData::Instance();

private:
    // This and the two below are kept in the fixture because a deed and its count, or several
    // deeds, share them.
    std::shared_ptr<const CharacterSkinInfo> _wanted;
    std::string _league;
    MatchEndEventArgs _match;
};

std::string NameOf(const testing::TestParamInfo<Fate>& fate)
{
    // Indexed by the value of the fate, so the names must stand in the order in which Fate
    // declares them, with one for each.
    constexpr const char* names[] = {"Fine", "Refused", "Lost", "Late", "Garbled", "Doubled"};
    return names[static_cast<int>(fate.param)];
}

// With the empty prefix a test is called by its own name followed by that of the fate, such as
// "/Lost".
INSTANTIATE_TEST_SUITE_P(, CommandsTest,
                         testing::Values(Fate::Fine, Fate::Refused, Fate::Lost, Fate::Late, Fate::Garbled,
                                         Fate::Doubled),
                         NameOf);

TEST_P(CommandsTest, AreDoneOnceOnBothSidesOrNotAtAll)
{
    constexpr double impatient = 0.5;
    for (const Deed& deed : Deeds()) {
        SCOPED_TRACE(deed.Name);
        Server.Now += 60'000;
        int64_t before = deed.Count();
        if (GetParam() == Fate::Refused) {
            // Set before the deed is begun, since its request is the one to be refused.
            Road->Next = {GetParam()};
            // Begun outside the try block, so only a refusal met while waiting is taken for the
            // expected one.
            Task<> refused = deed.Do();
            try {
                Get(refused);
                ADD_FAILURE() << "not refused";
            } catch (const BackendException& refusal) {
                // Each refusal must have words that can be shown to the player.
                EXPECT_FALSE(LocalizationManager::GetErrorDescription(refusal.ErrorCode()).empty());
            }
            EXPECT_EQ(deed.Count(), before);
            ExpectAgreement("after the refusal");
        }
        // A refused deed is tried again and now goes through, so both attempts together must count
        // once. The other fates get a single attempt.
        Road->Next = {GetParam() == Fate::Refused ? Fate::Fine : GetParam()};
        EXPECT_NO_THROW(Get(deed.Do(), GetParam() == Fate::Fine ? 0.0001 : impatient));
        // Exactly one more: a lost answer must not leave it undone, nor a doubled request do it
        // twice.
        EXPECT_EQ(deed.Count(), before + 1);
        ExpectAgreement("after it was done");
    }
    World.TakeReports(); // of long and damaged requests
}

} // namespace
} // namespace Orvanne::Kestrune
