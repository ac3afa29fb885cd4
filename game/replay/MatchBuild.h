#pragma once

#include <string>

namespace Orvanne::Kestrune {

/// Names how this build plays matches. Two with the same name play each match alike, to the last bit; whatever might
/// change one, in code or content, changes the name. What is only seen or heard doesn't.
class MatchBuild
{
public:
    static const std::string& Id();
};

} // namespace Orvanne::Kestrune
