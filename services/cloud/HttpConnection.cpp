/*
 * Turns a CloudRequest into one HTTP exchange and the result back into a CloudAnswer. A refusal by
 * the server is an ordinary answer with its status, for the caller to read, while a missing answer
 * or a gateway's status is thrown as a CloudError.
 */
#include "services/cloud/HttpConnection.h"

#include "engine/net/Http.h"

namespace Orvanne::Kestrune {

HttpConnection::HttpConnection(std::string address, std::string applicationId, std::string clientKey)
    : _address(std::move(address)), _applicationId(std::move(applicationId)), _clientKey(std::move(clientKey))
{
    // Send puts its own slash before the path, so "host/api//" is cut to "host/api" here.
    while (_address.ends_with('/')) {
        _address.pop_back();
    }
}

Task<CloudAnswer> HttpConnection::Send(CloudRequest request)
{
    HttpRequest sent{.url = _address + "/" + Http::Escape(request.path, true),
                     .method = std::move(request.method),
                     .body = std::move(request.body),
                     .longestSilence = LongestSilence,
                     .progress = std::move(request.progress),
                     .canceled = std::move(request.canceled)};
    if (!request.session.empty()) {
        sent.headers.push_back("Authorization: Bearer " + request.session);
    }
    sent.headers.push_back("X-Application-Id: " + _applicationId);
    sent.headers.push_back("X-Client-Key: " + _clientKey);
    sent.headers.push_back("Content-Type: application/octet-stream");

    Task<HttpAnswer> exchange = Http::Send(std::move(sent));
    HttpAnswer answer = co_await exchange;
    // 502 to 504: somebody on the way could not reach the server.
    if (!answer.IsThere() || (answer.status >= 502 && answer.status <= 504)) {
        throw CloudError(CloudError::ConnectionFailed, answer.error);
    }
    // Other failures, such as 400 or 507, arrive here with their body; 503 doesn't, it has become
    // ConnectionFailed above.
    co_return CloudAnswer{answer.status, std::move(answer.body)};
}

} // namespace Orvanne::Kestrune
