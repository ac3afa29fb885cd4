#pragma once

#include "game/ai/JudgeReport.h"
#include "server/Housekeeper.h"
#include "server/ServerSettings.h"
#include "server/accounts/Limits.h"
#include "server/files/StoredFiles.h"
#include "server/functions/Functions.h"
#include "server/world/World.h"
#include "services/cloud/CloudConnection.h"

namespace Orvanne::Kestrune {

/// The world behind the game: everything that players own. It runs inside the game (`LocalConnection`) or on its own
/// (`HttpServer`).
///
/// What happens to players is decided here, by the same rules that the game applies (`game/data/rules`). Start reading
/// at the table of `Paths.cpp`.
class GameServer
{
public:
    /// On the main thread, before anybody asks. Throws when the folder can't be used.
    explicit GameServer(ServerSettings settings);

    /// Throws when players' files lie here, and the tables know nobody: they are elsewhere, or lost, and the house
    /// would be cleared of files that are still wanted. A server for others begins with this; a game on its own starts
    /// anew.
    void ExpectOwners();

    /// Makes the people of the world, on another thread. Else the first who meets one waits for it. Then the house is
    /// kept by itself.
    void Prepare() noexcept;
    /// Gathers what takes long in a large world, so that the first players needn't wait for it.
    void Gather()
    {
        Persist([this] { _housekeeper.Gather(); });
    }
    /// What is due without anybody's asking.
    void KeepHouse() { _housekeeper.Work(); }

    /// On any thread, on many at once. Never throws: what goes wrong is an answer too.
    CloudAnswer Handle(const CloudRequest& request) noexcept;

    /// The operator has something to say: every player reads it when he comes next. Gives how many they are.
    int TellEverybody(const std::string& text);

    // For the server's own referee (`Referee`).

    struct ReportedMatch
    {
        Json Report;
        /// What the agents of its opponents know.
        std::vector<KnowledgeData> Knowledge;
        /// What games are told before they log in; empty for none.
        std::string Configuration;
    };
    /// Nobody else gets it from then on. None when none waits for this build.
    std::optional<ReportedMatch> TakeReportedMatch();
    /// There is no time for it now: another referee gets it.
    void ReturnReportedMatch(const Json& report);
    void SaveVerdict(const Json& report, const MatchVerdict& verdict);

private:
    /// Throws `TryAgain` when another server comes between.
    CloudAnswer AnswerOnce(const CloudRequest& request);

    ServerSettings _settings;
    SharedDatabase _database;
    Accounts _accounts;
    Limits _limits;
    StoredFiles _files;
    World _world;
    ServerParts _parts;
    Functions _functions;
    Housekeeper _housekeeper;
};

} // namespace Orvanne::Kestrune
