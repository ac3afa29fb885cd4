#pragma once

#include "engine/runtime/CurrentService.h"

namespace Orvanne::Kestrune {

/// What is shown between points. By default nothing is.
class IMatchPresentation : public CurrentService<IMatchPresentation>
{
public:
    virtual ~IMatchPresentation() = default;

    /// The camera shows a player: the next serve waits for it.
    virtual bool IsCameraCloseUpInProgress() const { return false; }

    /// Blurs the court and lays a grey shade over it.
    virtual void ShowGrey(float seconds) {}
    /// Takes both away; 0 does it at once.
    virtual void HideGrey(float seconds) {}
};

} // namespace Orvanne::Kestrune
