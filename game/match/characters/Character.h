#pragma once

#include "engine/math/Vector3.h"
#include "game/match/characters/BaseCharacter.h"

namespace Orvanne::Kestrune {

class AnimatedMovementSystem;
class CharacterCommander;
class CharacterGameBehaviour;
class CharacterMotion;
struct TennisAction;

struct CommanderSetEventArgs
{
    CommanderTypes NewCommanderType = CommanderTypes::None;
    CommanderTypes OldCommanderType = CommanderTypes::None;
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
};

/// A tennis player on court. Its components share its object: the game behaviour, which plays the shots, the motion, and
/// a commander of each kind, of which one drives it.
class Character final : public BaseCharacter
{
public:
    /// Initialises every component. The object must still be inactive: components find their side when they are enabled.
    void Init(std::shared_ptr<Kestrune::PlayerData> playerData, bool isUseAI, PlayerCourtSides courtSide);

    CharacterGameBehaviour& GameBehaviour() const { return *_gameBehaviour; }
    CharacterMotion& Motion() const;
    Kestrune::AnimatedMovementSystem& AnimatedMovementSystem() const { return *_animatedMovementSystem; }

    CommanderTypes CommanderType() const { return _commanderType; }
    /// Who drives the character now; may be none.
    CharacterCommander* Commander() const { return GetCharacterCommander(_commanderType); }
    CharacterCommander* GetCharacterCommander(CommanderTypes type) const;
    void SetCommander(CommanderTypes type);
    static inline StaticEvent<const CommanderSetEventArgs&> CommanderSet_E;

    /// Moves, hits or serves as an agent or a recording says.
    void ExecuteAction(TennisAction& action);

    /// The centre of the strings.
    Vector3 RacketCenter() const;
    /// Stands in the corner that the top camera and long runs avoid.
    bool IsInAvoidingArea() const;
    /// Carries a volley boost into the match.
    bool VolleyBoostIsActive();

private:
    CharacterGameBehaviour* _gameBehaviour = nullptr;
    Kestrune::AnimatedMovementSystem* _animatedMovementSystem = nullptr;
    std::vector<CharacterCommander*> _commanders;
    CommanderTypes _commanderType = CommanderTypes::None;
};

} // namespace Orvanne::Kestrune
