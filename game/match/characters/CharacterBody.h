#pragma once

#include "engine/input/CapsuleCollider.h"
#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Task.h"
#include "game/match/animation/IKExecutor.h"

#include <array>
#include <memory>
#include <string_view>

namespace Orvanne {
class Mesh;
class SkinnedMeshRenderer;
} // namespace Orvanne

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
}

namespace Orvanne::Kestrune {

class CharacterSkinInfo;
enum class Gender;
class ClothingItem;
enum class EquipmentSlot;

/// What can be seen of a character, and what moves it: its animations. It also works without being drawn: matches need
/// its root, its hands and what its clips tell.
class CharacterBody final : public Component
{
public:
    /// Beside it on the same object.
    Orvanne::Animator& Animator() const { return *_animator; }
    Kestrune::IKExecutor& IKExecutor() { return _ikExecutor; }
    // What held things are children of.
    SceneObject& HandPivot() const;
    SceneObject& HandPivotLeft() const;
    /// The middle of the strings of a racket in the right hand. The same with and without a picture.
    Vector3 RacketCenter() const;

    /// Where it can be clicked.
    CapsuleCollider& Collider() const { return *_collider; }

    /// Any that a player may have, but not this one; the default one when there is no other.
    static std::shared_ptr<const CharacterSkinInfo> GetRandomPlayerCharacter(Gender gender, int excludeId);

    /// Bends the knees for a low ball, and stays down for so many seconds.
    void Crouch(float time);

    // How it looks.

    /// Loose clothes that are put on from now on swing; otherwise they are as stiff as the body.
    static bool& IsUseClothSimulation();

    const std::shared_ptr<const CharacterSkinInfo>& Character() const { return _character; }
    /// Gives it that figure, skin, hair and eyes. Clothes are cut for a figure: put them on afterwards.
    void SetCharacter(std::shared_ptr<const CharacterSkinInfo> character);
    /// Ends when it is worn, or when a newer item for the same place has come in between. An item without a shape takes
    /// off what it would replace.
    Task<> TakeClothingItem(std::shared_ptr<const Brisquell::EquipmentCardInstance> item);
    /// Ends when its shape is ready to be put on at once.
    static Task<> Prepare(const CharacterSkinInfo& character, const Brisquell::EquipmentCardInstance& item);
    /// Makes one mesh of all but the head. Nothing can be put on then: `SetCharacter` undoes it.
    void Combine();
    bool IsBodyCombined() const { return static_cast<bool>(_combined); }
    /// None for a place with nothing on it; throws for one that no clothes have.
    ClothingItem* GetItemForSlot(EquipmentSlot slot) const;
    void SetEquipmentColor(EquipmentSlot slot, int colorId, Color color);
    /// All zero when there is nothing.
    Color GetEquipmentColor(EquipmentSlot slot, int colorId) const;
    /// Loose clothes hang still again.
    void ResetClothSimulation();
    /// Hidden bodies go on playing.
    void SetVisibility(bool isVisible);

    // What the clips tell.
    Event<> ServeHitAnimation_E;
    Event<> EndHitAnimation_E;
    Event<> ShotAnimationImpact_E;
    /// In the club he swings at nothing, too.
    static inline StaticEvent<const CharacterBody&> Swung_E;
    /// The animations have moved the root.
    Event<> AnimatorMove_E;

    void Created() override;
    void Enabled() override;

private:
    void OnClipEvent(std::string_view name);
    void OnMove();
    void OnIK() { _ikExecutor.IKCallback(); }
    Routine CrouchFor(float time);

    /// A place for clothes.
    struct EquipmentViewContainer
    {
        Ref<ClothingItem> view;
        /// The last item that was meant for it.
        int request = 0;
    };
    void ShowFigure();
    static void TakeOff(EquipmentViewContainer& place);
    void Dress(ClothingItem& item, std::shared_ptr<const Mesh> mesh);

    void OnMatchStart() { _collider->SetRadius(COURT_VIEW_COLLIDER_SIZE); }
    void OnMatchEnd() { _collider->SetRadius(CLUB_VIEW_COLLIDER_SIZE); }

    // Metres. In matches only a click right on the body is meant for it.
    static constexpr float CLUB_VIEW_COLLIDER_SIZE = 0.5f;
    static constexpr float COURT_VIEW_COLLIDER_SIZE = 0.25f;

    Orvanne::Animator* _animator = nullptr;
    CapsuleCollider* _collider = nullptr;
    Kestrune::IKExecutor _ikExecutor;

    std::shared_ptr<const CharacterSkinInfo> _character;
    /// In the order of the slots' bits; a dress lies in the first.
    std::array<EquipmentViewContainer, 5> _clothes;
    int _lastRequest = 0;
    /// Skin, hair and eyes.
    Ref<SceneObject> _figure;
    Ref<SkinnedMeshRenderer> _combined;
    bool _isVisible = true;
};

} // namespace Orvanne::Kestrune
