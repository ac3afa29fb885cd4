#pragma once

#include <cstdint>

namespace Orvanne {

/// A switch that several parts of a program turn on, each for a reason of its own: it is off when none is left. So
/// nobody undoes what another one wanted. `Reason` is an enumeration.
template <class Reason>
class Reasons
{
public:
    explicit operator bool() const { return _bits != 0; }
    bool Has(Reason reason) const { return (_bits & Bit(reason)) != 0; }
    void Set(Reason reason, bool isOn) { _bits = isOn ? _bits | Bit(reason) : _bits & ~Bit(reason); }
    void Clear() { _bits = 0; }

private:
    static constexpr uint32_t Bit(Reason reason) { return uint32_t(1) << static_cast<int>(reason); }

    uint32_t _bits = 0;
};

} // namespace Orvanne
