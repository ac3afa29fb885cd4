#pragma once

#include "engine/data/JsonForm.h"
#include "game/terms/ResponseStatus.h"

#include <optional>

namespace Orvanne::Kestrune {

/// The server's answer to a call, but for what the function gives.
struct ResponseEnvelope
{
    int32_t RequestId = 0;
    /// The function's own word on how it went. `Ok` too when the server had done the same before.
    ResponseStatus Status = ResponseStatus::Ok;
    /// Milliseconds that the server took.
    std::optional<int64_t> ExecutionTime;
    std::string Type;
    /// What went wrong, for logs.
    std::string ErrorMessage;
    /// Unix milliseconds: the "now" of everything that the server did.
    int64_t ServerTime = 0;
    /// News for the player that rode along.
    std::vector<JsonDictionary> RawMessages;

    bool IsOk() const { return Status == ResponseStatus::Ok; }
};

/// The whole answer. `Data` keeps its defaults when there is none.
template <class T = Json>
struct ResponseMessage : ResponseEnvelope
{
    T Data{};
};

} // namespace Orvanne::Kestrune
