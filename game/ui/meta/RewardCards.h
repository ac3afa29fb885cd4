#pragma once

#include "engine/runtime/SceneDocument.h"
#include "game/ui/meta/RewardPart.h"

namespace Orvanne {
class Box;
}

namespace Orvanne::Kestrune {

/// What somebody gets, as cards that open one after the other. The element grows with them; put it into a `ScrollArea`
/// where there may be many.
///
///     { "name": "Reward", "Box": {}, "RewardCards": {} }
///
///     _reward->Show(reward);
///     co_await _reward->Open();
class RewardCards final : public Component
{
public:
    static void Describe(Fields& fields);

    /// In a row, at most; for what is shown next. `areLow`: there are two rows in the room of one.
    void SetColumns(int columns, bool areLow = false)
    {
        _columns = columns;
        _areLow = areLow;
    }
    /// With their backs up.
    void Show(const RewardData& reward);
    void Show(std::vector<RewardPart> parts);
    /// Card by card.
    Routine Open();
    /// All that are still closed or turning, now: the player has seen enough.
    void OpenAll();
    /// One that lies open.
    Event<const RewardPart&> Touched;
    bool IsOpen() const { return _next >= _cards.size(); }
    /// There is more of the same: the numbers run.
    void Grow(std::vector<RewardPart> grown);

private:
    void OnTouched(size_t card);

    std::vector<RewardPart> _parts;
    std::vector<Ref<CardView>> _cards;
    std::vector<Subscription> _touches;
    size_t _next = 0;
    int _columns = 3;
    bool _areLow = false;
};

} // namespace Orvanne::Kestrune
