/*
 * Looks up other players' profiles and remembers, in a JSON file on the device, whom the player
 * has met. A lookup asks the server only when the cache in the player controller has no answer.
 * The list is read whole and written whole with each addition, and trouble with its file goes to
 * the bug reporter, not to the caller.
 */
#include "game/player/PeopleCommands.h"

#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/core/DictionaryReader.h"
#include "game/core/IBugReportService.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune::Commands {

Task<std::shared_ptr<PlayerData>> FindPlayer(std::string id, bool isBrief)
{
    PlayersCache& cache = Grid::PLC()->PlayersCache;
    if (std::shared_ptr<PlayerData> known = cache.TryGetValue(id, TimeUtility::UnixTimeStampNow(), isBrief)) {
        co_return known;
    }
    RequestMessage request(isBrief ? "GetCustomUserData_Brief" : "GetCustomUserData", {{"UserID_or_Email", id}});
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask(std::move(request));
    ResponseMessage<> answer = co_await asked;
    std::shared_ptr<PlayerData> player = PlayerData::Parse(answer.Data, false, false, GameData::Instance());
    // The clock is read again after the wait, so the entry bears the time of the answer. A failed
    // request has thrown before this, and leaves nothing in the cache.
    cache.SetValue(TimeUtility::UnixTimeStampNow(), player, isBrief);
    co_return player;
}

namespace {

std::filesystem::path LastOpponentsFile()
{
    return Folders::Data() / "last100players.json";
}

} // namespace

std::vector<std::string> LastOpponents()
{
    try {
        if (auto text = Files::ReadText(LastOpponentsFile())) {
            Json document = Json::Parse(*text);
            const Json* list = ExpectDictionary(document).Find("list");
            // A document without `list` counts as an empty one.
            return list ? FromJson<std::vector<std::string>>(*list) : std::vector<std::string>();
        }
    } catch (const std::exception& error) {
        Grid::BugReporter().SendAutoReport("GetLast100opponents read Json fail", error.what());
    }
    return {};
}

void AddLastOpponent(const std::string& id)
{
    constexpr size_t most = 100;
    std::vector<std::string> opponents = LastOpponents();
    opponents.push_back(id);
    if (opponents.size() > most) {
        // With 101 ids this erases the first, which is the oldest. An id that was met twice stands
        // there twice.
        opponents.erase(opponents.begin(), opponents.end() - most);
    }
    try {
        Files::WriteText(LastOpponentsFile(), Json(JsonDictionary{{"list", ToJson(opponents)}}).Write());
    } catch (const std::exception& error) {
        Grid::BugReporter().SendAutoReport("SaveLast100opponents json file write exception", error.what());
    }
}

} // namespace Orvanne::Kestrune::Commands
