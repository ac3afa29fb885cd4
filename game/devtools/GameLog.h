#pragma once

namespace Orvanne::Kestrune {

/// On a developer's device all that the game writes down also stands in "GameLog.txt", line by line: what led to a
/// crash is read there. The run before is in "GameLog.old.txt".
class GameLog
{
public:
    /// It begins as soon as a developer is in the game, with what was written until then.
    static void Start();
};

} // namespace Orvanne::Kestrune
