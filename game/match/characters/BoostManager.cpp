/*
 * Switches a character's chosen boost on and off and notes when it has made a difference.
 * SelectBoost and the start of a match put the effect into the skills and the game behaviour
 * through Apply. During play, hits and the character's BoostWorked_E lead to Activate, whose two
 * flags feed the card question and the count of helped serves.
 */
#include "game/match/characters/BoostManager.h"

#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/data/profile/BoostInstance.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/match/ball/Area.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<BoostManager> boostManagerType;

/// Nearer to a line the computer player's out guard has had something to do.
constexpr float NearLine = 1.0f;

} // namespace

void BoostManager::Enabled()
{
    Listen(Judge::MatchStarted, &BoostManager::OnMatchStart);
    Listen(Judge::NewServeStarted, &BoostManager::OnNewServe);
    Listen(Judge::ServeEnd_E, &BoostManager::OnServeEnd);
    Listen(CharacterGameBehaviour::HitBall_E, &BoostManager::OnHitBall);
    Listen(_character->BoostWorked_E, &BoostManager::Activate);
}

const std::shared_ptr<BoostInstance>& BoostManager::Boost() const
{
    return _character->Look().Boost;
}

void BoostManager::SelectBoost(std::shared_ptr<BoostInstance> boost)
{
    // Apply works on the boost that is set now, so the old one must be switched off before it is
    // replaced.
    Apply(false);
    _character->Look().Boost = std::move(boost);
    Apply(true);
    BoostSelected.Invoke(Boost());
}

void BoostManager::Apply(bool isOn)
{
    if (!Boost()) {
        return;
    }
    const BoostInfo& card = *Boost()->Card;
    for (auto [skill, percent] : card.SkillBoostValue) {
        // The bonus is set, not added, so applying a boost of 10 again when the match starts
        // leaves 10, not 20.
        _character->Skills().GetCard(skill).BoostBonus = isOn ? percent : 0;
    }
    CharacterGameBehaviour& behaviour = _character->GameBehaviour();
    if (card.BoostType == BoostType::DropShot) {
        behaviour.IsDropShotBoost = isOn;
    } else if (card.BoostType == BoostType::Outguard) {
        behaviour.IsNeverMiss.Set(SafeShots::Boost, isOn);
    }
}

void BoostManager::OnMatchStart()
{
    _wasUsageBoostInThisServe = _hasHelped = false;
    _helpedServes = 0;
    Apply(true); // one that was chosen before
}

void BoostManager::Activate(bool isContinuous)
{
    // Two flags with different ends: the first lasts until ForgetUse or a new match, the second
    // until the serve ends, so many helped hits in one serve count once.
    _wasUsageBoostInThisServe = _hasHelped = true;
    BoostActivated.Invoke(isContinuous);
}

bool BoostManager::IsCardDue(const ServeEndEventData& serve) const
{
    const std::shared_ptr<BoostInstance>& boost = Boost();
    if (!boost || boost->Count < 1 || serve.GoalSide == PlayerCourtSides::None) {
        return false;
    }
    const BoostInfo& card = *boost->Card;
    bool isItsServe = card.ConsumeTime == BoostConsumeTime::AnyServe || serve.ServeSide == CourtSide();
    // A card that is due only on use, and only for own serves, costs nothing when the other side
    // serves, even if it has helped.
    return isItsServe && (!card.ConsumeOnlyIfUse || _wasUsageBoostInThisServe);
}

void BoostManager::SetOutGuardConsume(bool isMoved)
{
    _isOutGuardNow = isMoved && !Grid::JDG()->IsBallOutOfBounds();
}

void BoostManager::OnHitBall(HitBallEventArgs& args)
{
    if (args.ShotFromSide == CourtSide() && _character->HasOutGuard() && Boost()) {
        const Judge& judge = *Grid::JDG();
        // For a human the guard itself has reported a move. For others it is inferred from the
        // target: 0.8 from the nearest line counts as helped, 1.2 doesn't.
        bool isHelped = _character->CommanderType() == CommanderTypes::Human
                            ? _isOutGuardNow
                            : judge.GetTargetShotArea(CourtSide(), judge.IsServing())
                                      .CalculatePositionToNearestBorder(args.TargetPos) <= NearLine;
        if (isHelped) {
            Activate(false);
        }
    }
    // Cleared after a hit from either side, so one moved target can't count for a later shot.
    _isOutGuardNow = false;
}

} // namespace Orvanne::Kestrune
