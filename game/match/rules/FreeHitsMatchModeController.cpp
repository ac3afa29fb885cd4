/*
 * Remembers the local player's latest shot in free practice so that it can be played again, saved
 * and loaded. Match start opens a practice and match end closes it; in between, planning a shot
 * builds _shot and the hit that follows adds where the ball flew. Places in _shot are relative to
 * the court's centre, which is added back on use, while _lastBall holds world positions. The match
 * asks for its logic, its surface and the players' places through the overridden methods, which
 * read this same state.
 */
#include "game/match/rules/FreeHitsMatchModeController.h"

#include "engine/data/JsonForm.h"
#include "engine/runtime/SceneObject.h"
#include "engine/storage/Files.h"
#include "game/core/Grid.h"
#include "game/core/RandomGenerator.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/data/tables/Global.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/ball/IBallMatch.h"
#include "game/match/ball/PhysicConsts.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/PracticeMarker.h"
#include "game/steps/FixedYieldInstruction.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

Vector3 CourtCentre()
{
    return CourtAreas::Current()->CourtCenterPoint.Position();
}

// An absent marker counts as a default Vector3, so that SaveLastShotData can subtract the centre
// without a check of its own.
Vector3 PositionOf(const Ref<SceneObject>& marker)
{
    return marker ? marker->Transform().Position() : Vector3();
}

// Walks the enum by number, which works as long as the values of SkillPointType run from 0 to
// SkillCount - 1 without gaps.
std::map<SkillPointType, int> SkillsOf(Character& character)
{
    std::map<SkillPointType, int> skills;
    for (int type = 0; type < SkillCount; ++type) {
        auto skill = static_cast<SkillPointType>(type);
        skills[skill] = character.Skills().GetSkillValue(skill);
    }
    return skills;
}

// Skills that aren't in the map keep the value they have.
void SetSkills(Character& character, const std::map<SkillPointType, int>& skills)
{
    for (auto [skill, value] : skills) {
        character.Skills().SetSkillValue(skill, value);
    }
}

} // namespace

GameplayParamsData GameplayParamsData::InitGameplayParamsData()
{
    const PhysicConsts::Tunables& ball = PhysicConsts::Tuned();
    const Global::Tunables& shots = Global::Tuned();
    // Goes by the order of the fields in the struct. All five are floats, so two swapped values
    // would still compile.
    return {shots.MinBallHeightToSmash, shots.MaxBallHeightToSmash, ball.MinLobHeight, ball.MaxLobHeight,
            ball.netHeightCorrection};
}

// Writes into the global tunables, so the values hold for all later shots too, until something
// sets them again. Forget doesn't bring the former ones back.
void GameplayParamsData::ApplyGmeplayParams() const
{
    Global::Tuned().MinBallHeightToSmash = SmashStartHeight;
    Global::Tuned().MaxBallHeightToSmash = SmashEndHeight;
    PhysicConsts::Tuned().MinLobHeight = LobStartHeight;
    PhysicConsts::Tuned().MaxLobHeight = LobEndHeight;
    PhysicConsts::Tuned().netHeightCorrection = NetHeightCorrection;
}

void GameplayParamsData::Describe(Fields& fields)
{
    using Self = GameplayParamsData;
    fields("SmashStartHeight", &Self::SmashStartHeight)("SmashEndHeight", &Self::SmashEndHeight);
    fields("LobStartHeight", &Self::LobStartHeight)("LobEndHeight", &Self::LobEndHeight);
    fields("NetHeightCorrection", &Self::NetHeightCorrection);
}

// Saving and loading both go through these names, so a renamed string would no longer match the
// files written before.
void FreeHitsShotData::Describe(Fields& fields)
{
    using Self = FreeHitsShotData;
    fields("BallStartPosition", &Self::BallStartPosition)("BallTargetPosition", &Self::BallTargetPosition);
    fields("BottomCharacterPosBeforeShot", &Self::BottomCharacterPosBeforeShot);
    fields("TopCharacterPosBeforeShot", &Self::TopCharacterPosBeforeShot);
    fields("BottomCharacterShotPoint", &Self::BottomCharacterShotPoint);
    fields("TopCharacterShotMarkerPos", &Self::TopCharacterShotMarkerPos);
    fields("UseRecoveryForBottomCharacter", &Self::UseRecoveryForBottomCharacter);
    fields("BottomCharacterRecoveryPos", &Self::BottomCharacterRecoveryPos);
    fields("IsAlwaysUSeFastRecovery", &Self::IsAlwaysUSeFastRecovery);
    fields("BottomCharacterSkills", &Self::BottomCharacterSkills);
    fields("TopCharacterSkills", &Self::TopCharacterSkills);
    fields("GameplayParams", &Self::GameplayParams)("SurfaceType", &Self::SurfaceType);
    fields("RandomGeneratorSeed", &Self::RandomGeneratorSeed);
    fields("RandomGeneratorItteration", &Self::RandomGeneratorItteration);
}

// These two subscriptions live as long as the controller, unlike those in _practice, which come
// and go with each free match.
FreeHitsMatchModeController::FreeHitsMatchModeController()
{
    _match.push_back(Judge::MatchStarted.Add([this](const MatchStartEventArgs& args) { OnMatchStart(args); }));
    _match.push_back(Judge::MatchEnded.Add([this](const MatchEndEventArgs&) { Forget(); }));
}

void FreeHitsMatchModeController::OnMatchStart(const MatchStartEventArgs& args)
{
    // Comes before the check of the type, so that a match of another kind doesn't inherit a shot,
    // a surface or listeners from a practice.
    Forget();
    if (!IsFreePractice(args.Matchtype())) {
        return;
    }
    args.TopCharacter->SetCommander(CommanderTypes::WallAI);
    // Made before the listeners below are added, because OnSetHitPoint looks for this marker when
    // it decides whether to send the player there.
    BottomRecoveryPoint = PracticeMarker::Create("BottomRecoveryPoint", {0.0f, 1.0f, 1.0f},
                                                 CourtAreas::Current()->BottomNetMovePoint.Position());
    for (const Ref<Character>& character : {args.BottomCharacter, args.TopCharacter}) {
        character->GameBehaviour().StaminaController().IsModifyStaminaWithGameEvents = false;
    }
    _practice.push_back(
        CharacterGameBehaviour::SetHitPoint_E.Add([this](SetHitPointEventArgs& point) { OnSetHitPoint(point); }));
    _practice.push_back(CharacterGameBehaviour::HitBall_E.Add([this](HitBallEventArgs& hit) { OnHitBall(hit); }));
}

// Leaves _match alone, so the next match start is still heard. The switches the developer has set
// stay as they are too.
void FreeHitsMatchModeController::Forget()
{
    _shot.reset();
    _lastBall.reset();
    _surface.reset();
    _practice.clear();
    // Stopped before the marker is destroyed: a waiting Recover reads the marker's position as
    // soon as its delay is over.
    _recovery.Stop();
    if (BottomRecoveryPoint) {
        BottomRecoveryPoint->Destroy();
    }
}

// Second half of the recording. The opponent's hits are ignored, so the remembered ball stays the
// player's own.
void FreeHitsMatchModeController::OnHitBall(const HitBallEventArgs& hit)
{
    if (IsBottom(hit.ShotFromSide)) {
        // Kept even without a _shot, and in world coordinates, since RecordedBallPositions hands
        // it out unchanged.
        _lastBall = {hit.StartPos, hit.TargetPos};
        if (_shot) {
            _shot->BallStartPosition = hit.StartPos - CourtCentre();
            _shot->BallTargetPosition = hit.TargetPos - CourtCentre();
        }
    }
}

void FreeHitsMatchModeController::OnSetHitPoint(const SetHitPointEventArgs& args)
{
    // Only a shot the bottom player has still to make is recorded; an executed point or an empty
    // one must not replace the last good recording.
    if (!IsBottom(args.ShotSourceCourtSide) || args.IsExecuted || !args.ShotPoint) {
        return;
    }
    const Judge& judge = *Grid::JDG();
    const RandomGenerator& random = Grid::GameplayRandomGenerator();
    Vector3 centre = CourtCentre();
    // Replaces the whole record, so the ball's positions are defaults until OnHitBall fills them
    // in. Recovery switches and marker places are left out here, because SaveLastShotData takes
    // them as they are when saving. Seed and iteration are noted together: RepeatLastShot needs
    // both to rebuild the generator.
    _shot = {.BottomCharacterPosBeforeShot = judge.BottomPlayer()->RootTransform().Position() - centre,
             .TopCharacterPosBeforeShot = judge.TopPlayer()->RootTransform().Position() - centre,
             .BottomCharacterShotPoint = {*args.ShotPoint, centre},
             .BottomCharacterSkills = SkillsOf(*judge.BottomPlayer()),
             .TopCharacterSkills = SkillsOf(*judge.TopPlayer()),
             .GameplayParams = GameplayParamsData::InitGameplayParamsData(),
             .RandomGeneratorSeed = random.Seed(),
             .RandomGeneratorItteration = random.Iteration(),
             .SurfaceType = IBallMatch::Current().CourtSurface()};
    if (UseRecoveryForBottomCharacter && BottomRecoveryPoint) {
        _recovery.Start(Recover());
    }
}

Routine FreeHitsMatchModeController::Recover()
{
    co_await FixedWaitForSeconds(PlayerDelay);
    MoveOptions options{.CycleState = CycleStates::Recover, .IsFastMotion = IsAllwaysUseFastRecovery};
    // Read after the wait, so a marker that was moved during the delay counts where it is now.
    // Height is dropped below, which keeps the player on the ground.
    Vector3 place = BottomRecoveryPoint->Transform().Position();
    Grid::JDG()->BottomPlayer()->AnimatedMovementSystem().SetMovePoint({place.x, 0.0f, place.z}, options);
}

void FreeHitsMatchModeController::StartFreeMotion()
{
    Grid::JDG()->BottomPlayer()->GameBehaviour().ForceGameState(GameStates::RecoveryMovement);
}

void FreeHitsMatchModeController::PreviewShotCircleForTopPlayer()
{
    if (OpponentShotMarker) {
        ShotPoint shot(OpponentShotMarker->Transform().Position(), ShotCirclePreviewShotType);
        Grid::JDG()->TopPlayer()->GameBehaviour().ShotCircle().Activate(shot);
    }
}

// Outside serve mode only the bottom player's side is passed on, and ServingSide and
// IsServeFromRight have no effect.
std::unique_ptr<MatchLogicType> FreeHitsMatchModeController::CreateMatchLogic() const
{
    constexpr int tiebreak = 7; // that nobody counts
    return UseServeMode ? std::make_unique<TiebreakMatchLogic>(ServingSide, tiebreak, IsServeFromRight)
                        : std::make_unique<TiebreakMatchLogic>(PlayerCourtSides::BottomPlayer);
}

// Empty also with the switch on, as long as the player has neither hit a ball in this practice nor
// loaded a shot.
std::optional<IFreeHitsMode::BallPositions> FreeHitsMatchModeController::RecordedBallPositions() const
{
    return UseRecordedBallPositions ? _lastBall : std::nullopt;
}

// False tells the caller that nobody was moved. In serve mode that is so even when a shot is
// remembered.
bool FreeHitsMatchModeController::PlacePlayers()
{
    bool isPlaced = _shot && !UseServeMode;
    if (isPlaced) {
        SetCharactersToBeforeShotPositions(true);
    }
    return isPlaced;
}

// Needs a _shot: it is read here unchecked, so callers make sure of it first. The centre is added
// back to each stored place.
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
    // Must happen before the hit point is set, so that the replay draws from the recorded state.
    // With seed 7 and iteration 12 in the record, the generator is built from 7 and 12, however
    // many numbers were drawn since.
    Grid::SetGameplayRandomGenerator(RandomGenerator(shot.RandomGeneratorSeed, shot.RandomGeneratorItteration));
    _surface = shot.SurfaceType;
    SetCharactersToBeforeShotPositions(isApplyToBottomCharacter);
    // Comes last, because OnSetHitPoint answers it by recording the players' places and the
    // generator as the steps above have left them.
    Grid::JDG()->BottomPlayer()->GameBehaviour().SetNextHitPoint(
        std::make_shared<ShotPoint>(shot.BottomCharacterShotPoint.GetShotPoint(CourtCentre())));
}

void FreeHitsMatchModeController::SaveLastShotData(const std::string& path) const
{
    if (!_shot) {
        throw std::logic_error("No shot has been played that could be saved");
    }
    // Completed on a copy, as the method is const and the switches and markers belong to the
    // moment of saving, not to the shot. With the centre at z = 10, a marker at z = 4 is stored as
    // -6, and LoadShotData puts it back at 10 - 6 = 4.
    FreeHitsShotData shot = *_shot;
    Vector3 centre = CourtCentre();
    shot.UseRecoveryForBottomCharacter = UseRecoveryForBottomCharacter;
    shot.IsAlwaysUSeFastRecovery = IsAllwaysUseFastRecovery;
    shot.BottomCharacterRecoveryPos = PositionOf(BottomRecoveryPoint) - centre;
    shot.TopCharacterShotMarkerPos = PositionOf(OpponentShotMarker) - centre;
    Files::WriteText(path, ToJson(shot).Write());
}

// Sets the practice up as it was saved but doesn't hit; RepeatLastShot does that. Needs a judge
// with both players, since skills and places go straight to them.
bool FreeHitsMatchModeController::LoadShotData(const std::string& path)
{
    std::optional<std::string> text = Files::ReadText(path);
    if (!text) {
        // Nothing has been touched yet, so the shot remembered before stays usable.
        return false;
    }
    _shot = FromJson<FreeHitsShotData>(Json::Parse(*text));
    Vector3 centre = CourtCentre();
    // Lets RecordedBallPositions answer before the player has hit a ball himself.
    _lastBall = {centre + _shot->BallStartPosition, centre + _shot->BallTargetPosition};
    _surface = _shot->SurfaceType;
    _shot->GameplayParams.ApplyGmeplayParams();
    UseRecoveryForBottomCharacter = _shot->UseRecoveryForBottomCharacter;
    IsAllwaysUseFastRecovery = _shot->IsAlwaysUSeFastRecovery;
    // Markers that don't exist are skipped, not created; their places remain in _shot.
    for (auto [marker, place] : {std::pair(BottomRecoveryPoint, _shot->BottomCharacterRecoveryPos),
                                 {OpponentShotMarker, _shot->TopCharacterShotMarkerPos}}) {
        if (marker) {
            marker->Transform().SetPosition(centre + place);
        }
    }
    SetSkills(*Grid::JDG()->BottomPlayer(), _shot->BottomCharacterSkills);
    SetSkills(*Grid::JDG()->TopPlayer(), _shot->TopCharacterSkills);
    SetCharactersToBeforeShotPositions(true);
    return true;
}

} // namespace Orvanne::Kestrune
