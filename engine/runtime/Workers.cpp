#include "engine/runtime/Workers.h"

#include <condition_variable>
#include <deque>
#include <thread>

namespace Orvanne {

namespace {

class Pool
{
public:
    void Add(std::function<void()> job)
    {
        std::lock_guard lock(_lock);
        _jobs.push_back(std::move(job));
        if (_jobs.size() > _idle && _threads.size() < MaximumThreads) {
            _threads.emplace_back([this](std::stop_token stop) { Work(stop); });
        }
        _added.notify_one();
    }

private:
    static constexpr size_t MaximumThreads = 4;

    void Work(std::stop_token stop)
    {
        std::unique_lock lock(_lock);
        while (true) {
            ++_idle;
            bool isThere = _added.wait(lock, stop, [this] { return !_jobs.empty(); });
            --_idle;
            if (!isThere || stop.stop_requested()) {
                return;
            }
            auto job = std::move(_jobs.front());
            _jobs.pop_front();
            lock.unlock();
            job();
            job = nullptr;
            lock.lock();
        }
    }

    std::mutex _lock;
    std::condition_variable_any _added;
    std::deque<std::function<void()>> _jobs;
    size_t _idle = 0;
    std::vector<std::jthread> _threads; // last: they end before what they use
};

} // namespace

void Workers::Add(std::function<void()> job)
{
    static Pool pool;
    pool.Add(std::move(job));
}

} // namespace Orvanne
