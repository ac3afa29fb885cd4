/*
 * Stores one flag for each advice number under its own preference key, from "MatchAdvice0" to
 * "MatchAdvice12".
 */
#include "game/core/AdviceCountPrefsSaver.h"

#include "game/core/UserPreferences.h"

namespace Orvanne::Kestrune {

namespace {

// Numbers outside 0 to 12 are neither saved nor loaded.
constexpr int adviceTypes = 13;

std::string KeyOf(int advice)
{
    return "MatchAdvice" + std::to_string(advice);
}

} // namespace

void AdviceCountPrefsSaver::Save(const std::set<int>& viewedAdvices)
{
    for (int advice = 0; advice < adviceTypes; ++advice) {
        // Unseen ones are written as false too, which overwrites an older true.
        UserPreferences::SetBool(KeyOf(advice), viewedAdvices.contains(advice));
    }
    UserPreferences::Save();
}

void AdviceCountPrefsSaver::Load(std::set<int>& viewedAdvices)
{
    for (int advice = 0; advice < adviceTypes; ++advice) {
        if (UserPreferences::GetBool(KeyOf(advice))) {
            viewedAdvices.insert(advice);
        }
    }
}

} // namespace Orvanne::Kestrune
