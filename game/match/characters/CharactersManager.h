#pragma once

#include "engine/runtime/Component.h"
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

    /// Makes both characters anew.
    void CreateCharacters(std::shared_ptr<PlayerData> player, std::shared_ptr<PlayerData> opponent);
    /// Puts both on their starting points, ready to play.
    void SetCourtState();
    void Reset();

private:
    Ref<Character> _playerCharacter;
    Ref<Character> _opponentCharacter;
};

} // namespace Orvanne::Kestrune
