/*
 * Ties a player's data to the body that shows it. Init stores the data and sets up the parts,
 * SetBody puts the character under a new body and passes its events on, and SetBodyAsync gives
 * that body its figure and clothes. Dressing takes time, so a running number tells an older call
 * that a newer one has replaced it. Most profile questions go through PlayerData(), which makes up
 * a player if none is set.
 */
#include "game/match/characters/BaseCharacter.h"

#include "engine/data/Format.h"
#include "engine/runtime/SceneObject.h"
#include "game/data/profile/EquipmentCardInstance.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/GameData.h"
#include "game/match/characters/BaseCharacterComponent.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/figure/FigureMeshes.h"

namespace Orvanne::Kestrune {

void BaseCharacter::Init(std::shared_ptr<Kestrune::PlayerData> playerData, PlayerCourtSides courtSide)
{
    // Stored before the parts are set up, so that they find this player and not a random one. The
    // character type follows only after them, so a part can't rely on it in its Init.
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
        // The random player is kept, so later calls give the same one. Skills, Look and Name
        // return references into this data; don't hold them across a change of player.
        _playerData = PlayerData::GetRandomData();
    }
    return *_playerData;
}

PlayerSkills& BaseCharacter::Skills()
{
    return PlayerData().FinalSkills;
}
CharacterParams& BaseCharacter::Look()
{
    return PlayerData().PlayerCharacterParams;
}
const std::string& BaseCharacter::Name()
{
    return PlayerData().Name;
}
bool BaseCharacter::IsMale()
{
    return PlayerData().Gender() == Gender::Male;
}

bool BaseCharacter::IsUnlocked(GameplayActionId action)
{
    return PlayerDataUtility::IsActionUnlocked(PlayerData(), action, GameData::Instance());
}

float BaseCharacter::SmashHeight(float share)
{
    return PlayerDataUtility::GetMaxSmashHeight(PlayerData(), share, GameData::Instance());
}

void BaseCharacter::SetBody(CharacterBody& body)
{
    // Must come before _body is exchanged: until then RootTransform() is still the old body's, or
    // the character's own if it had none, so the new body appears in the same place.
    body.Transform().SetPosition(RootTransform().Position());
    body.Transform().SetRotation(RootTransform().Rotation());
    Ref<CharacterBody> old = std::exchange(_body, Ref<CharacterBody>(body));
    // The character leaves the old body before that is destroyed below, or it would go down with
    // its parent.
    Object().SetParent(&body.Object());
    auto passOn = [](AnyEvent<>& event) { return [&event] { event.Invoke(); }; };
    _bodyEvents.clear();
    _bodyEvents.push_back(body.ServeHitAnimation_E.Add(passOn(ServeHitAnimation_E)));
    _bodyEvents.push_back(body.EndHitAnimation_E.Add(passOn(EndHitAnimation_E)));
    _bodyEvents.push_back(body.ShotAnimationImpact_E.Add(passOn(ShotAnimationImpact_E)));
    _bodyEvents.push_back(body.AnimatorMove_E.Add(passOn(AnimatorMove_E)));
    _bodyEvents.push_back(body.Collider().Press_E.Add([this] {
        if (_characterType != CharacterTypes::ClubMember) { // no window is about him
            CharacterClicked.Invoke({*this, RootTransform().Position()});
        }
    }));
    if (old) {
        old->Object().Destroy();
    }
    NewCharacterBody_E.Invoke(body);
}

Task<CharacterBody*> BaseCharacter::SetBodyAsync(CharacterParams params)
{
    // Each call takes the next number and compares it after its waits. If call 1 is waiting when
    // call 2 starts, the counter is 2; call 1 resumes, finds 1 != 2 and throws TaskCanceled. A
    // body must be set before the first call.
    int dressing = ++_lastDressing;
    CharacterBody& body = *_body;
    // A dress covers the place of the bottom too.
    bool isDress = params.Top && params.Top->Card->Slot == EquipmentSlot::Full;
    std::vector<std::shared_ptr<const Brisquell::EquipmentCardInstance>> items;
    for (const auto& item :
         {isDress ? nullptr : params.Bottom, params.Top, params.Shoes, params.Headband, params.Armband}) {
        // Empty slots are dropped here, so the loops below may dereference each item. A dress with
        // shoes gives two items, even if a bottom is still chosen.
        if (item) {
            items.push_back(item);
        }
    }
    if (params.Character && params.Character != body.Character()) {
        // Checked before the body is touched, so a missing figure leaves the look as it was. An
        // earlier call is cancelled all the same, as the number is already taken.
        if (!FigureMeshes::Exists(params.Character->ModelName)) {
            throw std::invalid_argument(
                Format("The body of {0} [{1}] has no template", params.Character->ModelName, params.Character->Id));
        }
        // Who is seen already changes all at once.
        for (size_t i = 0; i < items.size() && body.Character(); ++i) {
            co_await CharacterBody::Prepare(*params.Character, *items[i]);
        }
        // Checked before the figure changes, so an outdated call can't put its figure over that of
        // a newer one.
        if (dressing != _lastDressing) {
            throw TaskCanceled();
        }
        body.SetCharacter(params.Character);
    }
    std::vector<Task<>> clothes;
    for (const auto& item : items) {
        // Every item is requested before the first wait, so no item has to wait for the one before
        // it to be requested.
        clothes.push_back(body.TakeClothingItem(item));
    }
    for (const Task<>& task : clothes) {
        co_await task;
    }
    // By now the clothes have been requested, so this withholds only the result from the caller;
    // it takes nothing off.
    if (dressing != _lastDressing) {
        throw TaskCanceled();
    }
    co_return &body;
}

void BaseCharacter::ReloadClothingColors()
{
    const CharacterParams& params = PlayerData().PlayerCharacterParams;
    for (const auto& item : {params.Top, params.Bottom, params.Shoes, params.Headband, params.Armband}) {
        // Colours come from the figure, so without one nothing is set. The body itself is not
        // checked and must exist once an item is worn.
        if (item && _body->Character()) {
            _body->SetEquipmentColor(item->Card->Slot, 0, _body->Character()->GetPrimaryColor(*item));
            _body->SetEquipmentColor(item->Card->Slot, 1, _body->Character()->GetSecondaryColor(*item));
        }
    }
}

bool& BaseCharacter::bUseCombiner()
{
    // One switch for all characters; the caller gets a reference and can set it.
    static ProcessState<bool> isOn;
    return *isOn;
}

void BaseCharacter::CombineBody()
{
    if (bUseCombiner() && _body && !_body->IsBodyCombined()) {
        _body->Combine();
    }
}

void BaseCharacter::SplitBody()
{
    if (bUseCombiner() && _body && _body->Character()) {
        // Setting the same figure again comes first; the dressing then usually finds the figure in
        // place and only puts the clothes on. Its task isn't awaited, so the clothes may still be
        // missing when this returns.
        _body->SetCharacter(_body->Character());
        SetBodyAsync(PlayerData().PlayerCharacterParams);
    }
}

SceneTransform& BaseCharacter::RootTransform() const
{
    return _body ? _body->Transform() : Transform();
}

void BaseCharacter::DestoryCharacter()
{
    if (_body) {
        // Without a body nothing happens, and the character's own object stays.
        _body->Object().Destroy();
    }
}

} // namespace Orvanne::Kestrune
