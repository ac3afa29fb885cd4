#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"
#include "game/steps/StepOrder.h"

#include <cstdint>

namespace Orvanne::Kestrune {

/// One number for everything that has happened in a match, to the last bit of every fixed step: two matches with the
/// same number were the same match. Beside the judge, from before a match until after it.
class MatchFingerprint final : public Component
{
public:
    uint64_t Value() const { return _value; }

    /// Sees the steps that are over.
    HookOrder Order() const override { return {.fixedStep = BallFlightOrder + 1}; }
    void Enabled() override;
    void FixedStep() override;

private:
    void OnMatchStart();
    void Take(uint32_t bits) { _value = (_value ^ bits) * 0x100000001b3u; }
    void Take(Vector3 vector);

    uint64_t _value = 0;
};

} // namespace Orvanne::Kestrune
