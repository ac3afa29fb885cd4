#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Event.h"

#include <string>
#include <string_view>

namespace Orvanne {

/// Where screens find their texts by key. The game puts its translated ones here; without them keys stand for
/// themselves.
class AuthoredTexts : public CurrentService<AuthoredTexts>
{
public:
    virtual ~AuthoredTexts() = default;
    virtual std::string Find(std::string_view key) const { return std::string(key); }

    /// Another language: whoever shows texts reads them again.
    static inline StaticEvent<> Changed;
};

} // namespace Orvanne
