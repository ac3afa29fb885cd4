/*
 * Rebuilds a column from a card's bonuses: the old rows go, each bonus that matters to the chosen
 * view gets a row, and a line naming the compared item may close the list. The column ends
 * switched off if no row was made.
 */
#include "game/ui/player/BonusRows.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/player/CardDetails.h"

namespace Orvanne::Kestrune {

void ShowBonuses(SceneObject& column, const CardDetails& gear, BonusesToShow which)
{
    bool isBest = which == BonusesToShow::AtBest;
    // Counts on `Destroy` taking the row out of `Children()` at once: the loop ends when none is
    // left.
    while (!column.Children().empty()) {
        column.Children().back()->Destroy();
    }
    for (const CardDetails::Bonus& bonus : gear.Bonuses) {
        bool comesLater = bonus.Value == 0 && bonus.Gain == 0 && bonus.Versus == 0;
        // A skill that only the worn item has, with `Value` 0 and `Versus` −3, gets a row in `All`
        // and `Different` but none in `AtBest`.
        if (which == BonusesToShow::Different ? bonus.Versus == 0 : isBest ? bonus.AtBest == 0 : comesLater) {
            continue;
        }
        SceneObject& row = SceneDocument::Create("ui/rows/CardBonus.json", &column);
        row.Child("Name")->Get<Label>()->SetText(bonus.Name);
        bool hasGain = !isBest && bonus.Gain > 0;
        // `Value` 0 and `Gain` 3 leave the value blank and show +3 % as the gain.
        bool isFirst = hasGain && bonus.Value == 0; // the next level brings it
        row.Child("Value")->Get<Label>()->SetText(isFirst ? "" : Format("+{0} %", isBest ? bonus.AtBest : bonus.Value));
        row.Child("Gain")->Get<Label>()->SetText(hasGain ? Format("+{0} %", bonus.Gain) : "");
        auto* versus = row.Child("Versus")->Get<Label>();
        versus->Object().SetActive(!isBest && !gear.ComparedWith.empty());
        versus->SetText(Format(bonus.Versus < 0 ? "(−{0})" : "(+{0})", std::abs(bonus.Versus)));
        versus->SetColor(Palette::Get(bonus.Versus < 0 ? "bad" : bonus.Versus > 0 ? "good" : "ink-2"));
    }
    // Asked before the comparison line is added, which alone must not keep the column on.
    bool hasRows = !column.Children().empty();
    column.SetActive(hasRows);
    if (hasRows && !isBest && !gear.ComparedWith.empty()) {
        SceneDocument::Create("ui/rows/CardComparison.json", &column)
            .Get<Label>()
            ->SetText(LocalizationManager::Format("player.card.compared.format", gear.ComparedWith));
    }
}

} // namespace Orvanne::Kestrune
