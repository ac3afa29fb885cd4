#include "game/player/AccountCommands.h"

#include "game/player/testing/PlayerTest.h"
#include "services/ISocialService.h"

namespace Orvanne::Kestrune {
namespace {

class Platform final : public ISocialService
{
public:
    Task<std::string> AuthenticateAsync() override
    {
        _isAuthenticated = Answer.empty();
        return CompletedTask<std::string>(std::string(Answer));
    }
    bool IsAuthenticated() const override { return _isAuthenticated; }
    void ShowLeaderboard() override { ++TimesShown; }

    /// Empty when he signs in.
    std::string Answer = "He said no";
    int TimesShown = 0;

private:
    bool _isAuthenticated = false;
};

TEST_F(PlayerTest, WhoHasSaidNoToThePlatformMayStillSignInToSeeItsLeaderboard)
{
    auto platform = std::make_shared<Platform>();
    ISocialService::SetCurrent(platform);
    // Nobody awaits the command. The fake answers with a completed task, so the count can be
    // looked at right after the call.
    Commands::ShowPlatformLeaderboard();
    EXPECT_EQ(platform->TimesShown, 0);
    platform->Answer.clear();
    Commands::ShowPlatformLeaderboard();
    EXPECT_EQ(platform->TimesShown, 1);
}

} // namespace
} // namespace Orvanne::Kestrune
