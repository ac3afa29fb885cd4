#pragma once

#include "game/data/tables/RewardData.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/terms/MatchTypes.h"
#include "game/terms/ScoreType.h"
#include "game/terms/ShotTypes.h"

namespace Orvanne::Kestrune {

/// A goal with a reward. What counts towards it stands in its kind, one of those below.
class Achievement
{
public:
    virtual ~Achievement() = default;

    std::string Id;
    RewardData Reward;
    int TargetProgress = 1;
    /// The same goal in the platform's game service.
    std::string GooglePlayId;

    std::string LocalizationKey() const { return "achievements." + Id; }
    std::string DescriptionKey() const { return LocalizationKey() + ".description"; }
    std::string LocalizedName() const;
    std::string LocalizedDescription() const;
    std::string Icon() const { return "achievements/" + Id; }

    static void Describe(Fields& fields);
};

/// Leagues or tournaments finished.
class CompleteCompetitionAchievement final : public Achievement
{
public:
    enum class CompetitionType
    {
        None,
        League,
        Tournament
    };

    CompetitionType TargetCompetitionType = CompetitionType::None;
    /// Of the league.
    std::optional<int> TargetLevel;
    /// The league led up to that level.
    bool IsOnlyReach = false;
    /// Any, when empty.
    std::vector<int> TargetPositions;
    std::optional<Kestrune::TournamentDifficulty> TournamentDifficulty;

    static void Describe(Fields& fields);
};

/// Matches that went a certain way, whoever won unless the score says so.
class CompleteMatchConditionAchievement final : public Achievement
{
public:
    bool UseNoUnforcedErrors = false;
    /// Points of the player and of the opponent; any, when empty.
    std::vector<int> TargetScore;
    bool UseFullMatchPerfectSwipe = false;
    /// The player's agent played for him.
    bool UseFullMatchAgentEnable = false;
    bool RatedMatchOnly = true;

    static void Describe(Fields& fields);
};

/// Matches played or won.
class CompleteMatchTypeAchievement final : public Achievement
{
public:
    bool IsWinMatch = false;
    bool IsWinInRow = false;
    /// Any, when empty.
    std::vector<Kestrune::MatchTypes> MatchTypes;
    std::optional<Kestrune::TrainingType> TrainingType;

    static void Describe(Fields& fields);
};

/// Different things, each of which counts once.
class CompleteSpecialAchievement final : public Achievement
{
public:
    enum class SpecialAchievementType
    {
        None,
        SwitchThroughCameras,
        CompleteAllChallenges
    };

    SpecialAchievementType Type = SpecialAchievementType::None;

    static void Describe(Fields& fields);
};

/// A rating or a player level reached.
class ReachPlayerParametrsAchievement final : public Achievement
{
public:
    enum class PlayerParametrCategories
    {
        None,
        EloRaiting,
        Level
    };

    PlayerParametrCategories TargetParametrCategory = PlayerParametrCategories::None;

    static void Describe(Fields& fields);
};

/// Winners of a certain kind.
class ScoreShotTypeAchievement final : public Achievement
{
public:
    std::optional<ShotTypes> TargetShotType;
    std::optional<ScoreType> TargetScoreType;
    bool IsPowerShot = false;
    /// So many in one match count as one; 0 counts each.
    int MatchTargetProgress = 0;
    bool TieBreakOnly = false;
    bool RatedMatchOnly = true;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
/// "kind" names the type without its "Achievement".
template <>
struct JsonForm<std::shared_ptr<const Kestrune::Achievement>>
{
    static void Read(const Json& json, std::shared_ptr<const Kestrune::Achievement>& value);
};
} // namespace Orvanne
