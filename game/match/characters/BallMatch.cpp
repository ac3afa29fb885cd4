/*
 * Answers the ball's questions about the match by asking the judge, the characters and the input
 * at the moment of the call. It keeps no state of its own, so an answer is as fresh as its source
 * and may differ at the next call. Most questions about one side go through CharacterOn;
 * ActivateBoost and EndReplayedToss are there to make something happen instead of to answer.
 */
#include "game/match/characters/BallMatch.h"

#include "engine/runtime/SceneTransform.h"
#include "game/core/Grid.h"
#include "game/data/profile/BoostInstance.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/data/tables/LocationInfo.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/ControlsSettings.h"
#include "game/match/input/Court.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/match/rules/IFreeHitsMode.h"
#include "game/match/rules/IMatchRecorder.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

// The judge's pointer is dereferenced unchecked, so callers need a character on that side.
Character& CharacterOn(PlayerCourtSides side)
{
    return *Grid::JDG()->GetCharacter(side);
}

} // namespace

MatchTypes BallMatch::MatchType() const
{
    return Grid::JDG()->CurrentAndLastMatchType();
}

bool BallMatch::IsPlanned() const
{
    return Grid::JDG()->CurrentOrPreviousMatch() != nullptr;
}

bool BallMatch::IsStarted() const
{
    return IsPlanned() && Grid::JDG()->CurrentOrPreviousMatch()->IsStarted;
}

bool BallMatch::IsMatchPlaying() const
{
    return Grid::JDG()->IsMatchPlaying();
}

bool BallMatch::IsServing() const
{
    return Grid::JDG()->IsServing();
}

SurfaceType BallMatch::CourtSurface() const
{
    // A practised surface counts only in free practice. Otherwise the match's location decides,
    // and without a match or a location the interface's own default does.
    if (auto practised = IFreeHitsMode::Current().CourtSurface(); practised && IsFreePractice(MatchType())) {
        return *practised;
    }
    const auto& match = Grid::JDG()->CurrentOrPreviousMatch();
    return match && match->HasLocation() ? match->Location()->Surface_Type : IBallMatch::CourtSurface();
}

const Area* BallMatch::GetTargetShotArea(PlayerCourtSides side, bool isServe) const
{
    return &Grid::JDG()->GetTargetShotArea(side, isServe);
}

const PlayerSkills& BallMatch::GetFinalSkills(PlayerCourtSides side) const
{
    return CharacterOn(side).Skills();
}

Vector3 BallMatch::GetPosition(PlayerCourtSides side) const
{
    return CharacterOn(side).RootTransform().Position();
}

float BallMatch::GetMaxSmashHeight(PlayerCourtSides side) const
{
    return CharacterOn(side).SmashHeight();
}

BoostType BallMatch::GetBoost(PlayerCourtSides side) const
{
    const auto& boost = CharacterOn(side).Look().Boost;
    return boost ? boost->BoostType() : BoostType::None;
}

void BallMatch::ActivateBoost(PlayerCourtSides side)
{
    // BoostManager listens to this event and marks the boost as used; false says that it worked
    // for one shot, not all the time.
    CharacterOn(side).BoostWorked_E.Invoke(false);
}

bool BallMatch::PerfectSwipeCanMiss() const
{
    return ControlsSettings::Current().PerfectSwipeCanMiss();
}

TimingState BallMatch::GetReturnTiming(float timeToReturnHit) const
{
    const Character* player = Grid::JDG()->BottomPlayer();
    // A shot point that is already set holds the timing of the shot to come, so it goes before any
    // reckoning from the swipe.
    if (player && player->GameBehaviour().NextShotPoint()) {
        return player->GameBehaviour().NextShotPoint()->ShotPointTiming;
    }
    auto* commander = player ? player->GetCharacterCommander(CommanderTypes::Human) : nullptr;
    const auto* human = dynamic_cast<const PlayerInputCharacterCommander*>(commander);
    // One check for three cases: no player, no human commander, or one of another class, since a
    // cast of null gives null.
    if (!human) {
        return TimingState::None;
    }
    auto swipe = Court::Instance() ? Court::Instance()->GetCurrentUnusedSwipe() : nullptr;
    // A swipe that is still unused is timed by its own start; the caller's time stands in only
    // when there is none.
    return human->CalcSwipeTiming(swipe ? swipe->SwipeStartTime : timeToReturnHit, false);
}

TimingState BallMatch::GetServeTiming() const
{
    const ServeGame* game = ServeGame::Instance();
    // Only the near player's own live serve has a timing here; when the far side serves or a
    // replay runs, the answer is None.
    bool isServed = game && !IsReplay(MatchType()) && IsBottom(Grid::JDG()->ServeSide());
    return isServed ? game->Timing() : TimingState::None;
}

bool BallMatch::IsNetworked() const
{
    return CharacterMotion::IsNetworked();
}

bool BallMatch::IsPlayedRemotely(PlayerCourtSides side) const
{
    // Offline no player is looked up, so both sides count as local.
    const IMatchPlayer* player = IsNetworked() ? Grid::JDG()->GetPlayer(side) : nullptr;
    return player && player->IsRemote();
}

bool BallMatch::IsBallReachedRemotely(PlayerCourtSides side) const
{
    // The order matters: the adjustment component is fetched only for a remote side, and there it
    // must exist.
    return IsPlayedRemotely(side) &&
           CharacterOn(side).Object().Get<CharacterAutoAdjustment>()->RemoteAdjustmentParamsData.IsReachable;
}

void BallMatch::EndReplayedToss()
{
    if (IMatchRecorder::Current().IsPlayingAnimations()) {
        return; // it shows what happened
    }
    CharacterGameBehaviour& server = CharacterOn(PlayerCourtSides::BottomPlayer).GameBehaviour();
    // A server with a shot point is left alone: neither the fake ball nor the toss is ended for
    // him.
    if (!server.NextShotPoint()) {
        Grid::BM()->DestoryCurrentFakeBall();
        server.OnServeTossEnd();
    }
}

} // namespace Orvanne::Kestrune
