#pragma once

#include "engine/runtime/Event.h"
#include "engine/runtime/Ref.h"

#include <memory>

namespace Orvanne::Kestrune {

class ACLSManager;
class ACManager;
class ActionReplayExecutionController;
class BadgeController;
class BallMotion;
class CharactersManager;
class ClanController;
class DynamicGameLog;
class EnviromentController;
class FixedStepRoutinesHandler;
class GameData;
class GameRecorder;
class GraphicsController;
class IAnalyticsService;
class IBackend;
class IBugReportService;
class ICrashReporterService;
class IDynamicLinksService;
class IFacebookService;
class ISocialService;
class ISurveyService;
class Judge;
class LeagueController;
class NetplayClient;
class PlayerController;
class RandomGenerator;
class RankingController;
class RefManager;
class SessionController;
class SoundController;
class StreamingTextAssetsStorage;
class UIControls;
class UIController;
class VFXController;

/// Where every part of the game finds the controllers and services. What comes as a pointer may be missing: a demo, a
/// simulation or a test has fewer scene objects than the whole game. What comes as a reference is always there.
///
/// Headers need no more than this one; include the controller's own header where it is called.
class Grid
{
public:
    // Controllers that belong to scenes.
    static EnviromentController* ENV() { return Installed<EnviromentController>(); }
    static CharactersManager* CHM() { return Installed<CharactersManager>(); }
    static BallMotion* BM() { return Installed<BallMotion>(); }
    static Judge* JDG() { return Installed<Judge>(); }
    static UIController* UI() { return Installed<UIController>(); }
    static LeagueController* LGU() { return Installed<LeagueController>(); }
    static GameRecorder* GMR() { return Installed<GameRecorder>(); }
    static NetplayClient* NCL() { return Installed<NetplayClient>(); }
    static SoundController* SND() { return Installed<SoundController>(); }
    static VFXController* VFX() { return Installed<VFXController>(); }
    static ACLSManager* ACLS() { return Installed<ACLSManager>(); }
    static RefManager* RefLog() { return Installed<RefManager>(); }
    static DynamicGameLog* DynamicLog() { return Installed<DynamicGameLog>(); }
    static Kestrune::GraphicsController* GraphicsController() { return Installed<Kestrune::GraphicsController>(); }
    static Kestrune::FixedStepRoutinesHandler* FixedStepRoutinesHandler()
    {
        return Installed<Kestrune::FixedStepRoutinesHandler>();
    }
    static Kestrune::ActionReplayExecutionController* ActionReplayExecutionController()
    {
        return Installed<Kestrune::ActionReplayExecutionController>();
    }
    static Kestrune::StreamingTextAssetsStorage* StreamingTextAssetsStorage()
    {
        return Installed<Kestrune::StreamingTextAssetsStorage>();
    }
    static Kestrune::UIControls* UIControls() { return Installed<Kestrune::UIControls>(); }

    // Controllers that live as long as the program and install themselves.
    static SessionController* SEC() { return Installed<SessionController>(); }
    static PlayerController* PLC() { return Installed<PlayerController>(); }

    // The game's own helpers.
    static ClanController& CC();
    static ACManager& ACM();
    static Kestrune::RankingController* RankingController();
    static Kestrune::BadgeController* BadgeController();
    static RandomGenerator& GameplayRandomGenerator();
    static void SetGameplayRandomGenerator(const RandomGenerator& generator);
    static RandomGenerator& AIRandomGenerator();

    // Services. The start-up code sets them; those that are always there do nothing until then.
    static IBugReportService& BugReporter();
    static void SetBugReporter(std::shared_ptr<IBugReportService> service)
    {
        Service<IBugReportService>() = std::move(service);
    }
    static void ResetBugReporter() { SetBugReporter(nullptr); }
    static IFacebookService& Facebook();
    static void SetFacebook(std::shared_ptr<IFacebookService> service)
    {
        Service<IFacebookService>() = std::move(service);
    }
    static ICrashReporterService* CrashReporterService() { return Service<ICrashReporterService>().get(); }
    static void SetCrashReporterService(std::shared_ptr<ICrashReporterService> service)
    {
        Service<ICrashReporterService>() = std::move(service);
    }
    static ISocialService* Social() { return Service<ISocialService>().get(); }
    static void SetSocial(std::shared_ptr<ISocialService> service) { Service<ISocialService>() = std::move(service); }
    static IDynamicLinksService* DynamicLinks() { return Service<IDynamicLinksService>().get(); }
    static void SetDynamicLinks(std::shared_ptr<IDynamicLinksService> service)
    {
        Service<IDynamicLinksService>() = std::move(service);
    }

    // Kept elsewhere, found here.
    static IBackend& Backend();
    static IAnalyticsService& Analytics();
    static GameData& Data();
    static ISurveyService* Survey();

    /// Finds the controllers in the loaded scenes and makes the helpers. Again after every reload of the game.
    static void Init();
    /// Stays true once `Init` has run, through every `Reset`.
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
    static Ref<T>& Place()
    {
        static ProcessState<Ref<T>> place;
        return *place;
    }
    template <class T>
    static T* Installed()
    {
        return Place<T>().Get();
    }
    template <class T>
    static std::shared_ptr<T>& Service()
    {
        static ProcessState<std::shared_ptr<T>> service;
        return *service;
    }
};

} // namespace Orvanne::Kestrune
