/*
 * Keeps a list of the living `LessonTime` objects and gives the match the smallest of their
 * scales. Each enters the list when built and leaves it when destroyed; a change of scale has the
 * smallest worked out anew.
 */
#include "game/tutorial/LessonTime.h"

#include "engine/runtime/ProcessState.h"
#include "game/match/input/Court.h"
#include "game/match/rules/IMatchSession.h"

#include <algorithm>
#include <vector>

namespace Orvanne::Kestrune {

namespace {

std::vector<LessonTime*>& Held()
{
    static ProcessState<std::vector<LessonTime*>> held;
    return *held;
}

} // namespace

LessonTime::LessonTime(float scale)
{
    Held().push_back(this);
    SetScale(scale);
}

LessonTime::~LessonTime()
{
    // Out of the list first, or its own scale would still count in `Apply`.
    std::erase(Held(), this);
    if (_scale < 1.0f) {
        Apply();
    }
}

void LessonTime::SetScale(float scale)
{
    if (std::exchange(_scale, scale) != scale) {
        Apply();
    }
}

void LessonTime::ReleaseAll()
{
    for (LessonTime* time : Held()) {
        // Written directly, so that `Apply` runs once; the hands stay listed and may slow the
        // match again.
        time->_scale = 1.0f;
    }
    Apply();
}

void LessonTime::Apply()
{
    // Hands at 0.3 and 0.5 give 0.3; none give 1.
    float scale = 1.0f;
    for (const LessonTime* time : Held()) {
        scale = std::min(scale, time->_scale);
    }
    IMatchSession::Current().SetLessonTimeScale(scale);
    if (Court* court = Court::Instance()) {
        court->IsGestureAwaited = scale == 0.0f;
    }
}

} // namespace Orvanne::Kestrune
