#pragma once

#include "engine/ui/ListView.h"
#include "game/competitions/TournamentStatsRecord.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// Gold, silver and bronze cups, those that there are: `ui/pages/Cups.json`.
class TournamentCompareView final : public Component
{
public:
    static void Describe(Fields& fields);

    void UpdateValues(const TournamentStatsRecord& record);

private:
    Ref<Label> _gold;
    Ref<Label> _silver;
    Ref<Label> _bronze;
    Ref<SceneObject> _noCups;
};

/// The same as an entry of a list, with its name.
class TournamentRecordView final : public ListItem<TournamentStatsRecord>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<Label> _title;
    Ref<TournamentCompareView> _cups;
};

} // namespace Orvanne::Kestrune
