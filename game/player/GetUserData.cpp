/*
 * Loads the player's profile from the server and brings it into a state the game can use. The
 * request also names a rated match that an earlier run left unfinished, which the preferences on
 * the device have kept. The answer is checked first, then the tournament calendar is prepared, the
 * profile parsed, and what is out of date removed. Only a profile that got through all this is
 * told to the analytics and returned.
 */
#include "game/player/GetUserData.h"

#include "engine/data/DateTime.h"
#include "game/analytics/IAnalyticsService.h"
#include "game/backend/IBackend.h"
#include "game/backend/IFacebookService.h"
#include "game/core/AdviceCountPrefsSaver.h"
#include "game/core/DictionaryReader.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/SystemUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/profile/TutorialData.h"
#include "game/data/rules/NewMarks.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Progress.h"
#include "game/data/tables/GameData.h"
#include "game/player/AccountCommands.h"
#include "game/player/HomeCourt.h"
#include "game/terms/ErrorString.h"

namespace Orvanne::Kestrune {

namespace {

// These names are on players' devices: with a new name, a match left by the previous run would not
// be found.
constexpr const char* fixtureKey = "matchstate.fixture";
constexpr const char* losingKey = "matchstate.islosing";
constexpr const char* startedKey = "matchstate.isstarted";

/// Profiles name tournaments of this year and the next.
void PrepareCalendar(const JsonDictionary& document, int64_t serverTime)
{
    // The profile may lie under its own key or be the document itself. The shift is picked from
    // the raw JSON because the calendar has to be ready before the profile is parsed.
    const JsonDictionary* user = DictionaryReader::ReadDictionary(document, "UserData");
    const JsonDictionary* client = DictionaryReader::ReadDictionary(user ? *user : document, "Client");
    int64_t shift = client ? DictionaryReader::ReadLong(*client, "timeShift") : 0;
    // With a shift of one day, 31 December 2024 counts as 2025, and tournaments are asked for up
    // to 2026.
    int year = DateTime::FromMilliseconds(serverTime + shift).Year();
    GameData::Instance().Tournaments.GenerateTournamentsIfNecessary(year + 1);
}

/// What an old game kept on this device comes into the profile when he starts the next one.
void TakeOldRecord(PlayerData& player)
{
    for (const Json& message : player.RawMessages) {
        const JsonDictionary* fields = message.AsDictionary();
        if (fields && DictionaryReader::ReadString(*fields, "Type") == "Update") {
            TutorialData::SyncWithUserPreferences(DictionaryReader::ReadInt(*fields, "OldVersion"), player);
            // Only the first such message counts; further ones are ignored.
            return;
        }
    }
}

// The document must be a dictionary, which the caller has checked. The parsed profile is cleaned
// here before anybody else sees it.
std::shared_ptr<PlayerData> Read(const Json& document, int64_t serverTime)
{
    GameData& data = GameData::Instance();
    PrepareCalendar(*document.AsDictionary(), serverTime);
    std::shared_ptr<PlayerData> player = PlayerData::Parse(document, false, true, data);
    // A named step does not stop the loading. The server is told silently, nobody waits for its
    // answer, and the work goes on with what was parsed.
    if (!player->ExceptionStep().empty()) {
        Grid::Backend().SendRequest({"MarkUserAsCorrupted", {{"exceptionStep", player->ExceptionStep()}}},
                                    RequestStrategy::Silent);
    }
    TakeOldRecord(*player);
    PlayerDataUtility::RemoveIrrelevantDiscounts(*player, data, serverTime);
    // Runs after the discounts were thinned out, so it judges the marks by those that remain. The
    // hints are only flagged as changed here, not saved.
    player->Hints.IsDirty |= PlayerDataUtility::RemoveAllIrrelevantNewMarks(*player, data);
    PlayerDataUtility::VerifyLevelUpStatistics(*player, data, serverTime);
    HomeCourt::Restore(*player);
    AdviceCountPrefsSaver::Load(player->Hints.ViewedMatchReviewAdvices);
    return player;
}

} // namespace

MatchState MatchState::Load()
{
    // The values fill the fields in the order of their declaration, so a field moved in the struct
    // must be moved here too.
    return {UserPreferences::GetString(fixtureKey, ""), UserPreferences::GetBool(losingKey),
            UserPreferences::GetBool(startedKey)};
}

void MatchState::Save() const
{
    UserPreferences::SetString(fixtureKey, FixtureId);
    UserPreferences::SetBool(losingKey, IsLosing);
    UserPreferences::SetBool(startedKey, IsStarted);
    UserPreferences::Save();
}

// The start flag is not sent: the caller decides from it whether to name a match at all.
Task<std::shared_ptr<PlayerData>> GetUserData(MatchState left, RequestStrategy strategy)
{
    IFacebookService& facebook = Grid::Facebook();
    // Without a login the FBID is sent as null, not left out.
    RequestMessage request("GetUserData_v2", {{"Device", SystemUtility::DeviceName()},
                                              {"FBID", facebook.IsLoggedIn() ? Json(facebook.CurrentUserId()) : Json()},
                                              {"fixture", left.FixtureId},
                                              {"isLosing", left.IsLosing}});
    ResponseMessage<> answer = co_await Grid::Backend().SendRequestAsync(request, strategy);
    // Both checks stand before the try block, so a failed request or an answer without a
    // dictionary is thrown but not reported as a bug.
    if (!answer.IsOk()) {
        throw BackendException(answer.Status, answer.ErrorMessage);
    }
    if (!answer.Data.AsDictionary()) {
        throw BackendException(ErrorCode::InvalidResponseFormat, ErrorString::ResponseDataIsNull);
    }
    std::shared_ptr<PlayerData> player;
    try {
        player = Read(answer.Data, answer.ServerTime);
    } catch (...) {
        // Reports what was wrong with the profile and throws the same exception on, so callers
        // still see its own type.
        Grid::BugReporter().SendExceptionAutoReport("GetUserData", std::current_exception(), "");
        throw;
    }
    Commands::TellRating(player->EloRating);
    Grid::Analytics().OnGetUserData(*player);
    co_return player;
}

} // namespace Orvanne::Kestrune
