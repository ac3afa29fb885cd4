#pragma once

#include "game/terms/ErrorCode.h"

#include <stdexcept>
#include <string>

namespace Orvanne::Kestrune {

/// An operation of the backend that has failed, for those who await it.
class BackendException final : public std::runtime_error
{
public:
    BackendException(Kestrune::ErrorCode errorCode, const std::string& message)
        : std::runtime_error(message), _errorCode(errorCode)
    {
    }
    BackendException(ResponseStatus status, const std::string& message)
        : BackendException(ResponseStatusToErrorCode(status), message)
    {
    }

    Kestrune::ErrorCode ErrorCode() const { return _errorCode; }
    const char* ErrorMessage() const { return what(); }

private:
    Kestrune::ErrorCode _errorCode;
};

} // namespace Orvanne::Kestrune
