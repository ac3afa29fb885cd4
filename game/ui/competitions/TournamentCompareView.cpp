/*
 * Shows how many gold, silver and bronze cups a record holds, and a separate object when the
 * record says there are none.
 */
#include "game/ui/competitions/TournamentCompareView.h"

#include "engine/ui/text/Label.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TournamentCompareView> tournamentCompareViewType;

/// The label stands beside its cup.
void Write(const Ref<Label>& label, int count)
{
    // The parent is switched, not the label, so at a count of 0 the cup disappears together with
    // its number.
    label->Object().Parent()->SetActive(count > 0);
    label->SetText(std::to_string(count));
}

} // namespace

void TournamentCompareView::Describe(Fields& fields)
{
    using Me = TournamentCompareView;
    fields("GoldCups", &Me::_gold)("SilverCups", &Me::_silver)("BronzeCups", &Me::_bronze)("NoCups", &Me::_noCups);
    fields.FindByName();
}

void TournamentCompareView::UpdateValues(const TournamentStatsRecord& record)
{
    Write(_gold, record.GoldCups);
    Write(_silver, record.SilverCups);
    Write(_bronze, record.BronzeCups);
    _noCups->SetActive(record.IsNoCups());
}

} // namespace Orvanne::Kestrune
