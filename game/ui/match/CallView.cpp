/*
 * Shows a short call over the match and lets it fade. The end of a point and a new serve both lead
 * to Call, which sets the word and its time; Frame then derives opacity and size from the time
 * left. A new call replaces the one before, and an empty one clears it.
 */
#include "game/ui/match/CallView.h"

#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Box.h"
#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchLogicType.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CallView> sceneType;

/// Empty when the umpire has nothing to say but the score.
std::string CallOf(GoalReasonTypes reason)
{
    switch (reason) {
    case GoalReasonTypes::BounceOutOfCourt: return LocalizationManager::Text("match.call.out");
    case GoalReasonTypes::NetShot: return LocalizationManager::Text("match.call.net");
    case GoalReasonTypes::BounceOutOfServeArea:
    case GoalReasonTypes::None: return LocalizationManager::Text("match.call.fault");
    default: return {};
    }
}

} // namespace

void CallView::Describe(Fields& fields)
{
    fields("Word", &CallView::_word);
    fields.FindByName();
}

void CallView::Enabled()
{
    Listen(Judge::GoalScored, &CallView::OnGoal);
    Listen(Judge::NewServeStarted, &CallView::OnNewServe);
    Call({}, 0.0f);
}

void CallView::OnGoal(const GoalEventArgs& args)
{
    Call(CallOf(args.GoalReason), 1.2f);
}

void CallView::OnNewServe(const NewServeEventArgs& args)
{
    Call(MatchLogicType::GetAnnouncementAsString(args.PreServeAnnouncement), 1.6f);
}

void CallView::Call(const std::string& word, float seconds)
{
    _word->SetText(word);
    // An empty word gets no time, so Frame leaves it invisible.
    _duration = word.empty() ? 0.0f : seconds;
    _timeLeft = _duration;
    Object().Get<Box>()->Look.alpha = 0.0f;
}

void CallView::Frame()
{
    if (_timeLeft <= 0.0f) {
        return;
    }
    // Unscaled, so that slowed game time does not hold the word longer.
    _timeLeft = std::max(_timeLeft - Time::UnscaledDeltaTime(), 0.0f);
    float shown = _duration - _timeLeft;
    Box::Appearance& look = Object().Get<Box>()->Look;
    // The product is zero at both ends. A call of 1.2 seconds is half visible after 0.04, full
    // from 0.08, and fades from 0.95 on; the last step sets it to zero before Frame stops.
    look.alpha = Clamp01(_timeLeft / 0.25f) * Clamp01(shown / 0.08f);
    // It lands on the court.
    look.scale = 1.0f + 0.35f * Clamp01(1.0f - shown / 0.12f);
}

} // namespace Orvanne::Kestrune
