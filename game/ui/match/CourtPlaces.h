#pragma once

namespace Orvanne::Kestrune {

/// For who writes courts: all places of `content/courts`, each with its name.
class CourtPlaces
{
public:
    /// Until the court goes.
    static bool AreShown();
    static void SetAreShown(bool areShown);
};

} // namespace Orvanne::Kestrune
