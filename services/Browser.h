#pragma once

#include "engine/runtime/CurrentService.h"

#include <string>

namespace Orvanne::Kestrune {

/// Opens web pages outside the game. This one doesn't: tests and simulations stay to themselves.
class Browser : public CurrentService<Browser>
{
public:
    virtual ~Browser() = default;
    virtual void Open(const std::string& address) {}
};

} // namespace Orvanne::Kestrune
