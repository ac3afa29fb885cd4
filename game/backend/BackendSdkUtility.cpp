#include "game/backend/BackendSdkUtility.h"

#include "engine/runtime/Task.h"
#include "game/backend/BackendException.h"
#include "game/backend/RequestException.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

ErrorCode BackendSdkUtility::GetErrorCode(std::exception_ptr error)
{
    if (!error) {
        return ErrorCode::NoError;
    }
    try {
        std::rethrow_exception(error);
    } catch (const BackendException& exception) {
        return exception.ErrorCode();
    } catch (const RequestException& exception) {
        return exception.ErrorCode();
    } catch (const TaskTimedOut&) {
        return ErrorCode::TimeOut;
    } catch (const TaskCanceled&) {
        return ErrorCode::Canceled;
    } catch (const GameDataException&) {
        return ErrorCode::GameDataNotLoaded;
    } catch (...) {
        return ErrorCode::UnknownError;
    }
}

} // namespace Orvanne::Kestrune
