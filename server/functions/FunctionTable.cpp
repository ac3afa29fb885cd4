#include "server/functions/FunctionTable.h"

namespace Orvanne::Kestrune {

FunctionTable::FunctionTable()
{
    AddAccountFunctions(*this);
    AddCardFunctions(*this);
    AddCompetitionFunctions(*this);
    AddDeveloperFunctions(*this);
    AddFileFunctions(*this);
    AddMatchFunctions(*this);
    AddRewardFunctions(*this);
    AddSessionFunctions(*this);
    AddShopFunctions(*this);
    AddSimulationFunctions(*this);
}

} // namespace Orvanne::Kestrune
