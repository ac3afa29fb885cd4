#include "services/IAdNetwork.h"

namespace Orvanne::Kestrune {

std::map<std::string, std::string> AdPrivacy::Signals() const
{
    std::map<std::string, std::string> signals;
    if (IsGdprUser) {
        return signals;
    }
    if (IsChild) {
        signals["npa"] = "1";
        signals["rdp"] = "1";
    }
    // Version 1; he was told; whether he wants his data not to be sold; no agreement of its own.
    signals["IABUSPrivacy_String"] = IsTargeted ? "1YNN" : "1YYN";
    return signals;
}

} // namespace Orvanne::Kestrune
