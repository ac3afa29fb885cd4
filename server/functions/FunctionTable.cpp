#include "server/functions/FunctionTable.h"

namespace Orvanne::Kestrune {

FunctionTable::FunctionTable()
{
    AddAccountFunctions(*this);
    AddMatchFunctions(*this);
    AddSessionFunctions(*this);
}

} // namespace Orvanne::Kestrune
