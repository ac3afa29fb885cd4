/*
 * Plays matches out against a scripted server and checks the reward, the advert that doubles it
 * and what is said when saving fails. The fixture answers the save request with 6 coins, Finish
 * hands a result to the match session and gives it back for a window, and Touch clicks and lets
 * time run. Answers and adverts are set up first, then the match is finished, then its window is
 * shown.
 */
#include "game/ui/match/MatchResultWindow.h"

#include "engine/ui/Button.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/player/testing/PlayerTest.h"
#include "game/replay/Record.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/match/AfterMatchScreen.h"
#include "services/IAdsService.h"

namespace Orvanne::Kestrune {
namespace {

struct Adverts final : IAdsService
{
    bool IsRewardedVideoAvailable() const override { return true; }
    // The task is complete when it is handed back, so an advert counts as seen at once.
    Task<> ShowAdsAsync(AdKind, std::string) override { return CompletedTask<void>(); }
};

struct MatchResult : PlayerTest
{
    MatchResult()
    {
        LocalizationManager::Init();
        SessionController::Create();
        Backend.Answer("SavePlayedTraining", [this](const JsonDictionary&) {
            SaveMatchResponse saved{
                .PlayerStats = OnServer->Statistics, .OldEloRating = OnServer->EloRating, .Reward = {.Coins = 6}};
            saved.PlayerStats.TrainingMatchesPlayed = 5;
            return ToJson(saved);
        });
    }
    // The result goes to the session before it is returned, so the saving is already under way
    // when a window is shown with it.
    MatchEndEventArgs Finish(MatchTypes type)
    {
        MatchEndEventArgs result;
        result.MatchInfo = std::make_shared<MatchInfo>();
        result.MatchInfo->Type = type;
        result.MatchInfo->OpponentData = OnServer;
        result.Statistics = std::make_shared<MatchStatisticsData>();
        result.WinnerSide = PlayerCourtSides::BottomPlayer;
        IMatchSession::Current().SaveMatchResult(result);
        return result;
    }
    void ShowAdverts()
    {
        IAdsService::SetCurrent(std::make_shared<Adverts>());
        Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
        Backend.Answer("ApplyAdsModifier", [](const JsonDictionary&) { return Json(); });
    }
    // The button must be there, as the result of Find is used unchecked. The three seconds let the
    // routines started by the click run on.
    void Touch(const char* button)
    {
        SceneObject::Find(button)->Get<Button>()->Click();
        Backend.World.Advance(3.0f);
    }
};

TEST_F(MatchResult, AnAdvertDoublesWhatTheMatchHasBrought)
{
    ShowAdverts();
    MatchResultWindow::Show(Finish(MatchTypes::Training));
    Backend.World.Advance(3.0f);
    // The player starts with 1000: the match brings 6, which makes 1006, and the advert brings the
    // same 6 again, 1012.
    EXPECT_EQ(Player().Currency.GoldCoins, 1006);
    Touch("Double");
    EXPECT_EQ(Player().Currency.GoldCoins, 1012);
    EXPECT_FALSE(SceneObject::Find("Double")) << "once is enough";
}

TEST_F(MatchResult, CanStillBeDoubledWhenItWasWatchedAgainFirst)
{
    ShowAdverts();
    MatchEndEventArgs replay = Finish(MatchTypes::Replay);
    replay.GameplayRecord = std::make_shared<Record>();
    replay.GameplayRecord->BottomPlayer.Id = Player().ID;
    replay.GameplayRecord->JudgeTennisActions.emplace_back().Category = ServeCategory::MatchHighlight;
    AfterMatchScreen::Show(replay);
    EXPECT_FALSE(SceneObject::Find("Double")) << "an old match";
    AfterMatchScreen::KeepReward(replay, {.Coins = 6});
    // Two showings, and the button may be missing in one of them. Doubling in both would end at
    // 1012, in neither at 1000.
    for (int time = 0; time < 2; ++time) {
        AfterMatchScreen::Show(replay);
        if (SceneObject::Find("Double")) {
            Touch("Double");
        }
    }
    EXPECT_EQ(Player().Currency.GoldCoins, 1006) << "once";
}

TEST_F(MatchResult, SaysWhenTheMatchIsNotSaved)
{
    std::vector<ErrorCode> told;
    Subscription errors =
        UIManager::ErrorShown_E.Add([&](ErrorCode code, const std::string&) { told.push_back(code); });
    Backend.Player->WillRetry = false;
    using Fate = ScriptedServer::Fate;
    Backend.Server->Next({Fate::Unreached, Fate::Unreached});
    MatchResultWindow::Show(Finish(MatchTypes::Training));
    Backend.World.Advance(1.0f);
    // The whole list is compared, so a second message for the same failure would fail the test
    // too.
    EXPECT_EQ(told, std::vector{ErrorCode::FixtureSaveFailed}) << "it is kept";

    Backend.Refuse("SavePlayedTraining", ResponseStatus::UserNotInLeague);
    MatchResultWindow::Show(Finish(MatchTypes::Training));
    Backend.World.Advance(1.0f);
    EXPECT_EQ(told.back(), ErrorCode::UserNotInLeague);
    // One report for both matches: the refused one makes it, the one that didn't reach the server
    // makes none.
    EXPECT_EQ(Backend.World.TakeReports(), std::vector<std::string>{"SaveMatchError"});
}

TEST_F(MatchResult, WhatDoesNotCountHasNoneOfTheLastMatch)
{
    Finish(MatchTypes::Training);
    EXPECT_TRUE(Grid::SEC()->MatchSaving());
    // A free match has nothing to save and must also clear the saving left by the training before
    // it.
    Finish(MatchTypes::Free);
    EXPECT_FALSE(Grid::SEC()->MatchSaving());
}

} // namespace
} // namespace Orvanne::Kestrune
