/*
 * Cuts the type's name out of a function signature, so that `[with T = Ball]` throws "There is no
 * Ball".
 */
#include "engine/runtime/Ref.h"

#include <stdexcept>
#include <string>

namespace Orvanne::Detail {

void ThrowMissing(const char* asker)
{
    std::string_view text = asker;
    size_t type = text.find("T = ");
    text.remove_prefix(type == text.npos ? 0 : type + 4);
    throw std::logic_error("There is no " + std::string(text.substr(0, text.find_first_of(";]"))));
}

} // namespace Orvanne::Detail
