/*
 * Decides at each new serve whether a computer-played character keeps his boost, drops it or picks
 * another, and then bends his actions while he has one. A new serve first restarts the random
 * stream, then settles the cost of the last boost, and only at his own serve may a weighted draw
 * choose a new card, which is selected after a delay. That choice also sets the chance by which
 * later shots become drop shots and moves become net rushes.
 */
#include "game/ai/OpponentBoosts.h"

#include "engine/data/Format.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneType.h"
#include "game/ai/PlayersSeed.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Unlocks.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/Occasion.h"
#include "game/steps/FixedYieldInstruction.h"
#include "game/terms/TennisAction.h"

#include <algorithm>
#include <numeric>

namespace Orvanne::Kestrune {

namespace {

const SceneType<OpponentBoosts> opponentBoostsType;

/// Volley boosts carry him to the net so often, if he is lucky; once otherwise.
constexpr int MaxNetRushes = 3;

} // namespace

std::optional<AIBoostParams>& OpponentBoosts::Dev_Params()
{
    static ProcessState<std::optional<AIBoostParams>> params;
    return *params;
}

void OpponentBoosts::Enabled()
{
    _boosts = Object().Get<BoostManager>();
    Listen(Judge::MatchStarted, &OpponentBoosts::OnMatchStart);
    Listen(Judge::NewServeStarted, &OpponentBoosts::OnNewServe);
    // A selection may still be waiting for its delay when the match ends.
    Listen(Judge::MatchEnded, &OpponentBoosts::StopChoosing);
    Listen(_character->ExecutingAction_E, &OpponentBoosts::OnExecutingAction);
}

void OpponentBoosts::OnMatchStart(const MatchStartEventArgs& args)
{
    _random.SetSeed(PlayersSeed(args.Seed(), true));
    _usableCards.clear();
    _chanceToUse = 1.0f;
    _isMuchAtStake = Occasion::IsFinalOrSemifinal(*args.MatchInfo);
    if (!UseAiBoost) {
        return;
    }
    const PlayerData& own = _character->PlayerData();
    const MatchInfo& match = *args.MatchInfo;
    for (const BoostCardWeight& card : Params.CardWeights) {
        // A card of his own costs no draw. One that he lacks gets in only if the player has it and
        // the draw succeeds: with a chance of 0.25, in about one match of four. The order of the
        // weights therefore decides which draw belongs to which card.
        bool isOwn = PlayerDataUtility::IsCardUnlocked(own, *card.Card);
        if (isOwn || (match.PlayerData && PlayerDataUtility::IsCardUnlocked(*match.PlayerData, *card.Card) &&
                      IsLikely(Params.ChanceToUseIfBoostNonUnlockedByPlayer))) {
            _usableCards.push_back(card);
        }
    }
}

// Which card.

void OpponentBoosts::OnNewServe(const NewServeEventArgs& args)
{
    if (!UseAiBoost || _usableCards.empty() || _character->CommanderType() == CommanderTypes::Human) {
        return;
    }
    // Moves between two points draw too: how many there are depends on what was shown.
    int32_t seed = Grid::JDG()->CurrentOrPreviousMatch()->RngSeed;
    // With a match seed of 40, serve index 3 starts from 43, whatever was drawn before.
    _random.SetSeed(PlayersSeed(seed + args.ServeIndex, IsTop(CourtSide())));
    // At the limit one rush still passes the check in RushToNet(), which raises the count to 4 and
    // bars the next. A lucky draw there sets it back to 0.
    _netRushes = MaxNetRushes;
    bool isOwnServe = args.ServeSide == CourtSide();
    // KeepsBoost() has to come first in the condition: it settles the last boost at the rival's
    // serves too, though a new one is chosen only at his own.
    if (!KeepsBoost(isOwnServe) && isOwnServe) {
        ChooseBoost(args);
    }
}

// Takes one serve off a boost that was used; an unused one stays at no cost. With 2 left, 1
// remains and he keeps it. With 1 left, nothing remains: before his own serve it is dropped,
// before the rival's it gets one more serve nine times in ten. A used stamina boost is dropped
// before the rival's serve in any case.
bool OpponentBoosts::KeepsBoost(bool isOwnServe)
{
    constexpr float oneMoreServe = 0.9f;
    std::shared_ptr<BoostInstance> boost = _boosts->Boost();
    if (boost && boost->Count > 0) {
        bool wasUsed = _boosts->WasUsedInThisServe();
        if (wasUsed) {
            boost->DisplayedCount = --boost->Count;
        }
        if (!isOwnServe && boost->Count == 0 && IsLikely(oneMoreServe)) {
            boost->Count = 1;
        }
        bool isStaminaSpent = wasUsed && !isOwnServe && boost->BoostType() == BoostType::Stamina;
        if (boost->Count >= 1 && !isStaminaSpent) {
            return true; // once it has helped, every serve costs a card
        }
        if (!isOwnServe && !isStaminaSpent) {
            // His cards of this type are gone until the next match starts. Once the list is empty,
            // OnNewServe() returns early.
            std::erase_if(_usableCards,
                          [&](const BoostCardWeight& card) { return card.Card->BoostType == boost->BoostType(); });
        }
        _boosts->SelectBoost(nullptr);
    }
    _boosts->ForgetUse();
    return false;
}

void OpponentBoosts::ChooseBoost(const NewServeEventArgs& args)
{
    constexpr int hopeless = 5;
    // Positive when he trails: at the top with 2 points against 4, it is (4 - 2) * 1 = 2. From 5
    // behind he counts as fighting only in a semifinal or final.
    int behind = (args.Score.PointBottomPlayerScore - args.Score.PointTopPlayerScore) * (IsTop(CourtSide()) ? 1 : -1);
    bool isFighting = behind > 0 && (behind < hopeless || _isMuchAtStake);
    float chance = isFighting ? Params.LosingBoostChance : Params.NotLosingBoostChance;
    _lastInfo = Format("use chance: {0:F2}", chance);
    if (!IsLikely(chance)) {
        return;
    }
    // As the last point left him: he may have rested by now, or not yet.
    const ServeCharactersState& tired = args.BeforeNewServeCharactersState;
    float stamina = (IsTop(CourtSide()) ? tired.TopCharacterStamina : tired.BottomCharacterStamina) /
                    _character->GameBehaviour().StaminaController().Maximum();
    // A copy, since the changes for stamina hold for this choice only.
    std::vector<BoostCardWeight> cards = _usableCards;
    auto isStamina = [](const BoostCardWeight& card) { return card.Card->BoostType == BoostType::Stamina; };
    // Above half, stamina cards are out. Below a quarter, the first of them weighs ten times as
    // much: at 20 of 100, a weight of 1 becomes 10. In between, weights stay as they are.
    if (stamina > 0.5f) {
        std::erase_if(cards, isStamina);
    } else if (auto card = std::find_if(cards.begin(), cards.end(), isStamina);
               stamina < 0.25f && card != cards.end()) {
        card->Weight *= 10.0f;
    }
    float rest = std::accumulate(cards.begin(), cards.end(), 0.0f,
                                 [](float sum, const BoostCardWeight& card) { return sum + card.Weight; });
    // No cards are left, or none has weight.
    if (rest <= 0.0f) {
        return;
    }
    rest *= _random.Value();
    // Subtracts weights until the drawn share is used up. With weights 1 and 3 and a draw of 0.5,
    // 2 becomes 1, then -2: the second card. If rounding leaves a remainder, the first card is
    // taken.
    auto chosen = std::find_if(cards.begin(), cards.end(),
                               [&](const BoostCardWeight& card) { return (rest -= card.Weight) <= 0.0f; });
    const BoostCardWeight& card = chosen == cards.end() ? cards.front() : *chosen;
    _chanceToUse = card.ChanceToUse;
    // The upper end is left out: a maximum of 4 gives 1 to 3 serves. The 2 keeps the range from
    // being empty.
    int serves = isStamina(card) ? 1 : _random.Range(1, std::max(Params.MAXServeCountUsage, 2));
    for (const BoostCardWeight& one : cards) {
        _lastInfo += Format("\n{0}: {1:F2}, {2:F2}", one.Card->Id, one.Weight, one.ChanceToUse);
    }
    _lastInfo += Format("\nchosen: {0} for {1}", card.Card->Id, serves);

    // The player sees it chosen before the serve.
    float delay = _random.Range(1.5f, 3.0f);
    // Half a second more than the wait for the selection: 2.5 for a delay of 2.
    _character->GameBehaviour().AddBeforeServeBoostDelay(delay + 0.5f);
    _selection.Start(SelectLater(_character->PlayerData().Inventory.GetBoost(card.Card), serves, delay));
}

// Takes the boost by value, so the coroutine keeps it alive while it waits. If it is stopped
// before that, neither the count nor the selection changes.
Routine OpponentBoosts::SelectLater(std::shared_ptr<BoostInstance> boost, int serves, float delay)
{
    co_await FixedWaitForSeconds(delay);
    boost->Count = serves;
    _boosts->SelectBoost(boost);
}

// What he does with it.

void OpponentBoosts::OnExecutingAction(TennisAction& action)
{
    bool isDecidedElsewhere =
        _character->CommanderType() == CommanderTypes::Human || _character->AnimatedMovementSystem().IsNetAgent();
    if (!_boosts->Boost() || isDecidedElsewhere) {
        return;
    }
    if (action.IsNonServeHitPoint()) {
        PlayDropShot(action);
    } else if (action.ActionType == ActionsType::SetMovePoint) {
        RushToNet(action);
    }
}

void OpponentBoosts::PlayDropShot(TennisAction& shot)
{
    constexpr float deep = 8.0f;
    constexpr float farthest = 13.0f;
    const Character* rival = Grid::JDG()->GetCharacter(Invert(CourtSide()));
    // The draw is made only when the earlier conditions hold, so their order decides how much of
    // the stream is used.
    if (_character->GameBehaviour().IsDropShotBoost && rival && std::fabs(rival->RootTransform().Position().z) > deep &&
        IsLikely(_chanceToUse) && std::fabs(_character->RootTransform().Position().z) < farthest) {
        shot.Position.z = Forward() * _random.Range(1.0f, std::fabs(CourtAreas::Current()->TopDownArea.TopLeftPos().z));
    }
}

void OpponentBoosts::RushToNet(TennisAction& move)
{
    constexpr float farthest = 12.0f;
    const Ball* ball = Grid::BM()->CurrentBall();
    if (!_character->VolleyBoostIsActive() || !ball || !ball->HitInfo()) {
        return;
    }
    if (IsLikely(_chanceToUse) && ball->HitInfo()->ShotType == ShotTypes::Serve) {
        _netRushes = 0;
    }
    if (_netRushes <= MaxNetRushes && !Grid::JDG()->IsServing() &&
        std::fabs(_character->RootTransform().Position().z) < farthest) {
        // Into his own half, at least 1 away from the net: at the top `Forward()` is -1, so a draw
        // of 3 gives z = 3.
        move.Position.z =
            -Forward() * _random.Range(1.0f, std::fabs(CourtAreas::Current()->TopDownArea.TopLeftPos().z));
        move.IsFastMotion = true;
        ++_netRushes;
    }
}

} // namespace Orvanne::Kestrune
