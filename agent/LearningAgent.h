#pragma once

#include <cstdint>

// The learning agent: it watches a person play tennis, and then plays as he does.
//
// It sees a match as frames and answers with actions, both as bytes; `game/replay/format/GameFrame.h` and `Action.h`
// here tell their layout. Texts end with a zero and are UTF-8. The library keeps none of the memory it is given,
// allocates nothing between `OnSessionStart` and `OnSessionEnd`, and gives the same answers from the same seed. Id 0 is
// never an agent: every function takes it, and does nothing.
//
//     uint32_t id = CreateAgent("BottomPlayer", "UseForcedServes=1");
//     LearnAction(id, frame, size, action, size, "@", number);     // he decided that, seeing this
//     if (GetAction(id, frame, size, answer, number)) …            // what would he do now?

extern "C" {

// Its life. 0: it could not be made, `GetLastAgentError` says why.

/// `side`: "BottomPlayer" or "TopPlayer". `configuration`: lines of `name=value`.
uint32_t CreateAgent(const char* side, const char* configuration);
void DestroyAgent(uint32_t id);
uint32_t GetAgentParameter(uint32_t id, const char* name);
void SeedRandom(uint32_t id, uint32_t seed);

/// Both answer with the length, the zero included; the text is written when there is a buffer.
uint32_t GetLastAgentError(char* buffer);
uint32_t GetProfilerString(uint32_t id, char* buffer);

// A match: between its start and end, each point ends with its score and a reset before the next serve.

void OnSessionStart(uint32_t id);
void OnSessionEnd(uint32_t id);
/// `lastBallApproaching`: the ball flew towards this agent's side.
void OnScoreChanged(uint32_t id, uint32_t bottomScore, uint32_t topScore, int32_t lastBallApproaching);
void Reset(uint32_t id);

// Learning and playing.

/// 0 when the two don't belong together; nothing is learned then.
uint32_t LearnAction(uint32_t id, const uint8_t* frame, uint32_t frameSize, const uint8_t* action, uint32_t actionSize,
                     const char* gameName, int32_t frameNumber);
/// Writes an action of at most 1024 bytes; 0 when the frame can't be read.
uint32_t GetAction(uint32_t id, const uint8_t* frame, uint32_t frameSize, uint8_t* action, int32_t frameNumber);
/// Where the last answer came from, in at most 200 bytes: "WTZ…" from situations very like this one, "Z…" from others,
/// "Auto" from sound tennis where it knows nothing, "Close" when it stays with what it decided before.
void GetLastActionSource(uint32_t id, char* buffer);
/// Above 0 when that brought points, below when it lost them.
int32_t GetLastActionWeight(uint32_t id);
/// What else it might have done: up to 64 targets with their weights, in thousandths.
uint32_t GetLastPoitentialActions(uint32_t id, float* x, float* z, int32_t* weights);
/// False: a serve is due, it must answer with one.
void SetAllowMoveOnServeMode(uint32_t id, int32_t allow);

// Habits of thought. All are off at first.

/// People change: what they did lately counts more.
void EnableGraphAge(uint32_t id, int32_t state);
int32_t IsGraphAgeEnabled(uint32_t id);
/// How many matches it has watched.
uint32_t GetGraphAge(uint32_t id);
/// It plays to win rather than as he would.
void EnableRL(uint32_t id, int32_t state);
int32_t IsRLEnabled(uint32_t id);
/// It notes how its own choices end.
void EnableUpdateRLWeights(uint32_t id, int32_t state);
int32_t IsUpdateRLWeightsEnabled(uint32_t id);
/// It tries what he did in less similar situations.
void EnableExplorationAI(uint32_t id, int32_t state);
int32_t IsExplorationAIEnabled(uint32_t id);

// Knowledge: the primary half holds what was seen, the secondary half how it ended. Pairs of numbers come as one, the
// primary's in the high 32 bits.

uint64_t GetKnowledgeSize2(uint32_t id);
/// Learned in its whole life, forgotten or not: actions, and those whose end it was told.
uint64_t GetKnowledgeActionsCount2(uint32_t id);
/// Fills both buffers and answers with their check sums; 0: nothing was saved.
uint64_t SaveKnowledge2(uint32_t id, uint8_t* primary, uint8_t* secondary);
/// Check sums of 0 are not compared, and the secondary half may be empty. What does not fit is refused, and what it
/// knew before stays.
int32_t LoadKnowledge2(uint32_t id, const uint8_t* primary, uint32_t primarySize, const uint8_t* secondary,
                       uint32_t secondarySize, uint32_t primaryCheck, uint32_t secondaryCheck);
/// After some dozen matches the older half of their logs is of no use: 1 the primary, 2 the secondary, by turns; else
/// 0.
uint32_t CleanupKnowledge(uint32_t id);

// Logs of a match, as text: what it learned ("@" stands for the recording's name), and what it decided.

void SetLoggingState(uint32_t id, uint32_t state);
uint32_t GetRefLogSize(uint32_t id);
void SaveRefLog(uint32_t id, uint8_t* log);
uint32_t GetDmrLogSize(uint32_t id);
void SaveDmrLog(uint32_t id, uint8_t* log);
}
