#pragma once

#include "engine/math/Vector3.h"
#include "game/match/characters/BaseCharacter.h"
#include "game/match/characters/CharacterSettings.h"
#include "game/terms/BoostType.h"

#include <vector>

namespace Orvanne::Kestrune {

class AnimatedMovementSystem;
class CharacterCommander;
class CharacterGameBehaviour;
struct MatchStartEventArgs;
struct TennisAction;

struct CommanderSetEventArgs
{
    CommanderTypes NewCommanderType = CommanderTypes::None;
    CommanderTypes OldCommanderType = CommanderTypes::None;
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
};

/// A tennis player on court. Its components share its object: the game behaviour, which plays the shots, the movement,
/// and a commander of each kind, of which one drives it.
class Character final : public BaseCharacter
{
public:
    /// Initialises every component. The object must still be inactive: its components learn their side here and take
    /// their places in the fixed step when they are enabled.
    void Init(std::shared_ptr<Kestrune::PlayerData> playerData, bool isUseAI, PlayerCourtSides courtSide);

    CharacterGameBehaviour& GameBehaviour() const { return *_gameBehaviour; }
    Kestrune::AnimatedMovementSystem& AnimatedMovementSystem() const { return *_animatedMovementSystem; }

    CommanderTypes CommanderType() const { return _commanderType; }
    /// Who drives the character now; may be none.
    CharacterCommander* Commander() const { return GetCharacterCommander(_commanderType); }
    CharacterCommander* GetCharacterCommander(CommanderTypes type) const;
    void SetCommander(CommanderTypes type);
    static inline StaticEvent<const CommanderSetEventArgs&> CommanderSet_E;
    CharacterSettings GetCharacterSettings() const;
    void SetCharacterSettings(const CharacterSettings& settings);

    /// Moves, hits or serves as an agent or a recording says.
    void ExecuteAction(TennisAction action);
    /// Before an action is executed: it may still be changed.
    Event<TennisAction&> ExecutingAction_E;

    /// The boost that it plays with now is of that type.
    bool HasBoost(BoostType type);
    bool VolleyBoostIsActive() { return HasBoost(BoostType::Volley); }
    /// Its targets are kept inside the court.
    bool HasOutGuard() const;
    /// Its boost has made a difference; true for one that works all the time instead of by the shot.
    Event<bool> BoostWorked_E;

    /// The middle of the strings.
    Vector3 RacketCenter() const;
    /// Stands in the corner of the court that cameras and runs avoid.
    bool IsInAvoidingArea() const;

    void Enabled() override;

private:
    void OnMatchStart(const MatchStartEventArgs& args);
    void OnMatchEnd();

    CharacterGameBehaviour* _gameBehaviour = nullptr;
    Kestrune::AnimatedMovementSystem* _animatedMovementSystem = nullptr;
    std::vector<CharacterCommander*> _commanders;
    CommanderTypes _commanderType = CommanderTypes::None;
};

} // namespace Orvanne::Kestrune
