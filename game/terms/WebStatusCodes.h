#pragma once

namespace Orvanne::Kestrune {

/// Why a call to a web service failed, in the numbers that go by its name: the first digits are those of HTTP.
struct WebStatusCodes
{
    static constexpr int ERROR_USER_NOT_IN_LEAGUE = 400001;
    static constexpr int ERROR_NEED_SIGNUP = 400002;
    static constexpr int ERROR_NEED_RELOGIN = 400003;
    static constexpr int ERROR_FB_NOT_LOGGED_IN = 400004;
    static constexpr int ERROR_CONNECTION_FAILED = 500000;
    static constexpr int ERROR_CONNECTION_TIMEOUT = 500001;
    static constexpr int ERROR_UNSUPPORTED_METHOD = 500002;
    static constexpr int ERROR_FB_NOT_INITIALIZED = 500003;
    static constexpr int ERROR_BACKEND_SCRIPT_ERROR = 500004;
};

} // namespace Orvanne::Kestrune
