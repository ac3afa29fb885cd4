#pragma once

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/SceneObject.h"

#include <string>
#include <vector>

namespace Orvanne {

/// A fresh world for one test: nothing exists, no data is stored, all clocks stand at their start and move only as
/// told, and every warning and error that is reported is kept. A report that the test does not take fails it.
class TestWorld
{
public:
    TestWorld();
    ~TestWorld();

    /// One frame of that length, with as many fixed steps as fall into it.
    void Frame(double seconds = 1.0 / 60.0);
    void Frames(int count, double seconds = 1.0 / 60.0);
    /// One frame that holds exactly one fixed step.
    void Step();
    void Steps(int count);
    /// Frames until that much real time has passed.
    void Advance(double seconds);

    /// What was reported since the last call, oldest first.
    std::vector<std::string> TakeReports();

private:
    std::vector<std::string> _reports;
    Subscription _log;
};

} // namespace Orvanne
