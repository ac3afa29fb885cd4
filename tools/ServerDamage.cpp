// Whether damaged requests do any damage: a million of them, on two threads, straight to the server. Each must get an
// answer, and an honest player must find everything in its place afterwards. Meant for the sanitizers' build:
//
//     build/asan/serverdamage [--requests 1000000] [--seed 1]

#include "engine/math/Random.h"
#include "engine/runtime/EngineLog.h"
#include "game/data/tables/GameData.h"
#include "server/GameServer.h"
#include "server/functions/FunctionTable.h"
#include "server/http/HttpHead.h"
#include "server/testing/FakeGame.h"
#include "tools/Options.h"

#include <atomic>
#include <thread>
#include <unistd.h>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

/// What games send under these names, and what they never would.
const std::vector<std::string_view> Keys = {"FixtureID",
                                            "OpponentID",
                                            "Score0",
                                            "Score1",
                                            "MatchTime",
                                            "Stats",
                                            "TType",
                                            "TrainingType",
                                            "skillId",
                                            "itemId",
                                            "boostId",
                                            "count",
                                            "level",
                                            "season",
                                            "seasonPass",
                                            "offerId",
                                            "productId",
                                            "receipt",
                                            "commands",
                                            "Type",
                                            "IDs",
                                            "Hints",
                                            "flag",
                                            "ChallengeType",
                                            "AchievementID",
                                            "Progress",
                                            "Mask",
                                            "tournamentId",
                                            "price",
                                            "cards",
                                            "cardId",
                                            "LR_Id",
                                            "TransactionIds",
                                            "rewardType",
                                            "place",
                                            "JsonData",
                                            "ACData",
                                            "PlayerID",
                                            "Recording",
                                            "HR",
                                            "Format",
                                            "AuthType",
                                            "AuthData",
                                            "ID",
                                            "Name",
                                            "Limit",
                                            "Login",
                                            "token",
                                            "topic",
                                            "Message",
                                            "fixture",
                                            "isLosing",
                                            "CharacterID",
                                            "ClothesTop",
                                            "racket",
                                            "primaryColor",
                                            "equipmentId",
                                            "Coach",
                                            "timeShift",
                                            "balanceVersion",
                                            "key",
                                            "val",
                                            "users",
                                            "player",
                                            "winrate",
                                            "ClanId",
                                            "ClanName",
                                            "ClanDesc",
                                            "MinRating",
                                            "triedName",
                                            "Local",
                                            "Region"};

class Damager
{
public:
    explicit Damager(int seed) : _random(seed) {}

    Json Value(int depth = 0)
    {
        static const std::vector<Json> odd = {0,
                                              1,
                                              -1,
                                              7,
                                              2'147'483'647,
                                              -2'147'483'647 - 1,
                                              INT64_MAX,
                                              INT64_MIN,
                                              1e300,
                                              -0.5,
                                              0.1,
                                              true,
                                              false,
                                              {},
                                              "",
                                              "power",
                                              "'; DROP TABLE players; --",
                                              "../../world.db",
                                              "%s%n",
                                              "<b>",
                                              "\xff\xfe",
                                              std::string(3000, 'a'),
                                              "Basic",
                                              "forehandpower",
                                              "1101",
                                              "DE",
                                              "facebook",
                                              "GetUserData_v2"};
        switch (_random.Range(0, depth < 3 ? 6 : 4)) {
        case 4: {
            JsonList list;
            for (int i = _random.Range(0, 4); i > 0; --i) {
                list.push_back(Value(depth + 1));
            }
            return list;
        }
        case 5:
            return Arguments(depth + 1);
        default:
            return odd[static_cast<size_t>(_random.Range(0, static_cast<int>(odd.size())))];
        }
    }
    JsonDictionary Arguments(int depth = 0)
    {
        JsonDictionary arguments;
        for (int i = _random.Range(0, depth == 0 ? 50 : 6); i > 0; --i) {
            arguments[Keys[static_cast<size_t>(_random.Range(0, static_cast<int>(Keys.size())))]] = Value(depth);
        }
        return arguments;
    }
    /// Some bytes are others, or gone.
    std::string Damaged(std::string text)
    {
        for (int i = _random.Range(0, 4); i > 0 && !text.empty(); --i) {
            auto place = static_cast<size_t>(_random.Range(0, static_cast<int>(text.size())));
            if (_random.Range(0, 3) == 0) {
                text.resize(place);
            } else {
                text[place] = static_cast<char>(_random.Range(0, 256));
            }
        }
        return text;
    }
    bool Chance(int of) { return _random.Range(0, of) == 0; }
    template <class T>
    const T& OneOf(const std::vector<T>& all)
    {
        return all[static_cast<size_t>(_random.Range(0, static_cast<int>(all.size())))];
    }

private:
    UniformRandom _random;
};

std::atomic<int> faults = 0;
/// Requests that did what they asked for, though nobody meant it.
std::atomic<int> accepted = 0;

void Stamp(FakeGame& game, const std::string& function, JsonDictionary& arguments)
{
    try {
        game.Stamp(function, arguments);
    } catch (const JsonError&) {
        // Nobody could sign this.
    }
}

void Damage(GameServer& server, int seed, int requests)
{
    Damager damager(seed);
    std::vector<std::string> functions;
    FunctionTable table;
    for (const auto& [name, function] : table.All()) {
        if (name != "DeleteUserAccount") {
            functions.emplace_back(name);
        }
    }
    FakeGame game([&server](const CloudRequest& request) { return server.Handle(request); },
                  &TimeUtility::UnixTimeStampNow);
    game.SignUp("damager " + std::to_string(seed));
    game.Ask("GetUserData_v2");
    const std::vector<std::string> paths = {"users",           "sessions",
                                            "users/me",        "users/me/links/facebook",
                                            "installations/1", "objects/ACLogFiles",
                                            "files/x",         "config/x",
                                            "nothing",         ""};
    const std::vector<std::string> methods = {"GET", "POST", "PUT", "DELETE", "EAT"};
    for (int i = 0; i < requests; ++i) {
        JsonDictionary arguments = damager.Arguments();
        CloudRequest request{"POST", "functions/" + damager.OneOf(functions), game.Session, {}};
        if (damager.Chance(10)) {
            request.method = damager.OneOf(methods);
            request.path = damager.Damaged(damager.OneOf(paths));
        } else {
            Stamp(game, request.path.substr(10), arguments);
        }
        std::string body = Json(arguments).Write();
        body = damager.Chance(3) ? damager.Damaged(std::move(body)) : body;
        request.session = damager.Chance(20) ? damager.Damaged(request.session) : request.session;
        request.body.assign(body.begin(), body.end());
        HttpHead::Parse(
            damager.Damaged("POST /functions/Ping HTTP/1.1\r\nContent-Length: 12\r\nAuthorization: Bearer x\r\n"));

        CloudAnswer answer = server.Handle(request);
        accepted += TextOf(answer.body).find("\"Status\":0") != std::string_view::npos;
        bool isFine = answer.status >= 200 && answer.status < 500;
        if (!isFine) {
            ++faults;
            std::printf("%d for %s %s %s\n%s\n", answer.status, request.method.c_str(), request.path.c_str(),
                        body.substr(0, 500).c_str(), std::string(TextOf(answer.body)).c_str());
        }
    }
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(count, words, "serverdamage [--requests N] [--seed N]",
                           {{"requests", "1000000"}, {"seed", "1"}});
    ServerSettings settings;
    settings.Folder = std::filesystem::temp_directory_path() / ("serverdamage-" + std::to_string(getpid()));
    settings.IsDevelopment = true;
    settings.AccountRules = {.PasswordCost = 16, .TrustsServices = true};
    std::filesystem::path folder = settings.Folder;
    {
        GameServer server(std::move(settings));
        FakeGame honest([&server](const CloudRequest& request) { return server.Handle(request); },
                        &TimeUtility::UnixTimeStampNow);
        honest.SignUp("honest");
        honest.Ask("GetUserData_v2");
        Json before = FakeGame::At(honest.Ask("GetUserData_v2")["Data"], "UserData");
        {
            constexpr int threads = 2;
            std::vector<std::jthread> running;
            for (int i = 0; i < threads; ++i) {
                running.emplace_back(
                    [&, i] { Damage(server, options.Number("seed") + i, options.Number("requests") / threads); });
            }
        }
        Json after = FakeGame::At(honest.Ask("GetUserData_v2")["Data"], "UserData");
        for (const auto& [key, value] : *before.AsDictionary()) {
            if (FakeGame::At(after, key) != value) {
                ++faults;
                std::printf("The honest player's %s was\n%s\nand is\n%s\n", key.c_str(), value.Write().c_str(),
                            FakeGame::At(after, key).Write().c_str());
            }
        }
    }
    std::filesystem::remove_all(folder);
    std::printf("%d requests, %d of them accepted, %d faults\n", options.Number("requests"), accepted.load(),
                faults.load());
    return faults == 0 ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
