/*
 * Leads a pane through waiting, content, emptiness and failure. Load stores the question and calls
 * Again, which starts it anew; Follow then ends in Enter or in Fail. Enter alone sets the state
 * and decides which of the parts is seen.
 */
#include "game/ui/look/LoadingPane.h"

#include "engine/ui/text/Label.h"
#include "game/backend/BackendSdkUtility.h"
#include "game/core/Log.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LoadingPane> loadingPaneType;

} // namespace

void LoadingPane::Describe(Fields& fields)
{
    fields("content", &LoadingPane::_content);
    fields("Waiting", &LoadingPane::_ball)("Problem", &LoadingPane::_problem)("Reason", &LoadingPane::_reason);
    fields("Empty", &LoadingPane::_empty)("Again", &LoadingPane::Again);
    fields.FindByName();
}

void LoadingPane::SetEmptyText(const std::string& text)
{
    _empty->SetText(text);
}

void LoadingPane::Again()
{
    // Stopped first, so that an earlier question can't answer into the new one.
    _loading.Stop();
    // Comes before the question, so that whatever state the answer enters is the later one.
    Enter(State::Waiting);
    _again();
}

void LoadingPane::Enter(State state)
{
    _state = state;
    // Otherwise the ball could still appear over an answer that came within its 0.2 seconds.
    _patience.Stop();
    ShowContent(state == State::Shown);
    _ball->SetActive(false);
    _problem->SetActive(state == State::Failed);
    _empty->Object().SetActive(state == State::Empty);
    if (state == State::Waiting) {
        _patience = StartRoutine(ShowBallSoon());
    }
}

void LoadingPane::ShowContent(bool isShown)
{
    // The content is optional: a pane without it still shows its other parts.
    if (_content) {
        _content->SetActive(isShown);
    }
}

/// Most answers are there at once.
Routine LoadingPane::ShowBallSoon()
{
    co_await RealSeconds(0.2f);
    _ball->SetActive(true);
}

void LoadingPane::Fail(std::exception_ptr failure)
{
    Log::Write(LogCategory::General, "{0} could not be loaded: {1}", Object().Name(), MessageOf(failure));
    ErrorCode code = BackendSdkUtility::GetErrorCode(failure);
    // He doesn't want to wait for the line any longer.
    _reason->SetText(
        LocalizationManager::GetErrorDescription(code == ErrorCode::Canceled ? ErrorCode::ConnectionFailed : code));
    Enter(State::Failed);
}

} // namespace Orvanne::Kestrune
