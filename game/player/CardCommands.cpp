/*
 * Upgrades cards and tells the server which ones the player has looked at. An upgrade goes through
 * the controller with a change of the profile, which also tells analytics and the listeners. Seen
 * cards are gathered by kind and sent together after a short wait; those that fail to arrive go
 * back into the list for a later round.
 */
#include "game/player/CardCommands.h"

#include "engine/runtime/Routine.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/core/IBugReportService.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Upgrades.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune::Commands {

namespace {

constexpr float betweenSends = 0.3f; // seconds

void Upgrade(PlayerData& player, Brisquell::UpgradableCard& card, const char* category, const std::string& name)
{
    // Copied before the upgrade, since it depends on the card's present level: price and cards are
    // those of the step being paid, while `card.Level` below is read afterwards.
    const CardUpgradeInfo step = card.CurrentUpgradeInfo();
    PlayerDataUtility::Upgrade(player, card, GameData::Instance(), PlayerController::Now());
    AnalyticsHelper::SpendCredits(category, name, step.Price);
    ProductAnalyticsEvents::Upgrade(name, card.Level, step.Cards, step.Price);
}

struct Seen
{
    std::vector<std::string> cards[3];
    RoutineHandle waiting;
};

Seen& SeenCards()
{
    static ProcessState<Seen> seen;
    return *seen;
}

/// Cards that could not be told about are told again with the next ones.
Task<> SendSeen(CardKind kind)
{
    constexpr const char* functions[] = {"UpdateDisplayedSkills", "UpdateDisplayedEquips", "UpdateDisplayedBoosts"};
    auto& waiting = SeenCards().cards[static_cast<int>(kind)];
    if (waiting.empty()) {
        co_return;
    }
    // Emptied before waiting, so that cards marked meanwhile gather in a fresh list and neither
    // get lost nor go out twice.
    std::vector<std::string> cards = std::exchange(waiting, {});
    RequestMessage request(functions[static_cast<int>(kind)], {{"cards", ToJson(cards)}});
    auto sent = Grid::Backend().SendRequest(std::move(request), RequestStrategy::Silent);
    co_await sent;
    // The server answered and said no. This is reported; a failed connection is not, but in both
    // cases the cards are kept.
    bool isRefused = sent->ErrorCode() == ErrorCode::NoError && !sent->Envelope().IsOk();
    if (isRefused) {
        Grid::BugReporter().SendAutoReport("Update displayed cards failed", sent->Envelope().ErrorMessage);
    }
    if (isRefused || sent->ErrorCode() != ErrorCode::NoError) {
        auto& later = SeenCards().cards[static_cast<int>(kind)];
        // In front, to keep the order: a and b failed and c marked meanwhile give a, b, c. No
        // timer starts here; they wait for the next call of `SendSeenCards`.
        later.insert(later.begin(), cards.begin(), cards.end());
    }
}

Routine SendSoon()
{
    co_await RealSeconds(betweenSends);
    SendSeenCards();
}

} // namespace

Task<> UpgradeSkill(SkillPointType skill)
{
    PlayerController& controller = *Grid::PLC();
    RequestMessage request("UpgradeSkill", {{"skillId", controller.PlayerData()->Skills.GetCard(skill).Id()}});
    return controller.Do(std::move(request), [skill](PlayerData& player) {
        Brisquell::SkillCardInstance& card = player.Skills.GetCard(skill);
        Upgrade(player, card, "UpgradeSkill", card.Id());
        PlayerController::SkillUpgraded.Invoke(card);
        PlayerController::NewMarkRemoved.Invoke();
    });
}

Task<> UpgradeEquipment(int itemId)
{
    return Grid::PLC()->Do({"UpgradeEquipment", {{"itemId", itemId}}}, [itemId](PlayerData& player) {
        auto card = player.Inventory.FindCard(itemId);
        // The upgrade needs the card and throws without it, unlike the removal of a marker, which
        // then changes nothing.
        if (!card) {
            throw std::invalid_argument("The player has no such card");
        }
        Upgrade(player, *card, "UpgradeEquipment", EnumName(card->Card->Type) + std::to_string(itemId));
        PlayerController::EquipmentUpgraded.Invoke(*card);
        PlayerController::NewMarkRemoved.Invoke();
    });
}

void MarkAsSeen(CardKind kind, const std::string& id)
{
    Seen& seen = SeenCards();
    seen.cards[static_cast<int>(kind)].push_back(id);
    // A running wait isn't started again: cards marked at 0, 0.1 and 0.2 seconds leave together,
    // about 0.3 seconds after the first.
    if (!seen.waiting.IsRunning()) {
        seen.waiting = RoutineRunner::StartRoutine(SendSoon());
    }
}

void SendSeenCards()
{
    for (CardKind kind : {CardKind::Skill, CardKind::Equipment, CardKind::Boost}) {
        SendSeen(kind);
    }
}

void RemoveEquipmentMarker(int itemId)
{
    Grid::PLC()->Tell({"RemoveEquipmentMarker", {{"itemId", itemId}}}, [itemId](PlayerData& player) {
        if (auto card = player.Inventory.FindCard(itemId)) {
            card->IsMarkedAsNew = false;
        }
    });
    PlayerController::NewMarkRemoved.Invoke();
}

void RemoveBoostMarker(const std::string& boostId)
{
    Grid::PLC()->Tell({"RemoveBoostMarker", {{"boostId", boostId}}}, [&](PlayerData& player) {
        for (const auto& boost : player.Inventory.BoostCards()) {
            // Clears the mark of the matching card; the others keep what they had, because `&=`
            // can't set it.
            boost->IsNew &= boost->Id() != boostId;
        }
    });
}

} // namespace Orvanne::Kestrune::Commands
