/*
 * Decides whether a device may run the game by three checks that must all hold: hardware above the
 * minimum, a system version no lower than the supported one, and a model that isn't on the refused
 * list.
 */
#include "game/session/SystemPerfomanceTest.h"

#include "engine/data/ContentFile.h"
#include "engine/data/JsonForm.h"

#include <algorithm>
#include <charconv>

namespace Orvanne::Kestrune {

SystemPerfomanceTest SystemPerfomanceTest::Load()
{
    return ContentFile("device.json").Read<SystemPerfomanceTest>();
}

void SystemPerfomanceTest::Describe(Fields& fields)
{
    using Me = SystemPerfomanceTest;
    fields("moreThan", &Me::_minRequirements)("refused", &Me::_blacklist)("system", &Me::_supportedMinVersion);
}

bool SystemPerfomanceTest::CheckDevicePerfomance(const SystemRequirements& device, std::string_view system,
                                                 std::string_view model) const
{
    return device > _minRequirements && ParseOSVersion(system) >= _supportedMinVersion &&
           std::find(_blacklist.begin(), _blacklist.end(), model) == _blacklist.end();
}

float SystemPerfomanceTest::ParseOSVersion(std::string_view text)
{
    float version = 0.0f;
    // Without a digit the search gives npos, which is cut down to the text's size; from_chars then
    // gets an empty range, fails and leaves the 0 in place.
    size_t from = std::min(text.find_first_of("0123456789"), text.size());
    std::from_chars(text.data() + from, text.data() + text.size(), version, std::chars_format::fixed);
    return version;
}

} // namespace Orvanne::Kestrune
