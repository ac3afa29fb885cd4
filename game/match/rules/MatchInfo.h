#pragma once

#include "game/data/profile/MatchKind.h"
#include "game/match/rules/HiddenHelp.h"
#include "game/match/rules/MatchLogicType.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

namespace Orvanne::Kestrune {

class CoachInfo;
class LocationInfo;
class PlayerData;
class TournamentScheduleRecord;

/// What match is played, or about to be: kind, players, place and rules. Whoever starts a match fills one in; the judge
/// keeps it until the next match.
class MatchInfo : public MatchKind
{
public:
    virtual ~MatchInfo() = default;

    /// What was recorded, when this is a replay.
    MatchTypes RecordedType = MatchTypes::None;
    std::optional<HiddenHelp> RecordedHelp;
    Kestrune::TutorialType TutorialType = Kestrune::TutorialType::Common;
    FriendlyMatchType FriendlyMatchSubType = FriendlyMatchType::None;
    std::shared_ptr<const TournamentScheduleRecord> Tournament;

    // Rules.

    /// One tiebreak decides the match; otherwise sets and games do.
    bool IsTieBreakOnly = true;
    /// Points that win a tiebreak.
    int TieBreakPoints = 7;
    /// 3 unless said otherwise.
    std::optional<int32_t> SetsCount;
    /// That win a set; 6 unless said otherwise.
    std::optional<int32_t> GamesCount;
    /// That win a game.
    int32_t PointsCount = 4;
    /// All of it.
    MatchFormat Format() const { return {SetsCount.value_or(3), GamesCount.value_or(6), PointsCount, TieBreakPoints}; }
    /// Of all random choices of the match.
    int32_t RngSeed = 0;

    // Players. The local one plays on the bottom side.

    std::shared_ptr<Kestrune::PlayerData> PlayerData;
    std::shared_ptr<Kestrune::PlayerData> OpponentData;
    /// The coach who plays as the opponent.
    std::shared_ptr<const CoachInfo> SelectedCoach;
    std::string OpponentName() const;

    // Against another device.

    bool IsNetworked = false;
    /// It is played between two others and only shown here.
    bool IsNetworkedReplay = false;
    bool NetworkedFirstServeIsMine = false;

    // Setting.

    /// The arena. One that was never set becomes the player's own, and is reported.
    const std::shared_ptr<const LocationInfo>& Location();
    bool HasLocation() const { return _location != nullptr; }
    void SetLocation(std::shared_ptr<const LocationInfo> location) { _location = std::move(location); }
    /// The share of the seats that are taken.
    float CrowdDensity = 0.5f;
    bool IsDisplayPreMatchAnimation = true;
    /// Where the recording of a replay lies.
    std::string LinkToRecording;

    // How it came about.

    bool IsDevTriggered = false;
    /// A lesson that was asked for after the tutorial.
    bool IsHelpMatch = false;
    bool IsFirstTutorialMatch = false;

    // How far it is.

    bool IsStarted = false;
    bool IsComplete = false;
    /// The server has its result.
    bool IsSaved = false;

    bool IsReplay() const { return Kestrune::IsReplay(Type); }
    bool IsLesson() const { return Kestrune::IsLesson(Type); }
    bool IsFreePractice() const { return Kestrune::IsFreePractice(Type); }
    bool IsScored() const { return Kestrune::IsScored(Type); }
    virtual bool IsPausable() const { return !IsRatedMatchType(Type); }
    virtual bool IsQuittable() const { return IsReplay(); }
    /// The rules of this match, ready for its first serve.
    virtual std::unique_ptr<MatchLogicType> CreateMatchLogic() const;

    /// For bug reports.
    std::string GetLog() const;

private:
    std::shared_ptr<const LocationInfo> _location;
};

} // namespace Orvanne::Kestrune
