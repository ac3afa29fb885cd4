#pragma once

#include "game/terms/ErrorCode.h"

#include <exception>

namespace Orvanne::Kestrune {

class BackendSdkUtility
{
public:
    /// What an error means to the game; `NoError` for none.
    static ErrorCode GetErrorCode(std::exception_ptr error);
};

} // namespace Orvanne::Kestrune
