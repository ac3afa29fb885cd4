/*
 * Uploads the logs of both agents after a match and registers each file on the server. Save checks
 * that they are wanted, reads both logs from the characters and starts an Upload for each one that
 * is not empty. Upload first stores the file, then saves an object that refers to it, and tells
 * telemetry about each stage.
 */
#include "game/ai/AgentLogs.h"

#include "engine/data/Format.h"
#include "game/ai/PluginAI.h"
#include "game/analytics/BackendLog.h"
#include "game/backend/SaveFileTask.h"
#include "game/core/ConvertUtility.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/rules/IMatchSession.h"
#include "game/replay/Record.h"
#include "services/cloud/CloudClient.h"

namespace Orvanne::Kestrune {

namespace {

Bytes LogOf(Character* character)
{
    // A character without such an agent gives an empty log, just as no character does, and Save
    // skips both.
    PluginAI* agent = character ? character->Object().Get<PluginAI>() : nullptr;
    return agent ? agent->Agent().GetDmrLog() : Bytes();
}

void Report(const std::string& code, const std::string& text)
{
    BackendLog::Send(LogEvent::fileACLog, code, ConvertUtility::XmlEscape(text));
}

} // namespace

bool AgentLogs::AreWanted()
{
    std::shared_ptr<PlayerData> player = IMatchSession::Current().LocalPlayer();
    // Without a local player nothing is wanted.
    return player && player->Settings.SaveAgentLogs;
}

void AgentLogs::Save(const Record& record, const std::string& recording, DateTime creationTime)
{
    if (record.FormatMode != RecordFormatMode::Full || !AreWanted()) {
        return;
    }
    Bytes top = LogOf(Grid::CHM()->OpponentCharacter());
    Bytes bottom = LogOf(Grid::CHM()->PlayerCharacter());
    // Written before the logs are moved away below. The division rounds down, so a log of 1500
    // bytes shows as 1kb and one under 1024 as 0kb.
    Report("DMR", Format("DMR_Toplog {0}kb DMR_Bottlog {1}kb", top.size() / 1024, bottom.size() / 1024));
    if (!top.empty()) {
        // The task is not awaited, so Save returns without waiting for the server and both uploads
        // can be under way together.
        Upload(recording + "_TopPlayer", std::move(top), "DMR_Top", creationTime);
    }
    if (!bottom.empty()) {
        Upload(recording + "_BottomPlayer", std::move(bottom), "DMR_Botton", creationTime); // as it is looked for
    }
}

// The parameters are taken by value so that they live in the coroutine: the caller's strings may
// be gone once it resumes.
Task<> AgentLogs::Upload(std::string fileName, Bytes log, std::string type, DateTime creationTime)
{
    constexpr int attempts = 2;
    constexpr int timeout = 60'000;
    Report("start " + type, fileName);
    std::shared_ptr<SaveFileTask> upload =
        SaveFileTask::Start(fileName, std::move(log), attempts, timeout, creationTime);
    co_await upload;
    if (upload->ErrorCode() != ErrorCode::NoError) {
        Report("faulted " + type, fileName);
        co_return;
    }
    // From here on the name given by the backend counts, which can differ from the one that was
    // asked for.
    const BackendFile& file = upload->Result();
    Report("end " + type, file.Name);
    try {
        const CloudUser* user = CloudClient::Current().CurrentUser();
        JsonDictionary fields{
            {"FileName", file.Name}, {"file", ToJson(file.Ref())}, {"Player", user ? user->Id : std::string()},
            {"Type", type},          {"urlACTop", "none"},         {"urlACBottom", "none"}};
        Task<> registering = CloudClient::Current().SaveObject("ACLogFiles", std::move(fields));
        co_await registering;
        Report("comlete", "");
    } catch (const std::exception& error) {
        // The file is stored by now and only its registration is lost. Catching here keeps the
        // error from a task that nobody awaits.
        Report("failed", error.what());
    }
}

} // namespace Orvanne::Kestrune
