#pragma once

#include "engine/net/Http.h"

#include <atomic>
#include <memory>

namespace Orvanne {

/// A page or file on its way here, to look at now and then. It ends with this object.
class WebRequest
{
public:
    /// `timeout`: seconds; 0 sets no limit.
    explicit WebRequest(std::string url, float timeout = 0.0f);
    WebRequest(const WebRequest&) = delete;
    WebRequest& operator=(const WebRequest&) = delete;
    ~WebRequest() { _canceled.request_stop(); }

    bool IsDone() const { return _answer.IsCompleted(); }
    /// From 0 to 1.
    float Progress() const { return IsDone() ? 1.0f : _progress->load(); }
    /// Once it is done.
    const HttpAnswer& Answer() const { return _answer.Result(); }

private:
    CancellationSource _canceled;
    std::shared_ptr<std::atomic<float>> _progress = std::make_shared<std::atomic<float>>(0.0f);
    Task<HttpAnswer> _answer;
};

} // namespace Orvanne
