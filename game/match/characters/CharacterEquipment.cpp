#include "game/match/characters/CharacterEquipment.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/SceneType.h"
#include "game/data/profile/EquipmentCardInstance.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/match/characters/BaseCharacter.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CharacterEquipment> characterEquipmentType;

} // namespace

void CharacterEquipment::Init(BaseCharacter& character)
{
    BaseCharacterComponent::Init(character);
    _newBody = character.NewCharacterBody_E.Add([this](CharacterBody&) { TakeRacquet(true, true); });
    if (character.Body()) {
        TakeRacquet(true, true);
    }
}

void CharacterEquipment::Enabled()
{
    Listen(Judge::MatchStarted, &CharacterEquipment::OnMatchStart);
}

/// After the last match hands were shaken.
void CharacterEquipment::OnMatchStart()
{
    if (_character && _character->Body() && !_isRightHand) {
        TakeRacquet(true, true);
        _character->Body()->Animator().SetBool("ClosedHand", true);
    }
}

void CharacterEquipment::TakeRacquet(bool isVisible, bool isRightHand)
{
    _isRacketVisible = isVisible;
    _isRightHand = isRightHand;
    if (_currentRacquet) {
        PlaceRacket();
    } else if (const auto& racket = _character->Look().Racket) {
        ChangeRacket(*racket);
    }
}

void CharacterEquipment::ChangeRacket(const Brisquell::EquipmentCardInstance& item)
{
    CharacterBody* body = _character->Body();
    if (!body) {
        return;
    }
    if (_currentRacquet) {
        _currentRacquet->Object().Destroy();
    }
    const auto& skin = body->Character();
    _currentRacquet = SceneObject::Create("Racket", &body->HandPivot()).Add<Racket>([&](Racket& racket) {
        racket.FrameColor = skin ? skin->GetPrimaryColor(item) : item.PrimaryColor;
        racket.SecondColor = skin ? skin->GetSecondaryColor(item) : item.SecondaryColor;
    });
    PlaceRacket();
}

void CharacterEquipment::PlaceRacket()
{
    CharacterBody& body = *_character->Body();
    SceneObject& racket = _currentRacquet->Object();
    racket.SetActive(_isRacketVisible);
    racket.SetParent(_isRightHand ? &body.HandPivot() : &body.HandPivotLeft(), false);
    racket.Transform().SetLocalRotation(Quaternion::Euler(90.0f, 0.0f, 0.0f));
    // The other hand carries it by the throat.
    Vector3 shift = _isRightHand ? Vector3::Zero() : Vector3{0.015f, -0.25f, -0.025f};
    racket.Transform().SetLocalPosition(racket.Transform().LocalRotation() * shift);
}

} // namespace Orvanne::Kestrune
