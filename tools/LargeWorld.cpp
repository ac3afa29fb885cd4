// How long each function of the server takes in a world with a million players:
//
//     largeworld FOLDER [--players 1000000] [--database postgresql://…] [--days 20] [--rows 30] [--port 8195]
//
// Fills the world in FOLDER with made-up players, as far as it has fewer; it stays for the next time (20 GB). Then some
// of them do everything that a game can ask for, one after the other, and a table tells what took longest.

#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "server/functions/FunctionTable.h"
#include "tools/Options.h"
#include "tools/server/MadeUpPlayers.h"
#include "tools/server/ServerProcess.h"

#include <set>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

/// Of everything that was asked, in milliseconds.
class Times
{
public:
    void Add(const std::string& what, double time, bool isRefused)
    {
        Entry& entry = _entries[what];
        entry.Delays.push_back(time);
        entry.Refused += isRefused;
    }

    void Print(size_t rows)
    {
        std::vector<std::pair<double, std::string>> order;
        for (auto& [what, entry] : _entries) {
            std::sort(entry.Delays.begin(), entry.Delays.end());
            order.emplace_back(-entry.Delays[entry.Delays.size() / 2], what);
        }
        std::sort(order.begin(), order.end());
        std::printf("%-36s %8s %8s %8s\n", "in milliseconds", "half", "slowest", "refused");
        for (size_t i = 0; i < std::min(rows, order.size()); ++i) {
            const Entry& entry = _entries[order[i].second];
            std::printf("%-36s %8.2f %8.2f %5d/%zu\n", order[i].second.c_str(), -order[i].first, entry.Delays.back(),
                        entry.Refused, entry.Delays.size());
        }
        FunctionTable functions;
        for (const auto& [name, function] : functions.All()) {
            if (function.Caller == Caller::Player && !_asked.contains(std::string(name))) {
                std::printf("never asked: %s\n", std::string(name).c_str());
            }
        }
    }
    void NoteFunction(const std::string& name) { _asked.insert(name); }

private:
    struct Entry
    {
        std::vector<double> Delays;
        int Refused = 0;
    };
    std::map<std::string, Entry> _entries;
    std::set<std::string> _asked;
};

/// One of the players does what can be done.
class Visitor
{
public:
    Visitor(int port, int number, Times& times) : _game(port), _times(times), _number(number) {}

    void PlayADay()
    {
        std::string login = Tools::MadeUpPlayers::LoginOf(_number);
        Json entered = Send("POST", "sessions", JsonDictionary{{"name", login}, {"password", "secret of " + login}});
        _game.Session = ToText(FakeGame::At(entered, "session"));
        _game.Id = ToText(FakeGame::At(FakeGame::At(entered, "user"), "id"));
        Send("GET", "users/me", {});
        std::string device = Secrets::NewToken();
        Send("PUT", "installations/" + device, JsonDictionary{{"pushToken", device}});

        Ask("FindPlayersWithLogin", {{"FirstLogin", login}, {"SecondLogin", "nobody"}});
        Json profile = Ask("GetUserData_v2", {{"fixture", ""}, {"isLosing", false}});
        Ask("Ping");
        Ask("GetMessages");
        Ask("ConfirmReadMessages", {{"IDs", JsonList{1, 2, 3}}});
        Ask("SubscribeDevice", {{"token", device}, {"topic", "tournaments_v3"}});
        Send("GET", "news/" + device, {}, "news");
        Ask("UnsubscribeDevice", {{"token", device}, {"topic", "tournaments_v3"}});
        Ask("SaveLogEntry", {{"Type", "Test"}, {"Message", "nothing"}});
        Ask("MarkUserAsCorrupted", {{"exceptionStep", "none"}});
        Ask("SetRegion", {{"Region", "DE"}});
        Ask("SetPlayerFlag_V2", {{"flag", "DEU"}});
        Ask("SetAppearance");
        Ask("SetHints", {{"Hints", JsonDictionary()}});
        Ask("FindLinkedPlayer", {{"AuthType", "facebook"}, {"ID", _game.Id}});
        MeetPeople();
        PlayMatches();
        CompareThemselves();
        VisitClans();
        SpendAndEarn(profile);
        Ask("ResetUser");
    }

    void Leave() { Ask("DeleteUserAccount"); }

private:
    void MeetPeople()
    {
        std::string name = ToText(FakeGame::At(Ask("GeneratePlayerName"), "name"));
        Ask("ValidatePlayerName", {{"triedName", name}});
        Ask("SetPlayerName", {{"Name", name}});
        for (size_t length : {1, 2, 3, 6, 99}) {
            Ask("FindPlayersByName", {{"Name", name.substr(0, length)}},
                " " + (length > 20 ? "whole" : std::to_string(length)));
        }
        Ask("FB_SetUserInfo", {{"id", "x"}, {"friends", JsonDictionary{{"data", JsonList()}}}});
        Ask("GetUserFriends");
        Ask("GetRelayTicket");
        Json met = Ask("GetTrainingOpponent");
        std::string rival = ToText(FakeGame::At(FakeGame::At(FakeGame::At(met, "opponentData"), "UserData"), "ID"));
        Ask("GetCustomUserData", {{"UserID_or_Email", rival}});
        Ask("GetCustomUserData_Brief", {{"UserID_or_Email", rival}});
    }

    void PlayMatches()
    {
        Ask("Dev_SetEnergy", {{"energy", 5}});
        Json league = FakeGame::At(Ask("ResetLeague"), "League");
        const JsonList* fixtures = FakeGame::At(league, "Fixtures").AsList();
        std::string fixture = fixtures && !fixtures->empty() ? ToText(FakeGame::At(fixtures->front(), "id")) : "";
        Json met = Ask("GetLeagueOpponent");
        std::string rival = ToText(FakeGame::At(FakeGame::At(FakeGame::At(met, "opponentData"), "UserData"), "ID"));
        Ask("OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", rival}});
        JsonDictionary result = FakeGame::MatchResult(7, 4);
        result["FixtureID"] = fixture;
        Ask("SavePlayedFixture", result);
        Json file = JsonDictionary{
            {"name", "match"},
            {"url", FakeGame::At(Send("POST", "files/match", std::string(100'000, 'x'), "files (100 KB)"), "url")}};
        Ask("SaveRecordingForFixture", {{"FixtureID", fixture}, {"Recording", file}, {"Format", 1}, {"HR", 100}});
        Ask("SetUserDataFiles", {{"ACData", file}, {"ACDataCRC", 1}});
        Ask("GetUserGameFiles");
        Ask("GetHighlights");
        Ask("ApplyAdsModifier", {{"coins", 1}});

        Ask("OnQMStarted", {{"OpponentId", rival}});
        Ask("SavePlayedQM", FakeGame::MatchResult(7, 4));
        Ask("OnFriendlyStarted");
        Ask("SavePlayedFriendly", FakeGame::MatchResult(7, 4));
        Ask("OnTrainingStarted", {{"TrainingType", "Basic"}});
        JsonDictionary training = FakeGame::MatchResult(7, 4);
        training["TType"] = "Basic";
        Ask("SavePlayedTraining", training);
        Ask("SavePlayedChallenge", {{"ChallengeType", "Lob"}});

        Ask("JoinTournament", {{"tournamentId", RunningTournament()}});
        const Json tournament = FakeGame::At(Ask("GetTournament"), "Tournament");
        const JsonList* rounds = FakeGame::At(tournament, "Fixtures").AsList();
        std::string round = rounds && !rounds->empty() ? ToText(FakeGame::At(rounds->front(), "id")) : "";
        Ask("GetTournamentOpponent");
        Ask("OnTMStarted", {{"FixtureID", round}});
        result["FixtureID"] = round;
        Ask("SavePlayedTM", result);
    }

    void CompareThemselves()
    {
        Ask("GetTop100Players_V2", {{"Local", "Global"}}, " world");
        Ask("GetTop100Players_V2", {{"Local", "Country"}, {"Region", "DE"}}, " country");
        Ask("GetTop100Players_V2", {{"Local", "Global"}, {"Level", 2}}, " league");
        Ask("GetTop100Players_V2", {{"Local", "DE"}, {"Level", 2}}, " league there");
        Ask("Get150HourlyLeaderboardPlayers", {{"Level", 2}});
        Ask("SendJsonToHourlyLeaderboard", {{"JsonData", "{}"}});
        Ask("GetJsonToHourlyLeaderboard");
        Ask("ClaimHourlyLeaderboardReward", {{"place", 1}});
        Ask("Debug_SetEloRating", {{"rating", 3000}});
        Ask("GetUserData_v2", {{"fixture", ""}, {"isLosing", false}}, " ranked");
    }

    void VisitClans()
    {
        Ask("Debug_SetPlayerLevel", {{"level", 12}});
        Ask("LeaveClan");
        const Json found = Ask("GetRecommendedClans");
        Ask("GetTopClans");
        Ask("FindClans", {{"ClanNameSubstring", "ours"}});
        const JsonList* rows = found.AsList();
        std::string clan = rows && !rows->empty() ? ToText(FakeGame::At(rows->front(), "ID")) : "";
        Ask("Dev_SetPremiumCoins", {{"count", 1000}});
        Ask("GetClanInfo", {{"ClanId", clan}});
        Ask("JoinClan", {{"ClanId", clan}});
        Ask("ExpandClan", {{"ClanID", clan}});
        Ask("LeaveClan");
        std::string name = "Test " + std::to_string(TimeUtility::UnixTimeStampNow() % 10'000'000'000);
        Ask("CreateClan", {{"ClanName", name}, {"ClanDesc", ""}, {"MinRating", 0}});
        std::string own =
            ToText(FakeGame::At(FakeGame::At(FakeGame::At(Ask("GetUserData_v2"), "UserData"), "Clan"), "ID"));
        Ask("SetClanSettings", {{"ClanId", own}, {"ClanName", name}, {"ClanDesc", "x"}, {"MinRating", 0}});
        Ask("DeleteClan", {{"ClanId", own}});
    }

    void SpendAndEarn(const Json& profile)
    {
        Ask("Dev_SetCoins", {{"count", 100'000}});
        Ask("Debug_AddSkillCards", {{"skillId", "power"}, {"count", 100}});
        Ask("UpgradeSkill", {{"skillId", "power"}});
        Ask("UpgradeEquipment", {{"itemId", 1}});
        Ask("SetEquipmentColors", {{"equipmentId", 1}, {"primaryColor", 1}, {"secondaryColor", 2}});
        Ask("RemoveEquipmentMarker", {{"itemId", 1}});
        Ask("RemoveBoostMarker", {{"boostId", "forehandpower"}});
        Ask("UpdateDisplayedSkill", {{"cardId", "power"}});
        Ask("UpdateDisplayedSkills", {{"cards", JsonList{"power"}}});
        Ask("UpdateDisplayedEquips", {{"cards", JsonList{"1"}}});
        Ask("UpdateDisplayedBoosts", {{"cards", JsonList{"forehandpower"}}});
        Ask("PurchaseBoost", {{"boostId", "forehandpower"}, {"count", 10}});
        Ask("ConsumeBoost", {{"boostId", "forehandpower"}});
        Ask("HireCoach", {{"Coach", "none"}});
        Ask("ReportAchievement", {{"AchievementID", "leaguewins100"}, {"Progress", 1}});
        Ask("ClaimAchievement", {{"AchievementID", "leaguewins100"}});
        Ask("ClaimRatingReward", {{"level", 0}});
        int64_t season = 0;
        if (const Json& known = FakeGame::At(FakeGame::At(FakeGame::At(profile, "UserData"), "Season"), "ID");
            known.AsInteger()) {
            season = *known.AsInteger();
        }
        Ask("ClaimSeasonLevelReward", {{"season", season}, {"seasonPass", false}, {"level", 1}});
        Ask("PurchaseSeasonLevel");
        Ask("CompleteSeason");
        Ask("CollectDailyReward");
        Ask("GetDailyOffers");
        Ask("PurchaseDailyOffer", {{"offerId", "none"}});
        Ask("PurchaseProduct", {{"productId", "none"}});
        Ask("GetSocialLinkReward", {{"LR_Id", "FB_LR"}});
        Ask("AcceptCompletedOffer", {{"TransactionIds", JsonList{"none"}}});
        Ask("WatchAdForLeague");
        Ask("ClaimAdsRewards", {{"rewardType", 1}});
        Ask("TrackSponsored");
        Ask("GetPartnerOffers");
        Ask("RunCommands", {{"commands", JsonList{JsonDictionary{{"Type", "TrackSponsored"}}}}});
    }

    static std::string RunningTournament()
    {
        int64_t now = TimeUtility::UnixTimeStampNow();
        GameData::Instance().Tournaments.GenerateTournamentsIfNecessary(DateTime::FromMilliseconds(now).Year() + 1);
        for (const auto& scheduled : GameData::Instance().Tournaments.Schedule()) {
            if (scheduled->StartTime <= now && scheduled->EndTime > now && !scheduled->Tournament->IsPro) {
                return scheduled->Id;
            }
        }
        return {};
    }

    /// Gives the answer's data. `kind`: there are several of this function in the table.
    Json Ask(const std::string& function, JsonDictionary arguments = {}, const std::string& kind = {})
    {
        auto start = std::chrono::steady_clock::now();
        JsonDictionary answer = _game.Ask(function, std::move(arguments));
        _times.NoteFunction(function);
        bool isRefused = answer.Find("code") || FakeGame::StatusOf(answer) > ResponseStatus::Ok;
        _times.Add(function + kind, Since(start), isRefused);
        return std::move(answer["Data"]);
    }
    Json Send(const std::string& method, const std::string& path, const Json& body, const std::string& kind = {})
    {
        auto start = std::chrono::steady_clock::now();
        Json answer = _game.Send(method, path, body);
        std::string what = kind.empty() ? path.substr(0, path.find('/')) : kind;
        _times.Add(method + " " + what, Since(start), answer.AsDictionary() && answer.AsDictionary()->Contains("code"));
        return answer;
    }
    static double Since(std::chrono::steady_clock::time_point start)
    {
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    }

    Tools::WebGame _game;
    Times& _times;
    int _number;
};

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(
        count, words, "largeworld FOLDER [--players N] [--database URL] [--days N] [--rows N] [--port N]",
        {{"players", "1000000"}, {"database", ""}, {"days", "20"}, {"rows", "30"}, {"port", "8195"}});
    std::filesystem::path folder = options.TakeWord();
    std::string database = options.Text("database");
    Tools::ServerProcess server(folder, options.Number("port"), database);
    Tools::MadeUpPlayers players(database.empty() ? (folder / "world.db").string() : database);
    if (players.Count() == 0) {
        players.MakeOriginals(server.Port());
    }
    if (int wanted = options.Number("players"); players.Count() < wanted * 0.99) {
        server.End(SIGTERM);
        players.Copy(wanted);
        server.Start();
    }
    Times times;
    int days = std::min(options.Number("days"), Tools::MadeUpPlayers::Originals);
    for (int number = 0; number < days; ++number) {
        Visitor(server.Port(), number, times).PlayADay();
    }
    std::printf("%d players, %d MB\n", players.Count(), server.Memory());
    times.Print(static_cast<size_t>(options.Number("rows")));
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
