#pragma once

#include "engine/runtime/SceneObject.h"
#include "game/match/rules/PlayerCourtSides.h"

#include <memory>

namespace Orvanne::Kestrune {

class Character;
class PlayerData;

/// Owns the two characters: the player, always on the bottom side, and the opponent on the top side.
class CharactersManager final : public Component
{
public:
    Character* PlayerCharacter() const { return _playerCharacter.Get(); }
    Character* OpponentCharacter() const { return _opponentCharacter.Get(); }

    /// Makes both anew, ready to play, from the template `content/match/character.json`.
    void CreateCharacters(std::shared_ptr<PlayerData> player, std::shared_ptr<PlayerData> opponent);
    /// A character's object before its components are initialised: the last chance to add some.
    static inline StaticEvent<SceneObject&, PlayerCourtSides> Assembling_E;

    /// To their starting points, in match animations.
    void SetCourtState();
    /// Ends both.
    void Reset();

    /// The player's double as an opponent: as strong, but slower and never wild.
    static std::shared_ptr<PlayerData> CreateCoachData(const PlayerData& player);

private:
    Ref<Character> _playerCharacter;
    Ref<Character> _opponentCharacter;
};

} // namespace Orvanne::Kestrune
