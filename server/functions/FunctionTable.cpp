#include "server/functions/FunctionTable.h"

namespace Orvanne::Kestrune {

FunctionTable::FunctionTable()
{
    AddAccountFunctions(*this);
    AddSessionFunctions(*this);
}

} // namespace Orvanne::Kestrune
