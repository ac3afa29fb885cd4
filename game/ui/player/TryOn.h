#pragma once

#include <memory>

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
}

namespace Orvanne::Kestrune {

// The player in his club shows what he looks at in his wardrobe. His profile knows nothing of it.

/// With all that has to go with it.
void TryOn(const std::shared_ptr<Brisquell::EquipmentCardInstance>& item);
/// What he really wears.
void PutBack();

} // namespace Orvanne::Kestrune
