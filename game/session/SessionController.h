#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/Event.h"
#include "engine/runtime/Routine.h"
#include "engine/runtime/Task.h"
#include "game/backend/MatchRequests.h"
#include "game/backend/ProfileInfo.h"
#include "game/core/Grid.h"
#include "game/terms/MatchTypes.h"
#include "game/terms/PlayerCourtSides.h"

#include <optional>

namespace Orvanne::Brisquell {
class SkillCardInstance;
}

namespace Orvanne::Kestrune {

class CoachInfo;
class LeagueFixtures;
class LocationInfo;
class MatchInfo;
class PlayerData;
class Record;
struct GoalEventArgs;
struct MatchEndEventArgs;
struct MatchStartingEventArgs;
enum class ErrorCode : int32_t;

/// What lives as long as the program: who plays, how far the game is loaded, time and pause, and the way from a button
/// to the first serve and back into the club. `Grid::SEC()`.
///
///     Grid::SEC()->StartLeagueMatch(fixture);
class SessionController final : public Component
{
public:
    /// Once; it outlives every scene.
    static SessionController& Create();

    // From the icon to the club.

    /// `profile`: whom to log in as; otherwise who played here last, and who has logged out is asked. `GameLoading` has
    /// the stages.
    void LoadGame(std::optional<ProfileInfo> profile = {});
    static inline StaticEvent<> OnSessionLoaded;
    bool IsGameLoaded() const { return _isGameLoaded; }
    bool IsLoggedIn() const { return _isLoggedIn; }
    /// The stage at which loading is, or has failed: "login".
    const std::string& LoadStage() const { return _loadStage; }
    const std::optional<ProfileInfo>& CurrentProfile() const { return _currentProfile; }

    /// Everything anew, from the log-in on.
    void ReloadGame(std::optional<ProfileInfo> profile = {});
    /// As if nobody had played yet.
    void UnloadGame();
    void Quit();
    /// After a request has failed so, only the server knows how things stand: to go on, everything has to be loaded
    /// anew. A line that was down, or a player who gave up, changes nothing.
    static bool ErrorRequiresGameReloading(ErrorCode code);
    /// All that a match and the club need is there; telemetry hears what isn't.
    static bool IsSanityCheckOk();

    // Other accounts. They throw when somebody is logged in, or nobody.

    void StartWithCredentials(int server, std::string login, std::string password);
    void StartWithAutoLogin(int server);
    void StartWithAuthType(int server, std::string authType);
    Task<> Logout();
    /// Fails when the server keeps it.
    Task<> ResetAccount();

    // Time. It stands still while the game is paused, an overlay lies over it or the opponent's device is awaited.

    /// So long a match that counts waits for the player, whatever keeps him from it.
    static constexpr int PatienceSeconds = 10;
    bool IsGamePaused() const { return _isGamePaused; }
    void SetIsGamePaused(bool isPaused);
    static inline StaticEvent<bool> GamePaused;
    bool IsOverlayActive() const { return _isOverlayActive; }
    void SetIsOverlayActive(bool isActive);
    void SetIsHeld(bool isHeld);
    /// Of what time would be otherwise.
    void SetLessonTimeScale(float part);
    float TimeScale() const { return _timeScale; }
    void SetTimescale(float scale);
    /// At time scale 1: close-ups and pauses come back to it.
    void SetMatchSpeed(float speed);
    static inline StaticEvent<float> TimeScaleEvent;

    /// He looks at partners' offers. What they pay comes some time later: for two days the game asks whenever he is
    /// back.
    void NoteOfferWall();

    /// The game is paused as long as one lives.
    class PauseSection
    {
    public:
        PauseSection();
        ~PauseSection();
        PauseSection(const PauseSection&) = delete;
        PauseSection& operator=(const PauseSection&) = delete;
    };

    // Matches. A start that fails tells the player why and leaves him in his club, as if he had never asked.

    void StartLeagueMatch(std::shared_ptr<LeagueFixtures> fixture);
    void StartTournamentMatch(std::shared_ptr<LeagueFixtures> fixture);
    /// `forAds`: an advert was watched instead of paying.
    void StartQuickMatch(std::shared_ptr<PlayerData> opponent, bool forAds);
    void StartTrainingMatch(std::shared_ptr<const CoachInfo> coach, TrainingType type);
    /// Against how the opponent's profile plays, without the opponent.
    void StartMirrorMatch(std::shared_ptr<PlayerData> opponent, std::shared_ptr<const CoachInfo> coach);
    void StartFriendlyMatch(std::shared_ptr<PlayerData> friendData, FriendlyMatchType type);
    void StartFriendlyMatch(std::string playerId, FriendlyMatchType type);
    /// Two others, each on a device of his own, seen from the one who is named first.
    void WatchMatch(std::string nearId, std::string farId, std::shared_ptr<const LocationInfo> arena,
                    bool isFirstServeNear);
    void StartFreeHitsMatch();
    /// A lesson, which `TutorialManager` leads. A new player's first one becomes a match whose result counts.
    /// An event may write on the wall and on the court, and show its sign there: a drawing of `content/ui/icons`.
    void StartTutorialMatch(TutorialType type, std::string bannerLogo = {}, std::string bannerText = {},
                            std::string courtText = {});
    /// Against anybody, by his id; for developers, and against who plays on another device (`IsNetworked`). Without an
    /// arena it is the player's own.
    void StartDeveloperMatch(std::string playerId, std::shared_ptr<const LocationInfo> arena = nullptr,
                             bool isNetworked = false, bool networkedFirstServeIsMine = false);
    /// For tests on devices: the league's next match, as soon as there is one. False when a match or another call is on
    /// its way.
    bool StartFastTestMatch();
    /// A match that is ready to go, but for its players' way onto the court.
    void StartMatch(std::shared_ptr<MatchInfo> match, std::shared_ptr<LeagueFixtures> fixture = nullptr);

    /// Of a match that somebody has played: its best points, or what could be done better.
    /// `url`: where it came from, for reports.
    void WatchReplay(std::shared_ptr<Record> record, bool isMatchReview = false, std::string url = {});
    /// Fetched from its address. Of his own match the player says which of them he wants.
    void WatchReplay(std::string url);
    void WatchReplay(std::shared_ptr<LeagueFixtures> fixture);
    static inline StaticEvent<> ReplayEnd_E;

    /// Being started or played; none in the club.
    const std::shared_ptr<MatchInfo>& CurrentMatch() const { return _currentMatch; }
    /// For a match that was asked for: nothing is paid yet, and the player may go home again.
    bool IsSearchingOpponent() const { return _search && !_search->Task().IsCompleted(); }
    void LeaveSearch() { _search->TrySetCanceled(); }
    /// Of the league or tournament; none for other matches.
    const std::shared_ptr<LeagueFixtures>& CurrentFixture() const { return _currentFixture; }
    bool IsMatchStarting() const { return _matchStart.IsRunning(); }
    /// The opponent wins a rated match that is left.
    void LeaveMatch();
    /// What the last match has brought, once the server knows of it; none when it doesn't count.
    const std::optional<Task<SaveMatchResponse>>& MatchSaving() const { return _matchSaving; }
    /// After the result was looked at.
    void ReturnToClub();

    void Created() override;
    void Enabled() override;

private:
    friend class GameLoading;
    friend class PlayerMatchSession;

    void ApplyTimeScale();
    void OnAppPaused(bool isPaused);
    void StopRoutines();

    /// Whom he meets, when that isn't known yet.
    using FindOpponent = std::function<Task<std::shared_ptr<PlayerData>>()>;
    void Begin(std::shared_ptr<MatchInfo> match, std::shared_ptr<LeagueFixtures> fixture, FindOpponent find);
    Routine Start(std::shared_ptr<MatchInfo> match, std::shared_ptr<LeagueFixtures> fixture, FindOpponent find);
    Routine RunToFirstServe(std::shared_ptr<MatchInfo> match, std::shared_ptr<LeagueFixtures> fixture,
                            FindOpponent find);
    Routine LoadHome();
    Routine SaveLastMatch();
    void OnPlayerNamed() { AnnounceNextOpponent(); }
    static Task<> AnnounceNextOpponent();
    void OnClanChanged();
    void OnSkillUpgraded(const Brisquell::SkillCardInstance& card);
    Routine WaitForLeagueMatch();
    Routine FetchReplay(std::string url);
    void SaveRecording(const MatchEndEventArgs& args) const;
    static Task<std::shared_ptr<PlayerData>> FindPupil(std::shared_ptr<const CoachInfo> coach);
    void SaveResult(const MatchEndEventArgs& result);
    void OnAssembling(SceneObject& character, PlayerCourtSides side);
    void OnMatchStarting(const MatchStartingEventArgs& args);
    void OnGoalScored(const GoalEventArgs& args);
    void OnMatchEnded(const MatchEndEventArgs& args);
    /// And shows the result then.
    Routine CelebrateCup(MatchEndEventArgs args);

    std::string _loadStage;
    std::optional<ProfileInfo> _currentProfile;
    bool _isLoggedIn = false;
    bool _isGameLoaded = false;
    std::optional<TaskSource<>> _search;
    RoutineHandle _loading;

    bool _isGamePaused = false;
    bool _isOverlayActive = false;
    bool _isHeld = false;
    float _timeScale = 1.0f;
    float _matchSpeed = 1.0f;
    float _lessonTimeScale = 1.0f;
    /// Unix milliseconds; 0 while the player is here.
    int64_t _suspendTime = 0;

    std::shared_ptr<MatchInfo> _currentMatch;
    std::shared_ptr<LeagueFixtures> _currentFixture;
    RoutineHandle _matchStart;
    RoutineHandle _placeLoading;
    RoutineHandle _wayHome;
    RoutineHandle _lateSaving;
    RoutineHandle _fastTest;
    std::optional<Task<SaveMatchResponse>> _matchSaving;
};

} // namespace Orvanne::Kestrune
