#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Task.h"
#include "game/data/profile/CharacterParams.h"
#include "game/match/characters/CharacterTypes.h"
#include "game/terms/PlayerCourtSides.h"

#include <memory>

namespace Orvanne::Kestrune {

class CharacterBody;
class PlayerData;
class PlayerSkills;
enum class GameplayActionId;

class BaseCharacter;

struct CharacterClickEventArgs
{
    BaseCharacter& Character;
    Vector3 CharacterPosition;
};

/// Somebody who can be seen: a player's data, and the body that shows them. The character's object is a child of its
/// body's object, so that whatever moves the body moves the character.
class BaseCharacter : public Component
{
public:
    void Init(std::shared_ptr<Kestrune::PlayerData> playerData, PlayerCourtSides courtSide);

    CharacterTypes CharacterType() const { return _characterType; }
    // What play needs of his profile.

    /// With worn items and boosts; a match may change them.
    PlayerSkills& Skills();
    CharacterParams& Look();
    const std::string& Name();
    bool IsMale();
    bool IsUnlocked(GameplayActionId action);
    /// The highest ball that he can smash, in metres, with a share of his skill.
    float SmashHeight(float share = 1.0f);

    /// The whole of it, for who must know more; an empty player until one is set.
    Kestrune::PlayerData& PlayerData();
    void SetPlayerData(std::shared_ptr<Kestrune::PlayerData> playerData) { _playerData = std::move(playerData); }

    CharacterBody* Body() const { return _body.Get(); }
    /// Takes over a new body: the character moves under it and passes its animation events on.
    void SetBody(CharacterBody& body);
    /// The look of these parameters: figure and clothes. The task ends with the body when all is on; a later call
    /// cancels an earlier one that isn't finished.
    Task<CharacterBody*> SetBodyAsync(CharacterParams params);
    /// After the player has chosen other colours.
    void ReloadClothingColors();
    /// Whether bodies may become one mesh: faster to draw.
    static bool& bUseCombiner();
    void CombineBody();
    /// Undoes it, so that clothes can be changed.
    void SplitBody();
    /// What places the character: its body, or itself while it has none.
    SceneTransform& RootTransform() const;
    /// Ends the body, and the character with it.
    void DestoryCharacter();

    /// The player has clicked on somebody; on members of his clan he does so in vain.
    static inline StaticEvent<const CharacterClickEventArgs&> CharacterClicked;

    Event<CharacterBody&> NewCharacterBody_E;
    // What the clips of the current body tell.
    Event<> ServeHitAnimation_E;
    Event<> EndHitAnimation_E;
    Event<> ShotAnimationImpact_E;
    Event<> AnimatorMove_E;

private:
    std::shared_ptr<Kestrune::PlayerData> _playerData;
    Ref<CharacterBody> _body;
    std::vector<Subscription> _bodyEvents;
    int _lastDressing = 0;
    CharacterTypes _characterType = CharacterTypes::Player;
};

} // namespace Orvanne::Kestrune
