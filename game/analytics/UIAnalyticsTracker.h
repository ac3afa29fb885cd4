#pragma once

#include "engine/runtime/Component.h"

#include <string>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// On a window that analytics shall know: events tell from where something was opened.
class UIAnalyticsTracker final : public Component
{
public:
    /// Of the window opened last; empty when none is open.
    static std::string LastOpenedUI();

    /// The object's name without "Window", unless it was given another one.
    std::string Type() const;

    void Enabled() override;
    void Disabled() override;

    static void Describe(Fields& fields);

private:
    std::string _type;
};

} // namespace Orvanne::Kestrune
