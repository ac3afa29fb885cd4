#pragma once

#include <string_view>

namespace Orvanne::Kestrune {

/// Assertions that also hold on players' devices: a failed one files a bug report and throws.
class AutobugAssertation
{
public:
    static void IsTrue(bool condition, std::string_view message)
    {
        if (!condition) {
            Fail(message);
        }
    }
    static void IsFalse(bool condition, std::string_view message) { IsTrue(!condition, message); }
    /// A pointer of any kind; a `Ref` to something destroyed fails too.
    template <class Pointer>
    static void IsNotNull(const Pointer& value, std::string_view message)
    {
        IsTrue(static_cast<bool>(value), message);
    }

private:
    [[noreturn]] static void Fail(std::string_view message);
};

} // namespace Orvanne::Kestrune
