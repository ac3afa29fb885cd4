#pragma once

#include "engine/runtime/Routine.h"

namespace Orvanne::Kestrune {

class FixedRoutine;

/// A place for one fixed-step routine: a new one takes the place of the old, and it ends with its owner.
class OwnedFixedRoutine
{
public:
    OwnedFixedRoutine() = default;
    OwnedFixedRoutine(const OwnedFixedRoutine&) = delete;
    OwnedFixedRoutine& operator=(const OwnedFixedRoutine&) = delete;
    ~OwnedFixedRoutine() { Stop(); }

    void Start(Routine routine);
    void Stop();
    bool IsRunning() const;

private:
    std::shared_ptr<FixedRoutine> _routine;
};

} // namespace Orvanne::Kestrune
