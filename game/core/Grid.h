#pragma once

#include "engine/runtime/Event.h"
#include "engine/runtime/Ref.h"

#include <functional>
#include <memory>

namespace Orvanne::Kestrune {

class ACLSManager;
class ACManager;
class ActionReplayExecutionController;
class BallMotion;
class CharactersManager;
class ClanController;
class EnviromentController;
class FixedStepRoutinesHandler;
class GameRecorder;
class IAnalyticsService;
class IBackend;
class IBugReportService;
class IFacebookService;
class ISocialService;
class Judge;
class NetplayClient;
class PlayerController;
class RandomGenerator;
class RankingController;
class RefManager;
class SessionController;
class SoundController;
enum class ResetTurn;

/// A controller that may be missing. To call one that is, is an error like any other.
template <class T>
class Found
{
public:
    explicit Found(T* found) : _found(found) {}
    operator T*() const { return _found; }
    T* operator->() const { return &**this; }
    T& operator*() const { return Detail::Existing(_found, __PRETTY_FUNCTION__); }

private:
    T* _found;
};

/// Where every part of the game finds the controllers and services. What comes as a pointer may be missing: a demo, a
/// simulation or a test has fewer scene objects than the whole game. What comes as a reference is always there.
///
/// Headers need no more than this one; include the controller's own header where it is called. A controller joins by a
/// `GridController` in its own file; a service or helper defines its function of this class there.
class Grid
{
public:
    // Controllers that belong to scenes.
    static Found<EnviromentController> ENV() { return Installed<EnviromentController>(); }
    static Found<CharactersManager> CHM() { return Installed<CharactersManager>(); }
    static Found<BallMotion> BM() { return Installed<BallMotion>(); }
    static Found<Judge> JDG() { return Installed<Judge>(); }
    static Found<GameRecorder> GMR() { return Installed<GameRecorder>(); }
    static Found<NetplayClient> NCL() { return Installed<NetplayClient>(); }
    static Found<SoundController> SND() { return Installed<SoundController>(); }
    static Found<Kestrune::FixedStepRoutinesHandler> FixedStepRoutinesHandler()
    {
        return Installed<Kestrune::FixedStepRoutinesHandler>();
    }
    static Found<Kestrune::ActionReplayExecutionController> ActionReplayExecutionController()
    {
        return Installed<Kestrune::ActionReplayExecutionController>();
    }

    // Controllers that live as long as the program and install themselves.
    static Found<SessionController> SEC() { return Installed<SessionController>(); }
    static Found<PlayerController> PLC() { return Installed<PlayerController>(); }

    // The game's own helpers.
    static ClanController& CC();
    static ACManager& ACM();
    static ACLSManager& ACLS();
    static RefManager& RefLog();
    static Kestrune::RankingController* RankingController();
    static RandomGenerator& GameplayRandomGenerator();
    static void SetGameplayRandomGenerator(const RandomGenerator& generator);

    // Services. Until the start-up code sets them, plain ones answer.
    static IBugReportService& BugReporter();
    static void SetBugReporter(std::shared_ptr<IBugReportService> service) { BugReporterPlace() = std::move(service); }
    /// Reports go nowhere from now on.
    static void ResetBugReporter() { SetBugReporter(nullptr); }
    static IAnalyticsService& Analytics();
    static IFacebookService& Facebook();
    static ISocialService& Social();
    static IBackend& Backend();

    /// Finds the controllers in the loaded scenes and makes the helpers. Again after every reload of the game.
    static void Init();
    /// It has been called. Who is made before the controllers and needs them waits for the event.
    static bool IsInitialized();
    /// At the end of every `Init`.
    static inline StaticEvent<> GridInitialize_E;

    /// Puts every controller back to how it starts.
    static void Reset();
    /// At the end of every `Reset`.
    static inline StaticEvent<> Reset_e;

    /// Puts a controller in its place without `Init`: for those that install themselves, and for tests.
    template <class T>
    static void Install(T& controller)
    {
        Place<T>() = controller;
    }

private:
    template <class T>
    friend class GridController;
    friend class GridReset;

    // For as long as the program runs.
    static void OnInit(void (*find)());
    static void OnReset(ResetTurn turn, std::function<void()> reset);

    template <class T>
    static Ref<T>& Place()
    {
        static ProcessState<Ref<T>> place;
        return *place;
    }
    template <class T>
    static Found<T> Installed()
    {
        return Found<T>(Place<T>().Get());
    }
    static std::shared_ptr<IBugReportService>& BugReporterPlace();
};

} // namespace Orvanne::Kestrune
