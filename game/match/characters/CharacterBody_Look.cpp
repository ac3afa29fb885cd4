// How a body looks: its figure, and the clothes on it.
#include "engine/animation/Animator.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/runtime/SceneObject.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/data/profile/EquipmentCardInstance.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/GameData.h"
#include "game/match/animation/FacialAnimationController.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterEquipment.h"
#include "game/match/characters/ClothingItem.h"
#include "game/match/characters/GroundShadow.h"
#include "game/match/characters/SkinnedMeshCombiner.h"
#include "game/match/characters/figure/BodyPiece.h"
#include "game/match/characters/figure/FigureMaterial.h"
#include "game/match/characters/figure/FigureMeshes.h"

namespace Orvanne::Kestrune {

namespace {

/// In the order of their places on the body.
constexpr EquipmentSlot ClothesSlots[] = {EquipmentSlot::Top, EquipmentSlot::Bottom, EquipmentSlot::Shoes,
                                          EquipmentSlot::Headband, EquipmentSlot::Armband};

bool Covers(EquipmentSlot item, EquipmentSlot slot)
{
    return (static_cast<int>(item) & static_cast<int>(slot)) != 0;
}

void SetLayers(SceneObject& object, int layer)
{
    object.SetLayer(layer);
    for (const auto& child : object.Children()) {
        SetLayers(*child, layer);
    }
}

} // namespace

bool& CharacterBody::IsUseClothSimulation()
{
    static ProcessState<bool, true> isOn;
    return *isOn;
}

void CharacterBody::SetCharacter(std::shared_ptr<const CharacterSkinInfo> character)
{
    _character = std::move(character);
    _animator->SetFigure(_character->Gender == Gender::Female ? Skeleton::Woman() : Skeleton::Man());
    if (_figure) {
        _figure->Destroy();
    }
    if (_combined) {
        _combined->Destroy();
    }
    for (EquipmentViewContainer& place : _clothes) {
        TakeOff(place);
    }
    if (Graphics::IsOpen()) {
        ShowFigure();
    }
}

std::shared_ptr<const CharacterSkinInfo> CharacterBody::GetRandomPlayerCharacter(Gender gender, int excludeId)
{
    constexpr int firstCoach = 19200;
    const GameData& data = GameData::Instance();
    ContentList<CharacterSkinInfo> fitting;
    for (const auto& character : data.Characters) {
        if (character->Gender == gender && character->Id != excludeId && character->Id < firstCoach) {
            fitting.push_back(character);
        }
    }
    if (fitting.empty()) {
        return gender == Gender::Female ? data.DefaultFemaleCharacter : data.DefaultMaleCharacter;
    }
    return fitting[static_cast<size_t>(UniformRandom::Shared().Range(0, static_cast<int>(fitting.size())))];
}

void CharacterBody::ShowFigure()
{
    const std::string& figure = _character->ModelName;
    _animator->SetPosed(true);
    _figure = SceneObject::Create("Figure", &Object());
    auto show = [this](std::string name, std::shared_ptr<const Mesh> mesh, Color color) {
        SceneObject& part = SceneObject::Create(std::move(name), _figure.Get());
        part.SetLayer(_isVisible ? 0 : Camera::HiddenLayer);
        auto& item = part.Add<ClothingItem>();
        item.SetColor(0, color);
        item.SetColor(1, color);
        Dress(item, std::move(mesh));
    };
    for (const BodyPiece& piece : BodyPiece::Of(*_character)) {
        show(piece.name, FigureMeshes::Get(figure, piece.mesh), piece.color);
    }
    SceneObject& head = *_figure->Child("head");
    head.Get<ClothingItem>()->SetColor(1, BodyPiece::BrowColor(*_character));
    auto* headRenderer = head.Get<SkinnedMeshRenderer>();
    headRenderer->SetMaterial(HeadMaterial());
    headRenderer->Overrides().SetTexture("_MainTex", FigureMeshes::Face(figure, _character->Face));
    auto* face = Object().Get<FacialAnimationController>();
    (face ? *face : Object().Add<FacialAnimationController>()).Init(*_animator, *headRenderer, true);
    SceneObject& shadow = SceneObject::Create("Shadow", _figure.Get());
    shadow.SetLayer(_isVisible ? 0 : Camera::HiddenLayer);
    shadow.Add<GroundShadow>([this](GroundShadow& spot) { spot.Figure = _animator; });
    show("eyes", FigureMeshes::Eyes(figure, _character->EyeColor), Color::White());
    show("socks", FigureMeshes::Get(figure, "socks"), Color::White());
}

void CharacterBody::Dress(ClothingItem& item, std::shared_ptr<const Mesh> mesh)
{
    item.Show(FigureMeshes::Fit(_character->ModelName, _character->Face, std::move(mesh)), *_animator,
              IsUseClothSimulation());
    item.SetBuild("slim", 1.0f - _character->BodyWeight);
}

void CharacterBody::TakeOff(EquipmentViewContainer& place)
{
    if (place.view) {
        place.view->Object().Destroy();
    }
}

Task<> CharacterBody::Prepare(const CharacterSkinInfo& character, const Brisquell::EquipmentCardInstance& item)
{
    std::string model = item.Card->GetModelReference(character.Gender);
    if (!model.empty() && Graphics::IsOpen()) {
        co_await FigureMeshes::Load(character.ModelName, model);
    }
}

void CharacterBody::Combine()
{
    if (_figure) {
        _combined = SkinnedMeshCombiner::Combine(Object(), _figure->Child("head")->Get<SkinnedMeshRenderer>());
        SkinnedMeshCombiner::bCombineMaterials() ? SkinnedMeshCombiner::CombineMaterials(*_combined) : void();
    }
}

Task<> CharacterBody::TakeClothingItem(std::shared_ptr<const Brisquell::EquipmentCardInstance> item)
{
    if (item->Card->Slot == EquipmentSlot::Racket) {
        if (auto* equipment = Object().GetInChildren<CharacterEquipment>(true)) {
            equipment->ChangeRacket(*item);
        }
        co_return;
    }
    if (IsBodyCombined()) {
        Grid::BugReporter().SendAutoReport("Try Equip Clothing Item On Combined Mesh");
        co_return;
    }
    EquipmentSlot slot = item->Card->Slot;
    int request = ++_lastRequest;
    for (size_t i = 0; i < _clothes.size(); ++i) {
        if (Covers(slot, ClothesSlots[i])) {
            _clothes[i].request = request;
        }
    }
    std::string model = _character ? item->Card->GetModelReference(_character->Gender) : "";
    std::shared_ptr<const Mesh> mesh;
    if (!model.empty() && Graphics::IsOpen()) {
        mesh = co_await FigureMeshes::Load(_character->ModelName, model);
    }
    for (size_t i = 0; i < _clothes.size(); ++i) {
        if (Covers(slot, ClothesSlots[i]) && _clothes[i].request != request) {
            co_return;
        }
    }

    ClothingItem* view = nullptr;
    if (!model.empty()) {
        SceneObject& part = SceneObject::Create(model, &Object());
        part.SetLayer(_isVisible ? 0 : Camera::HiddenLayer);
        view = &part.Add<ClothingItem>();
        view->SetColor(0, _character->GetPrimaryColor(*item));
        view->SetColor(1, _character->GetSecondaryColor(*item));
        if (mesh) {
            Dress(*view, std::move(mesh));
        }
    }
    for (size_t i = 0; i < _clothes.size(); ++i) {
        if (Covers(slot, ClothesSlots[i])) {
            TakeOff(_clothes[i]);
            _clothes[i].view = std::exchange(view, nullptr); // a dress leaves the place of the trousers empty
        }
    }
    if (_figure && Covers(slot, EquipmentSlot::Headband)) {
        _figure->Child("hair")->SetActive(model.empty() || !FigureMeshes::HidesHair(_character->ModelName, model));
    }
}

ClothingItem* CharacterBody::GetItemForSlot(EquipmentSlot slot) const
{
    switch (slot) {
    case EquipmentSlot::None:
    case EquipmentSlot::Racket:
        return nullptr;
    case EquipmentSlot::Top:
    case EquipmentSlot::Full:
        return _clothes[0].view.Get();
    case EquipmentSlot::Bottom:
        return _clothes[1].view.Get();
    case EquipmentSlot::Shoes:
        return _clothes[2].view.Get();
    case EquipmentSlot::Headband:
        return _clothes[3].view.Get();
    case EquipmentSlot::Armband:
        return _clothes[4].view.Get();
    }
    throw std::out_of_range("slot");
}

void CharacterBody::SetEquipmentColor(EquipmentSlot slot, int colorId, Color color)
{
    if (ClothingItem* item = GetItemForSlot(slot)) {
        item->SetColor(colorId, color);
    }
}

Color CharacterBody::GetEquipmentColor(EquipmentSlot slot, int colorId) const
{
    const ClothingItem* item = GetItemForSlot(slot);
    return item ? item->GetColor(colorId) : Color::Clear();
}

void CharacterBody::ResetClothSimulation()
{
    for (const EquipmentViewContainer& place : _clothes) {
        if (place.view) {
            place.view->ResetClothSimulation();
        }
    }
}

void CharacterBody::SetVisibility(bool isVisible)
{
    _isVisible = isVisible;
    SetLayers(Object(), isVisible ? 0 : Camera::HiddenLayer);
}

} // namespace Orvanne::Kestrune
