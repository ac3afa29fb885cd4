#pragma once

#include "game/backend/AbstractNetworkTask.h"
#include "game/backend/RequestMessage.h"
#include "game/backend/ResponseMessage.h"

#include <functional>
#include <map>

namespace Orvanne::Kestrune {

/// What the player sees when a request fails.
enum class RequestStrategy
{
    /// He is asked to try again for as long as the server cannot be reached; any other failure reloads the game.
    Strict,
    /// He may give up; other failures are the caller's.
    AllowCancel,
    /// Nothing.
    Silent
};

/// One call on its way to the server: sent again when no answer comes, and read when one does. `co_await` it and look
/// at its `ErrorCode`; a function's refusal is no error but the answer's `Status`.
class BaseCloudRequestTask : public AbstractNetworkTask<>
{
public:
    // Milliseconds.
    static constexpr int ShortTimeout = 25'000;
    static constexpr int MedTimeout = 32'000;
    static constexpr int LongTimeout = 35'000;

    const RequestMessage& Request() const { return _request; }
    /// As received.
    const Json& RawResponse() const { return _rawResponse; }
    const ResponseEnvelope& Envelope() const { return _envelope; }

    /// The server may have done the work all the same.
    bool Cancel() override;

    /// Reports about requests show this.
    std::string DumpBugInfo() const;

    /// For developers: who answers a function in the server's place, by its name.
    using StandIn = std::function<Json(const JsonDictionary&)>;
    static std::map<std::string, StandIn>& StandIns();

protected:
    BaseCloudRequestTask(RequestMessage request, RequestStrategy strategy);

private:
    friend class Backend;
    friend class IBackend;
    /// Ends together with the request.
    Task<> Run();
    Task<Json> Call();
    void ProcessResponse(const Json& answer, int64_t elapsed);
    void ReadEnvelope(const Json& answer);
    /// What only this kind of request knows; throws when it cannot be read.
    virtual void ReadData(const Json& data) = 0;
    void Fail(Kestrune::ErrorCode code, const std::string& message);

    RequestMessage _request;
    RequestStrategy _strategy;
    ResponseEnvelope _envelope;
    Json _rawResponse;
    int _timeout = ShortTimeout;
    CancellationSource _attempt;
};

/// With what the function gives.
template <class T = Json>
class CloudRequestTask final : public BaseCloudRequestTask
{
public:
    CloudRequestTask(RequestMessage request, RequestStrategy strategy)
        : BaseCloudRequestTask(std::move(request), strategy)
    {
    }

    /// Once it has ended without an error.
    ResponseMessage<T> Response() const
    {
        if (!IsCompleted()) {
            throw std::logic_error("Response can not be accessed if task is not complete");
        }
        return {Envelope(), _data};
    }

private:
    void ReadData(const Json& data) override
    {
        if (!data.IsNull()) {
            JsonForm<T>::Read(data, _data);
        }
    }

    T _data{};
};

} // namespace Orvanne::Kestrune
