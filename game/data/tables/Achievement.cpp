#include "game/data/tables/Achievement.h"

#include "engine/data/Fields.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

std::string Achievement::LocalizedName() const
{
    return LocalizationManager::Text(LocalizationKey());
}

std::string Achievement::LocalizedDescription() const
{
    return LocalizationManager::Text(DescriptionKey());
}

void Achievement::Describe(Fields& fields)
{
    fields("id", &Achievement::Id);
    fields("reward", &Achievement::Reward);
    fields("target", &Achievement::TargetProgress);
    fields("googlePlayId", &Achievement::GooglePlayId);
}

void CompleteCompetitionAchievement::Describe(Fields& fields)
{
    using Kind = CompleteCompetitionAchievement;
    Achievement::Describe(fields);
    fields("competition", &Kind::TargetCompetitionType);
    fields("level", &Kind::TargetLevel);
    fields("onlyReach", &Kind::IsOnlyReach);
    fields("positions", &Kind::TargetPositions);
    fields("difficulty", &Kind::TournamentDifficulty);
}

void CompleteMatchConditionAchievement::Describe(Fields& fields)
{
    using Kind = CompleteMatchConditionAchievement;
    Achievement::Describe(fields);
    fields("noUnforcedErrors", &Kind::UseNoUnforcedErrors);
    fields("score", &Kind::TargetScore);
    fields("perfectSwipes", &Kind::UseFullMatchPerfectSwipe);
    fields("agentPlays", &Kind::UseFullMatchAgentEnable);
    fields("ratedOnly", &Kind::RatedMatchOnly);
}

void CompleteMatchTypeAchievement::Describe(Fields& fields)
{
    using Kind = CompleteMatchTypeAchievement;
    Achievement::Describe(fields);
    fields("won", &Kind::IsWinMatch);
    fields("inARow", &Kind::IsWinInRow);
    fields("matches", &Kind::MatchTypes);
    fields("training", &Kind::TrainingType);
}

void CompleteSpecialAchievement::Describe(Fields& fields)
{
    Achievement::Describe(fields);
    fields("special", &CompleteSpecialAchievement::Type);
}

void ReachPlayerParametrsAchievement::Describe(Fields& fields)
{
    Achievement::Describe(fields);
    fields("parameter", &ReachPlayerParametrsAchievement::TargetParametrCategory);
}

void ScoreShotTypeAchievement::Describe(Fields& fields)
{
    using Kind = ScoreShotTypeAchievement;
    Achievement::Describe(fields);
    fields("shot", &Kind::TargetShotType);
    fields("score", &Kind::TargetScoreType);
    fields("powerShot", &Kind::IsPowerShot);
    fields("inOneMatch", &Kind::MatchTargetProgress);
    fields("tieBreakOnly", &Kind::TieBreakOnly);
    fields("ratedOnly", &Kind::RatedMatchOnly);
}

} // namespace Orvanne::Kestrune

namespace Orvanne {

void JsonForm<std::shared_ptr<const Kestrune::Achievement>>::Read(const Json& json,
                                                                  std::shared_ptr<const Kestrune::Achievement>& value)
{
    using namespace Kestrune;
    JsonDictionary keys = ExpectDictionary(json);
    std::string kind = ToText(keys["kind"]);
    keys.Remove("kind");
    auto read = [&]<class Kind>(const char* name, std::type_identity<Kind>) {
        if (kind == name) {
            value = std::make_shared<Kind>(FromJson<Kind>(keys));
        }
    };
    value.reset();
    read("CompleteCompetition", std::type_identity<CompleteCompetitionAchievement>());
    read("CompleteMatchCondition", std::type_identity<CompleteMatchConditionAchievement>());
    read("CompleteMatchType", std::type_identity<CompleteMatchTypeAchievement>());
    read("CompleteSpecial", std::type_identity<CompleteSpecialAchievement>());
    read("ReachPlayerParametrs", std::type_identity<ReachPlayerParametrsAchievement>());
    read("ScoreShotType", std::type_identity<ScoreShotTypeAchievement>());
    if (!value) {
        throw JsonError("an achievement needs a known kind");
    }
}

} // namespace Orvanne
