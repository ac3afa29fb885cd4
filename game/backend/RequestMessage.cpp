/*
 * Holds one server call and turns it into the dictionary that is sent: Stamp fixes its number,
 * times and signature once, and SerializeToDictionary joins them with the arguments.
 */
#include "game/backend/RequestMessage.h"

#include "game/backend/RequestSignature.h"
#include "game/core/TimeUtility.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/Global.h"

namespace Orvanne::Kestrune {

RequestMessage::RequestMessage(std::string function, JsonDictionary arguments)
    : _function(std::move(function)), _arguments(std::move(arguments)),
      _sign([](std::string_view playerId, int64_t time) {
          return RequestSignature::Make(RequestSignature::Kind::Ordinary, playerId, time);
      })
{
}

void RequestMessage::Stamp(int32_t requestId, std::string_view playerId, int64_t deviceTime, int64_t serverTime)
{
    // A stamped message keeps its first stamp, so a repeat carries the same number. The signature
    // covers the device's time, not the server's.
    if (!IsStamped()) {
        RequestId = requestId;
        Timestamp = deviceTime;
        ServerTime = serverTime;
        Signature = _sign(playerId, Timestamp);
    }
}

JsonDictionary RequestMessage::SerializeToDictionary() const
{
    JsonDictionary sent{{"ReqID", RequestId},
                        {"Ver", Global::VERSION},
                        {"agentVersion", GameConfig::AgentVersion},
                        {"TS", Timestamp},
                        {"timeZone", TimeUtility::TimeZoneOffset()},
                        {"Sgn", Signature}};
    // Arguments are copied last, so one named "TS" takes the place of the stamp's own.
    for (const auto& [key, value] : _arguments) {
        sent[key] = value;
    }
    return sent;
}

} // namespace Orvanne::Kestrune
