#include "game/ai/ACManager.h"

#include "engine/runtime/ProcessState.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/analytics/BackendLog.h"
#include "game/backend/BackendException.h"
#include "game/backend/BackendManager.h"
#include "game/backend/CompositeTask.h"
#include "game/backend/DownloadDataTask.h"
#include "game/backend/IBackend.h"
#include "game/backend/ProfileRequests.h"
#include "game/backend/SaveFileTask.h"
#include "game/core/GridController.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/data/profile/PlayerData.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

const GridReset reset(ResetTurn::AgentData, [] { Grid::ACM().InvalidateAcData(); });

constexpr int32_t AgentVersion = 98;

Task<Bytes> Download(std::string url)
{
    if (url.empty()) {
        co_return Bytes();
    }
    std::string address = BackendManager::ProxyAgentUrl(url);
    std::shared_ptr<DownloadDataTask> download = DownloadDataTask::Start(address);
    co_await download;
    if (download->ErrorCode() != ErrorCode::NoError) {
        Grid::BugReporter().SendAutoReport("Failed to download AC data", "\nUrl:" + address + "\n" + download->ErrorMessage());
        throw BackendException(download->ErrorCode(), download->ErrorMessage());
    }
    co_return download->Result();
}

Task<KnowledgeData> DownloadKnowledge(PlayerAgent agent)
{
    KnowledgeData knowledge;
    Task<Bytes> primary = Download(agent.PrimaryAcDataUrl);
    knowledge.Primary = co_await primary;
    knowledge.PrimaryCrc = agent.PrimaryAcDataCrc;
    Task<Bytes> secondary = Download(agent.SecondaryAcDataUrl);
    knowledge.Secondary = co_await secondary;
    knowledge.SecondaryCrc = agent.SecondaryAcDataCrc;
    BackendLog::Send(LogEvent::fileAC, "Load", Format("Knowledge size ({0};{1})", knowledge.Primary.size(), knowledge.Secondary.size()));
    co_return knowledge;
}

std::shared_ptr<SaveFileTask> Upload(const char* name, const Bytes& data)
{
    constexpr int attempts = 2;
    constexpr int timeout = 60'000;
    return SaveFileTask::Start(name, data, attempts, timeout);
}

void CheckEnd(const INetworkTask& task)
{
    if (task.ErrorCode() != ErrorCode::NoError) {
        throw BackendException(task.ErrorCode(), task.ErrorMessage());
    }
}

/// Two files, and a word to the server that they are his agent's now.
Task<PlayerAgent> Save(KnowledgeData knowledge)
{
    std::shared_ptr<SaveFileTask> primary = Upload("ac_primary", knowledge.Primary);
    std::shared_ptr<SaveFileTask> secondary = Upload("ac_secondary", knowledge.Secondary);
    co_await primary;
    co_await secondary;
    CheckEnd(*primary);
    CheckEnd(*secondary);

    SetUserDataFilesRequest request;
    request.ACData = primary->Result().Ref();
    request.ACDataSec = secondary->Result().Ref();
    request.ACDataCRC = knowledge.PrimaryCrc.value_or(0);
    request.ACDataSecCRC = knowledge.SecondaryCrc.value_or(0);
    auto binding = Grid::Backend().SendRequest(RequestMessage(request), RequestStrategy::Silent);
    co_await binding;
    CheckEnd(*binding);
    PlayerAgent agent;
    agent.PrimaryAcDataUrl = primary->Result().Url;
    agent.SecondaryAcDataUrl = secondary->Result().Url;
    agent.PrimaryAcDataCrc = knowledge.PrimaryCrc;
    agent.SecondaryAcDataCrc = knowledge.SecondaryCrc;
    co_return agent;
}

} // namespace

ACManager& Grid::ACM()
{
    static ProcessState<ACManager> manager;
    return *manager;
}

const std::string& ACManager::IniFile()
{
    if (_iniFile.empty()) {
        _iniFile = Files::ReadText(Folders::Content() / "agents/agent.ini").value();
    }
    return _iniFile;
}

KnowledgeData ACManager::BuiltIn(const std::string& name)
{
    KnowledgeData& knowledge = _builtIn[name];
    if (knowledge.Primary.empty()) {
        knowledge.Primary = Files::Read(Folders::Content() / "agents" / (name + ".knowledge")).value();
    }
    return knowledge;
}

Task<KnowledgeData> ACManager::LoadAcDataAsync(PlayerAgent agent, bool isOwn)
{
    if (!isOwn) {
        return DownloadKnowledge(std::move(agent));
    }
    if (_current) {
        return CompletedTask<KnowledgeData>(*_current);
    }
    if (!_loading || _loading->IsCompleted()) {
        _loading = [](PlayerAgent own, int age) -> Task<KnowledgeData> {
            Task<KnowledgeData> download = DownloadKnowledge(std::move(own));
            KnowledgeData knowledge = co_await download;
            if (ACManager& manager = Grid::ACM(); manager._age == age && !manager._current) {
                manager._current = knowledge;
            }
            co_return knowledge;
        }(std::move(agent), _age);
    }
    return *_loading;
}

void ACManager::InvalidateAcData()
{
    ++_age;
    _current.reset();
    _unsaved.reset();
    _loading.reset();
}

void ACManager::SaveKnowledge(KnowledgeData knowledge)
{
    _current = knowledge;
    _unsaved = std::move(knowledge);
    if (!IsSaving()) {
        _saving = SaveAll();
    }
}

Task<> ACManager::SaveAll()
{
    int age = _age;
    while (_unsaved && _age == age) {
        KnowledgeData knowledge = std::move(*_unsaved);
        _unsaved.reset();
        try {
            Task<PlayerAgent> saving = Save(std::move(knowledge));
            PlayerAgent saved = co_await saving;
            if (_age == age) {
                Grid::PLC()->Apply([&saved](PlayerData& player) {
                    PlayerAgent& agent = player.Agent;
                    agent.PrimaryAcDataUrl = saved.PrimaryAcDataUrl;
                    agent.SecondaryAcDataUrl = saved.SecondaryAcDataUrl;
                    agent.PrimaryAcDataCrc = saved.PrimaryAcDataCrc;
                    agent.SecondaryAcDataCrc = saved.SecondaryAcDataCrc;
                    agent.AcVersion = AgentVersion;
                });
                Log::Write(LogCategory::ACManager, "Data urls successfully updated");
            }
        } catch (const std::exception& error) {
            // The next match brings it too.
            Grid::BugReporter().SendAutoReport("Failed to save agent data", error.what());
        }
    }
}

} // namespace Orvanne::Kestrune
