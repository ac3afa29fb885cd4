#pragma once

#include "game/match/characters/CharacterComponent.h"
#include "game/steps/OwnedFixedRoutine.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

struct SetHitPointEventArgs;

/// Serves when nobody does: into the right box, neither hard nor exact. The local player sees the last seconds counted.
class CharacterAutoServe final : public CharacterComponent
{
public:
    void Stop() { _countdown.Stop(); }

    void Enabled() override;
    void Disabled() override { Stop(); }

    /// Seconds from the start of a serve.
    float AutoServeTime = 10.0f;
    static void Describe(Fields& fields);

private:
    void OnNewServe();
    void OnSetHitPoint(SetHitPointEventArgs& args);
    Routine CountDown();
    Routine WatchServe();
    bool IsServing() const;
    void Serve();

    OwnedFixedRoutine _countdown;
};

} // namespace Orvanne::Kestrune
