#pragma once

#include "agent/Chance.h"
#include "agent/Knowledge.h"
#include "agent/TextLog.h"

#include <string>
#include <vector>

namespace Orvanne::Learning {

/// Remembers what a person decided, and in which situations; asked for a decision, it finds the situations that are
/// most alike and does what he did in one of them. It never mixes different answers: between a shot to the left and one
/// to the right lies nobody's shot.
class Agent
{
public:
    Agent(bool isTopPlayer, std::string configuration);

    bool IsTopPlayer() const { return _isTopPlayer; }
    uint32_t Parameter(std::string_view name, uint32_t usual = 0) const;
    void Seed(uint32_t seed) { _chance.Seed(seed); }

    void OnSessionStart();
    void OnSessionEnd();
    void OnScoreChanged(int32_t bottomPoints, int32_t topPoints, bool isLastBallApproaching);
    void OnNewServe();

    /// False when he can't have decided that in this frame.
    bool Learn(const Frame& frame, Action action, int32_t frameNumber);
    Action Decide(const Frame& frame, int32_t frameNumber);
    /// A serve is due: it must be the one that was decided.
    bool mustServe = false;

    struct Habits
    {
        bool ageCounts = false;
        bool playsToWin = false;
        bool notesOwnOutcomes = false;
        bool explores = false;
    } habits;

    // The last decision.

    const char* Source() const { return _source; }
    int32_t Rating() const { return _rating; }
    struct Candidate
    {
        const Answer* answer = nullptr;
        uint32_t index = 0;
        /// Between the situations, in metres.
        float distance = 0.0f;
        float weight = 0.0f;
    };
    const std::vector<Candidate>& Candidates() const { return _candidates; }
    std::string Profile() const;

    Knowledge& Known() { return _knowledge; }
    uint32_t CleanUp();
    /// What it learned, and what it decided.
    TextLog learned;
    TextLog decided;

private:
    struct Decision
    {
        Moment moment;
        uint32_t index;
    };

    /// Those that he might repeat now. Answers with how much is known here: 1 is one memory of the very same situation.
    float Weigh(const Situation& situation);
    const Candidate& Draw();
    Action Repeat(const Situation& situation, const Candidate& chosen) const;
    bool DrawPowerShot();
    /// Into the net is no habit of his before many shots have been seen. Else whose only second serve went there would
    /// never serve in.
    bool IsMishap(Moment moment, const Answer& answer);
    /// Who has watched little is often late to the ball. So it grows with every match.
    void Time(Action& shot);
    void Judge(bool isWon);

    bool _isTopPlayer;
    std::string _configuration;
    Knowledge _knowledge;
    Chance _chance;

    std::vector<Candidate> _candidates;
    const char* _source = "Not Found";
    int32_t _rating = 0;
    /// What it will do with the ball that comes.
    struct Intention
    {
        Action shot;
        Point ball;
        bool isAtNet;
    };
    std::optional<Intention> _intention;
    std::optional<Action> _lastServe;

    // Since the last point.

    std::vector<Decision> _taught;
    std::vector<Decision> _used;
    int32_t _bottomPoints = 0;
    int32_t _topPoints = 0;
    uint32_t _taughtBefore = 0;
};

} // namespace Orvanne::Learning
