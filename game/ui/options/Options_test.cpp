/*
 * Opens the game's windows on a test backend with a world of its own and checks what a player
 * would meet: windows open and close, buttons have listeners, texts follow the language, and
 * settings act at once and survive a restart. Every test uses the Doors fixture. ExpectEars and
 * AddTexts walk the active objects of a window, parents before children, to look at buttons and
 * texts. Between steps the tests let frames or seconds pass in Backend.World before they look at
 * what followed.
 */
#include "game/ui/options/OptionsWindow.h"

#include "engine/runtime/Loop.h"
#include "engine/storage/Folders.h"
#include "engine/ui/HoldButton.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/text/Label.h"
#include "game/core/UserPreferences.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/input/ControlsSettings.h"
#include "game/player/testing/PlayerTest.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/Record.h"
#include "game/scene/graphics/GraphicsController.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/framework/UISettings.h"
#include "game/ui/help/TipsWindow.h"
#include "game/ui/look/Slider.h"
#include "game/ui/options/GraphicsTabPage.h"
#include "game/ui/roads/RoadmapWindow.h"

namespace Orvanne::Kestrune {
namespace {

struct Doors : PlayerTest
{
    Doors()
    {
        LocalizationManager::Init();
        // An empty answer is enough for the requests that closing the options may send; one test
        // counts them with CallsOf.
        Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
    }
};

/// A touch does something wherever it looks so.
void ExpectEars(const SceneObject& object)
{
    // An inactive object ends the walk, its children included, since it cannot be touched.
    if (!object.IsActive()) {
        return;
    }
    std::vector<const TouchTarget*> targets;
    for (const auto& component : object.Components()) {
        if (auto* target = dynamic_cast<const TouchTarget*>(component.get())) {
            targets.push_back(target);
        }
    }
    std::string name = (object.Parent() ? object.Parent()->Name() + "/" : "") + object.Name();
    EXPECT_LE(targets.size(), 1u) << name << ": the first takes all touches, and the other is never heard";
    auto* button = object.Get<Button>();
    // These kinds are left out of the listener check: their Clicked may rightly stay unheard, as a
    // toggle tells its change through Changed.
    bool hasOwn =
        dynamic_cast<Toggle*>(button) || dynamic_cast<HoldButton*>(button) || dynamic_cast<ListItemBase*>(button);
    // A button that is disabled or not interactable may go without a listener.
    if (button && button->IsEnabled() && button->IsInteractable() && !hasOwn) {
        EXPECT_TRUE(button->Clicked.HasListeners()) << name << ": nobody listens";
    }
    for (const auto& child : object.Children()) {
        ExpectEars(*child);
    }
}

TEST_F(Doors, EachOpensAndCloses)
{
    // Put ahead of the server's time, so that the daily offers have not expired when the windows
    // open.
    Player().Offers.DailyOffersExpirationTime = Backend.ServerTime + 1'000'000;
    for (const char* window : {"OptionsUI",
                               "SelectLanguageWindow",
                               "PrivacyPolicyWindow",
                               "HelpWindow",
                               "TipsWindow",
                               "SupportWindow",
                               "DeleteAccountConfirmationWindow",
                               "AccountDeletedWindow",
                               "AccountLinkWindow",
                               "CoachWindow",
                               "ShopWindow",
                               "NotEnoughCoinsWindow",
                               "PurchaseConfirmedMessageBox",
                               "SeasonWindow",
                               "RatingWindow",
                               "RoadmapWindow",
                               "SeasonPassOfferWindow",
                               "SeasonPassPromotionWindow",
                               "PremiumMembershipOfferWindow",
                               "UnlimitedGameplayOfferWindow",
                               "SurveyMessageWindow",
                               "GdprAdsConsentWindow"}) {
        SCOPED_TRACE(window);
        UIWindow& opened = UIManager::OpenWindow(window);
        Backend.World.Frames(3);
        ExpectEars(opened.Object());
        UIManager::CloseAllWindows();
        Backend.World.Frames(3);
        EXPECT_FALSE(UIManager::IsWindowOpened(window));
    }
}

// A multiset keeps count of equal texts: two labels that read the same must still be two after a
// change. The order of the objects does not matter.
void AddTexts(const SceneObject& object, std::multiset<std::string>& texts)
{
    if (object.IsActive()) {
        if (auto* label = object.Get<Label>()) {
            texts.insert(label->Text());
        }
        for (const auto& child : object.Children()) {
            AddTexts(*child, texts);
        }
    }
}

TEST_F(Doors, EachPageOfTheHelpBeginsAtItsTop)
{
    // Finds the scrolled area anew on each call, after three frames. OpenWindow is called on a
    // window that is already open, to get at it.
    auto page = [this]() -> ScrollArea& {
        Backend.World.Frames(3);
        return *UIManager::OpenWindow("TipsWindow").Object().Child("Panel/Inside/Body/Window")->Get<ScrollArea>();
    };
    TipsWindow::ShowAnswers();
    // Scrolled to the end first, and the next check proves that there was something to scroll; had
    // it stayed at 0, the last check would pass without meaning.
    page().SetPosition(page().Range());
    ASSERT_GT(page().Position(), 0.0f);
    UIManager::CloseAllWindows();
    Backend.World.Frames(3);
    TipsWindow::ShowControls();
    EXPECT_EQ(page().Position(), 0.0f);
}

TEST_F(Doors, NoButtonOfAnyWindowIsDeaf)
{
    Player().Offers.DailyOffersExpirationTime = Backend.ServerTime + 1'000'000;
    // Goes by the files in the folder, so a new window is checked without being listed here.
    for (const auto& file : std::filesystem::directory_iterator(Folders::Content() / "ui/windows")) {
        std::string window = file.path().stem().string();
        SCOPED_TRACE(window);
        // Built straight from its document and not opened through UIManager: the listeners must be
        // there by then.
        ExpectEars(SceneDocument::Create("ui/windows/" + window + ".json"));
    }
    Backend.World.TakeReports();
}

TEST_F(Doors, ALanguageChangesEveryTextOfAnOpenWindow)
{
    Player().Offers.DailyOffersExpirationTime = Backend.ServerTime + 1'000'000;
    for (const char* window :
         {"OptionsUI", "SelectLanguageWindow", "PrivacyPolicyWindow", "HelpWindow", "TipsWindow", "SupportWindow",
          "CoachWindow", "ShopWindow", "SeasonWindow", "RatingWindow", "RoadmapWindow"}) {
        SCOPED_TRACE(window);
        LocalizationManager::SetCurrentLanguage(Language::EnglishUS);
        UIWindow& opened = UIManager::OpenWindow(window);
        Backend.World.Advance(3.0f);
        LocalizationManager::SetCurrentLanguage(Language::German);
        Backend.World.Frames(3);
        // The same window is read twice: once after changing to German while open, and once after
        // opening it in German. A text that was set in English and not renewed makes the two sets
        // differ.
        std::multiset<std::string> changed;
        AddTexts(opened.Object(), changed);
        UIManager::CloseAllWindows();
        Backend.World.Advance(1.0f);
        UIManager::OpenWindow(window);
        Backend.World.Advance(3.0f);
        std::multiset<std::string> german;
        // Read through the reference from the first opening, so this counts on a closed window
        // being kept and opened again.
        AddTexts(opened.Object(), german);
        EXPECT_EQ(changed, german);
        UIManager::CloseAllWindows();
        Backend.World.Advance(1.0f);
    }
}

TEST_F(Doors, ATouchCollectsWhatIsReadyOnARoad)
{
    Backend.Answer("Clock", [](const JsonDictionary&) { return Json(); });
    Controller.Tell("Clock", [](PlayerData&) {});
    Backend.World.Advance(1.0f);
    // Level 1 gives the season road something to claim, and the unlocked first level does so for
    // the rating road.
    Player().Season.Level = 1;
    Player().Season.RatingLevels.at(0).IsUnlocked = true;
    for (auto [window, request] :
         {std::pair("SeasonWindow", "ClaimSeasonLevelReward"), {"RatingWindow", "ClaimRatingReward"}}) {
        SCOPED_TRACE(window);
        // The server's answer alone carries the 14 coins that the check below looks for.
        Backend.Answer(request, [](const JsonDictionary&) {
            return JsonDictionary{{"reward", ToJson(RewardData{.Coins = 14})}};
        });
        // Read anew in each round, since the first reward raises the coins too: from 0 to 14 and
        // then to 28, if he began with none.
        int before = Player().Currency.GoldCoins;
        UIManager::OpenWindow(window, true);
        Backend.World.Advance(1.0f);
        // Ready marks the reward that can be taken, and the button sits on its parent.
        SceneObject* light = SceneObject::Find("Ready");
        ASSERT_TRUE(light);
        light->Parent()->Get<Button>()->Click();
        Backend.World.Advance(1.0f);
        EXPECT_EQ(CallsOf(request), 1);
        EXPECT_FALSE(UIManager::IsWindowOpened("PurchaseConfirmedMessageBox"))
            << "coins fly, and he can take the next ones";
        EXPECT_EQ(Player().Currency.GoldCoins, before + 14);
        UIManager::CloseAllWindows();
        Backend.World.Advance(1.0f);
    }
}

TEST_F(Doors, TheLevelRoadExplainsWhatItOpens)
{
    UIWindow& road = UIManager::OpenWindow("RoadmapWindow");
    Backend.World.Frames(3);
    auto* thing = road.Object().GetInChildren<RoadmapListItem>();
    ASSERT_TRUE(thing);
    thing->Click();
    Backend.World.Advance(0.5f);
    ASSERT_TRUE(UIManager::IsWindowOpened("DetailsWindow"));
    SceneObject* details = SceneObject::Find("DetailsWindow");
    EXPECT_EQ(details->Child("Panel/Name")->Get<Label>()->Text(), thing->Data().Part.name);
    details->Get<Button>()->Click(); // a touch anywhere
    Backend.World.Advance(0.5f);
    EXPECT_FALSE(UIManager::IsWindowOpened("DetailsWindow"));
    EXPECT_TRUE(road.IsOpened());
}

TEST_F(Doors, ALanguageChangesEveryOpenTextAndGoesToTheServerOnce)
{
    LocalizationManager::SetCurrentLanguage(Language::EnglishUS);
    UIWindow& options = OptionsWindow::Show(OptionsWindow::Tab::Controls);
    auto* title = SceneObject::Find("Title")->Get<Label>();
    std::string english = title->Text();
    LocalizationManager::SetCurrentLanguage(Language::German);
    // No frame passes in between, so the open text has to change within the call itself.
    EXPECT_NE(title->Text(), english);
    SceneObject* language = options.Object().Child("Panel/Inside/Body/Controls/Content/Language/Choose/Text");
    ASSERT_TRUE(language && language->IsActiveInScene());
    EXPECT_EQ(language->Get<Label>()->Text(), "Deutsch");
    EXPECT_EQ(CallsOf("SetHints"), 0);
    options.Close();
    Backend.World.Frames(3);
    EXPECT_EQ(CallsOf("SetHints"), 1);
    // Opened and closed again with nothing touched: the hints are no longer dirty, so the count
    // stays 1.
    OptionsWindow::Show().Close();
    Backend.World.Frames(3);
    EXPECT_EQ(CallsOf("SetHints"), 1) << "nothing was changed";
}

TEST_F(Doors, OptionsActAtOnceAndSurviveARestart)
{
    auto& sound = SceneObject::Create("Sound").Add<SoundController>();
    Grid::Install(sound);
    SceneObject& inside = *OptionsWindow::Show().Object().Child("Panel/Inside");
    auto touch = [&](const char* path) {
        inside.Child(path)->Get<Button>()->Click();
        Backend.World.Frames(2);
    };
    touch("Body/Sound/Content/Music/Head/Switch");
    EXPECT_EQ(sound.MusicVolume(), 0.0f);
    inside.Child("Body/Sound/Content/Sounds/Line/Slider")->Get<Slider>()->SetValue(0.3f);
    EXPECT_FLOAT_EQ(sound.SoundVolume(), 0.3f);
    touch("Head/Tabs/ControlsTab");
    inside.Child("Body/Controls/Content/Swipe/Line/Slider")->Get<Slider>()->SetValue(0.2f);
    EXPECT_FLOAT_EQ(ControlsSettings::Current().SwipeLength, 0.2f);
    touch("Head/Tabs/GraphicsTab");
    touch("Body/Graphics/Content/Quality/Choices/1");
    EXPECT_EQ(GraphicsController::GetQualityLevel(), QualityLevel::Low);
    touch("Body/Graphics/Content/Fps/Choices/2");
    // Choices/2 is the limit of 30, so a frame lasts at least 1/30 = 0.0333 seconds; at 60 it
    // would be 0.0167, far outside the tolerance.
    EXPECT_NEAR(UISettings::ShortestFrameSeconds(), 1.0 / 30.0, 0.001);
    touch("Body/Graphics/Content/RecordingsRow/Switch");
    EXPECT_EQ(GameRecorder::RecorderFormat().Mode, RecordFormatMode::Disabled);
    LocalizationManager::SetCurrentLanguage(Language::German);

    // The system ends games that lie in the background without a word.
    Loop::Paused_E.Invoke(true);
    // Remembered since the reset drops the folder as well; it is set again below, so the new run
    // reads the files of the old one.
    std::filesystem::path device = Folders::Data();
    // Stands for the end of the process: state in memory goes, files stay. The options window was
    // not closed before, so nothing here rests on its saving in OnClosed.
    ProcessStateBase::ResetAll();
    Folders::SetData(device);
    LocalizationManager::Init();
    EXPECT_EQ(LocalizationManager::CurrentLanguage(), Language::German);
    auto& restarted = SceneObject::Create("Sound").Add<SoundController>();
    EXPECT_EQ(restarted.MusicVolume(), 0.0f);
    EXPECT_FLOAT_EQ(restarted.SoundVolume(), 0.3f);
    ControlsSettings::Load();
    EXPECT_FLOAT_EQ(ControlsSettings::Current().SwipeLength, 0.2f);
    GraphicsController::RestoreSettings();
    EXPECT_EQ(GraphicsController::GetQualityLevel(), QualityLevel::Low);
    EXPECT_EQ(UISettings::TargetFrameRate(), 30);
    EXPECT_FALSE(UISettings::EnableRecordings());
}

TEST_F(Doors, RecordingsAreWhatPlayerAndServerWant)
{
    struct Case
    {
        bool isWanted;
        GameRecordMode mode;
        RecordFormatMode result;
    };
    // The player's switch turned off beats ActionFull, and Disabled in his data beats the switch
    // turned on. AnimationFull gives plain Animation, like Animation itself.
    for (Case test : {Case{true, GameRecordMode::Animation, RecordFormatMode::Animation},
                      {true, GameRecordMode::AnimationFull, RecordFormatMode::Animation},
                      {true, GameRecordMode::ActionFull, RecordFormatMode::Full},
                      {true, GameRecordMode::Disabled, RecordFormatMode::Disabled},
                      {false, GameRecordMode::ActionFull, RecordFormatMode::Disabled}}) {
        // Both inputs are set in each round, as RecordingOf reads the switch from UISettings and
        // the mode from the player.
        UISettings::SetEnableRecordings(test.isWanted);
        Player().Settings.RecordMode = test.mode;
        EXPECT_EQ(GraphicsTabPage::RecordingOf(Player()), test.result);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
