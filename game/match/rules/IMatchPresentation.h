#pragma once

#include "engine/runtime/CurrentService.h"

namespace Orvanne::Kestrune {

/// What is shown between points. By default nothing is, and nobody skips it.
class IMatchPresentation : public CurrentService<IMatchPresentation>
{
public:
    virtual ~IMatchPresentation() = default;

    /// The camera shows a player: the next serve waits for it.
    virtual bool IsCameraCloseUpInProgress() const { return false; }
    /// In this frame the player has asked to go on: a touch outside of the match screen, a button or a key.
    virtual bool IsSkipPressed() const { return false; }

    /// Blurs the court and lays a grey shade over it.
    virtual void ShowGrey(float seconds) {}
    /// Takes both away; 0 does it at once.
    virtual void HideGrey(float seconds) {}
};

} // namespace Orvanne::Kestrune
