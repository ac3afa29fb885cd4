/*
 * Counts the good tries of a lesson, and once five in a row have failed lets every further one
 * count, so that the lesson can end.
 */
#include "game/tutorial/lessons/LessonObjective.h"

#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

LessonObjective::LessonObjective(int times, std::string_view key)
    : MatchObjective(times, LocalizationManager::Text(key))
{
}

void LessonObjective::Try(bool isGood)
{
    if (State() != ObjectiveState::Active) {
        return;
    }
    if (isGood) {
        _failures = 0;
    }
    // A bad try that is let through leaves _failures at five, so the next bad one counts too.
    if (isGood || _failures == Patience) {
        IncValue();
    } else {
        ++_failures;
        OnTryFailed();
    }
}

bool LessonObjective::Waste()
{
    bool isCounted = State() == ObjectiveState::Active && _failures == Patience;
    if (isCounted) {
        IncValue();
    } else {
        // Held at Patience, because both checks ask for exactly that number.
        _failures = std::min(_failures + 1, Patience);
    }
    return isCounted;
}

} // namespace Orvanne::Kestrune
