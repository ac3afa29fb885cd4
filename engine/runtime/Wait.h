#pragma once

#include "engine/runtime/CoroutineOwner.h"
#include "engine/runtime/Time.h"

#include <coroutine>
#include <functional>
#include <utility>

namespace Orvanne {

class Wait;

namespace Detail {
void ResumeTaskAfter(Wait& wait, std::coroutine_handle<> task, const CoroutineOwner& owner);
}

/// What a routine or task can wait for: `co_await` one and go on when it is over. It is asked once in every frame (or
/// end of frame, or fixed step) and dies with the routine that waits, so that it can own its subscriptions.
class Wait
{
public:
    enum class Stage : unsigned char
    {
        Frame,
        EndOfFrame,
        FixedStep
    };

    explicit Wait(Stage stage = Stage::Frame) : _stage(stage) {}
    virtual bool IsOver() = 0;
    Stage AskedIn() const { return _stage; }

    bool await_ready() const noexcept { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> waiting)
    {
        if constexpr (requires { waiting.promise().WaitFor(*this); }) {
            waiting.promise().WaitFor(*this);
        } else {
            Detail::ResumeTaskAfter(*this, waiting, waiting.promise());
        }
    }
    void await_resume() const noexcept {}

protected:
    ~Wait() = default;

private:
    Stage _stage;
};

struct NextFrame final : Wait
{
    bool IsOver() override { return true; }
};

/// After the frame has been drawn.
struct EndOfFrame final : Wait
{
    EndOfFrame() : Wait(Stage::EndOfFrame) {}
    bool IsOver() override { return true; }
};

/// After everything else in the next fixed step.
struct NextFixedStep final : Wait
{
    NextFixedStep() : Wait(Stage::FixedStep) {}
    bool IsOver() override { return true; }
};

/// Seconds of game time: stands still while the game is paused.
struct Seconds final : Wait
{
    explicit Seconds(float seconds) : end(Time::Now() + seconds) {}
    bool IsOver() override { return Time::Now() >= end; }
    float end;
};

struct RealSeconds final : Wait
{
    explicit RealSeconds(float seconds) : end(Time::RealtimeSinceStartup() + seconds) {}
    bool IsOver() override { return Time::RealtimeSinceStartup() >= end; }
    float end;
};

struct Until final : Wait
{
    explicit Until(std::function<bool()> condition) : condition(std::move(condition)) {}
    bool IsOver() override { return condition(); }
    std::function<bool()> condition;
};

} // namespace Orvanne
