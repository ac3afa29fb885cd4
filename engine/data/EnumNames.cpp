#include "engine/data/EnumNames.h"

namespace Orvanne::Detail {

std::vector<std::string_view> EnumeratorNames(std::string_view text)
{
    // "... [with E = Orvanne::Surface; E ...values = {(Orvanne::Surface)-1, Orvanne::Surface::Clay, ...}]": a number in
    // brackets before it is one that no member has.
    text = text.substr(text.find("values = ") + 10);
    text = text.substr(0, text.find_last_of("}>"));
    std::vector<std::string_view> names;
    while (!text.empty()) {
        std::string_view value = text.substr(0, text.find(','));
        text.remove_prefix(value.size() == text.size() ? text.size() : value.size() + 2);
        names.push_back(value.front() == '(' ? std::string_view() : value.substr(value.rfind(':') + 1));
    }
    return names;
}

} // namespace Orvanne::Detail
