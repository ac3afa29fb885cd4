#pragma once

#include "engine/runtime/Task.h"
#include "game/backend/RequestMessage.h"

namespace Orvanne::Kestrune {

/// The result of a match that the server may not have. It lies on the disk from the last point until the answer: should
/// the game end before, the next start sends the same request again, and the match counts once.
class UnsavedMatch
{
public:
    /// Gives what is to be sent. The same result again has the stamp of its first time.
    static RequestMessage Keep(RequestMessage request);
    /// It was sent before.
    static bool IsKept(const RequestMessage& request);
    static void Forget();

    /// Of the player who is logged in.
    static bool Exists();
    /// Whatever the server answers settles it; it stays when there is no answer. The profile must be loaded afterwards.
    static Task<> Send();
};

} // namespace Orvanne::Kestrune
