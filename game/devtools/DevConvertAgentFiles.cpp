/*
 * Asks the server for players and their two file addresses, and converts the files of one player
 * after the other through an outside program. ExecuteAsync runs ConvertPlayerFiles, which calls
 * ConvertAcData for both files, lets an agent load the result, then calls Upload for both and
 * sends the references to the server. Both conversions share one temporary folder, which goes when
 * that player is done. The load check has to come before the uploads, since a file no agent can
 * read must not reach the server. A standard exception from a player's steps ends that player's
 * work, counts as a failure, and the loop goes on.
 */
#include "game/devtools/DevConvertAgentFiles.h"

#include "engine/data/Fields.h"
#include "engine/runtime/Workers.h"
#include "engine/storage/Files.h"
#include "game/ai/ACManager.h"
#include "game/ai/PluginAgent.h"
#include "game/backend/FileRef.h"
#include "game/backend/SaveFileTask.h"
#include "game/core/FileZip.h"
#include "game/core/Log.h"
#include "game/player/PlayerController.h"

#include <spawn.h>
#include <sys/wait.h>

namespace Orvanne::Kestrune {

namespace {

struct AgentData
{
    std::string Player;
    std::string AcPrimaryUrl;
    std::string AcSecondaryUrl;

    static void Describe(Fields& fields)
    {
        fields("Player", &AgentData::Player)("AcPrimaryUrl", &AgentData::AcPrimaryUrl);
        fields("AcSecondaryUrl", &AgentData::AcSecondaryUrl);
    }
};

/// Gone with everything in it: no file of another player can be taken for this one's.
class OwnFolder
{
public:
    OwnFolder()
    {
        // mkdtemp writes the final name over the six X's, so it needs a string it can change.
        std::string name = (std::filesystem::temp_directory_path() / "tennis-agents-XXXXXX").string();
        if (!mkdtemp(name.data())) {
            throw std::system_error(errno, std::generic_category(), name);
        }
        _path = name;
    }
    ~OwnFolder()
    {
        // With an error code remove_all reports file system errors without throwing. An exception
        // that left a destructor would end the process.
        std::error_code ignored;
        std::filesystem::remove_all(_path, ignored);
    }
    // A copy would remove the folder while the other object still uses it.
    OwnFolder(const OwnFolder&) = delete;
    OwnFolder& operator=(const OwnFolder&) = delete;
    const std::filesystem::path& Path() const { return _path; }

private:
    std::filesystem::path _path;
};

/// Without a shell. Throws unless it ends well.
void Run(const std::string& program, const std::string& folder, std::string first, std::string second)
{
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    // This changes the folder of the child alone; the game's own working directory stays as it is.
    posix_spawn_file_actions_addchdir_np(&actions, folder.c_str());
    std::string name = program;
    // The list of arguments has to end with null and consists of writable text, which is why both
    // words are taken by value.
    char* words[] = {name.data(), first.data(), second.data(), nullptr};
    pid_t id = 0;
    // posix_spawn returns its error number instead of setting errno, so that number goes into the
    // exception.
    int fault = posix_spawn(&id, program.c_str(), &actions, nullptr, words, environ);
    posix_spawn_file_actions_destroy(&actions);
    if (fault != 0) {
        throw std::system_error(fault, std::generic_category(), "Failed to start converter");
    }
    int status = 0;
    // A signal can interrupt the wait before the child has ended; then it begins again.
    while (waitpid(id, &status, 0) < 0 && errno == EINTR) {
    }
    // The exit code means something only if the child ended by itself and not by a signal, so that
    // is asked first.
    if (!WIFEXITED(status) || WEXITSTATUS(status) != 0) {
        throw std::runtime_error("The converter has failed");
    }
}

Task<Bytes> ConvertAcData(std::string converter, std::filesystem::path folder, std::string name, std::string url)
{
    Task<Bytes> downloading = ACManager::Download(std::move(url));
    Bytes data = FileZip::Decompress(co_await downloading);
    // Empty data goes back as it is, without starting the converter.
    if (data.empty()) {
        co_return data;
    }
    auto fileOf = [&folder](const std::string& file) { return folder / "Files" / (file + ".ack"); };
    Files::Write(fileOf(name), data);
    // For "ac_primary" the converter reads Files/ac_primary.ack and writes
    // Files/ac_primary_converted.ack. The secondary file has other names, so both fit into one
    // folder.
    std::string converted = name + "_converted";
    // Run blocks until the child has ended, so it goes to Workers and is awaited from here.
    auto work = [converter, place = folder.string(), name, converted] { Run(converter, place, name, converted); };
    Task<> running = Workers::Run(work);
    co_await running;
    std::optional<Bytes> result = Files::Read(fileOf(converted));
    if (!result) {
        throw std::runtime_error("The converter has written nothing");
    }
    co_return *result;
}

Task<Json> Upload(const char* name, Bytes data)
{
    std::shared_ptr<SaveFileTask> saving = SaveFileTask::Start(name, std::move(data));
    co_await saving;
    // The task keeps a failure as an error code; as an exception it stops ConvertPlayerFiles
    // before the server is told anything.
    if (saving->ErrorCode() != ErrorCode::NoError) {
        throw BackendException(saving->ErrorCode(), saving->ErrorMessage());
    }
    co_return ToJson(saving->Result().Ref());
}

Task<> ConvertPlayerFiles(AgentData agent, std::string converter)
{
    OwnFolder folder;
    Task<Bytes> first = ConvertAcData(converter, folder.Path(), "ac_primary", agent.AcPrimaryUrl);
    KnowledgeData knowledge;
    knowledge.Primary = co_await first;
    Task<Bytes> second = ConvertAcData(converter, folder.Path(), "ac_secondary", agent.AcSecondaryUrl);
    knowledge.Secondary = co_await second;

    PluginAgent pupil;
    pupil.CreateAgent(true, Grid::ACM().IniFile(), false);
    if (!pupil.LoadKnowledge2(knowledge)) {
        throw std::runtime_error("No agent can read what the converter has made");
    }
    // The data is moved away here, so the agent has to have read it before.
    Task<Json> savingFirst = Upload("ac_primary_converted", std::move(knowledge.Primary));
    Json primary = co_await savingFirst;
    Task<Json> savingSecond = Upload("ac_secondary_converted", std::move(knowledge.Secondary));
    Json secondary = co_await savingSecond;
    JsonDictionary arguments{{"player", agent.Player}, {"acPrimary", primary}, {"acSecondary", secondary}};
    // Both references go in one message after both uploads, so a failed second upload leaves the
    // player's entry unasked for.
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask(RequestMessage("Dev_SetAgentFiles", std::move(arguments)));
    co_await asked;
}

} // namespace

Task<DevConvertAgentFiles::Outcome> DevConvertAgentFiles::ExecuteAsync(std::filesystem::path converter)
{
    // The child changes its folder before the program is looked up, so a relative path would be
    // searched for in the temporary folder.
    std::string program = std::filesystem::absolute(converter).string();
    Task<ResponseMessage<std::vector<AgentData>>> asked =
        Grid::PLC()->Ask<std::vector<AgentData>>(RequestMessage("Dev_GetAgentFiles"));
    ResponseMessage<std::vector<AgentData>> agents = co_await asked;
    Outcome outcome;
    for (const AgentData& agent : agents.Data) {
        std::string fault;
        try {
            Task<> converting = ConvertPlayerFiles(agent, program);
            co_await converting;
        } catch (const std::exception& error) {
            fault = error.what();
        }
        // The condition yields the counter itself, not a copy, so the increment reaches the chosen
        // one.
        ++(fault.empty() ? outcome.Succeeded : outcome.Failed);
        Log::Write(LogCategory::General, "[AC conversion] AC conversion for player {0} {1}", agent.Player,
                   fault.empty() ? "succeeded" : "failed: " + fault);
    }
    co_return outcome;
}

} // namespace Orvanne::Kestrune
