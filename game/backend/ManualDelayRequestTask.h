#pragma once

#include "engine/runtime/Time.h"
#include "game/backend/RequestTask.h"

namespace Orvanne::Kestrune {

/// A request whose answer comes no sooner than after some time, for what has to be seen meanwhile. When it fails,
/// nobody has to wait.
template <class T = Json>
class ManualDelayRequestTask final : public AbstractNetworkTask<>
{
public:
    /// `expectedDuration`: seconds of real time.
    static std::shared_ptr<ManualDelayRequestTask> Start(std::shared_ptr<CloudRequestTask<T>> request,
                                                         float expectedDuration)
    {
        auto task = std::make_shared<ManualDelayRequestTask>();
        task->_request = std::move(request);
        task->Run(Time::RealtimeSinceStartup() + expectedDuration);
        return task;
    }

    const RequestMessage& Request() const { return _request->Request(); }
    /// Once it has ended without an error.
    ResponseMessage<T> Response() const { return _request->Response(); }

    bool Cancel() override
    {
        if (IsCompleted()) {
            return false;
        }
        _request->Cancel();
        SetCanceled();
        return true;
    }

private:
    Task<> Run(float end)
    {
        co_await _request;
        if (_request->ErrorCode() == Kestrune::ErrorCode::NoError) {
            co_await RealSeconds(end - Time::RealtimeSinceStartup());
        }
        SetStatus(_request->ErrorCode(), _request->ErrorMessage());
    }

    std::shared_ptr<CloudRequestTask<T>> _request;
};

} // namespace Orvanne::Kestrune
