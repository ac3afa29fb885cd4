/*
 * Loads, keeps and saves what agents know: two halves in files whose addresses stand in the
 * profile. Loading the local player's goes through _current, then a download in progress, then a
 * new one. SaveKnowledge() puts the newest in _current and _unsaved, and SaveAll() uploads it with
 * the logs in use, binds the files on the server and after that writes the new addresses into the
 * profile. InvalidateAcData() raises _age, by which work begun earlier sees that its result is out
 * of date.
 */
#include "game/ai/ACManager.h"

#include "engine/runtime/ProcessState.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/ai/PluginAI.h"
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
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterEquipment.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

// Knowledge and logs are forgotten together: they are uploaded together too, and must belong to
// the same player.
const GridReset reset(ResetTurn::AgentData, [] {
    Grid::ACM().InvalidateAcData();
    Grid::ACLS().Invalidate();
    Grid::RefLog().Invalidate();
});

constexpr int32_t AgentVersion = 98;

Task<KnowledgeData> DownloadKnowledge(PlayerAgent agent)
{
    // The primary address decides: without it a secondary one is not looked at either.
    if (agent.PrimaryAcDataUrl.empty()) {
        co_return Grid::ACM().DefaultPlayerKnowledge();
    }
    KnowledgeData knowledge;
    Task<Bytes> primary = ACManager::Download(agent.PrimaryAcDataUrl);
    knowledge.Primary = co_await primary;
    knowledge.PrimaryCrc = agent.PrimaryAcDataCrc;
    // The part after the last slash: "files/a.bin" gives "a.bin". Without a slash rfind() gives
    // npos, npos + 1 wraps to 0 and the whole address remains.
    knowledge.FileName = agent.PrimaryAcDataUrl.substr(agent.PrimaryAcDataUrl.rfind('/') + 1);
    Task<Bytes> secondary = ACManager::Download(agent.SecondaryAcDataUrl);
    knowledge.Secondary = co_await secondary;
    knowledge.SecondaryCrc = agent.SecondaryAcDataCrc;
    BackendLog::Send(LogEvent::fileAC, "Load",
                     Format("Knowledge size ({0};{1})", knowledge.Primary.size(), knowledge.Secondary.size()));
    co_return knowledge;
}

std::shared_ptr<SaveFileTask> Upload(const char* name, const Bytes& data)
{
    constexpr int attempts = 2;
    constexpr int timeout = 60'000;
    return SaveFileTask::Start(name, data, attempts, timeout);
}

/// None of a log that isn't here: the server keeps its own.
std::shared_ptr<SaveFileTask> UploadHalf(const char* name, const GrowingLog& log, Bytes KnowledgeData::*half)
{
    return log.IsInUse() && log.Current() ? Upload(name, *log.Current().*half) : nullptr;
}

/// All files of an agent with the logs that are here, and a word to the server whose they are now. `playerId`: empty
/// for the local player.
Task<PlayerAgent> Save(KnowledgeData knowledge, PlayerAgent agent, std::string playerId)
{
    // The slots are fixed, for bind() asks by number: 0 and 1 knowledge, 2 and 3 learned, 4 and 5
    // watched steps. The uploads are started before the first is awaited.
    std::array<std::shared_ptr<SaveFileTask>, 6> files = {Upload("ac_primary", knowledge.Primary),
                                                          Upload("ac_secondary", knowledge.Secondary)};
    files[2] = UploadHalf("ref_primary", Grid::RefLog(), &KnowledgeData::Primary);
    files[3] = UploadHalf("ref_secondary", Grid::RefLog(), &KnowledgeData::Secondary);
    files[4] = UploadHalf("acls_primary", Grid::ACLS(), &KnowledgeData::Primary);
    files[5] = UploadHalf("acls_secondary", Grid::ACLS(), &KnowledgeData::Secondary);
    for (const std::shared_ptr<SaveFileTask>& file : files) {
        if (file) {
            co_await file;
        }
    }
    // An empty slot leaves the old address as it is and gives no reference. A failed upload throws
    // before the request is sent, so the server still has its old binding.
    auto bind = [&files](size_t i, std::string& address) -> std::optional<FileRef> {
        if (!files[i]) {
            return std::nullopt;
        }
        if (files[i]->ErrorCode() != ErrorCode::NoError) {
            throw BackendException(files[i]->ErrorCode(), files[i]->ErrorMessage());
        }
        address = files[i]->Result().Url;
        return files[i]->Result().Ref();
    };
    BackendLog::Send(LogEvent::fileAC, "Save player",
                     Format("Knowledge size ({0};{1})", knowledge.Primary.size(), knowledge.Secondary.size()));
    SetUserDataFilesRequest request;
    request.PlayerId = playerId;
    // Slot 0 is filled by Upload() whatever the logs do, so there is a value to take.
    request.ACData = *bind(0, agent.PrimaryAcDataUrl);
    request.ACDataSec = bind(1, agent.SecondaryAcDataUrl);
    // A missing checksum goes to the server as 0, but stays missing in the profile.
    request.ACDataCRC = knowledge.PrimaryCrc.value_or(0);
    request.ACDataSecCRC = knowledge.SecondaryCrc.value_or(0);
    request.RefData = bind(2, agent.PrimaryRefUrl);
    request.RefDataSec = bind(3, agent.SecondaryRefUrl);
    request.ACLSData = bind(4, agent.PrimaryAclsUrl);
    request.ACLSDataSec = bind(5, agent.SecondaryAclsUrl);
    auto binding = Grid::Backend().SendRequest(RequestMessage(request), RequestStrategy::Silent);
    co_await binding;
    if (binding->ErrorCode() != ErrorCode::NoError) {
        throw BackendException(binding->ErrorCode(), binding->ErrorMessage());
    }
    agent.PrimaryAcDataCrc = knowledge.PrimaryCrc;
    agent.SecondaryAcDataCrc = knowledge.SecondaryCrc;
    agent.AcVersion = AgentVersion;
    co_return agent;
}

} // namespace

ACManager& Grid::ACM()
{
    static ProcessState<ACManager> manager;
    return *manager;
}

ACLSManager& Grid::ACLS()
{
    return ACM().WatchedSteps();
}

RefManager& Grid::RefLog()
{
    return ACM().Learned();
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
    // Primary doubles as the mark that the file has been read; the secondary half stays empty.
    if (knowledge.Primary.empty()) {
        knowledge.FileName = name;
        knowledge.Primary = Files::Read(Folders::Content() / "agents" / (name + ".knowledge")).value();
    }
    return knowledge;
}

Task<Bytes> ACManager::Download(std::string url)
{
    if (url.empty()) {
        co_return Bytes();
    }
    std::string address = BackendManager::ProxyAgentUrl(url);
    std::shared_ptr<DownloadDataTask> download = DownloadDataTask::Start(address);
    co_await download;
    if (download->ErrorCode() != ErrorCode::NoError) {
        Grid::BugReporter().SendAutoReport("Failed to download AC data",
                                           "\nUrl:" + address + "\n" + download->ErrorMessage());
        throw BackendException(download->ErrorCode(), download->ErrorMessage());
    }
    co_return download->Result();
}

Task<KnowledgeData> ACManager::LoadAcDataAsync(PlayerAgent agent, bool isOwn)
{
    if (!isOwn) {
        return DownloadKnowledge(std::move(agent));
    }
    if (_current) {
        return CompletedTask<KnowledgeData>(*_current);
    }
    // Callers that come during a download share it. One that has ended without leaving _current
    // has failed, and is tried again.
    if (!_loading || _loading->IsCompleted()) {
        // No captures: the lambda is gone while its coroutine still waits, whereas parameters are
        // kept in the coroutine itself.
        _loading = [](PlayerAgent own, int age) -> Task<KnowledgeData> {
            Task<KnowledgeData> download = DownloadKnowledge(std::move(own));
            KnowledgeData knowledge = co_await download;
            // Knowledge saved during the download is newer than the server's, and after an
            // InvalidateAcData() this may be another player's. The caller who waits gets it all
            // the same.
            if (ACManager& manager = Grid::ACM(); manager._age == age && !manager._current) {
                manager._current = knowledge;
            }
            co_return knowledge;
        }(std::move(agent), _age);
    }
    return *_loading;
}

Task<> ACManager::SetData(std::shared_ptr<PlayerData> player, bool isNeedParams, bool isNeedLearning,
                          Ref<Character> target)
{
    // Not as his own, even for the local player: this passes by _current and doesn't change it.
    Task<KnowledgeData> loading = LoadAcDataAsync(player->Agent, false);
    KnowledgeData knowledge = co_await loading;
    if (isNeedLearning) {
        _learned.Invalidate();
        Task<> learned = _learned.LoadAsync(player->Agent);
        co_await learned;
        _watchedSteps.Invalidate();
        Task<> watchedSteps = _watchedSteps.LoadAsync(player->Agent);
        co_await watchedSteps;
    }
    if (!target) {
        co_return;
    }
    auto& agent = *target->Object().Get<PluginAI>();
    if (!agent.LoadKnowledge(knowledge)) {
        throw std::runtime_error("It can't read that.");
    }
    agent.SetIsPlayingByKnowledge(true);
    if (isNeedParams) {
        SetPlayerParams(player, *target);
    }
}

void ACManager::SetPlayerParams(std::shared_ptr<PlayerData> player, Character& target)
{
    // Skills first, so that the character gets the data with them worked out.
    player->RecalculateSkills();
    target.SetPlayerData(player);
    target.SetBodyAsync(player->PlayerCharacterParams);
    const CharacterParams::Item& racket = player->PlayerCharacterParams.Racket;
    if (auto* equipment = target.Object().Get<CharacterEquipment>(); equipment && racket) {
        equipment->ChangeRacket(*racket);
    }
}

void ACManager::InvalidateAcData()
{
    // A save in progress is not stopped: by the new age it leaves the profile alone when it ends.
    ++_age;
    _current.reset();
    _unsaved.reset();
    _loading.reset();
}

void ACManager::SaveKnowledge(KnowledgeData knowledge)
{
    _current = knowledge;
    // Takes the place of what hasn't gone out yet. Of 1, 2 and 3 in quick succession, 1 is on its
    // way and 3 replaces 2.
    _unsaved = std::move(knowledge);
    if (!IsSaving()) {
        _saving = SaveAll();
    }
}

Task<PlayerAgent> ACManager::SaveKnowledgeOf(std::string playerId, PlayerAgent agent, KnowledgeData knowledge)
{
    return Save(std::move(knowledge), std::move(agent), std::move(playerId));
}

Task<> ACManager::SaveAll()
{
    int age = _age;
    while (_unsaved && _age == age) {
        // Emptied before the first wait, for SaveKnowledge() may fill it again during the upload;
        // a value that was moved from would still count as present.
        KnowledgeData knowledge = std::move(*_unsaved);
        _unsaved.reset();
        try {
            // The profile is read anew in each round, so that addresses of logs that are not
            // uploaded this time are carried over.
            Task<PlayerAgent> saving = Save(std::move(knowledge), Player().Agent, {});
            PlayerAgent saved = co_await saving;
            if (_age == age) {
                Grid::PLC()->Apply([&saved](PlayerData& player) { player.Agent = saved; });
                Log::Write(LogCategory::ACManager, "Data urls successfully updated");
            }
        } catch (const TaskCanceled&) {
            co_return; // the game ends
        } catch (const std::exception& error) {
            // The next match brings it too.
            Grid::BugReporter().SendAutoReport("Failed to save agent data", error.what());
        }
    }
}

} // namespace Orvanne::Kestrune
