#include "game/ui/meta/ConnectionScreens.h"

#include "engine/data/Format.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/localization/LocalizationManager.h"
#include "game/terms/ErrorCode.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MessageBox.h"

namespace Orvanne::Kestrune {

Task<bool> ConnectionScreens::AskToRetry(ErrorCode code, std::string, bool canCancel)
{
    // Whatever waits for the server has blocked the screen: the player must be able to answer. Then it waits on. A
    // request that has failed at once is only now waited for.
    co_await NextFrame();
    FullScreenBlocker::Pause pause;
    enum class Answer
    {
        None,
        Retry,
        Cancel
    };
    auto answer = std::make_shared<Answer>(Answer::None);
    ErrorCode told = code == ErrorCode::NoFreeSpace ? code : ErrorCode::ConnectionError;
    std::string title = LocalizationManager::Title(told);
    std::string text = LocalizationManager::GetErrorDescription(told);
    MessageBoxButtons buttons =
        canCancel ? MessageBoxButtons::Retry | MessageBoxButtons::Cancel : MessageBoxButtons::Retry;
    MessageBox::Show(
        title, text, buttons, [answer] { *answer = Answer::Retry; }, nullptr, false, nullptr,
        [answer] { *answer = Answer::Cancel; })
        .CountDown(RetrySeconds);
    // When another message has taken its place, nobody else holds the answer.
    while (*answer == Answer::None && answer.use_count() > 1) {
        co_await NextFrame();
    }
    co_return *answer != Answer::Cancel;
}

void ConnectionScreens::ShowErrorMessage(ErrorCode code, const std::string& message)
{
    Watch(code, message);
    UIManager::ShowErrorMessage(code, message);
}

/// One refusal may be anybody's fault; several in a row are ours.
void ConnectionScreens::Watch(ErrorCode code, const std::string& message)
{
    constexpr float inARow = 30.0f;
    float now = Time::RealtimeSinceStartup();
    bool isConnection =
        code == ErrorCode::ConnectionError || code == ErrorCode::ConnectionFailed || code == ErrorCode::TimeOut;
    if (_lastErrorTime && now - *_lastErrorTime < inARow && !isConnection) {
        _streak.push_back(code);
    }
    _lastErrorTime = now;
    if (_streak.size() > 2 && !std::exchange(_isStreakReported, true)) {
        std::string codes;
        for (ErrorCode one : _streak) {
            codes += (codes.empty() ? "" : ",") + std::to_string(static_cast<int>(one));
        }
        Grid::BugReporter().SendAutoReport("Three server error in a row",
                                           Format("Errors: {0} lst msg: {1}", codes, message));
    }
}

void ConnectionScreens::ShowConnectionLost(int seconds)
{
    if (Grid::SEC()) {
        if (!_pause) {
            _pause = std::make_unique<SessionController::PauseSection>();
        }
        MessageBox::Show(LocalizationManager::Title(ErrorCode::ConnectionFailed),
                         LocalizationManager::GetErrorDescription(ErrorCode::ConnectionFailed), {})
            .CountDown(seconds);
    }
}

void ConnectionScreens::HideConnectionLost()
{
    if (std::exchange(_pause, nullptr)) {
        UIManager::CloseWindow("MessageBox");
    }
}

} // namespace Orvanne::Kestrune
