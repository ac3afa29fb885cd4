#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// What stands before the body of an HTTP request, as far as the server cares.
struct HttpHead
{
    std::string Method;
    /// Without the first slash and what follows a question mark; "%2F" and its like are letters again.
    std::string Path;
    std::string Session;
    /// For whom proxies have handed it on, the last one at the end. Anybody can write it.
    std::string ForwardedFor;
    size_t BodyLength = 0;
    bool IsKeptAlive = true;
    /// The sender waits for a sign before he sends the body.
    bool ExpectsContinue = false;

    /// None when the text is no such head, or one whose body nobody can measure.
    static std::optional<HttpHead> Parse(std::string_view text);
};

} // namespace Orvanne::Kestrune
