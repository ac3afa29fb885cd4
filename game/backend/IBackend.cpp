/*
 * Gives the backend its behaviour where no server exists. Requests and light reports end as not
 * implemented, logging in and unlinking return tasks that have already failed, and a session check
 * just says no. The time is the device's.
 */
#include "game/backend/IBackend.h"

#include "game/backend/ProfileInfo.h"
#include "game/core/Grid.h"
#include "game/core/TimeUtility.h"

namespace Orvanne::Kestrune {

namespace {

constexpr const char* notThere = "Feature is not implemented";

template <class T>
Task<T> Failed()
{
    // The error is set before the task is handed out, so whoever awaits it gets the exception
    // without waiting.
    TaskSource<T> source;
    source.TrySetError(std::make_exception_ptr(BackendException(ErrorCode::NotImplemented, notThere)));
    return source.Task();
}

} // namespace

IBackend& Grid::Backend()
{
    return IBackend::Current();
}

void IBackend::Refuse(BaseCloudRequestTask& task, ErrorCode code, const std::string& message)
{
    task.Fail(code, message);
}
void IBackend::Enqueue(std::shared_ptr<BaseCloudRequestTask> task)
{
    // `SendRequest` queues before it returns, so its caller receives a task that was already
    // refused.
    Refuse(*task, ErrorCode::NotImplemented, notThere);
}
std::shared_ptr<INetworkTask> IBackend::SendLightRequestAsync(RequestMessage)
{
    return NotImplementedTask();
}
int64_t IBackend::ServerTimestamp() const
{
    return TimeUtility::UnixTimeStampNow();
}
Task<ProfileInfo> IBackend::LoginAsync(ProfileInfo)
{
    return Failed<ProfileInfo>();
}
Task<bool> IBackend::CheckSessionAsync(ProfileInfo)
{
    return CompletedTask<bool>(false);
}
Task<> IBackend::UnlinkAsync(std::string)
{
    return Failed<void>();
}

} // namespace Orvanne::Kestrune
