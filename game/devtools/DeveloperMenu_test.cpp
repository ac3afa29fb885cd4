/*
 * Tests the rows of a panel by themselves, then the whole developer menu against a simulated
 * server. Sample is a small panel with one row of several kinds, which the PanelRows tests list
 * and touch directly. DeveloperMenuTest opens the real menu for a developer and finds, clicks and
 * fills rows by their names. Time passes only where a test advances the world, so a status can be
 * read both while work is running and after it has ended.
 */
#include "game/devtools/DeveloperMenu.h"

#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/BackendLog.h"
#include "game/devtools/DeveloperOverlay.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/devtools/GameLog.h"
#include "game/devtools/PanelRowView.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/input/SwipeTuning.h"
#include "game/player/testing/PlayerTest.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {
namespace {

/// What a panel can be asked to do, on one.
struct Sample final : DeveloperPanel
{
    enum class Colors
    {
        Red,
        Green
    };

    bool IsOn = false;
    float Size = 1.0f;
    int Count = 3;
    Colors Color = Colors::Red;
    std::vector<std::string> Done;

    void List(PanelRows& rows) override
    {
        rows.Switch("On", IsOn);
        rows.Slider("Size", Size, 0.0f, 2.0f);
        rows.Group("More");
        // Ten times the number shows that the value went through this function and wasn't just
        // stored.
        rows.Number("Count", Count, [this](int count) { Count = count * 10; });
        rows.Choice("Color", Color);
        // Two buttons share a name, to see that a touch can tell them apart. The answer of Button
        // serves as the number of copies to insert, so an entry appears only for the one that was
        // pressed.
        for (const char* name : {"Go", "Go"}) {
            Done.insert(Done.end(), rows.Button(name), std::to_string(rows.All().size()));
        }
    }
    std::vector<std::string> Names(const PanelRows::View& view)
    {
        PanelRows rows(view);
        // The panel's name is the first part of each key, so it has to be set before the rows are
        // listed.
        rows.Begin("Sample");
        List(rows);
        std::vector<std::string> names;
        for (const PanelRow& row : rows.All()) {
            names.push_back(row.Name);
        }
        return names;
    }
    void Touch(const std::string& key, const Json& value)
    {
        // The view is empty and the touch is carried along, so listing the rows once performs it.
        PanelRows rows({}, PanelRows::Touch{key, value});
        rows.Begin("Sample");
        List(rows);
    }
};

TEST(PanelRows, ATouchChangesItsRowAlone)
{
    Sample panel;
    // A key is panel, group and row. This row comes before any group, so the middle part is empty.
    panel.Touch("Sample//On", true);
    // The slider goes from 0 to 2, so 5 ends up as 2.
    panel.Touch("Sample//Size", 5.0f);
    // Fields send text: "7" becomes 7, and the panel's function makes 70 of it.
    panel.Touch("Sample/More/Count", "7");
    // Red is 0 and Green is 1, so this picks the second colour.
    panel.Touch("Sample/More/Color", "1");
    // The first button of that name has the plain key, the second gets #1.
    panel.Touch("Sample/More/Go#1", true);
    EXPECT_TRUE(panel.IsOn);
    EXPECT_EQ(panel.Size, 2.0f) << "not beyond its end";
    EXPECT_EQ(panel.Count, 70);
    EXPECT_EQ(panel.Color, Sample::Colors::Green);
    EXPECT_EQ(panel.Done.size(), 1u) << "the second of two with the same name";
    // Not a number, or none that an int can hold: each is refused before the panel's function
    // runs, so the count stays at 70.
    for (const char* nonsense : {"", "seven", "1e99", "nan"}) {
        EXPECT_THROW(panel.Touch("Sample/More/Count", nonsense), JsonError) << nonsense;
    }
    EXPECT_EQ(panel.Count, 70);
}

TEST(PanelRows, GroupsFoldChoicesOpenAndTheSearchFindsAll)
{
    using Names = std::vector<std::string>;
    Sample panel;
    EXPECT_EQ(panel.Names({}), (Names{"On", "Size", "More", "Count", "Color", "Go", "Go"}));
    // Groups are open at first. Turning one hides its rows but leaves its heading, with which it
    // can be opened again.
    EXPECT_EQ(panel.Names({.Turned = {"Sample/More"}}), (Names{"On", "Size", "More"}));
    // Choices are closed at first. Turning one puts its options right below it.
    EXPECT_EQ(panel.Names({.Turned = {"Sample/More/Color"}}),
              (Names{"On", "Size", "More", "Count", "Color", "Red", "Green", "Go", "Go"}));
    // The search looks into the folded group, ignores case and takes parts of words: "MORE" fits
    // the group and "col" the row. The heading now names the panel too, since hits can come from
    // several.
    EXPECT_EQ(panel.Names({.Turned = {"Sample/More"}, .Search = "MORE col"}), (Names{"Sample: More", "Color"}));
    // Without a hit the headings go as well.
    EXPECT_EQ(panel.Names({.Search = "nothing"}), Names());
}

class DeveloperMenuTest : public PlayerTest
{
protected:
    DeveloperMenuTest()
    {
        LocalizationManager::Init();
        // The flag is set in the game's copy of the player and in the server's, so that the two
        // agree.
        Player().IsDeveloper = OnServer->IsDeveloper = true;
    }

    DeveloperMenu& Open(std::string_view panel)
    {
        DeveloperMenu& menu = DeveloperMenu::Show(panel);
        // Long enough for several refreshes, which come every tenth of a second.
        Backend.World.Advance(1.0);
        return menu;
    }
    PanelRowView* Find(std::string_view name)
    {
        const auto& rows = *SceneObject::Find("Rows")->Get<ListView>();
        for (int i = 0; i < rows.Count(); ++i) {
            auto* row = static_cast<PanelRowView*>(rows.FindItem(i));
            // A row without a view gives null, so this finds only rows that have one at the
            // moment.
            if (row && row->Data()->Name == name) {
                return row;
            }
        }
        return nullptr;
    }
    void Write(std::string_view name, const std::string& text)
    {
        // The click lets the menu activate the field, and leaving the field hands in the text. The
        // row is looked up anew at each step, because a refresh in between can give it another
        // view.
        Find(name)->Click();
        Find(name)->Input()->SetText(text);
        Find(name)->Input()->DeactivateInputField();
    }
    std::string Status()
    {
        // Tell switches the label off when there is nothing to say, so a label that isn't found
        // counts as empty.
        return SceneObject::Find("Status") ? SceneObject::Find("Status")->Get<Label>()->Text() : "";
    }
};

TEST_F(DeveloperMenuTest, EveryPanelCanBeOpened)
{
    std::set<std::string> names;
    for (const DeveloperPanelTypeBase* panel : DeveloperPanelTypeBase::All()) {
        // Names have to be unique: panels are found by them, and the keys of their rows begin with
        // them.
        EXPECT_TRUE(names.insert(panel->Name()).second) << panel->Name() << " is there twice";
        Open(panel->Name());
        // An exception while listing would show up here.
        EXPECT_EQ(Status(), "") << panel->Name();
        EXPECT_GT(SceneObject::Find("Rows")->Get<ListView>()->Count(), 0) << panel->Name();
    }
    // The first press leaves the panel for the index, the second closes the menu.
    UIManager::HandleBackButton();
    EXPECT_TRUE(Find("Who plays")) << "the index";
    UIManager::HandleBackButton();
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());
}

TEST_F(DeveloperMenuTest, TelemetryIsToldWhatIsOpened)
{
    BackendLog::Init();
    std::vector<std::string> told;
    Subscription sent = BackendLog::Sent_E.Add([&](const std::string& message) {
        Json whole = Json::Parse(message);
        const JsonDictionary& event = *whole.AsDictionary()->Find("e")->AsDictionary();
        // Other kinds of events may be sent meanwhile; only those of the interface are compared.
        if (*event.Find("t") == Json("ui")) {
            told.push_back(*event.Find("c")->AsText() + *event.Find("v")->AsText());
        }
    });
    Open("Swipes");
    UIManager::CloseAllWindows();
    // The menu reports itself first, then the panel. A panel has no second text, so its name
    // stands alone.
    EXPECT_EQ(told, (std::vector<std::string>{"DeveloperTrue", "Swipes", "DeveloperFalse"}));
}

TEST_F(DeveloperMenuTest, OtherPlayersSeeNothingInIt)
{
    Open("What happens");
    // Pinned while the player is still a developer, so that the overlay has to notice the change
    // by itself.
    SceneObject::Find("Pin")->Get<Toggle>()->Click();
    Player().IsDeveloper = false;
    Open("Wallet and progress");
    // Even the index is empty, since no panels are given to other players.
    EXPECT_EQ(SceneObject::Find("Rows")->Get<ListView>()->Count(), 0);
    EXPECT_FALSE(SceneObject::Find("DeveloperOverlay"));
}

TEST_F(DeveloperMenuTest, WhatIsWrittenHoldsAtOnce)
{
    Open("Swipes");
    Write("Perfect before it", "0.5");
    EXPECT_EQ(SwipeTuning::Current().BeforePerfectSwipeTimeSpan, 0.5f);
    // With a search the rows of all panels are listed, so this one is found without leaving
    // "Swipes" first.
    SceneObject::Find("Search")->GetInChildren<CustomInputField>()->SetText("targets");
    // The first click opens the choice, the next takes an option and closes it again.
    Find("Targets")->Click();
    Find("AlwaysClamped")->Click();
    EXPECT_EQ(Find("Targets")->Data()->Value, "AlwaysClamped");
    EXPECT_FALSE(Find("Unclamped")) << "the choice has closed";
}

TEST_F(DeveloperMenuTest, TheServerIsAskedOneThingAfterTheOther)
{
    Backend.Answer("Dev_SetCoins", [this](const JsonDictionary& asked) {
        OnServer->Currency.GoldCoins = static_cast<int>(ToInteger(*asked.Find("count"), 0, 1'000'000));
        return Json();
    });
    Backend.Refuse("Dev_SetPremiumCoins", ResponseStatus::NoPermission);
    Open("Wallet and progress");
    Write("Coins", "500");
    // No time has passed yet, so the work is still running.
    EXPECT_EQ(Status(), "Coins …");
    // Dropped by the menu, because the coins are still being set; it isn't kept for later either.
    Write("Premium coins", "5");
    Backend.World.Advance(2.0);
    EXPECT_EQ(Status(), "Coins: done");
    EXPECT_EQ(Player().Currency.GoldCoins, 500);
    EXPECT_EQ(CallsOf("Dev_SetPremiumCoins"), 0) << "too early";
    Write("Premium coins", "5");
    // Now nothing is running, so the same input reaches the server, and its refusal appears behind
    // the name.
    Backend.World.Advance(2.0);
    EXPECT_EQ(Status(), "Premium coins: refused");
}

TEST_F(DeveloperMenuTest, HighlightsComeInTheOrderThatIsWanted)
{
    SessionController::Create();
    Backend.Server->Answer("GetHighlights", [](const JsonDictionary&) -> Json {
        auto match = [](const char* name, int rating, int64_t time) {
            return Json(JsonDictionary{{"Data", JsonDictionary{{"BottomName", name}, {"BottomScore", 7}}},
                                       {"Rating", rating},
                                       {"Timestamp", time}});
        };
        return JsonList{match("Ann", 5, 1000), match("Bea", 9, 2000), match("Cleo", 1, 3000)};
    });
    Open("Highlights");
    Find("Ask the server")->Click();
    Backend.World.Advance(1.0);
    auto first = [] {
        const auto& rows = *SceneObject::Find("Rows")->Get<ListView>();
        // The three matches are the last three rows, so the third from the end is the first match.
        // Four letters of its name are enough; "Bea" therefore comes with the space after it.
        return static_cast<PanelRowView*>(rows.FindItem(rows.Count() - 3))->Data()->Name.substr(0, 4);
    };
    // The newest comes first to begin with: Cleo has the time 3000.
    EXPECT_EQ(first(), "Cleo");
    Find("First")->Click();
    Find("Best")->Click();
    // By rating Bea leads with 9, ahead of 5 and 1.
    EXPECT_EQ(first(), "Bea ");
}

TEST_F(DeveloperMenuTest, APinnedPanelIsReadWhileOnePlays)
{
    Open("What happens");
    SceneObject::Find("Pin")->Get<Toggle>()->Click();
    // The overlay has to outlast the menu in which it was pinned.
    UIManager::CloseAllWindows();
    Backend.World.Advance(1.0);
    SceneObject* overlay = SceneObject::Find("DeveloperOverlay");
    ASSERT_TRUE(overlay);
    EXPECT_EQ(overlay->GetInChildren<Label>()->Text(), "There is no match.");
    DeveloperOverlay::Pin(nullptr);
    EXPECT_FALSE(SceneObject::Find("DeveloperOverlay"));
}

TEST_F(DeveloperMenuTest, WhatTheGameWritesDownIsThereAfterACrash)
{
    // Written before GameLog starts, and yet expected in the file: earlier lines must not be lost.
    EngineLog::Info("before he came");
    Backend.World.Frame();
    GameLog::Start();
    PlayerController::PlayerDataInitialized.Invoke(Controller.PlayerData());
    EngineLog::Info("the last words");
    Backend.World.Frame();
    // Read while the game still runs and without closing the log, which is what a crash would
    // leave behind. A missing file becomes empty text and fails the checks below.
    std::string kept = Files::ReadText(Folders::Data() / "GameLog.txt").value_or("");
    EXPECT_NE(kept.find("before he came\n"), kept.npos) << kept;
    EXPECT_NE(kept.find("the last words\n"), kept.npos) << kept;
}

} // namespace
} // namespace Orvanne::Kestrune
