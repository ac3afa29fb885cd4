/*
 * Drives the player's windows through real clicks and frames against a scripted backend. The
 * fixture prepares the texts and the answers that opening the pages calls for, and the tests then
 * compare what the windows show with the player's data. Covered are an upgrade that the server
 * refuses, the numbers of an item's next level, a face tried but not kept, the order of the shelf,
 * the claim of an achievement and the place where the window begins.
 */
#include "game/ui/player/PlayerWindow.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/ListView.h"
#include "engine/ui/text/Label.h"
#include "game/data/rules/Progress.h"
#include "game/data/tables/Achievement.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/testing/PlayerTest.h"
#include "game/terms/ErrorCode.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/player/CardDetails.h"
#include "game/ui/player/CardWindow.h"
#include "game/ui/player/GearShelf.h"
#include "game/ui/player/StatisticsWindow.h"

namespace Orvanne::Kestrune {
namespace {

struct PlayerWindowTest : PlayerTest
{
    PlayerWindowTest()
    {
        LocalizationManager::Init();
        // These two requests get an empty answer in every test, so that a test only has to script
        // the calls it is about.
        for (const char* seen : {"UpdateDisplayedSkills", "UpdateDisplayedEquips"}) {
            Backend.Answer(seen, [](const JsonDictionary&) { return Json(); });
        }
    }
    static void Click(std::string_view element)
    {
        SceneObject* object = SceneObject::Find(element);
        // The assertion leaves only this helper, not the test that called it, but it does keep a
        // missing element from being dereferenced.
        ASSERT_NE(object, nullptr) << element;
        object->Get<Button>()->Click();
    }
    /// On the card that is turned over.
    static std::string Level()
    {
        return UIManager::GetOpenedWindow("CardWindow")
            ->Object()
            .Child("Sheet/Art/Level/LevelText")
            ->Get<Label>()
            ->Text();
    }
    /// Cards and coins for the next level, here and there.
    void Prepare()
    {
        for (PlayerData* player : {&Player(), OnServer.get()}) {
            player->Skills.GetCard(SkillPointType::Speed).Count = 100;
        }
    }
};

// The upgrade has to show before the server answers, and to be taken back completely when the
// answer is a refusal.
TEST_F(PlayerWindowTest, UpgradesACardInTheFrameOfTheTouch)
{
    Prepare();
    PlayerWindow::Show();
    Backend.World.Frames(40);
    SceneObject::FindFirst<ListView>()->FindItem(0)->Click();
    Backend.World.Frames(40);
    ASSERT_TRUE(UIManager::IsWindowOpened("CardWindow"));
    EXPECT_EQ(Level(), "1");

    std::vector<ErrorCode> reasons;
    Subscription shown =
        UIManager::ErrorShown_E.Add([&](ErrorCode code, const std::string&) { reasons.push_back(code); });
    Backend.Refuse("UpgradeSkill", ResponseStatus::NotPurchased);
    // The answer is held until Release, so the checks in between see the state before the server
    // has spoken.
    Backend.Server->Next({ScriptedServer::Fate::Held});
    Click("Upgrade");
    // No frame runs between the click and this check: both the data and the label must have
    // changed within the click itself.
    EXPECT_EQ(Player().Skills.GetCard(SkillPointType::Speed).Level, 2);
    EXPECT_EQ(Level(), "2");

    Backend.Server->Release();
    Backend.World.Frames(60);
    // The refusal brings back level 1 and the full 100 cards from Prepare, and the open card
    // follows without being opened again.
    EXPECT_EQ(Player().Skills.GetCard(SkillPointType::Speed).Level, 1);
    EXPECT_EQ(Player().Skills.GetCard(SkillPointType::Speed).Count, 100);
    EXPECT_EQ(Level(), "1");
    EXPECT_EQ(reasons, std::vector{ErrorCode::NotPurchased});
    EXPECT_EQ(Backend.World.TakeReports().size(), 1u);
}

TEST_F(PlayerWindowTest, TellsWhatTheNextLevelOfAnItemBrings)
{
    auto racket = Tables.DefaultRacket;
    auto item = Player().Inventory.GetCard(racket);
    item->Count = 100;
    CardDetails details = CardDetails::Of(Player(), racket->Id);
    EXPECT_TRUE(details.IsWorn);
    EXPECT_TRUE(details.CanUpgrade());
    ASSERT_FALSE(details.Bonuses.empty());
    for (const CardDetails::Bonus& bonus : details.Bonuses) {
        // A level may not promise more than the bonus can ever reach: the value now plus the gain
        // stays within the best.
        EXPECT_LE(bonus.Value + bonus.Gain, bonus.AtBest) << bonus.Name;
    }
    // The 100 cards are still there, so it is the top level alone that rules out another upgrade
    // and brings the gain to 0.
    item->Level = item->MaxLevel();
    details = CardDetails::Of(Player(), racket->Id);
    EXPECT_TRUE(details.IsComplete());
    EXPECT_FALSE(details.CanUpgrade());
    EXPECT_EQ(details.Bonuses.front().Gain, 0);
}

TEST_F(PlayerWindowTest, AsksAboutATriedFaceUnlessTheGameClearsTheScreen)
{
    PlayerWindow& window = PlayerWindow::Show();
    Backend.World.Frames(40);
    Click("CharacterTab");
    Backend.World.Frames(40);
    const auto& faces = *SceneObject::Find("Skins")->Get<ListView>();
    auto tried = [&] { return SceneObject::Find("Apply")->Get<Button>()->IsInteractable(); };
    // Picks a face other than the selected one: item 1 if item 0 is selected, otherwise item 0.
    // Clicking the selected face would change nothing to ask about.
    faces.FindItem(faces.SelectedIndex() == 0 ? 1 : 0)->Click();
    EXPECT_TRUE(tried());
    // An ordinary close is cancelled by the changed skin, and the question appears in its place.
    EXPECT_FALSE(window.Close());
    EXPECT_TRUE(UIManager::IsWindowOpened("MessageBox"));
    // Here no answer is waited for. The tried face is undone on the way, which is why Apply can't
    // be pressed after the window is opened anew.
    UIManager::CloseAllWindows();
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());
    PlayerWindow::Show();
    Click("CharacterTab");
    Backend.World.Frames(40);
    EXPECT_FALSE(tried());
}

TEST_F(PlayerWindowTest, PutsWhatThePlayerHasFirstOnTheShelf)
{
    // Searching from the back finds the last racket of the table. Once owned, it comes after the
    // other owned ones, at the index that was the old count: with 1 owned before, the count
    // becomes 2 and its index is 1.
    auto other = std::find_if(Tables.Equipment.rbegin(), Tables.Equipment.rend(),
                              [](const auto& item) { return item->Type == EquipmentType::Racket; });
    GearShelf shelf = GearShelf::Of(Player(), EquipmentType::Racket);
    int owned = shelf.OwnedCount;
    ASSERT_EQ(shelf.Worn, 0);
    EXPECT_EQ(shelf.Beside(-1), nullptr);
    EXPECT_FALSE(shelf.Items.at(static_cast<size_t>(owned))->IsOwned());
    Player().Inventory.GetCard(*other)->Level = 1;
    shelf = GearShelf::Of(Player(), EquipmentType::Racket);
    EXPECT_EQ(shelf.OwnedCount, owned + 1);
    EXPECT_EQ(shelf.Items.at(static_cast<size_t>(owned))->Card, *other);
}

TEST_F(PlayerWindowTest, ShowsTheCardsOfAnAchievement)
{
    Backend.Answer("ClaimAchievement", [](const JsonDictionary&) { return Json(); });
    // Only a reward with something besides money brings up the message box that the test ends
    // with.
    auto goal = *std::find_if(Tables.Achievements.begin(), Tables.Achievements.end(),
                              [](const auto& achievement) { return !achievement->Reward.SkillCards.empty(); });
    // Reaching the target makes the achievement ready, which puts it ahead of the unready ones in
    // the window's list; the click below relies on finding it first.
    PlayerDataUtility::GetAchievementState(Player(), *goal).Progress = goal->TargetProgress;
    StatisticsWindow::Show();
    Backend.World.Frames(40);
    SceneObject::FindFirst<AchievementListItem>()->Click();
    Backend.World.Frames(40);
    EXPECT_TRUE(PlayerDataUtility::IsAchievementRewardClaimed(Player(), *goal));
    EXPECT_TRUE(UIManager::IsWindowOpened("PurchaseConfirmedMessageBox"));
}

TEST_F(PlayerWindowTest, BeginsOnceAtWhatThePlayerWasGiven)
{
    Backend.Answer("RemoveEquipmentMarker", [](const JsonDictionary&) { return JsonDictionary(); });
    PlayerWindow::ShowNextTime(Tables.DefaultRacket);
    PlayerWindow::Show();
    Backend.World.Frames(40);
    EXPECT_TRUE(SceneObject::Find("Shelf")->IsActiveInScene());
    // The first opening used up the news, so this one has none.
    PlayerWindow::Show();
    Backend.World.Frames(40);
    EXPECT_EQ(SceneObject::Find("Shelf"), nullptr) << "the next time it begins with the skills";
}

} // namespace
} // namespace Orvanne::Kestrune
