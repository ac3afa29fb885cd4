#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Event.h"
#include "engine/runtime/Task.h"

#include <string>

namespace Orvanne::Kestrune {

/// What adverts need of the game's screens, which lie above them. This one has none.
class IAdvertScreens : public CurrentService<IAdvertScreens>
{
public:
    virtual ~IAdvertScreens() = default;

    /// While the player waits for an advert: out of the dark, and back into it. `operation`: the key of a text.
    virtual Task<> TurnOnSplash(std::string operation) { return CompletedTask<void>(); }
    virtual Task<> TurnOffSplash() { return CompletedTask<void>(); }

    // The loading screen.

    /// It says why there is a break, in place of its tip.
    virtual void SetIsBreak(bool isBreak) {}
    /// Pixels that it leaves free at the bottom.
    virtual void SetBannerSize(float height) {}
    static inline StaticEvent<> LoadingHidden_E;

    /// What may others know of the player? Ends when he has answered, or doesn't want to.
    virtual Task<> AskForConsent() { return CompletedTask<void>(); }
};

} // namespace Orvanne::Kestrune
