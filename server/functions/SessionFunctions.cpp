// Messages, reports, and whether the session is alive.

#include "engine/data/Fields.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "server/files/StoredFiles.h"
#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"
#include "server/functions/TournamentNews.h"

namespace Orvanne::Kestrune {

namespace {

/// Who gets an answer has a session.
Json Ping(Call&)
{
    return JsonDictionary();
}

/// Messages ride on any answer.
Json GetMessages(Call&)
{
    return {};
}

Json ConfirmReadMessages(Call& call)
{
    for (auto id : call.Asked<std::vector<int32_t>>("IDs")) {
        call.ConfirmMessage(id);
    }
    return {};
}

/// For the operator: the game could not read a part of the profile.
Json MarkUserAsCorrupted(Call& call)
{
    constexpr size_t longestStep = 100;
    constexpr int most = 3;
    call.Notes().BeginDay(call.Now);
    if (call.Notes().EntriesToday++ < most) {
        auto step = call.Asked<std::string>("exceptionStep", {}).substr(0, longestStep);
        call.Log("Corrupted", step + " " + call.Player().Write().Write());
    }
    return {};
}

/// A report names the match that it is about: the recording stays for who looks into it.
void KeepRecording(Call& call, const std::string& report)
{
    constexpr std::string_view mark = "Recording: ";
    size_t place = report.rfind(mark);
    if (place != report.npos) {
        std::string address = report.substr(place + mark.size());
        address.resize(std::min(address.size(), address.find_first_of(" \r\n")));
        std::string file = call.Server.Files.FindOwn(call.UserId, JsonDictionary{{"url", address}});
        call.Server.Files.Bind(file, "report");
    }
}

/// What players write to the operator, and log-ins that have failed.
Json SaveLogEntry(Call& call)
{
    constexpr size_t longest = 4096;
    constexpr int most = 20;
    auto kind = call.Asked<std::string>("Type", {}).substr(0, 40);
    auto text = call.Asked<std::string>("Message", {}).substr(0, longest);
    if (call.UserId.empty()) {
        // They all share one day's room.
        constexpr int mostOfStrangers = 1000;
        int count = *call.Store().Find<int>("SELECT COUNT(*) FROM log WHERE player_id = '' AND time > ?",
                                            call.Now - TimeUtility::DayLength);
        if (count < mostOfStrangers) {
            call.LogForGame(kind, text);
        }
        return {};
    }
    if (kind == "Exit") {
        // Each game tells how it was ended. Only the last time stays, and takes no room from what he writes.
        call.Store().Run("DELETE FROM log WHERE player_id = ? AND kind = ?", call.UserId, kind);
        call.LogForGame(kind, text);
        return {};
    }
    call.Notes().BeginDay(call.Now);
    if (call.Notes().EntriesToday++ < most) {
        call.LogForGame(kind, text);
        KeepRecording(call, text);
    }
    return {};
}

bool IsTopic(const std::string& topic)
{
    static constexpr std::string_view topics[] = {"tournaments", "tournaments_v2", "tournaments_v3",
                                                  "tournaments_v3pro"};
    return std::find(std::begin(topics), std::end(topics), topic) != std::end(topics);
}

Json SubscribeDevice(Call& call)
{
    auto token = call.Asked<std::string>("token", {});
    auto topic = call.Asked<std::string>("topic", {});
    constexpr size_t longest = 4000;
    if (token.empty() || token.size() > longest || !IsTopic(topic)) {
        return false;
    }
    return TournamentNews::Subscribe(call.Store(), call.UserId, token, topic);
}

Json UnsubscribeDevice(Call& call)
{
    return TournamentNews::Unsubscribe(call.Store(), call.UserId, call.Asked<std::string>("token", {}),
                                       call.Asked<std::string>("topic", {}));
}

/// The game has a name for it, but never asks.
Json NobodyAsks(Call&)
{
    throw Refusal(ResponseStatus::ParamsNotDefined, "The server doesn't offer this");
}

} // namespace

void AddSessionFunctions(FunctionTable& table)
{
    table.Add("RunCommands", nullptr, Caller::Anybody);
    table.Add("Ping", Ping, Caller::Player, AnswerForm::Bare);
    table.Add("GetMessages", GetMessages);
    table.Add("ConfirmReadMessages", ConfirmReadMessages);
    table.Add("MarkUserAsCorrupted", MarkUserAsCorrupted);
    table.Add("SaveLogEntry", SaveLogEntry, Caller::Anybody);
    table.Add("SubscribeDevice", SubscribeDevice);
    table.Add("UnsubscribeDevice", UnsubscribeDevice);
    for (const char* name :
         {"GetQuickOpponents", "FindPlayerByFBID", "PurchaseEnergy", "PurchaseColorizer", "OnWatchedAd"}) {
        table.Add(name, NobodyAsks);
    }
}

} // namespace Orvanne::Kestrune
