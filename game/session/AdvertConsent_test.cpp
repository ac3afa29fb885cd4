#include "game/session/AdvertConsent.h"

#include "game/core/TimeUtility.h"
#include "game/player/testing/PlayerTest.h"
#include "services/IConsentService.h"

namespace Orvanne::Kestrune {
namespace {

/// He has said no where the law asks him.
struct Refused final : IConsentService
{
    bool NotGdprUser() const override { return false; }
    bool CanShowAds() const override { return false; }
    Task<bool> RequestConsentForm(bool isForced, bool) override
    {
        Forced += isForced;
        return CompletedTask<bool>(true);
    }
    int Forced = 0;
};

using AdvertConsentTest = PlayerTest;

TEST_F(AdvertConsentTest, WhoHasRefusedIsAskedAgainOnceAWeek)
{
    auto service = std::make_shared<Refused>();
    IConsentService::SetCurrent(service);
    Backend.Answer("Clock", [](const JsonDictionary&) { return Json(); });
    auto ask = [&](int days) {
        Backend.ServerTime += days * TimeUtility::DayLength;
        Controller.Tell("Clock", [](PlayerData&) {});
        Backend.World.Advance(1.0f);
        AdvertConsent::Ask();
        return service->Forced;
    };
    Player().Statistics.TrainingMatchesPlayed = 49;
    EXPECT_EQ(ask(0), 0) << "he hardly knows the game";
    Player().Statistics.TrainingMatchesPlayed = 50;
    EXPECT_EQ(ask(6), 0);
    EXPECT_EQ(ask(2), 1);
    EXPECT_EQ(ask(6), 1);
}

} // namespace
} // namespace Orvanne::Kestrune
