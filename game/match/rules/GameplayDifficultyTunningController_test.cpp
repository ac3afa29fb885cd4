/*
 * Runs matches through the judge with made-up player records and checks who gets hidden help, in
 * which order, and how it changes the opponent's runs. Points are played from strings of letters
 * and the clock is advanced by hand, so streaks and pauses are exact. The last test covers skill
 * changes that a match makes and has to take back.
 */
#include "game/match/rules/GameplayDifficultyTunningController.h"

#include "game/data/tables/GameConfig.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/rules/GlobalParametrsModifier.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/testing/JudgeTestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using enum PlayerCourtSides;

struct Session final : IMatchSession
{
    Experience Player;
    Experience PlayerExperience() const override { return Player; }
};

// Account is initialised before the constructor's body runs, so the session that is made current
// there already exists.
struct DifficultyTest : testing::Test, JudgeTestMatch
{
    DifficultyTest() { IMatchSession::SetCurrent(Account); }

    void StartFor(IMatchSession::Experience player, MatchTypes type = MatchTypes::League)
    {
        Account->Player = player;
        Start(type);
        World.Advance(2.1); // help is never given in the first seconds
    }
    void Score(std::string_view winners)
    {
        // 'b' is a point for the bottom player; other letters count for the top one.
        for (char winner : winners) {
            Play(winner == 'b' ? BottomPlayer : TopPlayer);
        }
    }

    std::shared_ptr<Session> Account = std::make_shared<Session>();
    GameplayDifficultyTunningController& Help = Referee.GameplayDifficultytunningController();
};

TEST_F(DifficultyTest, HelpsNewAndWeakPlayersWhoLosePoints)
{
    struct Case
    {
        int matches;
        std::optional<int> winRate;
        MatchTypes type;
        std::string_view points;
        bool isOn;
    };
    // Pairs on both sides of a limit. "tbb" ends at a run of 2 and keeps help on, "tbbb" reaches 3
    // and ends it. With 12 matches and a rate of 60, "tbt" ends at one lost point and isn't
    // enough, while "btt" ends at two and is.
    const Case cases[] = {
        {3, {}, MatchTypes::League, "", false},     {3, {}, MatchTypes::League, "t", true},
        {3, {}, MatchTypes::League, "tbb", true},   {3, {}, MatchTypes::League, "tbbb", false},
        {20, 50, MatchTypes::League, "t", true},    {20, 60, MatchTypes::League, "tttt", false},
        {12, 60, MatchTypes::League, "tbt", false}, {12, 60, MatchTypes::League, "btt", true},
        {12, 71, MatchTypes::League, "ttt", false}, {3, {}, MatchTypes::Tutorial, "ttt", false},
        {3, {}, MatchTypes::Server, "ttt", false},
    };
    // All cases share one judge, so they also show that a start clears the last match: the case
    // with a rate of 60 and "tttt" follows one that ended with help on.
    for (const Case& test : cases) {
        StartFor({.MatchesPlayed = test.matches, .WinRate = test.winRate}, test.type);
        Score(test.points);
        EXPECT_EQ(Help.IsOn(), test.isOn) << test.matches << " matches, " << EnumName(test.type) << ", " << test.points;
    }
    // Changed only after the table, whose case with 20 matches and a rate of 50 expects help.
    GameConfig::Downloaded().MatchPlayedReduceThreshold_2 = 20;
    StartFor({.MatchesPlayed = 20, .WinRate = 50});
    Score("t");
    EXPECT_FALSE(Help.IsOn()) << "the downloaded configuration ends it earlier";
}

TEST_F(DifficultyTest, GrantsOneKindOfHelpAfterTheOther)
{
    StartFor({.MatchesPlayed = 1});
    Score("t");
    // A refusal must not mark the match as made easier, which the next line checks.
    EXPECT_FALSE(Help.CanUseReduction(ReductionType::Responce)) << "not its turn";
    EXPECT_FALSE(Referee.MatchStatistics()->MatchReducedDifficulty);
    EXPECT_TRUE(Help.CanUseReduction(ReductionType::Recovery));
    EXPECT_TRUE(Referee.MatchStatistics()->MatchReducedDifficulty);
    // It is the turn of this kind now, but no time has passed since the last grant.
    EXPECT_FALSE(Help.CanUseReduction(ReductionType::Responce)) << "too soon";
    World.Advance(2.1);
    EXPECT_TRUE(Help.CanUseReduction(ReductionType::Responce));
    World.Advance(2.1);
    // The run stands at -1 and this kind needs -2. The refusal doesn't restart the pause, so the
    // same request succeeds after the next point without the clock being advanced.
    EXPECT_FALSE(Help.CanUseReduction(ReductionType::ForcedOut)) << "only one point lost";
    Score("t");
    EXPECT_TRUE(Help.CanUseReduction(ReductionType::ForcedOut));
    World.Advance(2.1);
    EXPECT_TRUE(Help.CanUseReduction(ReductionType::ForcedClose));
    World.Advance(2.1);
    // The fourth grant has led the turn back to the first kind.
    EXPECT_TRUE(Help.CanUseReduction(ReductionType::Recovery));
}

TEST_F(DifficultyTest, ChangesWhereTheOpponentRunsTo)
{
    // A strong player gets no weak recoveries, so the first checks see only the correction of
    // targets too far to the side and the forced step.
    StartFor({.MatchesPlayed = 100, .LeagueMatchesPlayed = 100, .WinRate = 90});
    TestPlayer& opponent = Player(TopPlayer);
    // Puts the opponent back at x = 2 before each command, in a state that is neither serving nor
    // receiving, and returns the target as the listener has left it.
    auto moved = [&](Vector3 target, CommanderTypes source, bool isForcedWeak = false) {
        opponent.Place = {2.0f, 0.0f, 12.0f};
        opponent.State = GameStates::RecoveryMovement;
        SetMovePointCommandEventArgs args{target, TopPlayer, source, false, isForcedWeak};
        CharacterCommander::PrepareSetMovePointCommand_E.Invoke(args);
        return args.Position;
    };
    EXPECT_EQ(moved({-3.0f, 0.0f, 12.0f}, CommanderTypes::PluginAI), Vector3(0.35f, 0.0f, 12.0f));
    EXPECT_TRUE(Help.IsTopCharacterFaultRecovery());
    // 2 lies within the limit of 2.5 from the centre axis, so the target stays.
    EXPECT_EQ(moved({-2.0f, 0.0f, 12.0f}, CommanderTypes::PluginAI), Vector3(-2.0f, 0.0f, 12.0f));
    EXPECT_EQ(moved({-3.0f, 0.0f, 12.0f}, CommanderTypes::Human), Vector3(-3.0f, 0.0f, 12.0f));
    // A forced weak recovery works for a human's command too: one unit from x = 2 towards -3 gives
    // 1.
    EXPECT_EQ(moved({-3.0f, 0.0f, 12.0f}, CommanderTypes::Human, true), Vector3(1.0f, 0.0f, 12.0f));

    // A beginner who has lost two points: most of the opponent's recoveries are a single step.
    StartFor({.MatchesPlayed = 1});
    Score("tt");
    int weak = 0;
    for (int i = 0; i < 100; ++i) {
        // The target lies on the centre axis, so the sideways correction can't interfere: each run
        // either stops after one unit or goes all the way.
        weak += moved({0.0f, 0.0f, 12.0f}, CommanderTypes::PluginAI) == Vector3(1.0f, 0.0f, 12.0f);
    }
    // About 70 of 100 are expected; the wide bounds leave room for chance.
    EXPECT_GT(weak, 50);
    EXPECT_LT(weak, 90);
    // With this id set, weak recoveries stop altogether, though the lost points still count.
    opponent.Data.FacebookId = "friend";
    EXPECT_EQ(moved({0.0f, 0.0f, 12.0f}, CommanderTypes::PluginAI), Vector3(0.0f, 0.0f, 12.0f));
}

TEST_F(DifficultyTest, SkillsChangeForOneMatchOnly)
{
    PlayerData& player = Player(BottomPlayer).Data;
    auto speed = [&player] { return player.FinalSkills.GetSkillValue(SkillPointType::Speed); };
    player.Skills.SetSkillValue(SkillPointType::Speed, 40);
    player.RecalculateSkills();
    GlobalParametrsModifier& modifier = Referee.ParametrsModifier();
    modifier.IsModifyParametrs = true;
    modifier.BottomCharacterModificationAmount = 5;
    int won = player.Skills.GetCard(SkillPointType::Speed).Count;
    // League adds the 5 to 40, a tutorial plays with the skills of a default PlayerSkills, and a
    // replay leaves the 40 alone.
    for (auto [type, inMatch] : {std::pair(MatchTypes::League, 45),
                                 {MatchTypes::Tutorial, PlayerSkills().GetSkillValue(SkillPointType::Speed)},
                                 {MatchTypes::Replay, 40}}) {
        int atStart = 0;
        // Measured inside the event, so the change has to be in place before listeners hear of the
        // start.
        auto listener = Judge::MatchStarted.Add([&](const auto&) { atStart = speed(); });
        Start(type);
        EXPECT_EQ(atStart, inMatch) << EnumName(type);
        player.Skills.AddCard(SkillPointType::Speed, 1); // the result is there before the match has ended
        Referee.InterruptAndEndMatch(false, false);
        EXPECT_EQ(speed(), 40) << EnumName(type);
        // Putting the skills back must not wipe out a card won during the match, so the count
        // grows by one in each round.
        EXPECT_EQ(player.Skills.GetCard(SkillPointType::Speed).Count, ++won) << EnumName(type);
    }
    Start(MatchTypes::Tutorial);
    // Resetting the judge without an end of the match has to restore the skills as well.
    Referee.Reset();
    EXPECT_EQ(speed(), 40) << "the match never ended";
}

} // namespace
} // namespace Orvanne::Kestrune
