#include "game/ui/meta/ConnectionScreens.h"

#include "engine/runtime/Time.h"
#include "game/localization/LocalizationManager.h"
#include "game/terms/ErrorCode.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MessageBox.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float RetrySeconds = 3.0f;

} // namespace

Task<bool> ConnectionScreens::AskToRetry(ErrorCode, std::string, bool canCancel)
{
    // Whatever waits for the answer has blocked the screen: the player must be able to answer.
    FullScreenBlocker::DisposeAll();
    enum class Answer { None, Retry, Cancel };
    auto answer = std::make_shared<Answer>(Answer::None);
    std::string title = LocalizationManager::Title(ErrorCode::ConnectionError);
    std::string text = LocalizationManager::GetErrorDescription(ErrorCode::ConnectionError);
    MessageBoxButtons buttons = canCancel ? MessageBoxButtons::Retry | MessageBoxButtons::Cancel : MessageBoxButtons::Retry;
    MessageBox::Show(title, text, buttons, [answer] { *answer = Answer::Retry; }, nullptr, false, nullptr,
                     [answer] { *answer = Answer::Cancel; });
    float start = Time::RealtimeSinceStartup();
    while (*answer == Answer::None && Time::RealtimeSinceStartup() - start < RetrySeconds) {
        co_await NextFrame();
    }
    if (*answer == Answer::None) {
        UIManager::CloseWindow("MessageBox");
    }
    co_return *answer != Answer::Cancel;
}

void ConnectionScreens::ShowErrorMessage(ErrorCode code, const std::string& message)
{
    UIManager::ShowErrorMessage(code, message);
}

void ConnectionScreens::ShowConnectionLost(int)
{
    if (!_pause && Grid::SEC()) {
        _pause = std::make_unique<SessionController::PauseSection>();
        MessageBox::Show(LocalizationManager::Title(ErrorCode::ConnectionFailed),
                         LocalizationManager::GetErrorDescription(ErrorCode::ConnectionFailed), {});
    }
}

void ConnectionScreens::HideConnectionLost()
{
    if (std::exchange(_pause, nullptr)) {
        UIManager::CloseWindow("MessageBox");
    }
}

} // namespace Orvanne::Kestrune
