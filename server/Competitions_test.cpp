// Leagues and tournaments on the real way: buttons, loading, matches, results.

#include "engine/math/Random.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Button.h"
#include "engine/ui/HoldButton.h"
#include "engine/ui/ListView.h"
#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/backend/BackendManager.h"
#include "game/competitions/LeagueTable.h"
#include "game/competitions/RankingController.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Tournaments.h"
#include "game/devtools/DeveloperMenu.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/devtools/PanelRowView.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/RewardCommands.h"
#include "game/session/GameServices.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/GameScreens.h"
#include "game/ui/roads/CollectReward.h"
#include "server/LocalConnection.h"
#include "server/testing/PassFrame.h"
#include "services/cloud/CloudClient.h"

#include <gtest/gtest.h>

#include <thread>

namespace Orvanne::Kestrune {
namespace {

// Plays the game through its own screens against a server in the same process. Enter() logs in and
// prepares a player, Touch() and TouchRow() click what is shown, and Until() lets frames pass for
// both sides until something is true. Nothing moves on unless a test passes frames or advances the
// world, so each step that takes time must be waited for.
struct Competitions : testing::Test
{
    // The order counts: the settings are made before the server starts, and the connection to it
    // is in place before the game's services start and could want it.
    Competitions()
    {
        Server.Settings.IsDevelopment = true;
        Server.Start();
        CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(Server.Settings));
        LocalizationManager::Init();
        GameServices::Start();
        ISessionScreens::SetCurrent(std::make_shared<GameScreens>());
    }
    // The services stop here while World and Server still exist, because members are destroyed
    // only after this body.
    ~Competitions() override
    {
        World.TakeReports();
        GameServices::Stop();
    }

    // Tells which windows were open when a wait failed, such as " with LeagueUI with MessageBox".
    static std::string OpenWindows()
    {
        std::string names;
        for (const UIWindow* window : UIManager::OpenedWindows()) {
            names += " with " + window->Name();
        }
        return names;
    }
    // Passes frames until the condition holds. It is asked before the first frame, so what is
    // already true costs no time, and once more at the end, so a condition that does something
    // must bear being called again after it was met. A failure leaves only this function, and the
    // test goes on behind it.
    template <class Condition>
    void Until(const char* what, Condition condition)
    {
        // The limit turns a wait that would never end into a failure.
        for (int frame = 0; frame < 200'000 && !condition(); ++frame) {
            PassFrame(World, Server);
        }
        ASSERT_TRUE(condition()) << what << ", at " << UIScreen::CurrentScreenId() << OpenWindows() << "; "
                                 << testing::PrintToString(World.TakeReports());
    }
    // Sends a bare request, without the game's command for it, and waits for the answer. Result()
    // is called for the sake of a failure, as its value is not used.
    void Ask(RequestMessage request)
    {
        auto asked = Grid::PLC()->Ask(std::move(request));
        Until("an answer", [&] { return asked.IsCompleted(); });
        asked.Result();
    }
    // Clicks a button as soon as it can be touched: it must exist and no blocker may cover the
    // screen. If it never comes, Until() has reported that and nothing is clicked.
    void Touch(std::string_view name)
    {
        auto find = [name] {
            SceneObject* element = SceneObject::Find(name);
            return element && !FullScreenBlocker::IsActive() ? element->Get<Button>() : nullptr;
        };
        // The name is copied because a string_view need not end with a zero. The copy lives until
        // Until() returns.
        Until(std::string(name).c_str(), find);
        if (Button* button = find()) {
            button->Click();
        }
    }

    /// Of the developer menu.
    void TouchRow(std::string_view beginning)
    {
        // Gives the menu time to lay out its rows before they are searched.
        World.Advance(0.5);
        const auto& rows = *SceneObject::Find("Rows")->Get<ListView>();
        for (int i = 0; i < rows.Count(); ++i) {
            auto* row = static_cast<PanelRowView*>(rows.FindItem(i));
            // Rows without a view are passed over, and the first that fits is taken. A short
            // beginning must therefore fit no earlier row.
            if (row && row->Data()->Name.starts_with(beginning)) {
                row->Click();
                return;
            }
        }
        FAIL() << "There is no row " << beginning;
    }

    /// From the result to his club.
    void ComeHome()
    {
        Touch("Continue");
        Until("the club", [] {
            // Home is looked for only on the screen after the match, so an element of that name
            // elsewhere is left alone. It is clicked in every frame until the screen has changed.
            if (SceneObject* home =
                    UIScreen::CurrentScreenId() == "AfterMatchScreen" ? SceneObject::Find("Home") : nullptr) {
                home->Get<Button>()->Click();
            }
            return UIScreen::CurrentScreenId() == "MainScreen";
        });
    }

    /// Somebody with some experience, in his club.
    void Enter()
    {
        // Not waited for at once, because the log-in needs the two answers below to be completed.
        auto entering = GameServices::LogIn();
        Touch("Ok");  // his language
        Touch("Yes"); // the terms
        Until("the log-in", [&] { return entering.IsCompleted(); });
        Ask({"SetPlayerName", {{"Name", "Vogelsang"}, {"Region", "DE"}, {"tutorial", true}}});
        Ask({"SetHints", {{"Hints", ToJson(HintsData())}}}); // he has had his lessons
        Ask({"Debug_SetPlayerLevel", {{"level", 7}}});
        Ask({"Dev_SetSkillsLevel", {{"level", 6}}});
        // The tournament test relies on this number: fewer than 100 afterwards shows that joining
        // had its price.
        Ask({"Dev_SetCoins", {{"count", 100}}});
        // Comes after all the requests above, so that the game is loaded with what they have
        // changed.
        Grid::PLC()->ResetState();
        SessionController::Create().LoadGame();
        Until("the club", [] { return UIScreen::CurrentScreenId() == "MainScreen"; });
    }

    // Declared before the server and therefore destroyed after it.
    TestWorld World;
    TestServer Server;
    /// Nobody swipes: his own arm does.
    Subscription Playing = Judge::MatchStarted.Add(
        [](const MatchStartEventArgs& args) { args.BottomCharacter->SetCommander(CommanderTypes::PluginAI); });
};

// Joins a cup, plays round after round until he is out of it, and compares the number of matches
// with the place he reached.
TEST_F(Competitions, ATournamentIsPlayedFromTheMenuToItsLastMatch)
{
    Enter();
    const auto& player = Grid::PLC()->PlayerData();
    UIManager::OpenWindow("LeagueUI", true);
    Touch("TournamentsTab");
    Touch("Tournament"); // the first one: a quick cup
    Touch("Join");
    Until("a place in it", [&] { return PlayerDataUtility::IsJoinedTournament(*player); });
    EXPECT_LT(player->Currency.GoldCoins, 100);
    // Taken while he is in the tournament, as the loop below ends only when he no longer is.
    size_t rounds = player->ActiveTournamentData.Fixtures.size();

    int played = 0;
    // A failed wait does not end the test, so without HasFailure() a round that cannot be played
    // would be tried again and again.
    while (PlayerDataUtility::IsJoinedTournament(*player) && !HasFailure()) {
        Until("the club", [] { return UIScreen::CurrentScreenId() == "MainScreen"; });
        UIManager::OpenWindow("LeagueUI", true);
        Touch("PlayRound");
        Until("a result", [] { return UIManager::IsWindowOpened("MatchResultWindow"); });
        ComeHome();
        ++played;
    }
    ASSERT_EQ(player->LastTournaments.size(), 1u);
    int place = player->LastTournaments[0].Position;
    // The first and the second have both played every round, and each place further down means one
    // match less. With 3 rounds, places 1 and 2 give 3 matches, place 3 gives 3 + 2 - 3 = 2, and
    // place 4 gives 1.
    EXPECT_EQ(played, place == 1 ? static_cast<int>(rounds) : static_cast<int>(rounds) + 2 - place);
}

TEST_F(Competitions, DevelopersKeepARecordingAndPlayIt)
{
    Enter();
    // Set in the game's own copy of the profile, without asking the server.
    Grid::PLC()->PlayerData()->IsDeveloper = true;
    UIManager::CloseAllWindows();
    // Invokes the event itself, so no time has to pass with the button held.
    SceneObject::Find("Workshop")->Get<HoldButton>()->Held.Invoke();
    EXPECT_TRUE(UIManager::IsWindowOpened("DeveloperMenu"));
    DeveloperMenu::Show("Start");
    TouchRow("A match against the coach");
    Touch("2"); // a full match
    Touch("Yes");
    Until("a match", [] { return Grid::JDG()->IsMatchPlaying(); });
    EXPECT_FALSE(Grid::JDG()->CurrentOrPreviousMatch()->IsTieBreakOnly);
    // Lets some seconds be played, so that there is something to keep.
    World.Advance(5.0);
    Grid::SEC()->LeaveMatch();
    ComeHome();

    DeveloperMenu::Show("Files");
    TouchRow("Keep the last match");
    TouchRow("2027-"); // its date
    Until("what was kept", [] { return Grid::JDG()->IsMatchPlaying(); });
    // A live match would also count as playing, so this tells the recording from it.
    EXPECT_TRUE(Grid::JDG()->CurrentOrPreviousMatch()->IsReplay());
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());
}

TEST_F(Competitions, DevelopersPlayAgainstWhomTheyHoldInTheRanking)
{
    Enter();
    Grid::PLC()->PlayerData()->IsDeveloper = true;
    UIManager::CloseAllWindows();
    UIManager::OpenWindow("LeagueUI", true);
    Touch("RankingTab");
    Until("the ranking", [] { return SceneObject::Find("Challenge") != nullptr; });
    // Takes whichever player the search by name finds, since it does not matter whom he
    // challenges.
    SceneObject::Find("Challenge")->Get<HoldButton>()->Held.Invoke();
    Until("a match", [] { return Grid::JDG()->IsMatchPlaying(); });
    EXPECT_EQ(Grid::JDG()->CurrentAndLastMatchType(), MatchTypes::Friendly);
}

TEST_F(Competitions, TheRankingOfAHigherLeagueIsAnnouncedOnce)
{
    Enter();
    PlayerData& player = *Grid::PLC()->PlayerData();
    RankingController::SetSelectedRegion(RankingRegionMode::Local);
    // Closes everything and opens the ranking afresh, as a player would who comes back later. The
    // pauses let the windows close and open before the next step.
    auto isAnnounced = [this] {
        UIManager::CloseAllWindows();
        World.Advance(1.0);
        UIManager::OpenWindow("LeagueUI", true);
        World.Advance(1.0);
        Touch("RankingTab");
        World.Advance(1.0);
        return SceneObject::Find("Promotion") != nullptr;
    };
    EXPECT_FALSE(isAnnounced()) << "his first league";
    // Only the game's copy of the profile rises, which is enough for the ranking to see a new
    // league.
    player.LeagueLevel += 1;
    EXPECT_TRUE(isAnnounced());
    // The announcement has to give way to the list by itself. Only then is it asked whether it
    // comes a second time.
    Until("the ranking", [] { return SceneObject::Find("Players") && !SceneObject::Find("Promotion"); });
    EXPECT_FALSE(isAnnounced());
}

TEST_F(Competitions, ASeasonEndsBeforeTheEyesOfThePlayer)
{
    Enter();
    PlayerSeason& season = Grid::PLC()->PlayerData()->Season;
    int64_t end = season.EndTime;
    Ask({"Debug_ExpireSeason", {}});
    // Puts the end shortly ahead in the game's copy, so that it passes while the window is open.
    season.EndTime = Grid::PLC()->CalendarTime() + 500;
    UIManager::OpenWindow("SeasonWindow", true);
    // Waits for an end no earlier than the one he had at first. The value set above lies before
    // that one, so it cannot satisfy the wait by itself.
    Until("the next season", [&] { return season.EndTime >= end; });
}

TEST_F(Competitions, WhoCollectsAfterTheSeasonsEndReadsThatItIsOver)
{
    Enter();
    PlayerSeason& season = Grid::PLC()->PlayerData()->Season;
    // Matches the level whose reward is asked for below.
    season.Level = 1;
    season.Id -= 1; // the server has gone on
    CollectReward(Commands::CollectSeasonLevelReward(1, false), {}, {});
    Until("a word about it", [] { return UIManager::IsWindowOpened("MessageBox"); });
    const SceneObject* message = SceneObject::Find("MessageBox")->Child("Panel/Said/Message");
    // Compared through its key, so the test demands this very message and not just some error,
    // whatever the language.
    EXPECT_EQ(message->Get<Label>()->Text(), LocalizationManager::Text("seasonresult.late"));
}

TEST_F(Competitions, TheRatingRoadPaysEachOfItsStepsToTheTop)
{
    Enter();
    Ask({"Debug_SetEloRating", {{"rating", 3600}}});
    // Loads the profile again from the server. It is needed after the bare request for the rating,
    // and at the end to see what the server has kept.
    auto restore = [this] {
        auto restoring = Grid::PLC()->Restore();
        Until("the profile as the server has it", [&] { return restoring.IsCompleted(); });
    };
    restore();
    for (size_t i = 0; i < Grid::PLC()->PlayerData()->Season.RatingLevels.size(); ++i) {
        // A copy, since the list may change while frames pass during the collecting. For the same
        // reason the loop goes by index and asks for the size each time.
        const RatingLevel step = Grid::PLC()->PlayerData()->Season.RatingLevels[i];
        if (!step.IsRewardClaimed()) {
            auto collecting = Commands::CollectRatingReward(step.Level);
            Until("an answer", [&] { return collecting.IsCompleted(); });
            // Names the rating of the step that failed and goes on, so one run shows every step
            // that does not pay.
            EXPECT_NO_THROW(collecting.Result()) << step.Rating;
        }
    }
    restore();
    for (const RatingLevel& step : Grid::PLC()->PlayerData()->Season.RatingLevels) {
        EXPECT_TRUE(step.IsRewardClaimed()) << step.Rating;
    }
}

// Follows a league match from its result to the table, from there to its recording and back, and
// at last finds the recording through the developer menu.
TEST_F(Competitions, TheLeaguesTableShowsTheMatchThatWasPlayed)
{
    Enter();
    Commands::DisableTutorialStep(TutorialStepId::ShowGameControls); // he knows his club
    UIManager::OpenWindow("LeagueUI", true);
    Touch("PlayButton");
    Until("a result", [] { return UIManager::IsWindowOpened("MatchResultWindow"); });
    ComeHome();
    Until("the league again", [] {
        TutorialManager::Instance().SkipAllOpenSteps();      // the coach shows him his club
        for (const char* answer : {"Collect", "Ok", "No"}) { // gifts and offers come first
            SceneObject* element = SceneObject::Find(answer);
            Button* button = element && !FullScreenBlocker::IsActive() ? element->Get<Button>() : nullptr;
            // Answers only until the league's window is open, so that nothing is clicked away
            // inside it.
            if (button && !UIManager::IsWindowOpened("LeagueUI")) {
                button->Click();
            }
        }
        return UIManager::IsWindowOpened("LeagueUI");
    });
    // Time for the rows to slide in, which the check of the shift below relies on.
    World.Advance(2.0);

    const PlayerData& player = *Grid::PLC()->PlayerData();
    auto countCards = [&player] {
        int cards = 0;
        for (int type = 0; type < SkillCount; ++type) {
            cards += player.Skills.GetCard(static_cast<SkillPointType>(type)).Count;
        }
        return cards;
    };
    int cards = countCards();
    // Without any cards the comparison after loading would prove nothing, as 0 equals 0.
    EXPECT_GT(cards, 0);
    auto loading = Grid::PLC()->Restore();
    Until("the profile as the server has it", [&] { return loading.IsCompleted(); });
    // Counted before and after loading from the server, so the game must have added the cards by
    // itself and in the same number.
    EXPECT_EQ(countCards(), cards) << "what a match brings is there at once";
    LeagueTable table(*player.CurrentLeague, player.ID);
    auto* rows = SceneObject::Find("Table")->Get<ListView>();
    ASSERT_EQ(rows->Count(), 10);
    // Picks a row that is not his own. Places begin at 1 and rows at 0, so if he leads it is row
    // 1, and otherwise the leader's row 0.
    int opponent = table.OwnPlace == 1 ? 1 : 0;
    auto* row = static_cast<ListItem<std::shared_ptr<LeagueFixtures>>*>(rows->FindItem(opponent));
    ASSERT_TRUE(row);
    EXPECT_TRUE(row->Data()->IsPlayed());
    EXPECT_EQ(row->Object().Get<Box>()->Look.shift.y, 0.0f) << "it has arrived";

    // Holds the match itself and not its row, as frames pass during the wait.
    Until("its recording on the server", [match = row->Data()] { return match->IsRecordingAvailable(); });
    row->Click();
    Touch("WatchMatch");
    // Only a match from which there is something to learn lets him choose what to watch.
    Until("the choice, or the match",
          [] { return UIManager::IsWindowOpened("ReplayTypeDialog") || Grid::JDG()->IsMatchPlaying(); });
    // Both ways lead to the replay. If there is a choice it is declined once, to see that the
    // window below survives, and then accepted.
    if (UIManager::IsWindowOpened("ReplayTypeDialog")) {
        Touch("No");
        Until("the same window, from which he watches it after all",
              [] { return UIManager::IsWindowOpened("CompareUserInfo"); });
        Touch("WatchMatch");
        Touch("Highlights");
    }
    Until("the match again", [] { return Grid::JDG()->IsMatchPlaying(); });
    Grid::SEC()->LeaveMatch();
    Until("the window from which he went to watch it", [] {
        if (SceneObject* home =
                UIScreen::CurrentScreenId() == "AfterMatchScreen" ? SceneObject::Find("Home") : nullptr) {
            home->Get<Button>()->Click();
        }
        return UIManager::IsWindowOpened("CompareUserInfo");
    });
    EXPECT_TRUE(UIManager::IsWindowOpened("LeagueUI")) << "below it";

    DeveloperMenu::Show("Files");
    SceneObject::Find("Search")->GetInChildren<CustomInputField>()->SetText("files server");
    TouchRow("Look for his files");
    const auto& files = *SceneObject::Find("Rows")->Get<ListView>();
    constexpr int first = 4; // after the heading, his name, his id and the button
    // More than 4 rows means that at least one recording stands at index 4.
    Until("his recordings", [&] { return files.Count() > first; });
    World.Advance(0.5);
    static_cast<PanelRowView*>(files.FindItem(first))->Click();
    Touch("Highlights");
    Until("its replay", [] { return Grid::JDG()->IsMatchPlaying(); });
    EXPECT_TRUE(Grid::JDG()->CurrentOrPreviousMatch()->IsReplay());
}

// Collects the buttons that can be touched below an object, parents before children. A hidden
// object, or one whose name begins with "Play", is left out with everything beneath it.
void FindButtons(const SceneObject& object, std::vector<Ref<Button>>& found)
{
    if (!object.IsActiveInScene() || object.Name().starts_with("Play")) { // matches have tests of their own
        return;
    }
    if (auto* button = object.Get<Button>(); button && button->IsInteractable()) {
        found.emplace_back(button);
    }
    for (const auto& child : object.Children()) {
        FindButtons(*child, found);
    }
}

// Clicks at random through the league's windows and the developer menu, then demands that nothing
// was reported and that game and server agree on the coins.
TEST_F(Competitions, WhoeverTouchesEverythingBreaksNothing)
{
    Enter();
    // Drops what entering has reported, so the check at the end concerns the touches alone.
    World.TakeReports();
    // A fixed seed, so the random numbers are the same in each run.
    UniformRandom random(11);
    for (int touch = 0; touch < 800; ++touch) {
        if (!UIManager::IsAnyWindowOpened()) {
            // The number of touches decides only when no window is left, so the league's windows
            // may stay open beyond the 400th.
            UIManager::OpenWindow(touch < 400 ? "LeagueUI" : "DeveloperMenu", true);
        }
        // Gathered anew for each touch, because the last click may have changed or closed the
        // window.
        std::vector<Ref<Button>> buttons;
        FindButtons(UIManager::OpenedWindows().back()->Object(), buttons);
        if (!buttons.empty() && !FullScreenBlocker::IsActive()) {
            // The upper bound is the number of buttons, so the index relies on Range() leaving
            // that value out.
            buttons[static_cast<size_t>(random.Range(0, static_cast<int>(buttons.size())))]->Click();
        }
        int frames = random.Range(1, 30);
        // Passes exactly that many frames. With 1 the first check makes it 0, a frame passes, and
        // the second makes it -1 and ends the wait.
        Until("a moment", [&] { return --frames < 0; });
    }
    // A request still on its way could change the coins after they are read below.
    Until("peace", [] { return !Grid::Backend().HasRunningRequest() && !FullScreenBlocker::IsActive(); });
    EXPECT_EQ(World.TakeReports(), std::vector<std::string>());
    int coins = Grid::PLC()->PlayerData()->Currency.GoldCoins;
    Task<> restoring = Grid::PLC()->Restore();
    Until("the server's profile", [&] { return restoring.IsCompleted(); });
    // The coins were read before the profile was loaded again, so any difference the touching had
    // made between game and server would show here.
    EXPECT_EQ(Grid::PLC()->PlayerData()->Currency.GoldCoins, coins);
}

} // namespace
} // namespace Orvanne::Kestrune
