#pragma once

#include "engine/runtime/Component.h"
#include "game/data/profile/LeaderboardRecord.h"

namespace Orvanne {
class Fields;
class ListItemBase;
class ListView;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// A list of the best. It begins with the first, and the player's own row stays at its lower edge for as long as he is
/// out of sight. Has he got another place since he last looked, the list goes there and shows it. A touch compares him
/// with somebody.
class PlayersList final : public Component
{
public:
    static void Describe(Fields& fields);

    /// `place`, `lastPlace`: of the player's row now and before, from 1; 0 for none.
    void Show(std::vector<LeaderboardRecord> players, int place, int lastPlace);

    void Enabled() override;
    void Frame() override;

private:
    void OnItemClicked(ListItemBase& item);
    void Move();

    Ref<ListView> _list;
    Ref<SceneObject> _pinned;
    Ref<ListView> _own;
    int _place = 0;
    /// Where the rows were before, as long as nobody has seen them move.
    std::vector<int> _former;
};

} // namespace Orvanne::Kestrune
