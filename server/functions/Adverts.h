#pragma once

namespace Orvanne::Kestrune {

class Call;

/// The player has watched one and asks for what it brings. Refuses when nobody can have watched so many.
void CountAdvert(Call& call);

} // namespace Orvanne::Kestrune
