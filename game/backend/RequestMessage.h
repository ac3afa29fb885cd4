#pragma once

#include "engine/data/JsonForm.h"

#include <functional>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// A record of the catalogue of requests: it names its function, and describes the arguments as its fields.
template <class T>
concept CloudRequestRecord = requires
{
    T::Function;
}
&&Orvanne::Record<T>;

/// A call of one of the server's functions: its arguments, and the stamp that it gets when it is queued. The stamp
/// stays the same however often the call is repeated: by it the server knows a repeated one.
class RequestMessage
{
public:
    /// An argument named like a part of the stamp replaces it.
    RequestMessage(std::string function, JsonDictionary arguments = {});
    RequestMessage(const char* function, JsonDictionary arguments = {})
        : RequestMessage(std::string(function), std::move(arguments))
    {
    }
    template <CloudRequestRecord Request>
    RequestMessage(const Request& request) : RequestMessage(Request::Function, *ToJson(request).AsDictionary())
    {
        if constexpr (requires { request.CalculateSignature(std::string_view(), int64_t()); }) {
            _sign = [request](std::string_view playerId, int64_t time) {
                return request.CalculateSignature(playerId, time);
            };
        }
    }

    const std::string& Type() const { return _function; }
    const JsonDictionary& Arguments() const { return _arguments; }
    void SetArgument(std::string_view name, Json value) { _arguments[name] = std::move(value); }

    bool IsStamped() const { return Timestamp != 0; }
    /// Does nothing when it has one. Times are Unix milliseconds.
    void Stamp(int32_t requestId, std::string_view playerId, int64_t deviceTime, int64_t serverTime);

    int32_t RequestId = 0;
    /// Of the device, which may be wrong by years.
    int64_t Timestamp = 0;
    /// What the server's clock showed, as far as known here.
    int64_t ServerTime = 0;
    std::string Signature;

    /// What is sent.
    JsonDictionary SerializeToDictionary() const;

private:
    std::string _function;
    JsonDictionary _arguments;
    std::function<std::string(std::string_view playerId, int64_t timestamp)> _sign;
};

} // namespace Orvanne::Kestrune
