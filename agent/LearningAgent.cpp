/*
 * Turns plain C calls with a numeric id into calls on Agent objects, which one shared Library
 * owns. Most calls go through With, which looks the id up and gives a zero or empty result when no
 * agent has it; GetAction and GetLastActionSource look it up themselves because they answer
 * differently then. Bytes are read and written for the side the agent plays on, so each function
 * that passes positions must know that side. A failure that has a text leaves it in the Library
 * for GetLastAgentError. This state has no lock, so calls must not overlap.
 */
#include "agent/LearningAgent.h"

#include "agent/Agent.h"

#include <algorithm>
#include <cstring>
#include <memory>

using namespace Orvanne::Learning;

namespace {

struct Library
{
    /// An agent's id is its place here, counted from 1. Ids are not used twice.
    std::vector<std::unique_ptr<Agent>> agents;
    // Written by Fail alone and not cleared by a later success, so it means something only right
    // after a call that reported failure.
    std::string error;

    // Null for 0, for an id not yet given out and for a destroyed agent, whose slot stays but is
    // empty. Id 3 reads agents[2].
    Agent* Find(uint32_t id) { return id > 0 && id <= agents.size() ? agents[id - 1].get() : nullptr; }
};

Library& TheLibrary()
{
    static Library& library = *new Library; // programs may destroy their agents at their very end
    return library;
}

/// Calls it with the agent, if there is one.
template <class Function>
auto With(uint32_t id, Function function) -> decltype(function(std::declval<Agent&>()))
{
    // Looked up anew on each call, so no pointer outlives DestroyAgent.
    Agent* agent = TheLibrary().Find(id);
    // A void function has no value to choose between, so it needs a branch of its own that is
    // settled while compiling.
    if constexpr (std::is_void_v<decltype(function(*agent))>) {
        if (agent) {
            function(*agent);
        }
    } else {
        // Without an agent the result is the value-initialised type: 0 for numbers, false for
        // bool, an empty string for text.
        return agent ? function(*agent) : decltype(function(*agent))();
    }
}

// Callers ask twice: first with a null buffer for the length, then with a buffer of at least that
// many bytes. An empty text still has length 1, for its zero.
uint32_t CopyText(const std::string& text, char* buffer)
{
    if (buffer) {
        std::memcpy(buffer, text.c_str(), text.size() + 1);
    }
    return static_cast<uint32_t>(text.size() + 1);
}

// Widened before the shift, since shifting a 32-bit number by 32 is undefined. Pair(2, 5) is 2 *
// 4294967296 + 5.
uint64_t Pair(uint32_t high, uint32_t low)
{
    return static_cast<uint64_t>(high) << 32 | low;
}

void Fail(std::string error)
{
    TheLibrary().error = std::move(error);
}

} // namespace

// Its life.

uint32_t CreateAgent(const char* side, const char* configuration)
{
    // A string_view can't be made from a null pointer, so a missing side becomes an empty name,
    // which the next check refuses.
    std::string_view name = side ? side : "";
    if ((name != "BottomPlayer" && name != "TopPlayer") || !configuration || !*configuration) {
        Fail("An agent needs its side and a configuration");
        return 0;
    }
    auto& agents = TheLibrary().agents;
    agents.push_back(std::make_unique<Agent>(name == "TopPlayer", configuration));
    // The size after adding is the new place counted from 1: the first agent gets 1, the second 2.
    return static_cast<uint32_t>(agents.size());
}

void DestroyAgent(uint32_t id)
{
    if (TheLibrary().Find(id)) {
        // The slot is emptied but not erased. Erasing it would move later agents down and make
        // their ids point at the wrong ones.
        TheLibrary().agents[id - 1] = nullptr;
    }
}

uint32_t GetAgentParameter(uint32_t id, const char* name)
{
    return With(id, [&](Agent& agent) { return agent.Parameter(name); });
}

void SeedRandom(uint32_t id, uint32_t seed)
{
    With(id, [&](Agent& agent) { agent.Seed(seed); });
}

uint32_t GetLastAgentError(char* buffer)
{
    return CopyText(TheLibrary().error, buffer);
}

uint32_t GetProfilerString(uint32_t id, char* buffer)
{
    // An unknown id yields an empty text here, so the answer is 1 and a given buffer gets just the
    // zero.
    return CopyText(With(id, [](Agent& agent) { return agent.Profile(); }), buffer);
}

// A match.

void OnSessionStart(uint32_t id)
{
    With(id, [](Agent& agent) { agent.OnSessionStart(); });
}
void OnSessionEnd(uint32_t id)
{
    With(id, [](Agent& agent) { agent.OnSessionEnd(); });
}

void OnScoreChanged(uint32_t id, uint32_t bottomScore, uint32_t topScore, int32_t lastBallApproaching)
{
    With(id, [&](Agent& agent) {
        agent.OnScoreChanged(static_cast<int32_t>(bottomScore), static_cast<int32_t>(topScore),
                             lastBallApproaching != 0);
    });
}

void Reset(uint32_t id)
{
    With(id, [](Agent& agent) { agent.OnNewServe(); });
}

// Learning and playing.

uint32_t LearnAction(uint32_t id, const uint8_t* frame, uint32_t frameSize, const uint8_t* action, uint32_t actionSize,
                     const char*, int32_t frameNumber)
{
    // The result type is spelled out so that the bool of the && chain becomes 1 or 0. Learn runs
    // only when both the frame and the action could be read.
    return With(id, [&](Agent& agent) -> uint32_t {
        auto seen = Frame::Read(frame, frameSize, agent.IsTopPlayer());
        auto done = Action::Read(action, actionSize, agent.IsTopPlayer());
        return seen && done && agent.Learn(*seen, *done, frameNumber);
    });
}

uint32_t GetAction(uint32_t id, const uint8_t* frame, uint32_t frameSize, uint8_t* action, int32_t frameNumber)
{
    // Not done through With, because a missing agent and an unreadable frame need different error
    // texts. In both cases the action buffer is left as it was.
    Agent* agent = TheLibrary().Find(id);
    auto seen = agent ? Frame::Read(frame, frameSize, agent->IsTopPlayer()) : std::nullopt;
    if (!seen) {
        Fail(agent ? "The frame can't be read" : "There is no such agent");
        return 0;
    }
    agent->Decide(*seen, frameNumber).Write(action, agent->IsTopPlayer());
    return 1;
}

void GetLastActionSource(uint32_t id, char* buffer)
{
    Agent* agent = TheLibrary().Find(id);
    // The buffer must exist; it gets at least the ending zero, even for an unknown id.
    std::strcpy(buffer, agent ? agent->Source() : "");
}

int32_t GetLastActionWeight(uint32_t id)
{
    return With(id, [](Agent& agent) { return agent.Rating(); });
}

uint32_t GetLastPoitentialActions(uint32_t id, float* x, float* z, int32_t* weights)
{
    return With(id, [&](Agent& agent) {
        uint32_t count = 0;
        for (const Agent::Candidate& candidate : agent.Candidates()) {
            // The answer is kept from the agent's own side. For the top player the court is turned
            // by half, so both x and z change sign: (3, 10) is reported as (-3, -10).
            Point target = candidate.answer->ToAction().target;
            x[count] = agent.IsTopPlayer() ? -target.x : target.x;
            z[count] = agent.IsTopPlayer() ? -target.z : target.z;
            // A weight of 0.25 becomes 250; what is left below a thousandth is cut off.
            weights[count++] = static_cast<int32_t>(candidate.weight * 1000.0f);
        }
        return count;
    });
}

void SetAllowMoveOnServeMode(uint32_t id, int32_t allow)
{
    // The meaning is reversed: allow 0 means that the next answer must be a serve.
    With(id, [&](Agent& agent) { agent.mustServe = allow == 0; });
}

// Habits of thought.

void EnableGraphAge(uint32_t id, int32_t state)
{
    With(id, [&](Agent& agent) { agent.habits.ageCounts = state; });
}
int32_t IsGraphAgeEnabled(uint32_t id)
{
    return With(id, [](Agent& agent) { return agent.habits.ageCounts; });
}
uint32_t GetGraphAge(uint32_t id)
{
    return With(id, [](Agent& agent) { return agent.Known().matches; });
}
void EnableRL(uint32_t id, int32_t state)
{
    With(id, [&](Agent& agent) { agent.habits.playsToWin = state; });
}
int32_t IsRLEnabled(uint32_t id)
{
    return With(id, [](Agent& agent) { return agent.habits.playsToWin; });
}
void EnableUpdateRLWeights(uint32_t id, int32_t state)
{
    With(id, [&](Agent& agent) { agent.habits.notesOwnOutcomes = state; });
}
int32_t IsUpdateRLWeightsEnabled(uint32_t id)
{
    return With(id, [](Agent& agent) { return agent.habits.notesOwnOutcomes; });
}
void EnableExplorationAI(uint32_t id, int32_t state)
{
    With(id, [&](Agent& agent) { agent.habits.explores = state; });
}
int32_t IsExplorationAIEnabled(uint32_t id)
{
    return With(id, [](Agent& agent) { return agent.habits.explores; });
}

// Knowledge.

uint64_t GetKnowledgeSize2(uint32_t id)
{
    return With(id, [](Agent& agent) {
        Knowledge::Sizes sizes = agent.Known().FileSizes();
        return Pair(sizes.primary, sizes.secondary);
    });
}

uint64_t GetKnowledgeActionsCount2(uint32_t id)
{
    return With(id, [](Agent& agent) { return Pair(agent.Known().taught, agent.Known().judged); });
}

uint64_t SaveKnowledge2(uint32_t id, uint8_t* primary, uint8_t* secondary)
{
    // Both buffers need the sizes that GetKnowledgeSize2 tells. Ask for them after the last
    // lesson, since learning can change them.
    return With(id, [&](Agent& agent) {
        Knowledge::Sizes checks = agent.Known().Save(primary, secondary);
        return Pair(checks.primary, checks.secondary);
    });
}

int32_t LoadKnowledge2(uint32_t id, const uint8_t* primary, uint32_t primarySize, const uint8_t* secondary,
                       uint32_t secondarySize, uint32_t primaryCheck, uint32_t secondaryCheck)
{
    return With(id, [&](Agent& agent) {
        const char* fault =
            agent.Known().Load(primary, primarySize, secondary, secondarySize, {primaryCheck, secondaryCheck});
        // Load hands back a text only when it refused the halves. An unknown id also answers 0,
        // but leaves the error text untouched.
        if (fault) {
            Fail(fault);
        }
        return fault == nullptr;
    });
}

uint32_t CleanupKnowledge(uint32_t id)
{
    return With(id, [](Agent& agent) { return agent.CleanUp(); });
}

// Logs.

void SetLoggingState(uint32_t id, uint32_t state)
{
    // Both logs switch together, and any state but 0 turns them on.
    With(id, [&](Agent& agent) {
        agent.learned.Start(state != 0);
        agent.decided.Start(state != 0);
    });
}

namespace {

uint32_t SizeOf(const TextLog& log)
{
    return static_cast<uint32_t>(log.Text().size());
}
// Copies the bare text with no ending zero, so the buffer needs just the bytes that SizeOf told,
// and the reader must keep that number.
void Copy(const TextLog& log, uint8_t* to)
{
    std::copy(log.Text().begin(), log.Text().end(), to);
}

} // namespace

uint32_t GetRefLogSize(uint32_t id)
{
    return With(id, [](Agent& agent) { return SizeOf(agent.learned); });
}
void SaveRefLog(uint32_t id, uint8_t* log)
{
    With(id, [&](Agent& agent) { Copy(agent.learned, log); });
}
uint32_t GetDmrLogSize(uint32_t id)
{
    return With(id, [](Agent& agent) { return SizeOf(agent.decided); });
}
void SaveDmrLog(uint32_t id, uint8_t* log)
{
    With(id, [&](Agent& agent) { Copy(agent.decided, log); });
}
