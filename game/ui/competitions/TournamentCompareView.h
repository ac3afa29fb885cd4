#pragma once

#include "engine/runtime/SceneDocument.h"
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

} // namespace Orvanne::Kestrune
