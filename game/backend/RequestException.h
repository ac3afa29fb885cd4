#pragma once

#include "game/terms/ErrorCode.h"

#include <stdexcept>
#include <string>

namespace Orvanne::Kestrune {

/// Ends the processing of an answer with a code and a message.
class RequestException final : public std::runtime_error
{
public:
    RequestException(Kestrune::ErrorCode errorCode, const std::string& errorMessage)
        : std::runtime_error(errorMessage), _errorCode(errorCode)
    {
    }

    Kestrune::ErrorCode ErrorCode() const { return _errorCode; }
    const char* ErrorMessage() const { return what(); }

private:
    Kestrune::ErrorCode _errorCode;
};

} // namespace Orvanne::Kestrune
