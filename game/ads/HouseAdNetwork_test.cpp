/*
 * Runs the game's own adverts through the real NetworkAdsService in a TestWorld, whose time moves
 * only by Advance. The tests follow a film to its end, a player who wants to leave, and a page
 * with its turn for the day. They look at the status of the task that ShowAdsAsync returns: Done
 * when it has ended well, Canceled when a film was left.
 */
#include "game/ads/HouseAdNetwork.h"

#include "engine/runtime/Time.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Button.h"
#include "game/ads/AdvertScreen.h"
#include "game/ads/NetworkAdsService.h"
#include "game/ads/Sponsor.h"
#include "game/core/TimeUtility.h"
#include "game/localization/LocalizationManager.h"
#include "game/scene/sound/SoundLibrary.h"
#include "game/ui/framework/UIManager.h"

#include <gtest/gtest.h>

#include <regex>

namespace Orvanne::Kestrune {
namespace {

// Members are made before the constructor's body runs, so the world and the service exist when the
// texts are loaded.
struct HouseAdNetworkTest : testing::Test
{
    HouseAdNetworkTest() { LocalizationManager::Init(); }
    static void Touch(const char* button) { SceneObject::Find(button)->Get<Button>()->Click(); }

    TestWorld World;
    std::shared_ptr<NetworkAdsService> Adverts =
        std::make_shared<NetworkAdsService>(std::make_shared<HouseAdNetwork>());
};

TEST_F(HouseAdNetworkTest, EveryFilmIsPlayedToItsEndAndPaysOnlyThen)
{
    std::vector<std::string> sounds = SoundLibrary::Names();
    // The first group is the bare name between the quotes, which is compared with the library's
    // names.
    static const std::regex sound(R"re("sound": "([^"]+)")re");
    for (const Sponsor& sponsor : Sponsor::All()) {
        if (!sponsor.HasFilm) {
            continue;
        }
        SCOPED_TRACE(sponsor.Name);
        // Fails for a sponsor who is said to have a film but has no file of his name.
        std::string film = Files::ReadText(Folders::Content() / "ui/films" / (sponsor.Name + ".json")).value();
        for (std::sregex_iterator i(film.begin(), film.end(), sound), end; i != end; ++i) {
            EXPECT_NE(std::find(sounds.begin(), sounds.end(), (*i)[1]), sounds.end()) << (*i)[1];
        }
        // The service isn't told which sponsor is meant: it plays the film whose turn it is, once
        // for each one in the list.
        Task<> watching = Adverts->ShowAdsAsync(AdKind::Rewarded, "shop");
        World.Advance(10.0f); // the server takes nobody's word for less
        EXPECT_FALSE(watching.IsCompleted());
        // So each film has to end between 10 and 15.5 seconds.
        World.Advance(5.5f);
        EXPECT_EQ(watching.Status(), TaskStatus::Done);
        EXPECT_FALSE(AdvertScreen::IsOpened());
    }
}

TEST_F(HouseAdNetworkTest, WhoWantsToLeaveIsAskedAndTheFilmWaits)
{
    Task<> watching = Adverts->ShowAdsAsync(AdKind::Rewarded, "shop");
    World.Advance(2.0f);
    UIManager::HandleBackButton();
    // Far longer than a film lasts: had it run on behind the question, it would be over by now.
    World.Advance(60.0f);
    EXPECT_FALSE(watching.IsCompleted());
    Touch("Yes"); // he watches on
    World.Advance(2.0f);
    EXPECT_TRUE(AdvertScreen::IsOpened());
    // This button asks the same question again, and only the answer "No" ends the film.
    Touch("Leave");
    World.Advance(0.5f);
    Touch("No");
    World.Advance(0.1f);
    EXPECT_EQ(watching.Status(), TaskStatus::Canceled);
    EXPECT_FALSE(AdvertScreen::IsOpened());
}

TEST_F(HouseAdNetworkTest, PageGoesByItselfOrAtOnceAndComesOnceADay)
{
    Task<> watching = Adverts->ShowAdsAsync(AdKind::Interstitial, "before_league");
    World.Advance(4.5f);
    EXPECT_FALSE(watching.IsCompleted());
    World.Advance(1.0f);
    // A page ends by itself between 4.5 and 5.5 seconds.
    EXPECT_EQ(watching.Status(), TaskStatus::Done);

    EXPECT_FALSE(Adverts->IsAvailable(AdKind::Interstitial, "before_league"));
    // Loading takes no turn, so this may succeed; it is showing that is refused, because the page
    // has used up the turn that both share.
    Adverts->RequestBannerAsync(true);
    EXPECT_FALSE(Adverts->ShowBanner(true)) << "once a day is enough";
    // A whole day is more than the 20 hours that DailyTurn waits.
    Time::UseManualClock(Time::UtcMilliseconds() + TimeUtility::DayLength);
    watching = Adverts->ShowAdsAsync(AdKind::Interstitial, "before_league");
    World.Advance(0.2f);
    Touch("Leave");
    World.Advance(0.1f);
    // Done and not Canceled, unlike the film above: a page pays nothing, so leaving it early loses
    // nothing.
    EXPECT_EQ(watching.Status(), TaskStatus::Done);
    EXPECT_FALSE(AdvertScreen::IsOpened());
}

} // namespace
} // namespace Orvanne::Kestrune
