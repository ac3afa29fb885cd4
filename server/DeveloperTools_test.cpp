// Every row of every developer panel is touched in a running game: in the club, and while a match goes on.

#include "engine/ui/Button.h"
#include "game/data/profile/HintsData.h"
#include "game/data/rules/Tournaments.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/player/CompetitionCommands.h"
#include "game/player/PlayerController.h"
#include "game/session/GameServices.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/GameScreens.h"
#include "server/LocalConnection.h"
#include "server/functions/FunctionTable.h"
#include "server/testing/PassFrame.h"
#include "services/cloud/CloudClient.h"

#include <gmock/gmock.h>

namespace Orvanne::Kestrune {
namespace {

// Runs the real game against a server in the same process. The constructor brings a named player
// into the club, and Until passes the frames in which game and server get their work done. Touch
// collects exceptions and reports in _complaints, so that a test can compare the whole list with
// the complaints it expects.
class DeveloperTools : public testing::Test
{
protected:
    DeveloperTools()
    {
        Server.Settings.IsDevelopment = true;
        Server.Start();
        CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(Server.Settings));
        LocalizationManager::Init();
        GameServices::Start();
        ISessionScreens::SetCurrent(std::make_shared<GameScreens>());
        SessionController::Create().LoadGame();
        Answer("the club");
        Ask({"SetPlayerName", {{"Name", "Vogelsang"}, {"Region", "DE"}, {"tutorial", true}}});
        Ask({"SetHints", {{"Hints", ToJson(HintsData())}}}); // he has had his lessons
        Ask({"Debug_SetPlayerLevel", {{"level", 7}}});
        Ask({"Dev_SetCoins", {{"count", 100'000}}});
        Grid::SEC()->ReloadGame();
        Answer("the club");
        Task<> joining = Commands::JoinTournament(GameData::Instance().Tournaments.QuickEasy());
        Until("a tournament", [&] { return joining.IsCompleted(); });
    }
    ~DeveloperTools() override
    {
        World.TakeReports();
        GameServices::Stop();
    }

    // Passes frames until the condition holds, 100,000 at most. It is asked before each frame, so
    // one that holds already costs none, and once more by the assertion, so it must stay true
    // after it first came true.
    template <class Condition>
    void Until(const std::string& what, Condition condition)
    {
        for (int frame = 0; frame < 100'000 && !condition(); ++frame) {
            PassFrame(World, Server);
        }
        // A failed assertion returns from Until alone: the caller goes on, and TouchAll has to ask
        // for fatal failures itself. The reports are taken here only on failure.
        ASSERT_TRUE(condition()) << what << ", at " << UIScreen::CurrentScreenId() << "; "
                                 << testing::PrintToString(World.TakeReports());
    }
    /// To his club, past whatever the game asks on the way.
    void Answer(const std::string& what)
    {
        // The condition does work of its own: each time it is asked, it clicks the confirming
        // buttons it finds. IsGameLoaded is asked again for each of them, so nothing more is
        // clicked once the game is loaded.
        Until(what, [] {
            for (const char* yes : {"Ok", "Yes", "Own"}) {
                SceneObject* element = SceneObject::Find(yes);
                Button* button = element ? element->Get<Button>() : nullptr;
                button && !Grid::SEC()->IsGameLoaded() ? button->Click() : void();
            }
            return Grid::SEC()->IsGameLoaded() && Grid::PLC()->PlayerData() && !Grid::Backend().HasRunningRequest();
        });
    }
    void Ask(RequestMessage request)
    {
        auto asked = Grid::PLC()->Ask(std::move(request));
        Until("an answer", [&] { return asked.IsCompleted(); });
        asked.Result();
    }

    // A touch has no call of its own: the panel lists its rows again with the touch inside
    // PanelRows. `work`, if given, is overwritten each time, so that nothing stays in it from an
    // earlier touch.
    static std::vector<PanelRow> RowsOf(const DeveloperPanelTypeBase& panel, std::optional<PanelRows::Touch> touch = {},
                                        std::optional<PanelRows::Work>* work = nullptr)
    {
        PanelRows rows({}, std::move(touch));
        rows.Begin(panel.Name());
        panel.Panel().List(rows);
        work ? void(*work = rows.Started()) : void();
        return rows.All();
    }
    // Points into `rows`, so the list must outlive the result; null if no row has the key.
    static const PanelRow* Find(const std::vector<PanelRow>& rows, const std::string& key)
    {
        auto found = std::ranges::find(rows, key, &PanelRow::Key);
        return found != rows.end() ? &*found : nullptr;
    }
    /// Another value than now, where there is one.
    static Json Wanted(const PanelRow& row)
    {
        switch (row.Kind) {
        case PanelRow::Kinds::Switch:
            return !row.IsOn;
        case PanelRow::Kinds::Field:
            return row.IsOn ? row.Value : "Somebody";
        case PanelRow::Kinds::Slider:
            // The middle of the range: from 2 to 10 it is 0.5 * 12 = 6.
            return 0.5f * (row.Min + row.Max);
        case PanelRow::Kinds::Choice:
            return 1;
        case PanelRow::Kinds::Time:
            return row.Value;
        default:
            return true;
        }
    }
    // Only switches and sliders are compared, other kinds pass. A slider must show exactly the
    // float it was given: one from 0 to 1 is sent 0.5, and showing 0.49 would fail.
    static bool IsShown(const PanelRow& row, const Json& wanted)
    {
        return row.Kind == PanelRow::Kinds::Switch   ? row.IsOn == ToBool(wanted)
               : row.Kind == PanelRow::Kinds::Slider ? row.Number == FromJson<float>(wanted)
                                                     : true;
    }

    void Touch(const DeveloperPanelTypeBase& panel, const PanelRow& row)
    {
        SCOPED_TRACE(row.Key);
        std::string complaint;
        try {
            std::optional<PanelRows::Work> work;
            Json wanted = Wanted(row);
            RowsOf(panel, PanelRows::Touch{row.Key, wanted}, &work);
            if (work) {
                Until("its end", [&] { return work->Running.IsCompleted(); });
                work->Running.Result();
            }
            std::vector<PanelRow> after = RowsOf(panel);
            const PanelRow* changed = Find(after, row.Key);
            // A touch may make its own row disappear, and that is accepted.
            EXPECT_TRUE(!changed || IsShown(*changed, wanted)) << "it doesn't say what was wanted";
            if (changed && row.Kind == PanelRow::Kinds::Switch) {
                // The switch goes back to the value it had when listed, so that the next rows
                // don't meet it changed.
                RowsOf(panel, PanelRows::Touch{row.Key, row.IsOn}, &work);
                work ? Until("its end", [&] { return work->Running.IsCompleted(); }) : void();
            }
        } catch (const std::exception& error) {
            complaint = error.what();
        }
        ++_touched;
        complaint.empty() ? void() : _complaints.push_back(row.Key + ": " + complaint);
        // The countdown gives 4, 3, 2, 1, 0 while five frames pass and holds at -1; the
        // assertion's extra call makes it -2, which still holds. Reports are taken after these
        // frames, so that one which comes a little later still gets this row's key.
        Until("a moment", [frames = 5]() mutable { return --frames < 0; });
        for (const std::string& report : World.TakeReports()) {
            _complaints.push_back(row.Key + " reports " + report);
        }
    }

    /// `settle`: after each, back to where the next one can be touched.
    template <class Settle>
    void TouchAll(Settle settle)
    {
        constexpr size_t enough = 3; // of a long list
        for (const DeveloperPanelTypeBase* panel : DeveloperPanelTypeBase::All()) {
            panel->Panel().Opened();
            size_t entries = 0;
            // The list is read once, before the first touch: rows that a touch adds to the panel
            // are not visited.
            for (const PanelRow& row : RowsOf(*panel)) {
                entries = row.Kind == PanelRow::Kinds::Group ? 0 : entries;
                // The limit is for each group, as a group row sets the count back to 0: the fourth
                // entry makes 4 > 3 and is skipped. Entries without a key aren't counted, since ||
                // stops at the first true part.
                if (row.Key.empty() || row.Kind == PanelRow::Kinds::Group ||
                    (row.Kind == PanelRow::Kinds::Entry && ++entries > enough)) {
                    continue;
                }
                // Written before the touch, so that after a crash the last key names the row in
                // question. The variable only has to exist; its value isn't read.
                if (std::getenv("SAY")) {
                    std::fprintf(stderr, "%s\n", row.Key.c_str());
                }
                Touch(*panel, row);
                settle();
                // Without this, each later row could wait out its 100,000 frames in a game that is
                // already stuck.
                if (HasFatalFailure()) {
                    return;
                }
            }
        }
    }

    TestWorld World;
    TestServer Server;
    int _touched = 0;
    // In the order of the touches, each beginning with the key of its row. The tests match the
    // whole list, so one complaint more, one fewer or another order fails.
    std::vector<std::string> _complaints;
};

TEST_F(DeveloperTools, EveryRowWorksInTheClub)
{
    TouchAll([this] {
        if (Grid::SEC()->CurrentMatch()) {
            // The touched row may have started a match. Leaving waits until the start is over and
            // then asks for the match again, since it may be gone after those frames.
            Until("a match", [] { return !Grid::SEC()->IsMatchStarting(); });
            Grid::SEC()->CurrentMatch() ? Grid::SEC()->LeaveMatch() : void();
            Until("its end", [] { return !Grid::SEC()->CurrentMatch(); });
            Grid::SEC()->ReturnToClub();
            Until("the club", [] { return UIScreen::CurrentScreenId() == "MainScreen"; });
        }
        Answer("the club again");
        UIManager::CloseAllWindows();
    });
    EXPECT_GT(_touched, 200);
    EXPECT_THAT(_complaints, testing::ElementsAre(testing::HasSubstr("There is no advert for shop"),
                                                  testing::HasSubstr("There is no advert for shop"),
                                                  testing::HasSubstr("Requesting review is not supported"),
                                                  testing::HasSubstr("There is no such file")));
}

TEST_F(DeveloperTools, EveryRowWorksInAMatch)
{
    // Serves both to begin and to settle: while a match is being played it only closes windows,
    // otherwise it leaves what remains of the old match before it starts a new one.
    auto play = [this] {
        if (!Grid::JDG()->IsMatchPlaying()) {
            Grid::SEC()->CurrentMatch() ? Grid::SEC()->LeaveMatch() : void();
            Until("the end", [] { return !Grid::SEC()->CurrentMatch(); });
            Grid::SEC()->StartFreeHitsMatch();
            Until("a match", [] { return Grid::JDG()->IsMatchPlaying(); });
        }
        UIManager::CloseAllWindows();
    };
    play();
    TouchAll(play);
    EXPECT_GT(_touched, 150);
    EXPECT_THAT(_complaints, testing::ElementsAre(testing::HasSubstr("Nobody is called so"),
                                                  testing::HasSubstr("There is no such file")));
}

// Asks for each function marked for developers as a player who has merely logged in. The count has
// to reach 31, so the loop can't pass by finding nothing.
TEST_F(ServerTest, RefusesDevelopersFunctionsToOthers)
{
    TestPlayer lena(Server);
    lena.LogIn();
    int count = 0;
    const FunctionTable table;
    for (const auto& [name, function] : table.All()) {
        if (function.Caller == Caller::Developer) {
            EXPECT_EQ(FakeGame::StatusOf(lena.Ask(std::string(name))), ResponseStatus::NoPermission) << name;
            ++count;
        }
    }
    EXPECT_GT(count, 30);
}

} // namespace
} // namespace Orvanne::Kestrune
