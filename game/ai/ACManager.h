#pragma once

#include "engine/runtime/Ref.h"
#include "engine/runtime/Task.h"
#include "game/ai/ACLSManager.h"
#include "game/ai/KnowledgeData.h"
#include "game/ai/RefManager.h"
#include "game/data/profile/PlayerAgent.h"

#include <map>
#include <string>

namespace Orvanne::Kestrune {

class Character;
class PlayerData;

/// Where agents get their knowledge from, and where the player's own agent leaves what it has learned: files on the
/// server that his profile names. `Grid::ACM()`.
class ACManager
{
public:
    /// The configuration of every agent.
    const std::string& IniFile();

    // Built in, from `content/agents`; the program `learn` has made it.

    /// Of who has never been watched.
    KnowledgeData DefaultPlayerKnowledge() { return BuiltIn("defaultKnowledge"); }
    KnowledgeData CoachKnowledge() { return BuiltIn("CoachData"); }
    KnowledgeData AssistantKnowledge() { return BuiltIn("assistantKnowledge"); }

    /// Both halves as they lie on the server. Where a profile names none, the agent begins as the default player. Fails
    /// with a `BackendException`. `isOwn`: of the local player, whose newest knowledge stays here.
    Task<KnowledgeData> LoadAcDataAsync(PlayerAgent agent, bool isOwn);
    /// One file of an agent; empty without an address.
    static Task<Bytes> Download(std::string url);

    /// The local player's agent has learned something. It is here at once, and on the server as soon as that takes it,
    /// with the logs that belong to it: what comes meanwhile goes after it. Until then the server keeps what it had.
    void SaveKnowledge(KnowledgeData knowledge);
    /// The same of somebody else, for whom the service account has let his agent play: the logs here must be his. Gives
    /// where it lies now; fails with a `BackendException`.
    static Task<PlayerAgent> SaveKnowledgeOf(std::string playerId, PlayerAgent agent, KnowledgeData knowledge);
    bool IsSaving() const { return _saving && !_saving->IsCompleted(); }
    /// The newest of the local player, if it was needed already.
    const std::optional<KnowledgeData>& CurrentAcData() const { return _current; }
    /// Somebody else plays, or the server's is wanted.
    void InvalidateAcData();

    // For developers.

    /// The character plays by what somebody else's agent knows. `isNeedParams`: with his skills and in his clothes too.
    /// `isNeedLearning`: the logs here become his, as the knowledge does. Fails when the agent can't read it.
    Task<> SetData(std::shared_ptr<PlayerData> player, bool isNeedParams, bool isNeedLearning, Ref<Character> target);
    static void SetPlayerParams(std::shared_ptr<PlayerData> player, Character& target);

    // The logs that lie beside the knowledge.

    ACLSManager& WatchedSteps() { return _watchedSteps; }
    RefManager& Learned() { return _learned; }

private:
    KnowledgeData BuiltIn(const std::string& name);
    Task<> SaveAll();

    ACLSManager _watchedSteps;
    RefManager _learned;
    std::string _iniFile;
    std::map<std::string, KnowledgeData> _builtIn;
    std::optional<KnowledgeData> _current;
    std::optional<Task<KnowledgeData>> _loading;
    std::optional<KnowledgeData> _unsaved;
    std::optional<Task<>> _saving;
    /// How often everything was forgotten: what began before is not for this player.
    int _age = 0;
};

} // namespace Orvanne::Kestrune
