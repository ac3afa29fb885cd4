#include "server/functions/FunctionTable.h"

namespace Orvanne::Kestrune {

FunctionTable::FunctionTable()
{
    AddAccountFunctions(*this);
    AddClanFunctions(*this);
    AddFriendFunctions(*this);
    AddMatchFunctions(*this);
    AddNameFunctions(*this);
    AddOpponentFunctions(*this);
    AddRankingFunctions(*this);
    AddSessionFunctions(*this);
}

} // namespace Orvanne::Kestrune
