#include "game/match/characters/BaseCharacter.h"

#include "engine/runtime/SceneObject.h"
#include "game/data/PlayerData.h"
#include "game/match/characters/BaseCharacterComponent.h"
#include "game/match/characters/CharacterBody.h"

namespace Orvanne::Kestrune {

void BaseCharacter::Init(std::shared_ptr<Kestrune::PlayerData> playerData, PlayerCourtSides courtSide)
{
    _playerData = std::move(playerData);
    for (const auto& component : Object().Components()) {
        if (auto* part = dynamic_cast<BaseCharacterComponent*>(component.get())) {
            part->Init(*this);
        }
    }
    _characterType = IsBottom(courtSide) ? CharacterTypes::Player
                     : IsTop(courtSide)  ? CharacterTypes::Opponent
                                         : CharacterTypes::ClubMember;
}

Kestrune::PlayerData& BaseCharacter::PlayerData()
{
    if (!_playerData) {
        _playerData = std::make_shared<Kestrune::PlayerData>();
    }
    return *_playerData;
}

void BaseCharacter::SetBody(CharacterBody& body)
{
    body.Transform().SetPosition(RootTransform().Position());
    body.Transform().SetRotation(RootTransform().Rotation());
    Ref<CharacterBody> old = std::exchange(_body, Ref<CharacterBody>(body));
    Object().SetParent(&body.Object());
    auto passOn = [](Event<>& event) { return [&event] { event.Invoke(); }; };
    _bodyEvents.clear();
    _bodyEvents.push_back(body.ServeHitAnimation_E.Add(passOn(ServeHitAnimation_E)));
    _bodyEvents.push_back(body.EndHitAnimation_E.Add(passOn(EndHitAnimation_E)));
    _bodyEvents.push_back(body.ShotAnimationImpact_E.Add(passOn(ShotAnimationImpact_E)));
    _bodyEvents.push_back(body.AnimatorMove_E.Add(passOn(AnimatorMove_E)));
    if (old) {
        old->Object().Destroy();
    }
    NewCharacterBody_E.Invoke(body);
}

SceneTransform& BaseCharacter::RootTransform() const
{
    return _body ? _body->Transform() : Transform();
}

void BaseCharacter::DestoryCharacter()
{
    if (_body) {
        _body->Object().Destroy();
    }
}

} // namespace Orvanne::Kestrune
