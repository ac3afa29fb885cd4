/*
 * Plays the start of the game and the watching of a rewarded film against a scripted network and a
 * scripted consent form. StartGame moves the server's clock, asks for consent and loads ahead;
 * Watch then tells whether the film was finished and who showed it. Counters in the network and
 * the form prove what was not asked or loaded.
 */
#include "game/ads/AdsSystem.h"

#include "game/ads/AdvertScreen.h"
#include "game/ads/IAdvertScreens.h"
#include "game/ads/testing/ScriptedNetwork.h"
#include "game/backend/BackendManager.h"
#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/testing/PlayerTest.h"
#include "services/IConsentService.h"

namespace Orvanne::Kestrune {
namespace {

/// The form, and what he answers.
struct Form final : IAdvertScreens
{
    Task<> AskForConsent() override
    {
        ++Shown;
        // The answer goes where the player's own would be stored. Left empty, it stays unanswered.
        Grid::PLC()->Hints().GdprAdsConsent = Answer;
        return CompletedTask<void>();
    }
    std::optional<bool> Answer;
    int Shown = 0;
};

struct AdsSystemTest : PlayerTest
{
    AdsSystemTest()
    {
        LocalizationManager::Init();
        ServerConfigFile config;
        config.UseConsent = true;
        BackendManager::SetConfig(config, -1, 0);
        // The form is shown in this region; a test that needs a place without one changes it.
        Controller.Region.RegionCode = "DE";
        AdsSystem::Start(Network);
        IAdvertScreens::SetCurrent(Screens);
        Backend.Answer("Clock", [](const JsonDictionary&) { return Json(); });
    }
    void StartGame(int daysLater = 0)
    {
        Backend.ServerTime += daysLater * TimeUtility::DayLength;
        Controller.Tell("Clock", [](PlayerData&) {});
        Backend.World.Frame();
        // Asked before the film is requested, because the answer decides which network is to load
        // it. False is the ordinary request at a start, true the one from the options.
        IConsentService::Current().RequestConsentForm(false);
        IAdsService::Current().RequestAsync(AdKind::Rewarded, "shop");
    }
    /// What he gets, and whose film it was.
    std::pair<TaskStatus, bool> Watch()
    {
        // Compared with the count afterwards, since a test may watch several films.
        int before = Network->Shows;
        Task<> watching = IAdsService::Current().ShowAdsAsync(AdKind::Rewarded, "shop");
        // One second is enough for a film to open, and the 30 that follow for it to end.
        Backend.World.Advance(1.0f);
        bool isHouse = AdvertScreen::IsOpened();
        // Exactly one of the two must have shown it.
        EXPECT_NE(isHouse, Network->Shows > before);
        Backend.World.Advance(30.0f);
        return {watching.Status(), isHouse};
    }

    std::shared_ptr<ScriptedNetwork> Network = std::make_shared<ScriptedNetwork>();
    std::shared_ptr<Form> Screens = std::make_shared<Form>();
};

TEST_F(AdsSystemTest, WhoSaysNoHasHisPeaceAndLosesNothing)
{
    Screens->Answer = false;
    // Three starts at the same server time, and the form comes up at the first alone.
    for (int day = 0; day < 3; ++day) {
        StartGame();
        EXPECT_EQ(Watch(), std::pair(TaskStatus::Done, true));
    }
    EXPECT_EQ(Screens->Shown, 1);
    EXPECT_EQ(Network->Starts + Network->Loads, 0) << "nobody outside has heard of him";

    Player().Statistics.LeagueMatchesPlayed = 50;
    // Six days after the refusal are too few. One more makes a week and brings the second form,
    // and another six don't bring a third.
    StartGame(6);
    EXPECT_EQ(Screens->Shown, 1);
    StartGame(1);
    StartGame(6);
    EXPECT_EQ(Screens->Shown, 2) << "once a week";

    // He thinks again, in the options.
    Screens->Answer = true;
    // From the options the form comes at once, although the week isn't over.
    IConsentService::Current().RequestConsentForm(true);
    EXPECT_EQ(Watch(), std::pair(TaskStatus::Done, false));
    // The network is started once consent is there, not before.
    EXPECT_EQ(Network->Starts, 1);
    EXPECT_TRUE(Network->Privacy.IsGdprUser);
}

TEST_F(AdsSystemTest, ChildrenAreAskedNothingAndANetworkKnowsThatTheyAre)
{
    UserPreferences::SetBool("ageofconsent", true);
    // This yes must have no effect, since the form isn't shown to a child.
    Screens->Answer = true;
    StartGame();
    EXPECT_EQ(Watch(), std::pair(TaskStatus::Done, true));
    EXPECT_EQ(Screens->Shown, 0);
    EXPECT_EQ(Network->Starts, 0);

    // The network may be asked here without consent, so a child does get its film, and the privacy
    // it is given has to say so.
    Controller.Region.RegionCode = "US"; // there is no form there
    StartGame();
    EXPECT_EQ(Watch(), std::pair(TaskStatus::Done, false));
    EXPECT_TRUE(Network->Privacy.IsChild);
    EXPECT_FALSE(Network->Privacy.IsTargeted) << "nobody collects what children like";
    EXPECT_EQ(Network->Privacy.Signals()["npa"], "1");
}

TEST_F(AdsSystemTest, HouseStepsInWhenTheNetworkHasNothing)
{
    Screens->Answer = true;
    // Loading ahead and watching together use up these three failures. The reward is still paid,
    // by a film of the house.
    Network->FailingLoads = 3;
    StartGame();
    EXPECT_EQ(Watch(), std::pair(TaskStatus::Done, true));
    EXPECT_EQ(Network->Loads, 3);
    Backend.World.TakeReports(); // that it had none
}

} // namespace
} // namespace Orvanne::Kestrune
