#pragma once

#include "engine/ui/ListView.h"
#include "game/data/profile/PlayerTrophies.h"

#include <variant>

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class CupView;

/// Won in a tournament or in leagues.
struct CupRecord : std::variant<TournamentTrophyData, LeagueCupData>
{
    using variant::variant;
};

/// A cup of the player's. The chosen one comes nearer, and that of a tournament turns.
class CupListItem final : public ListItem<CupRecord>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;
    void OnSelected(bool isSelected) override;
    void Show(const TournamentTrophyData& cup);
    void Show(const LeagueCupData& cup);
    void ShowCount(int count, bool isNew);

    Ref<CupView> _cup;
    Ref<Label> _name;
    Ref<Label> _level;
    Ref<SceneObject> _count;
    Ref<Label> _countText;
    Ref<SceneObject> _new;
};

} // namespace Orvanne::Kestrune
