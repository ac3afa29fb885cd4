#include "game/match/rules/FreeHitsMatchModeController.h"

#include "engine/data/JsonForm.h"
#include "engine/storage/Files.h"
#include "game/core/Grid.h"
#include "game/core/RandomGenerator.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/rules/Judge.h"
#include "game/steps/FixedYieldInstruction.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

Vector3 CourtCentre()
{
    return CourtAreas::Current()->CourtCenterPoint.Position();
}

std::map<SkillPointType, int> SkillsOf(Character& character)
{
    std::map<SkillPointType, int> skills;
    for (int type = 0; type < SkillCount; ++type) {
        auto skill = static_cast<SkillPointType>(type);
        skills[skill] = character.Skills().GetSkillValue(skill);
    }
    return skills;
}

void SetSkills(Character& character, const std::map<SkillPointType, int>& skills)
{
    for (auto [skill, value] : skills) {
        character.Skills().SetSkillValue(skill, value);
    }
}

} // namespace

void FreeHitsShotData::Describe(Fields& fields)
{
    using Self = FreeHitsShotData;
    fields("BallStartPosition", &Self::BallStartPosition);
    fields("BottomCharacterPosBeforeShot", &Self::BottomCharacterPosBeforeShot);
    fields("TopCharacterPosBeforeShot", &Self::TopCharacterPosBeforeShot);
    fields("BottomCharacterShotPoint", &Self::BottomCharacterShotPoint);
    fields("BottomCharacterSkills", &Self::BottomCharacterSkills);
    fields("TopCharacterSkills", &Self::TopCharacterSkills);
    fields("RandomGeneratorSeed", &Self::RandomGeneratorSeed);
    fields("RandomGeneratorItteration", &Self::RandomGeneratorItteration);
}

FreeHitsMatchModeController::FreeHitsMatchModeController()
{
    _match.push_back(Judge::MatchStarted.Add([this](const MatchStartEventArgs& args) { OnMatchStart(args); }));
    _match.push_back(Judge::MatchEnded.Add([this](const MatchEndEventArgs& args) { OnMatchEnd(args); }));
}

void FreeHitsMatchModeController::OnMatchStart(const MatchStartEventArgs& args)
{
    _shot.reset();
    _practice.clear();
    if (!IsFreePractice(args.Matchtype())) {
        return;
    }
    args.TopCharacter->SetCommander(CommanderTypes::WallAI);
    for (const Ref<Character>& character : {args.BottomCharacter, args.TopCharacter}) {
        character->GameBehaviour().StaminaController().IsModifyStaminaWithGameEvents = false;
    }
    _practice.push_back(
        CharacterGameBehaviour::SetHitPoint_E.Add([this](SetHitPointEventArgs& point) { OnSetHitPoint(point); }));
    _practice.push_back(CharacterGameBehaviour::HitBall_E.Add([this](HitBallEventArgs& hit) {
        if (_shot && IsBottom(hit.ShotFromSide)) {
            _shot->BallStartPosition = hit.StartPos - CourtCentre();
        }
    }));
}

void FreeHitsMatchModeController::OnMatchEnd(const MatchEndEventArgs&)
{
    _shot.reset();
    _practice.clear();
    _recovery.Stop();
}

void FreeHitsMatchModeController::OnSetHitPoint(const SetHitPointEventArgs& args)
{
    if (!IsBottom(args.ShotSourceCourtSide) || args.IsExecuted || !args.ShotPoint) {
        return;
    }
    const Judge& judge = *Grid::JDG();
    const RandomGenerator& random = Grid::GameplayRandomGenerator();
    Vector3 centre = CourtCentre();
    _shot = {.BottomCharacterPosBeforeShot = judge.BottomPlayer()->RootTransform().Position() - centre,
             .TopCharacterPosBeforeShot = judge.TopPlayer()->RootTransform().Position() - centre,
             .BottomCharacterShotPoint = {*args.ShotPoint, centre},
             .BottomCharacterSkills = SkillsOf(*judge.BottomPlayer()),
             .TopCharacterSkills = SkillsOf(*judge.TopPlayer()),
             .RandomGeneratorSeed = random.Seed(),
             .RandomGeneratorItteration = random.Iteration()};
    if (BottomRecoveryPoint) {
        _recovery.Start(Recover(*BottomRecoveryPoint));
    }
}

Routine FreeHitsMatchModeController::Recover(Vector3 target)
{
    co_await FixedWaitForSeconds(PlayerDelay);
    MoveOptions options{.CycleState = CycleStates::Recover, .IsFastMotion = IsAllwaysUseFastRecovery};
    Grid::JDG()->BottomPlayer()->AnimatedMovementSystem().SetMovePoint(target, options);
}

std::unique_ptr<MatchLogicType> FreeHitsMatchModeController::CreateMatchLogic() const
{
    constexpr int tiebreak = 7; // that nobody counts
    return UseServeMode ? std::make_unique<TiebreakMatchLogic>(ServingSide, tiebreak, IsServeFromRight)
                        : std::make_unique<TiebreakMatchLogic>(PlayerCourtSides::BottomPlayer);
}

bool FreeHitsMatchModeController::PlacePlayers()
{
    bool isPlaced = _shot && !UseServeMode;
    if (isPlaced) {
        SetCharactersToBeforeShotPositions(true);
    }
    return isPlaced;
}

void FreeHitsMatchModeController::SetCharactersToBeforeShotPositions(bool isApplyToBottomCharacter)
{
    const Judge& judge = *Grid::JDG();
    auto place = [](Character& character, Vector3 position) {
        character.AnimatedMovementSystem().StopAndSetPosition(CourtCentre() + position, true);
    };
    place(*judge.TopPlayer(), _shot->TopCharacterPosBeforeShot);
    if (isApplyToBottomCharacter) {
        place(*judge.BottomPlayer(), _shot->BottomCharacterPosBeforeShot);
    }
}

void FreeHitsMatchModeController::RepeatLastShot(bool isApplyToBottomCharacter)
{
    if (!_shot || !Grid::JDG()->IsMatchPlaying()) {
        return;
    }
    FreeHitsShotData shot = *_shot; // planning it remembers it anew
    Grid::SetGameplayRandomGenerator(RandomGenerator(shot.RandomGeneratorSeed, shot.RandomGeneratorItteration));
    SetCharactersToBeforeShotPositions(isApplyToBottomCharacter);
    Grid::JDG()->BottomPlayer()->GameBehaviour().SetNextHitPoint(
        std::make_shared<ShotPoint>(shot.BottomCharacterShotPoint.GetShotPoint(CourtCentre())));
}

void FreeHitsMatchModeController::SaveLastShotData(const std::string& path) const
{
    if (!_shot) {
        throw std::logic_error("No shot has been played that could be saved");
    }
    Files::WriteText(path, ToJson(*_shot).Write());
}

bool FreeHitsMatchModeController::LoadShotData(const std::string& path)
{
    std::optional<std::string> text = Files::ReadText(path);
    if (!text) {
        return false;
    }
    _shot = FromJson<FreeHitsShotData>(Json::Parse(*text));
    SetSkills(*Grid::JDG()->BottomPlayer(), _shot->BottomCharacterSkills);
    SetSkills(*Grid::JDG()->TopPlayer(), _shot->TopCharacterSkills);
    SetCharactersToBeforeShotPositions(true);
    return true;
}

} // namespace Orvanne::Kestrune
