#pragma once

#include "engine/runtime/SceneObject.h"
#include "game/terms/PlayerCourtSides.h"

#include <memory>

namespace Orvanne::Kestrune {

class Character;
class CoachInfo;
class PlayerData;

// Numbers are stored on the device.
enum class SkillCategory
{
    Empty,
    Serve,
    Shot,
    Stamina
};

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

    /// For developers: what they choose for both holds in the next matches too.
    static bool& IsKeepCharacterSettings();

    /// To their starting points, in match animations.
    void SetCourtState();
    /// Ends both.
    void Reset();

    /// A coach as an opponent: as strong as his pupil. An adjusted one is a little slower, never wild, and plays as
    /// coaches do instead of as the pupil's agent.
    static std::shared_ptr<PlayerData> CreateCoachData(const PlayerData& player, const CoachInfo& coach,
                                                       bool isAdjusted);

    /// The club shows the player at what he has got better in. Kept on the device.
    static SkillCategory LastUpgradedSkillCategory();
    static void SetLastUpgradedSkillCategory(SkillCategory category);

    void Enabled() override;

private:
    void OnMatchStarted();

    Ref<Character> _playerCharacter;
    Ref<Character> _opponentCharacter;
};

} // namespace Orvanne::Kestrune
