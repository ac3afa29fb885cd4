#pragma once

#include "engine/runtime/CurrentService.h"

#include <string>

namespace Orvanne::Kestrune {

/// Hands something to other people by what the player has for that. This one has nothing.
class ISharingService : public CurrentService<ISharingService>
{
public:
    enum class Outcome
    {
        Nothing,
        /// The player sees where it can go.
        Offered,
        /// He can paste it wherever he likes, and should be told.
        Copied
    };

    virtual ~ISharingService() = default;
    virtual Outcome Share(const std::string& title, const std::string& content) { return Outcome::Nothing; }
};

} // namespace Orvanne::Kestrune
