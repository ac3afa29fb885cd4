/*
 * Keeps the lists of finders and reset actions that static registration objects fill, and runs
 * them when the game is initialized or put back. Init looks up the controllers, renews the
 * gameplay random generator, sets the flag and then raises its event; Reset runs the actions by
 * turn and raises its own event last. The bug reporter is created on demand.
 */
#include "game/core/Grid.h"

#include "engine/runtime/EngineLog.h"
#include "game/core/DummyBugReporter.h"
#include "game/core/Log.h"
#include "game/core/RandomGenerator.h"
#include "services/ISocialService.h"

#include <map>

namespace Orvanne::Kestrune {

namespace {

// Filled before the program starts.

std::vector<void (*)()>& Finders()
{
    // A static inside the function exists from the first call on, so static objects in other files
    // can register in whatever order they are constructed.
    static std::vector<void (*)()> finders;
    return finders;
}

std::multimap<ResetTurn, std::function<void()>>& Resets()
{
    // The map sorts by turn, and actions of the same turn keep the order in which they were
    // registered.
    static std::multimap<ResetTurn, std::function<void()>> resets;
    return resets;
}

bool& WasInitialized()
{
    static ProcessState<bool> wasInitialized;
    return *wasInitialized;
}

} // namespace

void Grid::OnInit(void (*find)())
{
    Finders().push_back(find);
}

void Grid::OnReset(ResetTurn turn, std::function<void()> reset)
{
    Resets().emplace(turn, std::move(reset));
}

void Grid::Init()
{
    for (auto find : Finders()) {
        find();
    }
    SetGameplayRandomGenerator(RandomGenerator());
    // Set before the event, so that listeners already see an initialized grid.
    WasInitialized() = true;
    GridInitialize_E.Invoke();
}

bool Grid::IsInitialized()
{
    return WasInitialized();
}

void Grid::Reset()
{
    Log::WriteAndSend(LogEvent::init, "Grid_Reset");
    for (const auto& [turn, reset] : Resets()) {
        Guarded("putting the game back", reset);
    }
    Reset_e.Invoke();
}

RandomGenerator& Grid::GameplayRandomGenerator()
{
    static ProcessState<RandomGenerator> generator;
    return *generator;
}
void Grid::SetGameplayRandomGenerator(const RandomGenerator& generator)
{
    // This copies the state: later draws from the grid's generator don't advance the caller's.
    GameplayRandomGenerator() = generator;
}

ISocialService& Grid::Social()
{
    return ISocialService::Current();
}

std::shared_ptr<IBugReportService>& Grid::BugReporterPlace()
{
    static ProcessState<std::shared_ptr<IBugReportService>> place;
    return *place;
}

IBugReportService& Grid::BugReporter()
{
    auto& service = BugReporterPlace();
    if (!service) {
        service = std::make_shared<DummyBugReporter>();
    }
    return *service;
}

} // namespace Orvanne::Kestrune
