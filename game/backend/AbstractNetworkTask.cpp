/*
 * Translates between exceptions and the code and message that a network task ends with, and
 * readies it for another run.
 */
#include "game/backend/AbstractNetworkTask.h"

#include "engine/runtime/EngineLog.h"
#include "game/backend/BackendException.h"
#include "game/backend/BackendSdkUtility.h"

namespace Orvanne::Kestrune {

Task<> AbstractNetworkTask<void>::WaitAsync()
{
    End end = co_await _end;
    if (end.code == Kestrune::ErrorCode::Canceled) {
        throw TaskCanceled();
    }
    if (end.code != Kestrune::ErrorCode::NoError) {
        throw BackendException(end.code, end.message);
    }
}

void AbstractNetworkTask<void>::SetFaulted(std::exception_ptr error)
{
    SetStatus(BackendSdkUtility::GetErrorCode(error), MessageOf(error));
}

void AbstractNetworkTask<void>::ResetStatus()
{
    // A source can end only once, so another run needs a new one, with its task taken anew.
    _source = {};
    _end = _source.Task();
}

} // namespace Orvanne::Kestrune
