#pragma once

#include <memory>
#include <utility>

namespace Orvanne {

/// Everything that lives as long as the process is one of these, so that a test or a reload can put it all back.
class ProcessStateBase
{
public:
    ProcessStateBase(const ProcessStateBase&) = delete;
    ProcessStateBase& operator=(const ProcessStateBase&) = delete;

    /// Destroys all that stands in the world, and puts every state of the process back to how it starts, the youngest
    /// first. Programs end with it: their objects would outlive what they stand on.
    static void ResetAll();

protected:
    ProcessStateBase();
    ~ProcessStateBase();

private:
    virtual void Reset() = 0;

    ProcessStateBase* _older;
    ProcessStateBase* _younger = nullptr;
};

/// The state behind a class with static members. `Start`: what it is made of, when that isn't nothing.
template <class T, auto... Start>
class ProcessState final : ProcessStateBase
{
public:
    T& operator*() { return *_value; }
    T* operator->() { return &*_value; }

private:
    void Reset() override
    {
        // What the old state owns may look for the new one while it goes.
        auto old = std::exchange(_value, std::make_unique<T>(Start...));
    }

    std::unique_ptr<T> _value = std::make_unique<T>(Start...);
};

} // namespace Orvanne
