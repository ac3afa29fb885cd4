#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Time.h"
#include "game/terms/GameplayMode.h"
#include "game/terms/MatchTypes.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

class CoachInfo;
class LeagueFixtures;
class LocationInfo;
class PlayerData;
struct MatchEndEventArgs;

/// What the rules ask of the game around a match: the local player's account, the tutorial, and where results go. A
/// match without all that, as in a simulation or a test, is played with the plain answers given here.
class IMatchSession : public CurrentService<IMatchSession>
{
public:
    virtual ~IMatchSession() = default;

    /// In the player's language.
    virtual std::string Text(std::string_view key) const { return std::string(key); }
    virtual std::string CoachName(const CoachInfo& coach) const { return {}; }

    // The local player.

    /// Matches of all kinds, and what came out of the rated ones.
    struct Experience
    {
        int MatchesPlayed = 0;
        int LeagueMatchesPlayed = 0;
        int TrainingMatchesPlayed = 0;
        /// Percent; empty before the first rated match.
        std::optional<int> WinRate = std::nullopt;
    };
    /// By his profile; a beginner's without one.
    virtual Experience PlayerExperience() const;
    virtual std::shared_ptr<PlayerData> LocalPlayer() const { return nullptr; }
    virtual std::shared_ptr<const LocationInfo> LocalPlayerArena() const { return nullptr; }
    virtual int PlayerLevel() const { return 1; }
    virtual bool IsPowerShotUnlocked() const { return false; }
    /// A test account that plays by itself.
    virtual bool IsBotAccount() const { return IsRtBotAccount() || IsSpecialBotAccount(); }
    /// For matches between two devices: it plays one after the other, without long pauses.
    virtual bool IsRtBotAccount() const { return false; }
    /// Somebody is with it, who may take over by a touch.
    virtual bool IsSpecialBotAccount() const { return false; }
    /// Nobody watches: the next point starts sooner.
    virtual bool IsSimulation() const { return false; }

    // How fast he likes to play: kept with his hints.

    virtual GameplayMode StoredGameplayMode() const { return GameplayMode::Simulation; }
    virtual void StoreGameplayMode(GameplayMode mode) {}
    /// Sends it to the server.
    virtual void SaveGameplayMode() {}
    /// He was chosen to try the modes.
    virtual bool IsGameplayModeTester() const { return false; }
    /// The device is too slow for what is seen from close by.
    virtual bool IsPictureSimple() const { return false; }
    virtual void SetTimeScale(float scale) { Time::SetTimeScale(scale); }
    /// Beside all that: a lesson slows the match down, or lets it stand still. `LessonTime` says how much.
    virtual void SetLessonTimeScale(float scale) { Time::SetTimeScale(scale); }
    /// The opponent's device is awaited, or an advert covers a replay; the player has paused nothing.
    virtual void SetIsHeld(bool isHeld) { Time::SetTimeScale(isHeld ? 0.0f : 1.0f); }
    /// How fast the match goes at time scale 1.
    virtual void SetMatchSpeed(float speed) {}

    // The tutorial.

    virtual bool IsTutorialComplete() const { return true; }
    /// A lesson's match is played again: the local player serves first.
    virtual bool IsTutorialReplay() const { return false; }
    /// The lesson wants the next serve by itself after each point; otherwise it starts serves.
    virtual bool IsStartNewServeAfterGoal() const { return true; }
    /// Somebody teaches him: no advice beside it, and no close-ups.
    virtual bool IsPlayerTaught() const { return false; }
    /// The coach explains the last ball: the next serve waits for him.
    virtual bool IsNewServeHeldBack() const { return false; }
    /// Whoever has played a match needs no tutorial any more.
    virtual void FinishTutorial() {}
    /// From the club.
    virtual void StartLesson(TutorialType type) {}

    // The result.

    virtual std::shared_ptr<LeagueFixtures> CurrentFixture() const { return nullptr; }
    /// The location that is loaded.
    virtual int ClubType() const { return 0; }
    virtual void SaveMatchResult(const MatchEndEventArgs& result) {}
};

} // namespace Orvanne::Kestrune
