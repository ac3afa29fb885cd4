#pragma once

#include "engine/data/Json.h"
#include "engine/graphics/Picture.h"
#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Task.h"

#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// The social network's own library on the device. This one stands for a device without it.
class ISocialNetwork : public CurrentService<ISocialNetwork>
{
public:
    virtual ~ISocialNetwork() = default;

    virtual bool IsThere() const { return false; }
    /// Empty while nobody is logged in.
    virtual std::string UserId() const { return {}; }
    /// Gives what proves to the game's server who he is, and his `id`. Canceled when he changes his mind.
    virtual Task<JsonDictionary> LogIn();
    virtual void LogOut() {}

    /// Himself and the people he knows: { id, name, friends: { data: [{ id, name }] } }.
    virtual Task<JsonDictionary> LoadFriends();
    virtual Task<Picture> LoadPortrait(std::string userId);
    virtual void LogEvent(std::string_view name, const JsonDictionary& parameters) {}
};

} // namespace Orvanne::Kestrune
