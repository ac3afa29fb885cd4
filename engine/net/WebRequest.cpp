#include "engine/net/WebRequest.h"

namespace Orvanne {

namespace {

/// Ends in an answer even when it was canceled, so that whoever looks later finds one.
Task<HttpAnswer> Get(HttpRequest request)
{
    Task<HttpAnswer> answer = Http::Send(std::move(request));
    try {
        co_return co_await answer;
    } catch (const std::exception& error) {
        co_return HttpAnswer{.error = error.what()};
    }
}

} // namespace

WebRequest::WebRequest(std::string url, float timeout)
    : _answer(Get({.url = std::move(url),
                   .timeout = timeout,
                   .progress = [progress = _progress](float part) { *progress = part; },
                   .canceled = _canceled.get_token()}))
{
}

} // namespace Orvanne
