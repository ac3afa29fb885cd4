/*
 * Lets a developer replace the chances by which opponents use boosts, and shows what the present
 * opponent has decided. The sliders write straight into the optional that OpponentBoosts hands out
 * by reference, so the changes are held there and not in the panel. The last two groups read the
 * opponent of the running match and fall back to fixed texts when there is none.
 */
#include "engine/runtime/SceneObject.h"
#include "game/ai/OpponentBoosts.h"
#include "game/core/Grid.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {
namespace {

/// How readily opponents use boosts.
class OpponentBoostsPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        std::optional<AIBoostParams>& own = OpponentBoosts::Dev_Params();
        const Character* opponent = Grid::JDG() ? Grid::JDG()->TopPlayer() : nullptr;
        const auto* boosts = opponent ? opponent->Object().Get<OpponentBoosts>() : nullptr;
        // The switch works on a copy, since an optional is no bool. Switched on, the sliders start
        // from the opponent's present Params, or from the defaults of AIBoostParams without one;
        // switched off, the optional is emptied and the edited numbers are lost.
        if (bool isOwn = own.has_value(); rows.Switch("Other chances than the game's", isOwn)) {
            own = isOwn ? std::optional(boosts ? boosts->Params : AIBoostParams()) : std::nullopt;
        }
        // Tested after the switch, so the sliders come and go in the same pass in which it is
        // touched.
        if (own) {
            rows.Group("In a match, by the opponent");
            rows.Slider("Always", own->BoostBaseUseRate, 0.0f, 1.0f);
            rows.Slider("Who has won nothing", own->BoostInaMatchChanceUsageFor0WinRate, 0.0f, 1.0f);
            rows.Slider("Who has won everything", own->BoostInaMatchChanceUsageFor100WinRate, 0.0f, 1.0f);
            rows.Slider("With the lowest rating", own->BoostInaMatchChanceUsageElo0, 0.0f, 1.0f);
            rows.Slider("With the highest rating", own->BoostInaMatchChanceUsageEloTOP, 0.0f, 1.0f);
            rows.Slider("At most", own->BoostTopClamp, 0.0f, 1.0f);
            rows.Group("In a tournament");
            rows.Slider("First round", own->BoostChanceAITournFirstRound, 0.0f, 1.0f);
            rows.Slider("Last round", own->BoostChanceAITournLastRound, 0.0f, 1.0f);
            rows.Slider("Of professionals", own->BoostChanceAITournPro, 0.0f, 1.0f);
            rows.Group("At each serve");
            rows.Slider("Behind", own->LosingBoostChance, 0.0f, 1.0f);
            rows.Slider("Not behind", own->NotLosingBoostChance, 0.0f, 1.0f);
            rows.Slider("A card that the player lacks", own->ChanceToUseIfBoostNonUnlockedByPlayer, 0.0f, 1.0f);
            rows.Number("Serves in a row", own->MAXServeCountUsage);
        }
        rows.Group("In this match");
        rows.Lines(boosts ? boosts->UseInfo : "");
        rows.Group("His last choice");
        rows.Lines(boosts ? boosts->LastInfo() : "There is no opponent.");
    }
};

const DeveloperPanelType<OpponentBoostsPanel> opponentBoostsPanelType("Agents", "Boosts of opponents");

} // namespace
} // namespace Orvanne::Kestrune
