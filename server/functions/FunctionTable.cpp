/*
 * Fills the table as it is constructed, by letting each group of functions add its own. A name
 * added twice keeps the later function without complaint, because Add assigns.
 */
#include "server/functions/FunctionTable.h"

namespace Orvanne::Kestrune {

FunctionTable::FunctionTable()
{
    AddAccountFunctions(*this);
    AddCardFunctions(*this);
    AddClanFunctions(*this);
    AddCompetitionFunctions(*this);
    AddDeveloperFunctions(*this);
    AddFileFunctions(*this);
    AddFriendFunctions(*this);
    AddMatchFunctions(*this);
    AddNameFunctions(*this);
    AddOpponentFunctions(*this);
    AddPartnerFunctions(*this);
    AddRankingFunctions(*this);
    AddRefereeFunctions(*this);
    AddRewardFunctions(*this);
    AddSessionFunctions(*this);
    AddShopFunctions(*this);
    AddSimulationFunctions(*this);
}

} // namespace Orvanne::Kestrune
