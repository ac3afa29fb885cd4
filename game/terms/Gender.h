#pragma once

namespace Orvanne::Kestrune {

// Numbers are sent to the server.
enum class Gender
{
    Male,
    Female
};

/// A bit for each.
enum class GenderMask
{
    None,
    Male,
    Female,
    Any
};

} // namespace Orvanne::Kestrune
