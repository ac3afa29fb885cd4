/*
 * Stands in for an ad network and follows a script. Load() answers at once with a film or an
 * error, or leaves its task open; showing the film runs a routine that fires the events of Steps
 * at their times. The counters and the last privacy settings are there for the test to read.
 */
#pragma once

#include "engine/runtime/Routine.h"
#include "services/IAdsService.h"

#include <vector>

namespace Orvanne::Kestrune {

/// A network outside that does what a test says.
class ScriptedNetwork final : public IAdNetwork
{
public:
    enum class Deed
    {
        Open,
        Reward,
        Close,
        Fail
    };
    struct Step
    {
        // Counted from the start of the film, not from the step before.
        float Seconds;
        Deed What;
    };

    void Start(const AdPrivacy& privacy) override
    {
        Privacy = privacy;
        ++Starts;
    }
    void SetPrivacy(const AdPrivacy& privacy) override
    {
        Privacy = privacy;
        ++Changes;
    }
    Task<std::shared_ptr<Ad>> Load(AdKind, std::string) override
    {
        ++Loads;
        TaskSource<std::shared_ptr<Ad>> loading;
        // Silence goes first and leaves FailingLoads as it is.
        if (IsSilent) {
            _silences.push_back(loading);
        } else if (FailingLoads > 0) {
            --FailingLoads;
            loading.TrySetError(std::make_exception_ptr(std::runtime_error("No fill")));
        } else {
            loading.TrySetResult(std::make_shared<Film>(*this));
        }
        return loading.Task();
    }
    // Throws out of the call itself, not through the task: this is no coroutine.
    Task<std::shared_ptr<Banner>> LoadBanner(bool) override { throw std::runtime_error("No banner"); }

    /// Of each film, after it was called.
    std::vector<Step> Steps = {{0.0f, Deed::Open}, {15.0f, Deed::Reward}, {16.0f, Deed::Close}};
    int FailingLoads = 0;
    bool IsSilent = false;

    AdPrivacy Privacy;
    int Starts = 0;
    int Changes = 0;
    int Loads = 0;
    int Shows = 0;

private:
    class Film final : public Ad
    {
    public:
        explicit Film(ScriptedNetwork& network) : _network(network) {}
        std::string Source() const override { return "Script"; }
        void Show(Events events) override
        {
            ++_network.Shows;
            RoutineRunner::StartRoutine(Play(_network.Steps, std::move(events)));
        }

    private:
        // Static and with its own copy of the steps, so it needs neither film nor network once it
        // has begun, and later changes of Steps don't reach it.
        static Routine Play(std::vector<Step> steps, Events events)
        {
            float time = 0.0f;
            for (const Step& step : steps) {
                // With steps at 0, 15 and 16 it fires at once, waits 15 seconds, then 1. A step
                // that lies before the one ahead of it is not waited for.
                if (step.Seconds > time) {
                    co_await RealSeconds(step.Seconds - time);
                    time = step.Seconds;
                }
                switch (step.What) {
                case Deed::Open:
                    events.Opened();
                    break;
                case Deed::Reward:
                    events.Rewarded();
                    break;
                case Deed::Close:
                    events.Closed();
                    break;
                case Deed::Fail:
                    events.Failed("It has broken off");
                    break;
                }
            }
        }

        ScriptedNetwork& _network;
    };

    std::vector<TaskSource<std::shared_ptr<Ad>>> _silences;
};

} // namespace Orvanne::Kestrune
