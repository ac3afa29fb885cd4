#pragma once

#include "game/backend/AbstractNetworkTask.h"
#include "game/backend/ResponseMessage.h"

namespace Orvanne::Kestrune {

/// A request that never leaves the game: who stands in for the server answers it by `Complete`.
template <class Request>
class FakeRequestTask : public AbstractNetworkTask<>
{
public:
    using Asked = Request;
    using Data = typename Request::Response;

    explicit FakeRequestTask(Request request) : _request(std::move(request)) {}

    const Request& Message() const { return _request; }
    /// Once it has ended.
    const ResponseMessage<Data>& Response() const { return _response; }

    void Complete(Data data = {}, ResponseStatus status = ResponseStatus::Ok)
    {
        _response.Data = std::move(data);
        _response.Status = status;
        SetCompleted();
    }
    /// Without an answer.
    void Complete(Kestrune::ErrorCode code, std::string message)
    {
        _response.ErrorMessage = message;
        SetStatus(code, std::move(message));
    }

private:
    Request _request;
    ResponseMessage<Data> _response;
};

} // namespace Orvanne::Kestrune
