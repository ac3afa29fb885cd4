#include "game/match/characters/CharactersManager.h"

#include "engine/animation/Animator.h"
#include "engine/data/Json.h"
#include "engine/runtime/SceneDocument.h"
#include "game/core/GridController.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/CoachInfo.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/clips/AthleteAnimations.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchLog.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CharactersManager> charactersManagerType;
const GridController<CharactersManager> charactersManagerOnGrid({{ResetTurn::Characters, &CharactersManager::Reset}});

constexpr std::string_view UpgradedCategoryKey = "LastUpgradedSkillCategory";

/// Of the last match.
std::map<CharacterTypes, CharacterSettings>& KeptSettings()
{
    static ProcessState<std::map<CharacterTypes, CharacterSettings>> kept;
    return *kept;
}

void Report(std::string_view what, const std::string& who)
{
    MatchLog::Written_E.Invoke({"character", what, Json(who).Write(), 0});
}

Character& CreateCharacter(std::string name, std::shared_ptr<PlayerData> playerData, PlayerCourtSides side)
{
    SceneObject& body = SceneObject::Create(name + " Body");
    body.Add<Animator>([&](Animator& animator) {
        animator.SetFigure(playerData->Gender() == Gender::Female ? Skeleton::Woman() : Skeleton::Man());
        animator.SetController(AthleteAnimations::Controller());
    });
    SceneObject& object = SceneDocument::Create("match/character.json");
    object.SetName(std::move(name));
    CharactersManager::Assembling_E.Invoke(object, side);
    Character& character = *object.Get<Character>();
    character.SetBody(body.Add<CharacterBody>());
    character.Init(std::move(playerData), IsTop(side), side);
    character.SetBodyAsync(character.Look());
    object.SetActive(true);
    Report("Character life cycle", object.Name() + "-Initialization");
    Report("CharacterLoaded", object.Name());
    return character;
}

void PlaceOnCourt(Character& character, Vector3 position)
{
    AnimatedMovementSystem& movement = character.AnimatedMovementSystem();
    movement.SetGlobalAnimationState(CharacterMotion::GlobalAnimationStates::GameLocomotion);
    movement.StopAndSetPosition(position, true);
}

} // namespace

bool& CharactersManager::IsKeepCharacterSettings()
{
    static ProcessState<bool> isKept;
    return *isKept;
}

void CharactersManager::Enabled()
{
    Listen(Judge::MatchStarted, &CharactersManager::OnMatchStarted);
}

/// By then the match has chosen who plays.
void CharactersManager::OnMatchStarted()
{
    for (Character* character : {PlayerCharacter(), OpponentCharacter()}) {
        auto kept = KeptSettings().find(character->CharacterType());
        if (IsKeepCharacterSettings() && kept != KeptSettings().end()) {
            character->SetCharacterSettings(kept->second);
        }
    }
}

void CharactersManager::CreateCharacters(std::shared_ptr<PlayerData> player, std::shared_ptr<PlayerData> opponent)
{
    Reset();
    _playerCharacter = CreateCharacter("Player", std::move(player), PlayerCourtSides::BottomPlayer);
    _opponentCharacter = CreateCharacter("Opponent", std::move(opponent), PlayerCourtSides::TopPlayer);
    SetCourtState();
}

void CharactersManager::SetCourtState()
{
    const CourtAreas& court = *CourtAreas::Current();
    PlaceOnCourt(*_playerCharacter, court.BottomSideStartPointRight.Position());
    PlaceOnCourt(*_opponentCharacter, court.TopSideStartPointLeft.Position());
}

void CharactersManager::Reset()
{
    for (Ref<Character>* character : {&_playerCharacter, &_opponentCharacter}) {
        if (*character) {
            KeptSettings()[(*character)->CharacterType()] = (*character)->GetCharacterSettings();
            Report("Character life cycle", (*character)->Object().Name() + "-Destroyed");
            (*character)->DestoryCharacter();
        }
    }
}

std::shared_ptr<PlayerData> CharactersManager::CreateCoachData(const PlayerData& player, const CoachInfo& coach,
                                                               bool isAdjusted)
{
    auto data = std::make_shared<PlayerData>(player);
    data->Name = coach.LocalizedName();
    data->FacebookId.clear();
    data->PlayerCharacterParams.Character = coach.Character;
    data->PlayerCharacterParams.Flag = nullptr;
    if (const auto& body = coach.Character) {
        // He wears what his pupil wears, in his own colours.
        auto paint = [](CharacterParams::Item& worn, const CharacterSkinInfo::Outfit& own) {
            if (worn) {
                worn = std::make_shared<Brisquell::EquipmentCardInstance>(*worn);
                worn->IsColorUnlocked = true;
                worn->PrimaryColor = own.PrimaryColor;
                worn->SecondaryColor = own.SecondaryColor;
            }
        };
        paint(data->PlayerCharacterParams.Top, body->DefaultTop);
        paint(data->PlayerCharacterParams.Bottom, body->DefaultBottom);
        // Under a cap nobody would know him from the picture beside his words.
        const auto& ownBand = body->DefaultHeadband.Item;
        CharacterParams::Item& band = data->PlayerCharacterParams.Headband;
        if (band && ownBand && band->Card->ModelMale != ownBand->ModelMale) {
            int level = std::min(band->Level, ownBand->MaxLevel());
            band = std::make_shared<Brisquell::EquipmentCardInstance>(ownBand);
            band->Level = level;
        }
        paint(band, body->DefaultHeadband);
    }
    if (isAdjusted) {
        data->Agent = {};
        auto adjust = [&](SkillPointType type, float value, float atLeast) {
            float best = data->Skills.GetCard(type).Card->MaxPhysicalValue;
            data->Skills.SetPhysicalValue(type, std::min(std::max(value, atLeast), best));
        };
        adjust(SkillPointType::Precision, data->Skills.GetPhysicalValue(SkillPointType::Precision) * 1.3f, 5.0f);
        adjust(SkillPointType::Speed, data->Skills.GetPhysicalValue(SkillPointType::Speed) - 0.5f, 1.0f);
    }
    data->RecalculateSkills();
    return data;
}

SkillCategory CharactersManager::LastUpgradedSkillCategory()
{
    return static_cast<SkillCategory>(UserPreferences::GetInt(UpgradedCategoryKey));
}

void CharactersManager::SetLastUpgradedSkillCategory(SkillCategory category)
{
    UserPreferences::SetInt(UpgradedCategoryKey, static_cast<int32_t>(category));
}

} // namespace Orvanne::Kestrune
