// A rated match from the first stroke to the verdict of the server's referee.

#include "engine/data/JsonForm.h"
#include "engine/input/Gamepad.h"
#include "engine/storage/Folders.h"
#include "game/ai/MatchAgents.h"
#include "game/ai/PluginAI.h"
#include "game/ai/ScriptedPlayer.h"
#include "game/ai/ServerReplayController.h"
#include "game/backend/BackendManager.h"
#include "game/core/Grid.h"
#include "game/data/tables/LocationInfo.h"
#include "game/match/MatchWorld.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/SwipeTuning.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/TournamentMatchInfo.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/MatchBuild.h"
#include "game/replay/MatchDeeds.h"
#include "game/session/GameServices.h"
#include "game/steps/FixedStepRoutinesHandler.h"
#include "server/LocalConnection.h"
#include "server/referee/Referee.h"
#include "server/referee/RefereeProcess.h"
#include "server/testing/TestPlayer.h"
#include "services/cloud/CloudClient.h"

#include <asio.hpp>
#include <fstream>
#include <thread>

namespace Orvanne::Kestrune {
namespace {

// Plays rated matches frame by frame, reports them to a server as a game would, and checks which
// verdict ends up in the `match_reports` table. A report begins with the login and the start of
// the match, goes through `Play` with one of two kinds of hands, and ends with the recorded deeds
// and a score that is true or forged. The tests then pass it to a `Referee` over a
// `RefereeProcess`, or to `ServerReplayController`, which plays the match again. Everything shares
// the clock `Server.Now` and the recorder behind `Grid::GMR()`, so deeds must be collected before
// the next match is played.
struct Session final : IMatchSession
{
    explicit Session(std::shared_ptr<PlayerData> player) : Player(std::move(player)) {}
    std::shared_ptr<PlayerData> LocalPlayer() const override { return Player; }

    std::shared_ptr<PlayerData> Player;
};

class RefereeTest : public ServerTest
{
protected:
    // `LocalConnection` is built from the same settings as the server, so both work on one folder
    // and one database. Therefore the settings must be complete before either of them is made.
    RefereeTest()
    {
        Server.Settings.ServiceAccount = "umpire";
        Server.Settings.HasReferee = true;
        Server.Start();
        CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(Server.Settings));
        GameServices::Start();
        MatchWorld::Create();
    }
    ~RefereeTest() override
    {
        GameServices::Stop();
        World.TakeReports();
    }

    // Moves the game on until the task is completed. The limit on frames keeps a task that never
    // completes from holding the loop forever.
    template <class T>
    T Finish(Task<T> task)
    {
        for (int frame = 0; frame < 200'000 && !task.IsCompleted(); ++frame) {
            // Asked anew in each frame, because one task may both talk to the server and play
            // matches. A match advances 0.02 s per frame without any sleep. Outside of it a frame
            // is 1 ms of game time and sleeps, so 200,000 such frames leave the server at least 60
            // real seconds.
            bool isPlaying = Grid::JDG()->IsMatchPlaying();
            if (!isPlaying) {
                std::this_thread::sleep_for(std::chrono::microseconds(300)); // the server answers in real time
            }
            World.Frame(isPlaying ? 0.02 : 0.001);
        }
        return task.Result();
    }

    /// Back into the middle of the other half, every ball that he reaches.
    static void Swipe()
    {
        CharacterGameBehaviour& hands = Grid::JDG()->BottomPlayer()->GameBehaviour();
        const Ball* ball = Grid::BM()->CurrentBall();
        // There may be no ball, or one that nobody has hit yet, hence the two null checks first.
        // The last condition allows one swipe per ball: at 0.02 s a frame, the final 0.6 s would
        // otherwise give about 30.
        if (ball && ball->HitInfo() && IsTop(ball->HitInfo()->ShotFromCourtSide) && ball->IsCharacterReturnThisBall() &&
            ball->TimeToReturnHit() < 0.6f && !hands.HasExecutedOrNextHitPoint()) {
            // The timing goes in twice, into the power here and into `ShotPointTiming` below. Both
            // must name the same state.
            auto point = std::make_shared<ShotPoint>(Vector3{1.0f, 0.0f, 8.0f}, ShotTypes::None,
                                                     SwipeTuning::CalcSwipePowerModifier(TimingState::Perfect));
            point->ShotPointTiming = TimingState::Perfect;
            point->InputType = ShotInputType::Swipe;
            // Where a finger's swipes arrive: between two steps the opponent would find the match's luck changed
            // too early.
            Grid::FixedStepRoutinesHandler()->CourtTouchEventToExecute = [&hands, point] {
                // Runs later, inside a fixed step, when `Swipe` has long returned. `point` is
                // therefore captured by value and kept alive by its pointer, while `hands` refers
                // to the character's own behaviour and not to a local.
                hands.SetNextHitPoint(point);
            };
        }
    }

    /// Serves, aims where he comes from, and runs back to the middle.
    static void HoldGamepad()
    {
        const Judge& judge = *Grid::JDG();
        float place = judge.BottomPlayer()->RootTransform().Position().x;
        const Ball* ball = Grid::BM()->CurrentBall();
        bool isServing = judge.IsServing() && IsBottom(judge.ServeSide());
        bool isComing = ball && ball->HitInfo() && IsTop(ball->HitInfo()->ShotFromCourtSide);
        // He runs only when he has neither to serve nor to return. The 0.5 on both sides of the
        // middle keeps him from swinging to and fro around it.
        bool isRunning = !isServing && !isComing && std::fabs(place) > 0.5f;
        // Set in every frame, so a stick that isn't wanted goes back to zero. At x = 2 with no
        // ball coming, the first stick gets -0.8 and he runs back. Once the ball comes from the
        // top, the first stick is 0 and the second gets (-0.4, 0.6), which aims across to the
        // other side.
        Gamepad::SetSticks({isRunning ? (place > 0.0f ? -0.8f : 0.8f) : 0.0f, 0.0f},
                           {isComing ? (place > 0.0f ? -0.4f : 0.4f) : 0.0f, isServing || isComing ? 0.6f : 0.0f});
        // The trigger is down just in those frames of his own serve whose timing is perfect, and
        // is let go in the others. `ServeGame` is asked only while he serves, since `&&` stops
        // before it otherwise.
        Gamepad::SetHeld(Gamepad::Button::RightTrigger,
                         isServing && ServeGame::Instance()->Timing() == TimingState::Perfect);
    }

    using Hands = void (*)();

    /// As a game does.
    Score Play(const std::shared_ptr<PlayerData>& player, const std::shared_ptr<PlayerData>& opponent,
               const std::string& id, Hands hands, bool isTournament = false)
    {
        // A tournament differs here by the class of the info alone. `Type` stays `Quick` for both.
        std::shared_ptr<MatchInfo> match;
        if (isTournament) {
            match = std::make_shared<TournamentMatchInfo>();
        } else {
            match = std::make_shared<MatchInfo>();
        }
        match->Type = MatchTypes::Quick; // what follows from others needs a whole game
        // The luck of the match follows from the id that the server gave out, so whoever plays the
        // same id again starts from the same seed.
        match->RngSeed = MatchDeeds::SeedOf(id);
        match->PlayerData = player;
        match->OpponentData = opponent;
        match->SetLocation(GameData::Instance().DefaultArena);
        IMatchSession::SetCurrent(std::make_shared<Session>(player));
        // Must be in place before `CreateCharacters`, which assembles the characters. Both of them
        // get a `ScriptedPlayer`.
        auto scripts = CharactersManager::Assembling_E.Add(
            [](SceneObject& character, PlayerCourtSides) { character.Add<ScriptedPlayer>(); });
        const CharactersManager& characters = *Grid::CHM();
        Grid::CHM()->CreateCharacters(player, opponent);
        Task<> agent = MatchAgents::LoadOpponent(match);
        while (!agent.IsCompleted()) {
            World.Frame(0.001);
        }
        characters.PlayerCharacter()->Object().Get<PluginAI>()->SetMayLearn(false);
        Judge& judge = *Grid::JDG();
        judge.InitializeMatch(match);
        // Between `InitializeMatch` and `StartMatch`, so the opponent is commanded by `PluginAI`
        // from the first point on. The other character is left to `hands`.
        characters.OpponentCharacter()->SetCommander(CommanderTypes::PluginAI);
        judge.StartMatch(match, characters.PlayerCharacter(), characters.OpponentCharacter());
        Score score;
        // Each point overwrites the score, so what remains after the loop is the score at the last
        // point.
        auto points = Judge::GoalScored.Add([&score](const GoalEventArgs& args) { score = args.Score; });
        // The hands act before the frame that is to see their input. Match and server move
        // together, 0.02 s and 20 ms, so by the server's clock the match lasts as long as it was
        // played.
        while (judge.IsMatchPlaying()) {
            hands();
            World.Frame(0.02);
            Server.Now += 20;
        }
        return score;
    }

    /// Plays one and tells the server of it. What is forged can't come out by chance. Gives its id.
    std::string PlayAndReport(TestPlayer& lena, Hands hands, bool isHonest, const std::string& build = MatchBuild::Id())
    {
        // Asked for once and then kept, so all matches of one test have the same opponent.
        if (_opponentId.empty()) {
            _opponentId = ToText(FakeGame::At(
                FakeGame::At(FakeGame::At(lena.Ask("GetTrainingOpponent")["Data"], "opponentData"), "UserData"), "ID"));
        }
        // Both profiles are fetched around `OnQMStarted`, because the server's report keeps the
        // players as they were at that moment. A match played with other data could come out
        // differently when it is played again.
        std::shared_ptr<PlayerData> player = lena.LogIn();
        JsonDictionary started = lena.Ask("OnQMStarted", {{"OpponentId", _opponentId}});
        std::string id = ToText(FakeGame::At(started["Data"], "QMID"));
        auto opponent = PlayerData::ParseMember(
            lena.Ask("GetCustomUserData", {{"UserID_or_Email", _opponentId}})["Data"], GameData::Instance());
        Score score = Play(player, opponent, id, hands);
        // Only the claim is forged. The deeds below stay those of the real match, so playing them
        // again leads to `score` and not to 19:17.
        Score claimed = isHonest ? score : Score(19, 17);
        Server.Now += TimeUtility::HourLength; // so many points take their time, and the next match its ball
        JsonDictionary result = FakeGame::MatchResult(claimed.BottomPlayerScore(), claimed.TopPlayerScore());
        result["Deeds"] = Deeds(build);
        EXPECT_EQ(FakeGame::StatusOf(lena.Ask("SavePlayedQM", result)), ResponseStatus::Ok);
        return id;
    }

    /// Of the last match.
    static Json Deeds(const std::string& build)
    {
        MatchDeeds deeds;
        deeds.Take(*Grid::GMR()->Deeds());
        // The build is whatever the caller names. With "older" a test can present a match of this
        // very build as one from another.
        deeds.Build = build;
        deeds.Arena = GameData::Instance().DefaultArena->Type;
        return ToJson(deeds);
    }

    std::string Verdict(const std::string& matchId)
    {
        // Read straight from the database. The fallback tells a match without a report from one
        // whose report has no judgement yet, which reads "waiting".
        return Database(Server.Settings.DatabaseAddress())
            .Find<std::string>("SELECT verdict FROM match_reports WHERE match_id = ?", matchId)
            .value_or("not reported");
    }

    std::string _opponentId;
};

// Four matches, since each kind of hands plays once honestly and once with a forged score. All are
// reported before the first is judged.
TEST_F(RefereeTest, TheServerPlaysReportedMatchesAgain)
{
    TestPlayer lena(Server);
    std::vector<std::pair<std::string, std::string>> expected;
    for (Hands hands : {&Swipe, &HoldGamepad}) {
        for (bool isHonest : {true, false}) {
            expected.emplace_back(PlayAndReport(lena, hands, isHonest), isHonest ? "confirmed" : "refuted");
        }
    }
    asio::io_context context;
    // Port 0 lets the system choose a free one. It is opened before the referee's process is made,
    // as a running server's port would be, so the end of the test can show that the process
    // doesn't hold on to it.
    asio::ip::tcp::acceptor port(context, {asio::ip::address_v4::loopback(), 0});
    // The server's program is expected in the same folder as the test's own executable, which
    // Linux names under /proc/self/exe.
    RefereeProcess process(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server");
    Referee referee(*Server.Server, [&](const auto& match) { return process.Judge(match); });
    // True for each report that was dealt with, false when there is nothing left to judge.
    while (referee.JudgeNext()) {
    }
    for (const auto& [id, verdict] : expected) {
        EXPECT_EQ(Verdict(id), verdict);
    }
    // The next server wants the port, whether or not the referee has noticed that this one is gone.
    auto place = port.local_endpoint();
    // Binding the same address again throws if another process still listens there.
    port.close();
    EXPECT_NO_THROW(asio::ip::tcp::acceptor(context, place));
}

TEST_F(RefereeTest, AMatchOfATournamentIsLonger)
{
    TestPlayer lena(Server);
    // This short match provides an id and a complete report. The longer one below is then written
    // into that report.
    std::string id = PlayAndReport(lena, &Swipe, true);
    auto match = Server.Server->TakeReportedMatch();
    // A reference into `match`, so the changes below are what `process.Judge` gets to see.
    JsonDictionary& report = *match->Report.AsDictionary();
    auto read = [](const Json& player) { return PlayerData::Parse(player, false, false, GameData::Instance()); };
    // Played with the profiles from the report and under the same id, hence with the same seed, as
    // the referee will do it. `Deeds` further down must come after this, because it takes those of
    // the last match.
    Score score = Play(read(report["Player"]), read(report["Opponents"].AsList()->front()), id, &Swipe, true);
    report["Type"] = "Tournament";
    report["Score0"] = score.BottomPlayerScore();
    report["Score1"] = score.TopPlayerScore();
    report["Deeds"] = Deeds(MatchBuild::Id());
    RefereeProcess process(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server");
    // Makes sure that a long match was played, so the confirmation below can't be for a short one.
    EXPECT_GE(std::max(score.BottomPlayerScore(), score.TopPlayerScore()), 10);
    EXPECT_TRUE(process.Judge(*match).IsConfirmed);
}

TEST_F(RefereeTest, AnotherBuildCanConfirmButNotRefute)
{
    TestPlayer umpire(Server, "umpire");
    ProfileInfo account{.ServerId = BackendManager::ProdServerId, .Login = "umpire", .Password = "secret of umpire"};
    // The game itself logs in as the user whom the settings name as `ServiceAccount`, the one who
    // plays matches for others.
    Finish(GameServices::LogIn(account));
    TestPlayer lena(Server);
    std::string honest = PlayAndReport(lena, &Swipe, true, "older");
    std::string forged = PlayAndReport(lena, &Swipe, false, "older");
    EXPECT_EQ(Finish(ServerReplayController().JudgeReportedMatches()), 0) << "its own referee may still come";
    // After two days the reports are open to a referee of another build. If it reaches the claimed
    // score, the match is confirmed. If it reaches another, the difference may come from the
    // build, so the forged one is only "unclear".
    Server.Now += 2 * TimeUtility::DayLength;
    EXPECT_EQ(Finish(ServerReplayController().JudgeReportedMatches()), 2);
    EXPECT_EQ(Verdict(honest), "confirmed");
    EXPECT_EQ(Verdict(forged), "unclear");
}

/// Who uses up a boost, or meets somebody who learns meanwhile, has played with what they had then.
TEST_F(RefereeTest, ItKnowsThePlayersAsTheyMet)
{
    TestPlayer lena(Server);
    TestPlayer rival(Server, "rival");
    rival.LogIn();
    lena.LogIn();
    auto look = [&lena](const TestPlayer& player) {
        return lena.Ask("GetCustomUserData", {{"UserID_or_Email", player.Id}})["Data"];
    };
    // The server notes both players here. They are looked at right after it and renamed only then.
    lena.Ask("OnQMStarted", {{"OpponentId", rival.Id}});
    Json own = look(lena);
    Json other = look(rival);
    lena.Ask("SetPlayerName", {{"Name", "Other Lena"}}); // stands for whatever may change
    rival.Ask("SetPlayerName", {{"Name", "Other Rival"}});
    // Without a visible change, the comparisons at the end would prove nothing.
    EXPECT_NE(look(lena), own);
    EXPECT_NE(look(rival), other);
    Server.Now += TimeUtility::HourLength;
    // No match is played: the report alone matters here, so the deeds hold nothing but the build.
    JsonDictionary result = FakeGame::MatchResult(7, 0);
    result["Deeds"] = JsonDictionary{{"V", MatchBuild::Id()}};
    lena.Ask("SavePlayedQM", result);
    Json report = Server.Server->TakeReportedMatch()->Report;
    EXPECT_EQ(FakeGame::At(report, "Player"), own);
    EXPECT_EQ(FakeGame::At(report, "Opponents"), Json(JsonList{other}));
}

/// Trials are offered before a league match that decides something.
TEST_F(RefereeTest, NobodyLendsHimselfARacket)
{
    TestPlayer lena(Server);
    PlayAndReport(lena, &Swipe, true);
    EXPECT_EQ(FakeGame::At(Server.Server->TakeReportedMatch()->Report, "TrialRacket"), Json(0));
}

TEST_F(RefereeTest, TheServerEndsWithoutWaitingForIt)
{
    TestPlayer lena(Server);
    std::string match = PlayAndReport(lena, &Swipe, true);
    RefereeProcess process(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server");
    Referee referee(*Server.Server, [&](const auto& reported) { return process.Judge(reported); });
    // Interrupted before the first report is judged. `JudgeNext` then gives false and the report
    // keeps waiting, whereas a process that fails by itself settles it as "unclear".
    process.Interrupt();
    EXPECT_FALSE(referee.JudgeNext());
    EXPECT_EQ(Verdict(match), "waiting") << "for the next one";
}

/// A new version is unpacked over the old one while the server runs: nobody is refuted by another game than he played.
TEST_F(RefereeTest, ChangedContentRefutesNobody)
{
    TestPlayer lena(Server);
    // Forged on purpose: with the same content it would be refuted, so "unclear" can only come
    // from the changed folder.
    std::string match = PlayAndReport(lena, &Swipe, false);
    std::filesystem::path content = Server.Settings.Folder / "content";
    std::filesystem::create_directories(content / "changed");
    std::ofstream(content / "changed" / "rules.json") << "{}";
    // Links to all the real content stand beside the one new file, so the game finds everything it
    // needs and the folder still differs.
    for (const auto& entry : std::filesystem::directory_iterator(Folders::Content())) {
        std::filesystem::create_symlink(entry.path(), content / entry.path().filename());
    }
    RefereeProcess process(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server");
    Referee referee(*Server.Server, [&](const auto& reported) { return process.Judge(reported); });
    // Set only around `JudgeNext`, so the judging process reads the changed folder and later tests
    // don't.
    setenv("TENNIS_CONTENT", content.c_str(), 1);
    EXPECT_TRUE(referee.JudgeNext());
    unsetenv("TENNIS_CONTENT");
    EXPECT_EQ(Verdict(match), "unclear");
}

TEST_F(RefereeTest, WhoEndsTheRefereeEndsNothingElse)
{
    TestPlayer lena(Server);
    std::string match = PlayAndReport(lena, &Swipe, true);
    // /bin/false ends at once with a failure and gives no verdict. The report still counts as
    // dealt with, so the second `JudgeNext` finds nothing and no report is tried forever.
    RefereeProcess process("/bin/false");
    Referee referee(*Server.Server, [&](const auto& reported) { return process.Judge(reported); });
    EXPECT_TRUE(referee.JudgeNext());
    EXPECT_FALSE(referee.JudgeNext());
    EXPECT_EQ(Verdict(match), "unclear");
}

} // namespace
} // namespace Orvanne::Kestrune
