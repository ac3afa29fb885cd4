#include "game/data/tables/AIBoostParams.h"

#include "engine/data/Fields.h"
#include "game/data/tables/BoostInfo.h"

namespace Orvanne::Kestrune {

void BoostCardWeight::Describe(Fields& fields)
{
    fields("id", &BoostCardWeight::Card);
    fields("weight", &BoostCardWeight::Weight);
    fields("chanceToUse", &BoostCardWeight::ChanceToUse);
}

void AIBoostParams::Describe(Fields& fields)
{
    using Params = AIBoostParams;
    fields("baseUseRate", &Params::BoostBaseUseRate);
    fields("atWinRate0", &Params::BoostInaMatchChanceUsageFor0WinRate);
    fields("atWinRate100", &Params::BoostInaMatchChanceUsageFor100WinRate);
    fields("atLowestRating", &Params::BoostInaMatchChanceUsageElo0);
    fields("atTopRating", &Params::BoostInaMatchChanceUsageEloTOP);
    fields("tournamentFirstRound", &Params::BoostChanceAITournFirstRound);
    fields("tournamentLastRound", &Params::BoostChanceAITournLastRound);
    fields("proTournament", &Params::BoostChanceAITournPro);
    fields("losing", &Params::LosingBoostChance);
    fields("notLosing", &Params::NotLosingBoostChance);
    fields("maxServes", &Params::MAXServeCountUsage);
    fields("topClamp", &Params::BoostTopClamp);
    fields("cards", &Params::CardWeights);
    fields("ifOnlyPlayerHasIt", &Params::ChanceToUseIfBoostNonUnlockedByPlayer);
}

} // namespace Orvanne::Kestrune
