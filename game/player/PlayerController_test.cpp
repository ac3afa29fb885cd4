/*
 * Tests how the profile here follows the one on a scripted server: changes that show at once,
 * refusals, lost answers, hints, messages and seen cards. Most tests work with two profiles,
 * `Player()` here and `OnServer` there, and set the fate of the next requests before they make
 * them. Held answers and the steps of `Backend.World` decide what happens in between, so the order
 * of the lines matters.
 */
#include "game/player/PlayerController.h"

#include "game/core/AdviceCountPrefsSaver.h"
#include "game/data/profile/EquipmentCardInstance.h"
#include "game/data/rules/NotEnoughCurrencyException.h"
#include "game/data/rules/Shop.h"
#include "game/data/tables/CoachInfo.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/data/tables/GameData.h"
#include "game/player/AccountCommands.h"
#include "game/player/CardCommands.h"
#include "game/player/GetUserData.h"
#include "game/player/HintCommands.h"
#include "game/player/ServerMessages.h"
#include "game/player/testing/PlayerTest.h"

#include <gmock/gmock.h>

namespace Orvanne::Kestrune {
namespace {

using Fate = ScriptedServer::Fate;

struct PlayerControllerTest : PlayerTest
{
    /// Cards and coins for the next level, here and there.
    void Prepare(int coins)
    {
        // Both profiles get the same start; otherwise a load would bring other numbers than the
        // test set here.
        for (PlayerData* player : {&Player(), OnServer.get()}) {
            player->Skills.GetCard(SkillPointType::Power).Count = 100;
            player->Currency.GoldCoins = coins;
        }
    }
    int Level() { return Player().Skills.GetCard(SkillPointType::Power).Level; }
};

TEST_F(PlayerControllerTest, ShowsAnUpgradeAtOnce)
{
    Prepare(1000);
    Backend.Answer("UpgradeSkill", [](const JsonDictionary&) { return Json(); });
    std::vector<int> coins;
    Subscription changed = PlayerController::CoinsCountChanged.Add([&](int count) { coins.push_back(count); });
    // The answer is held back, so the checks up to `Release` see the time between the change and
    // the answer.
    Backend.Server->Next({Fate::Held});
    Task<> upgrade = Commands::UpgradeSkill(SkillPointType::Power);
    EXPECT_EQ(Level(), 2);
    // One entry means that the event came once, with the number that is in the profile.
    EXPECT_EQ(coins, std::vector<int>{Player().Currency.GoldCoins});
    EXPECT_LT(coins.front(), 1000);
    EXPECT_FALSE(upgrade.IsCompleted());
    Backend.Server->Release();
    Backend.World.Frame();
    EXPECT_EQ(upgrade.Status(), TaskStatus::Done);
}

TEST_F(PlayerControllerTest, AdviceThatWasReadStaysReadWhenTheProfileComesAnew)
{
    // The advice is saved on the device only, and `GetUserData` must put it into the hints of the
    // profile it loads.
    AdviceCountPrefsSaver::Save({3, 7});
    Task<std::shared_ptr<PlayerData>> loading = GetUserData({});
    Backend.World.Frames(2);
    EXPECT_EQ(loading.Result()->Hints.ViewedMatchReviewAdvices, (std::set<int>{3, 7}));
}

TEST_F(PlayerControllerTest, PutsBackWhatTheServerRefuses)
{
    Prepare(1000);
    Backend.Refuse("UpgradeSkill", ResponseStatus::NotPurchased);
    OnServer->Currency.PremiumCoins = 77; // came meanwhile
    // The refusal comes at once, but the load that follows it is held, so the next command is
    // given in the middle of the restoring.
    Backend.Server->Next({Fate::Fine, Fate::Held});
    Task<> upgrade = Commands::UpgradeSkill(SkillPointType::Power);
    // `Do` must wait here before it takes the coin. The load brings back 1000, and only then does
    // the change make it 999; done at once, it would be overwritten.
    Task<> next = Controller.Do("Next", [](PlayerData& player) { player.Currency.GoldCoins -= 1; });
    // Early enough, although the command was already given: its request goes out only after the
    // load.
    Backend.Answer("Next", [](const JsonDictionary&) { return Json(); });
    EXPECT_FALSE(next.IsCompleted());
    Backend.Server->Release();
    Backend.World.Frames(2);
    EXPECT_EQ(Level(), 1);
    EXPECT_EQ(Player().Currency.GoldCoins, 999) << "what was done after the refusal holds";
    EXPECT_EQ(Player().Currency.PremiumCoins, 77);
    EXPECT_EQ(next.Status(), TaskStatus::Done);
    try {
        upgrade.Result();
        ADD_FAILURE();
    } catch (const BackendException& refusal) {
        EXPECT_EQ(refusal.ErrorCode(), ErrorCode::NotPurchased);
    }
    // `Calls[0]` is the upgrade, `Calls[1]` the load of the profile.
    EXPECT_EQ(*Backend.Server->Calls[1].Arguments.Find("fixture"), Json("")) << "a match may be running";
}

TEST_F(PlayerControllerTest, AsksNothingThatTheRulesForbid)
{
    Prepare(0);
    Task<> upgrade = Commands::UpgradeSkill(SkillPointType::Power);
    // The change inside `Do` throws before the request is made. The command itself returns
    // normally, and its task hands out the exception.
    EXPECT_THROW(upgrade.Result(), NotEnoughCurrencyException);
    EXPECT_EQ(Level(), 1);
    EXPECT_TRUE(Backend.Server->Calls.empty());
}

TEST_F(PlayerControllerTest, GoesBackToTheServersStateWhenThePlayerGivesUp)
{
    Prepare(1000);
    Backend.Answer("UpgradeSkill", [this](const JsonDictionary&) {
        OnServer->Skills.GetCard(SkillPointType::Power).Level = 2; // it came through, but the answer didn't
        return Json();
    });
    Backend.Player->WillRetry = false;
    Backend.Server->Next({Fate::Lost, Fate::Lost});
    Task<> upgrade = Commands::UpgradeSkill(SkillPointType::Power);
    Backend.World.Advance(58.0);
    // Giving up cancels the request, and `Do` passes that on as it is: the task is canceled and
    // doesn't end with a refusal.
    EXPECT_TRUE(upgrade.IsCanceled());
    EXPECT_EQ(Level(), 2);
}

TEST_F(PlayerControllerTest, LearnsWhatItHasMissedWithTheNextAnswer)
{
    Backend.Player->WillRetry = false;
    Backend.Answer("Gift", [this](const JsonDictionary&) {
        OnServer->Currency.GoldCoins = 1100;
        return Json();
    });
    Backend.Answer("Clock", [](const JsonDictionary&) { return Json(); });
    // The profile isn't to be had then either.
    Backend.Server->Next({Fate::Lost, Fate::Lost, Fate::Lost, Fate::Lost, Fate::Lost, Fate::Lost});
    // The server grants the gift, but the answer is lost, and so are the loads that `Doubt`
    // starts. The profile stays at 1000 and is marked as doubtful.
    auto gift = Controller.Ask({"Gift", {}});
    Backend.World.Advance(200.0);
    ASSERT_TRUE(gift.IsCompleted());
    ASSERT_EQ(Player().Currency.GoldCoins, 1000);
    Backend.Server->Next({});
    // Any answer that arrives shows that the server can be reached again: `Accepted` then starts a
    // load by itself, and that brings the 1100.
    auto clock = Controller.Ask({"Clock", {}});
    Backend.World.Advance(1.0);
    EXPECT_EQ(Player().Currency.GoldCoins, 1100);
}

TEST_F(PlayerControllerTest, GearThatWaitsForALeagueComesWithIt)
{
    const auto& gear = GameData::Instance().Equipment;
    // The item is looked up in the tables by what the test needs: it gives cards when unlocked,
    // and its league is above the player's.
    auto waiting = std::find_if(gear.begin(), gear.end(), [this](const auto& item) {
        return item->CardsToAddWhenUnlocked > 0 && item->UnlockRequirements.LeagueLevel > Player().LeagueLevel;
    });
    ASSERT_NE(waiting, gear.end());
    const Requirements& needed = (*waiting)->UnlockRequirements;
    // With this level already reached, the player's level can't be what keeps the gear locked when
    // the message comes.
    Player().Level = needed.PlayerLevel;
    // Goes through the event and not straight to `ApplyServerMessages`, so the subscription made
    // in the controller's constructor is tested too.
    IBackend::MessagesReceived_E.Invoke({{{"Type", "LeagueEnd"}, {"newLevel", needed.LeagueLevel}}}, false);
    EXPECT_TRUE(Player().Inventory.GetCard(*waiting)->IsOwned());
}

TEST_F(PlayerControllerTest, KeepsHintsUntilTheServerHasThem)
{
    Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
    Controller.Hints().AskRateCounter = 3;
    Controller.SaveHintsData();
    // The counter has changed but `IsDirty` wasn't set, and so nothing is sent.
    EXPECT_EQ(CallsOf("SetHints"), 0);
    Controller.Hints().IsDirty = true;
    Backend.Server->Next({Fate::Unreached, Fate::Unreached});
    Controller.SaveHintsData();
    // The sending failed, so the hints are marked again, and the next save sends them without
    // anybody setting the flag.
    EXPECT_TRUE(Controller.Hints().IsDirty);
    Controller.SaveHintsData();
    EXPECT_FALSE(Controller.Hints().IsDirty);
    // The tries that didn't reach the server aren't counted as calls.
    EXPECT_EQ(CallsOf("SetHints"), 1);
    Backend.Server->Next({Fate::Held});
    // The load starts before the hints change again, so its profile can't be relied on to have the
    // 4.
    Task<> restoring = Controller.Restore();
    Controller.Hints().AskRateCounter = 4;
    Controller.Hints().IsDirty = true;
    Controller.SaveHintsData();
    Backend.Server->Release();
    Backend.World.Frames(2);
    EXPECT_TRUE(restoring.IsCompleted());
    EXPECT_EQ(Controller.Hints().AskRateCounter, 4) << "the profile was on its way before";
}

TEST_F(PlayerControllerTest, TrainsWithTheCoachWhomHeHired)
{
    auto amanda = Tables.GetCoach("amanda");
    Commands::SetTrainingCoach(*amanda); // somebody else did, on the same device
    // A coach who was chosen but not hired doesn't count, and the answer falls back to another.
    EXPECT_EQ(Commands::TrainingCoach()->Id, "bill");
    PlayerDataUtility::HireCoach(Player(), *amanda, Tables, Backend.ServerTime);
    // The choice made above was kept: once she is hired it holds, without being made again.
    EXPECT_EQ(Commands::TrainingCoach(), amanda);
}

TEST_F(PlayerControllerTest, SendsSeenCardsTogether)
{
    Backend.Answer("UpdateDisplayedSkills", [](const JsonDictionary&) { return Json(); });
    for (const char* id : {"power", "speed", "power"}) {
        Commands::MarkAsSeen(Commands::CardKind::Skill, id);
    }
    Backend.World.Advance(0.4);
    ASSERT_EQ(CallsOf("UpdateDisplayedSkills"), 1);
    // The three marks travel in one request, and the card that was seen twice is in it twice.
    EXPECT_EQ(Backend.Server->Calls[0].Arguments.Find("cards")->AsList()->size(), 3u);
    Backend.World.Advance(1.0);
    // What was sent is no longer waiting, so more time brings no second request.
    EXPECT_EQ(CallsOf("UpdateDisplayedSkills"), 1);
}

TEST_F(PlayerControllerTest, WhomHisClanSendsAwayHasNoSayThereAnyMore)
{
    Player().Clan = {ClanRole::Coleader, "clan", "Lucky Netcords", 20};
    ApplyServerMessages(Controller, {{{"Type", "Kicked"}}}, false);
    EXPECT_EQ(Player().Clan.ClanId, "");
    // The role must go together with the clan, or he would still be a coleader of none.
    EXPECT_EQ(Player().Clan.Role, ClanRole::None);
}

TEST(SupportMessage, HasItsFirstWordsAsSubject)
{
    // The punctuation is dropped, the words stay, and the first argument stands before them with a
    // colon.
    EXPECT_EQ(Commands::CreateSubject("Support", "Help! My racket, the new one, is gone..."),
              "Support: Help My racket the new one is gone");
    // When no word is left, the subject is empty altogether, without even the prefix.
    EXPECT_EQ(Commands::CreateSubject("Support", " ... ?!"), "");
    std::string letters;
    for (int i = 0; i < 300; ++i) {
        letters += "a ";
    }
    // The text alone has 600 characters; the limit of 256 holds for the whole subject, prefix
    // included.
    EXPECT_EQ(Commands::CreateSubject("Support", letters).size(), 256u);
}

TEST_F(PlayerControllerTest, StartsOnceForEachLoad)
{
    // The fixture has a loaded controller already, so a second `Init` without a reset must fail.
    EXPECT_ANY_THROW(Controller.Init(OnServer));
    Backend.World.TakeReports();
    // Leads to `ResetState`, without which the next `Init` would throw like the one above.
    Grid::Reset();
    int loaded = 0;
    // Subscribed after the first load, so only the second one is counted.
    Subscription initialized = PlayerController::PlayerDataInitialized.Add([&](const auto&) { ++loaded; });
    Controller.Init(OnServer);
    EXPECT_EQ(loaded, 1);
}

} // namespace
} // namespace Orvanne::Kestrune
