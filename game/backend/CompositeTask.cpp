/*
 * Waits for its tasks one after another and ends with the error of the first in list order that
 * failed. A later task that fails sooner is noticed when its turn comes.
 */
#include "game/backend/CompositeTask.h"

namespace Orvanne::Kestrune {

std::shared_ptr<CompositeTask> CompositeTask::Start(std::vector<std::shared_ptr<INetworkTask>> tasks)
{
    auto composite = std::make_shared<CompositeTask>();
    composite->_tasks = std::move(tasks);
    composite->Run();
    return composite;
}

Task<> CompositeTask::Run()
{
    for (const auto& task : _tasks) {
        co_await task;
        if (task->ErrorCode() != Kestrune::ErrorCode::NoError) {
            SetStatus(task->ErrorCode(), task->ErrorMessage());
            co_return;
        }
    }
    // An empty list gets here at once.
    SetCompleted();
}

bool CompositeTask::Cancel()
{
    for (const auto& task : _tasks) {
        task->Cancel();
    }
    SetCanceled();
    return true;
}

} // namespace Orvanne::Kestrune
