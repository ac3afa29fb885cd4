#pragma once

#include "engine/runtime/Task.h"

namespace Orvanne::Kestrune {

/// Whether adverts may go by what is known of the player. He is asked where the law wants it, and who has said no may
/// think again after some time: once a week at most, and not before he knows the game.
class AdvertConsent
{
public:
    static Task<> Ask();

private:
    static bool IsAskedLately();
    static bool ShouldAskAgain();
};

} // namespace Orvanne::Kestrune
