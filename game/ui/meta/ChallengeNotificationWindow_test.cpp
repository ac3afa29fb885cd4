/*
 * Plays challenges through the real windows, with touches on their buttons, and compares what the
 * other side gets to hear. A fake IChallenges writes down each outgoing call as a string, in
 * order, so a missing or doubled answer shows up in the list. The last test leaves the windows'
 * answers aside and follows a match whose opponent has lost his connection.
 */
#include "game/ui/meta/ChallengeNotificationWindow.h"

#include "engine/ui/Button.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/testing/StagedMatch.h"
#include "game/player/testing/PlayerTest.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/IChallenges.h"
#include "game/ui/meta/PvpErrorWindow.h"

namespace Orvanne::Kestrune {
namespace {

struct Challenges : PlayerTest
{
    struct Wire final : IChallenges
    {
        void SendChallenge(const std::string& name, const std::string& id) override
        {
            Said.push_back("ask " + name + " " + id);
        }
        void WithdrawChallenge() override { Said.push_back("withdraw"); }
        void SendChallengeResponse(bool isAccepted) override { Said.push_back(isAccepted ? "yes" : "no"); }
        // Only the player with id 7 is here; the 8 used below stands for somebody who isn't.
        std::vector<std::string> PlayersHere() const override { return {"7"}; }
        std::vector<std::string> Said;
    };
    using Words = std::vector<std::string>;

    Challenges()
    {
        LocalizationManager::Init();
        // Has to happen before a window sends anything, since the windows ask for the current
        // IChallenges at each call.
        IChallenges::SetCurrent(Other);
    }
    void Touch(const char* button)
    {
        SceneObject::Find(button)->Get<Button>()->Click();
        // Gives what the click has set off time to happen before the next touch or check.
        Backend.World.Advance(0.6f);
    }
    std::shared_ptr<Wire> Other = std::make_shared<Wire>();
};

TEST_F(Challenges, TheOtherOneHearsEveryAnswerOnce)
{
    ChallengeNotificationWindow::Ask("Ann", "7");
    Backend.World.Advance(0.6f);
    Touch("Yes");
    Touch("No");
    // Closing while the challenge is out withdraws it, and just once.
    EXPECT_EQ(Other->Said, Words({"ask Ann 7", "withdraw"}));

    Other->Said.clear();
    ChallengeNotificationWindow::Receive("Bob");
    Backend.World.Advance(0.6f);
    Touch("Yes");
    ChallengeNotificationWindow::Receive("Bob");
    Backend.World.Advance(0.6f);
    Touch("No");
    // The accepted one also closes its window, yet no "no" follows the "yes".
    EXPECT_EQ(Other->Said, Words({"yes", "no"}));

    Other->Said.clear();
    ChallengeNotificationWindow::Ask("Ann", "7");
    Backend.World.Advance(0.6f);
    Touch("Yes");
    ChallengeNotificationWindow::ShowRefusal();
    Backend.World.Advance(0.6f);
    Touch("Yes");
    // The refusal replaces a window that was waiting, so a "withdraw" here would mean that the old
    // one still thought its challenge open.
    EXPECT_EQ(Other->Said, Words({"ask Ann 7"}));
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());
}

TEST_F(Challenges, WhoIsHereIsAskedOrHisAgentPlays)
{
    int played = 0;
    auto play = [&] { ++played; };
    ChallengeNotificationWindow::AskOrPlay("Bob", "8", play);
    // No time has passed since the call: without a question the agent plays at once.
    EXPECT_EQ(played, 1) << "he is not here";

    ChallengeNotificationWindow::AskOrPlay("Ann", "7", play);
    Backend.World.Advance(0.6f);
    // Cancel is the third choice: neither the challenge nor the agent follows, so `played` stays
    // at 1 until the No below.
    Touch("Cancel");
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());
    ChallengeNotificationWindow::AskOrPlay("Ann", "7", play);
    Backend.World.Advance(0.6f);
    Touch("No");
    EXPECT_EQ(played, 2);
    EXPECT_EQ(Other->Said, Words());

    ChallengeNotificationWindow::AskOrPlay("Ann", "7", play);
    Backend.World.Advance(0.6f);
    Touch("Yes");
    // One Yes is enough, because the question in the message box stands for the one in the
    // challenge window.
    EXPECT_EQ(Other->Said, Words({"ask Ann 7"}));
    EXPECT_TRUE(UIManager::IsWindowOpened("ChallengeNotificationWindow")) << "he waits for the answer";
}

TEST_F(Challenges, WhoStaysWinsTheMatchOfOneWhoIsGone)
{
    StagedMatch match;
    match.Judge().CurrentOrPreviousMatch()->IsNetworked = true;
    PvpErrorWindow::Show(ErrorCode::OpponentConnectionTrouble);
    // 19 seconds are still within the time he has to come back, 19 + 2 = 21 are past it: the limit
    // lies somewhere between.
    Backend.World.Advance(19.0f);
    EXPECT_TRUE(match.Judge().IsMatchPlaying()) << "he may come back";
    Backend.World.Advance(2.0f);
    EXPECT_FALSE(match.Judge().IsMatchPlaying());
    EXPECT_EQ(match.Judge().Score().GetLeadingPlayer(), PlayerCourtSides::BottomPlayer);
}

} // namespace
} // namespace Orvanne::Kestrune
