#pragma once

#include "game/ai/OpponentReductions.h"
#include "game/ai/PluginAgent.h"
#include "game/match/characters/CharacterComponent.h"

#include <optional>

namespace Orvanne::Kestrune {

struct GoalEventArgs;
struct HitBallEventArgs;
struct MatchStartEventArgs;
struct RecoveryStatusEventArgs;

enum class SuggestionDisplayType
{
    None,
    Hint,
    Blocker
};

struct SuggestedTennisAction
{
    TennisAction Action;
    /// How much it matters.
    SuggestionDisplayType SuggestionType = SuggestionDisplayType::None;
    bool IsMoveToNetSuggestion = false;
};

struct AssistantSuggestionEventArgs
{
    const SuggestedTennisAction& SuggestedAction;
    PlayerCourtSides CharacterCourtSide;
};

/// Whispers to the player in his training matches: an agent watches them as he does, and says where it would hit and
/// run. In his first match, and when he loses point after point, it always speaks; otherwise only about what he has
/// just missed.
class AssistantAI final : public CharacterComponent
{
public:
    static inline StaticEvent<const AssistantSuggestionEventArgs&> AssistantSuggection_E;

    /// Lessons about lobs have it advise nothing else.
    static bool& AlwaysSuggestLob();

    // What it thinks he should do now; none when it has nothing to say.

    const std::optional<SuggestedTennisAction>& SuggestedMoveAction() const { return _move; }
    const std::optional<SuggestedTennisAction>& SuggestedShotAction() const { return _shot; }
    bool IsSendShotSuggestion() const { return _isSayingShots; }
    bool IsSendMoveSuggestion() const { return _isSayingMoves; }

    void Enabled() override;
    void FixedStep() override;
    HookOrder Order() const override { return OrderIn(StepRow::Agents); }

private:
    void OnMatchStart(const MatchStartEventArgs& args);
    void OnMatchEnd();
    void OnNewServe();
    void OnGoal(const GoalEventArgs& args);
    void OnHitBall(HitBallEventArgs& args);
    void OnRecoveryStatus(const RecoveryStatusEventArgs& args);

    /// He needs all the help that there is.
    bool IsNeeded() const;
    void ChooseTopics();
    void Suggest(TennisAction action);
    SuggestionDisplayType WeighMove(Vector3 position, Vector3 target) const;
    bool IsMissedRunUrgent() const;

    PluginAgent _agent;
    std::optional<OpponentReductions> _reductions;
    bool _isActive = false;
    bool _isFirstMatch = false;

    bool _isSayingShots = false;
    bool _isSayingMoves = false;
    bool _isSayingLobs = false;
    std::optional<SuggestedTennisAction> _move;
    std::optional<SuggestedTennisAction> _shot;

    // What he has missed.
    bool _hasMissedShot = false;
    bool _hasMissedWayBack = false;
    bool _hasMissedNet = false;
    bool _wasLastMoveBack = false;
    int _lostInRow = 0;
    int _wonSince = 0;
    bool _isLosing = false;
};

} // namespace Orvanne::Kestrune
