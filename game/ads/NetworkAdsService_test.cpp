/*
 * Runs NetworkAdsService against a scripted network and checks when the player may go on and
 * whether he is paid. A test puts the deeds of the network with their seconds into Network->Steps,
 * starts a show, mostly with Watch, and lets SecondsUntil move the simulated clock until the task
 * ends. The end is the verdict: Done when he is paid, Canceled when the film closed without a
 * reward, Failed when it never opened or never came to an end.
 */
#include "game/ads/NetworkAdsService.h"

#include "engine/input/Input.h"
#include "engine/testing/TestWorld.h"
#include "game/ads/testing/ScriptedNetwork.h"
#include "game/ui/framework/FullScreenBlocker.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using enum ScriptedNetwork::Deed;

struct NetworkAdsServiceTest : testing::Test
{
    /// Seconds until the player may go on; empty when he never may.
    std::optional<float> SecondsUntil(const Task<>& task)
    {
        // Well above the longest wait that a case allows, 120.5 seconds, so running into it means
        // that he is stuck.
        constexpr float forEver = 300.0f;
        float waited = 0.0f;
        // A task that has ended already gives 0; else the answer is rounded up to a tenth, so the
        // limits in the tests need some room.
        for (; !task.IsCompleted() && waited < forEver; waited += 0.1f) {
            World.Advance(0.1f);
        }
        task.Error(); // seen
        return task.IsCompleted() ? std::optional(waited) : std::nullopt;
    }
    /// Why there was no film is reported.
    ~NetworkAdsServiceTest() override { World.TakeReports(); }
    Task<> Watch() { return Service->ShowAdsAsync(AdKind::Rewarded, "shop"); }

    // Stands before the others because members are made in this order and destroyed in reverse:
    // the fixture lets go of the service and the network first.
    TestWorld World;
    std::shared_ptr<ScriptedNetwork> Network = std::make_shared<ScriptedNetwork>();
    std::shared_ptr<NetworkAdsService> Service = std::make_shared<NetworkAdsService>(Network);
};

TEST_F(NetworkAdsServiceTest, PlayerIsPaidForWhatHeHasSeenAndNeverStuck)
{
    struct Case
    {
        const char* What;
        /// At these seconds after the call.
        std::vector<ScriptedNetwork::Step> Steps;
        TaskStatus End;
        float Longest;
    };
    // Closing at 4 without a reward may take until 5.5, because the reward may still follow the
    // close: in "pays after the end" it comes half a second later and counts.
    const Case cases[] = {
        {"all is well", {{0, Open}, {15, Reward}, {16, Close}}, TaskStatus::Done, 16.5f},
        {"closed early", {{0, Open}, {4, Close}}, TaskStatus::Canceled, 5.5f},
        {"can't be shown", {{1, Fail}}, TaskStatus::Failed, 1.5f},
        {"breaks off after the reward", {{0, Open}, {15, Reward}, {16, Fail}}, TaskStatus::Done, 16.5f},
        {"says everything twice",
         {{0, Open}, {0, Open}, {15, Reward}, {15, Reward}, {16, Close}, {16, Close}, {17, Fail}},
         TaskStatus::Done,
         16.5f},
        {"pays after the end", {{0, Open}, {15, Close}, {15.5f, Reward}}, TaskStatus::Done, 16.0f},
        {"never opens", {}, TaskStatus::Failed, 10.5f},
        {"pays, but never ends", {{0, Open}, {15, Reward}}, TaskStatus::Done, 30.5f},
        {"says nothing after the start", {{0, Open}}, TaskStatus::Failed, 120.5f},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.What);
        Network->Steps = one.Steps;
        Task<> watching = Watch();
        // True before any time has passed: the show counts from the call, not from the opening of
        // the film.
        EXPECT_TRUE(Service->IsShowingAds());
        std::optional<float> seconds = SecondsUntil(watching);
        // Leaves the whole test when he is stuck, since the next line reads the value.
        ASSERT_TRUE(seconds);
        EXPECT_LE(*seconds, one.Longest);
        EXPECT_EQ(watching.Status(), one.End);
        // The cases share one service, so a late deed, such as the Fail at 17 after an end at 16,
        // has to arrive here and not during the next case.
        World.Advance(5.0f); // the rest of the script
        EXPECT_FALSE(Service->IsShowingAds());
        EXPECT_FALSE(FullScreenBlocker::IsActive());
    }
}

TEST_F(NetworkAdsServiceTest, TouchShowsThatTheAdvertHasGone)
{
    Network->Steps = {{1, Open}};
    Task<> watching = Watch();
    auto touch = [&] {
        Input::Point({PointerEvent::Phase::Down, 0, {10.0f, 10.0f}});
        Input::Point({PointerEvent::Phase::Up, 0, {10.0f, 10.0f}});
        return SecondsUntil(watching);
    };
    World.Advance(5.0f);
    // Without the touch the same silence may last 120 seconds, as in the last case above. An empty
    // answer becomes 300 and fails.
    EXPECT_LT(touch().value_or(300.0f), 2.0f);
    EXPECT_EQ(watching.Status(), TaskStatus::Canceled);
}

TEST_F(NetworkAdsServiceTest, FilmThatWasSeenTooLateIsPaidTheNextTime)
{
    Network->Steps = {{20, Open}, {35, Reward}, {36, Close}};
    Task<> watching = Watch();
    World.Advance(40.0f);
    EXPECT_TRUE(watching.Error()) << "nobody waits twenty seconds for a film";
    // No time passes here: the reward reported at 35, long after the first wait had ended, pays
    // for this call at once.
    EXPECT_EQ(Watch().Status(), TaskStatus::Done);
    Network->Steps = {};
    EXPECT_FALSE(Watch().IsCompleted()) << "once";
}

TEST_F(NetworkAdsServiceTest, LoadsAheadAndTriesOnceMore)
{
    Network->FailingLoads = 1;
    Network->Steps = {{0, Open}, {15, Reward}, {16, Close}};
    Task<> watching = Watch();
    // 16 seconds of film, and up to one more for the failed load and its second try.
    EXPECT_LE(SecondsUntil(watching).value_or(300.0f), 17.0f);
    EXPECT_EQ(watching.Status(), TaskStatus::Done);

    // Now the second try fails as well, and there is no third.
    Network->FailingLoads = 2;
    watching = Watch();
    SecondsUntil(watching);
    EXPECT_EQ(watching.Status(), TaskStatus::Failed);

    // One that is there is neither loaded again nor given to who wants something else.
    Network->Loads = 0;
    Service->RequestAsync(AdKind::Rewarded, "shop");
    Service->RequestAsync(AdKind::Rewarded, "shop");
    EXPECT_EQ(Network->Loads, 1);
    EXPECT_FALSE(Service->IsAvailable(AdKind::Interstitial, "shop"));
    Service->RequestAsync(AdKind::Interstitial, "shop");
    EXPECT_EQ(Network->Loads, 2);

    // A network that never answers: he is told after ten seconds, and the next time it is asked anew.
    Network->IsSilent = true;
    // Another placement, because an advert for "shop" was asked for above and could be shown
    // without a new load.
    watching = Service->ShowAdsAsync(AdKind::Rewarded, "after_match");
    EXPECT_LE(SecondsUntil(watching).value_or(300.0f), 10.5f);
    EXPECT_EQ(watching.Status(), TaskStatus::Failed);
    Network->IsSilent = false;
    watching = Service->ShowAdsAsync(AdKind::Rewarded, "after_match");
    SecondsUntil(watching);
    EXPECT_EQ(watching.Status(), TaskStatus::Done);
}

TEST_F(NetworkAdsServiceTest, NetworkStartsOnceAndHearsOfChanges)
{
    AdPrivacy privacy{.IsTargeted = true};
    Service->SetPrivacy(privacy);
    // The same answer again counts neither as a start nor as a change.
    Service->SetPrivacy(privacy);
    privacy.IsTargeted = false;
    Service->SetPrivacy(privacy);
    EXPECT_EQ(Network->Starts, 1);
    EXPECT_EQ(Network->Changes, 1);
}

} // namespace
} // namespace Orvanne::Kestrune
