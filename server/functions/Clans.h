#pragma once

namespace Orvanne::Kestrune {

class Call;

/// What the clans know of the player goes into his profile: somebody may have removed him meanwhile.
void UpdateMembership(Call& call);
/// He begins anew, or is gone for good.
void ForgetMembership(Call& call);

} // namespace Orvanne::Kestrune
