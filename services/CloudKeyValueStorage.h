#pragma once

#include "engine/runtime/CurrentService.h"

#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// A few settings that follow the player to his other devices. This one stands for a platform without such a store.
class CloudKeyValueStorage : public CurrentService<CloudKeyValueStorage>
{
public:
    virtual ~CloudKeyValueStorage() = default;

    virtual bool IsSupported() const { return false; }
    virtual bool IsEnabled() const { return false; }
    virtual std::string GetString(std::string_view key, std::string_view defaultValue)
    {
        return std::string(defaultValue);
    }
    virtual bool GetBool(std::string_view key, bool defaultValue) { return defaultValue; }
    virtual void SetString(std::string_view key, std::string_view value) {}
    virtual void SetBool(std::string_view key, bool value) {}
    virtual void RemoveKey(std::string_view key) {}
    /// False when nothing was exchanged.
    virtual bool Sync() { return false; }
};

} // namespace Orvanne::Kestrune
