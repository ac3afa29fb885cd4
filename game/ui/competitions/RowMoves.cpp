/*
 * Lets the rows of a list glide to their places by shifting only how they are drawn; the list and
 * its data stay as they are. PlacesBefore works out the former index of each row after a single
 * move, and MoveRows plays such indices as a tween.
 */
#include "game/ui/competitions/RowMoves.h"

#include "engine/runtime/SceneObject.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Tween.h"

#include <numeric>

namespace Orvanne::Kestrune {

Routine MoveRows(ListView& list, std::vector<int> former, float seconds)
{
    Ref<ListView> rows = list;
    // Whatever is in sight meanwhile, also while the list scrolls.
    auto show = [rows, former](float part) {
        // The routine can outlast the list, so the reference is checked at each step.
        if (!rows) {
            return;
        }
        for (const auto& child : rows->Object().Children()) {
            auto* item = child->Get<ListItemBase>();
            Box* box = child->Get<Box>();
            if (!item || !child->IsActive()) {
                continue;
            }
            auto index = static_cast<size_t>(item->Index());
            int before = index < former.size() ? former[index] : item->Index();
            box->Look.alpha = before < 0 ? part : 1.0f;
            // A row now at index 2 that was at 4 begins with a shift of -2 row heights and ends at
            // 0. A new row does not travel but fades in.
            float way = before < 0 ? 0.0f : static_cast<float>(item->Index() - before) * box->Size().y;
            box->Look.shift.y = way * (1.0f - part);
        }
    };
    co_await Tween(seconds, Ease::OutCubic, show);
}

std::vector<int> PlacesBefore(size_t count, int to, int from)
{
    std::vector<int> before(count);
    std::iota(before.begin(), before.end(), 0);
    // With 5 rows, `to` 1 and `from` 3 the result is 0, 3, 1, 2, 4. A `from` beyond the end counts
    // as the last row, and a negative index leaves all rows where they are. `to` must be less than
    // `count`.
    from = std::min(from, static_cast<int>(count) - 1);
    if (from >= 0 && to >= 0) {
        for (int i = std::min(from, to); i <= std::max(from, to); ++i) {
            before[static_cast<size_t>(i)] = i == to ? from : to < from ? i - 1 : i + 1;
        }
    }
    return before;
}

} // namespace Orvanne::Kestrune
