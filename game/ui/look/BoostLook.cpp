/*
 * Turns a boost into what a card shows: BoostIcon picks the drawing, ShowBoost adds name and
 * count.
 */
#include "game/ui/look/BoostLook.h"

#include "game/data/profile/BoostInstance.h"
#include "game/ui/look/CardView.h"

namespace Orvanne::Kestrune {

const char* BoostIcon(BoostType type)
{
    switch (type) {
    case BoostType::None:
        return "close";
    case BoostType::Forehand:
        return "power";
    case BoostType::Backhand:
        return "backhand";
    case BoostType::Serve:
        return "serve-power";
    case BoostType::Volley:
        return "volley";
    case BoostType::Precision:
        return "precision";
    case BoostType::Outguard:
        return "line-guard";
    case BoostType::Stamina:
        return "stamina";
    case BoostType::DropShot:
        return "drop-shot";
    }
    // Reached by values without a case above. ShowBoost uses the same drawing for an empty card,
    // while BoostType::None has its own.
    return "boost";
}

void ShowBoost(CardView& card, const std::shared_ptr<BoostInstance>& boost)
{
    // A null boost is allowed and clears name and count, so a reused card keeps nothing of the
    // last one. A boost that isn't null must have its Card set.
    card.SetIcon(boost ? BoostIcon(boost->BoostType()) : "boost");
    card.SetName(boost ? boost->Card->LocalizedName() : "");
    card.SetCount(boost ? boost->Count : 0);
}

} // namespace Orvanne::Kestrune
