/*
 * Leads the player through up to three steps in one window: the question, the request for stars
 * and the request for words. Ask fills the window for a step, and the three buttons come to
 * Answer, which either moves on to another step or ends in Remind. Remind sets after how many
 * matches to ask again and closes the window. Closing it without an answer goes through OnClosed,
 * which sets a reminder of its own.
 */
#include "game/ui/meta/RateWindow.h"

#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/core/Log.h"
#include "game/core/NativeKit.h"
#include "game/core/TimeUtility.h"
#include "game/data/tables/GameConfig.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/AccountCommands.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"
#include "services/Browser.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<RateWindow> rateWindowType;

HintsData& Hints()
{
    return Grid::PLC()->Hints();
}

/// Yes or no, some time ago or just now.
bool HasToldHisOpinion()
{
    // No answer yet counts the same as NotSure, so both lead to the question again.
    return Hints().RateData.LastAnswer.value_or(LikeAnswer::NotSure) != LikeAnswer::NotSure;
}

void Count(LikeAnswer answer)
{
    RateData& answers = Hints().RateData;
    int32_t& count = answer == LikeAnswer::Like      ? answers.LikesCount
                     : answer == LikeAnswer::Dislike ? answers.DislikesCount
                                                     : answers.NotSureCount;
    ++count;
    answers.LastAnswer = answer;
    Hints().IsDirty = true;
    AnalyticsHelper::Like(answer);
}

// Runs on after the window has closed, so it owns its words. Nobody awaits it, which is why a
// failure is caught and logged here.
Task<> Send(std::string words)
{
    try {
        Task<> sending = Commands::SendSupportMessage("DoNotLike", std::move(words));
        co_await sending;
    } catch (const std::exception& error) {
        Log::Write(LogCategory::General, "The feedback was not sent: {0}", error.what());
    }
}

} // namespace

void RateWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Message", &RateWindow::_message)("Words", &RateWindow::_words)("Input", &RateWindow::_input);
    fields("No", &RateWindow::_left)("Later", &RateWindow::_middle)("Yes", &RateWindow::_main);
    fields("OnLeft", &RateWindow::OnLeft)("OnMiddle", &RateWindow::OnMiddle)("OnMain", &RateWindow::OnMain);
    fields.FindByName();
}

bool RateWindow::HasQuestion()
{
    return !HasToldHisOpinion() || !GameConfig::TheLinks().StoreUrl.empty();
}

void RateWindow::Show()
{
    auto& window = UIManager::Open<RateWindow>();
    window._isAnswered = false;
    window._isAskedAgain = HasToldHisOpinion();
    window.Ask(window._isAskedAgain ? Step::Store : Step::Question);
}

void RateWindow::Ask(Step step)
{
    struct Texts
    {
        const char* Message;
        std::array<const char*, 3> Buttons;
    };
    // Indexed by Step, so the rows must keep the order of that enum. The buttons go from left to
    // right, and an empty key hides one: the feedback step has no middle button.
    static constexpr Texts texts[] = {
        {"rate.message.question", {"rate.dislike", "rate.notsure", "rate.like"}},
        {"rate.message.rate.googleplay", {"rate.never", "rate.later", "rate.now"}},
        {"rate.message.feedback", {"offer.later", "", "rate.feedback.send"}},
    };
    _step = step;
    const Texts& now = texts[static_cast<int>(step)];
    // Who is asked again starts at the store step, but reads a message of his own instead of the
    // usual one.
    _message->SetText(LocalizationManager::Text(_isAskedAgain ? "rate.message.again" : now.Message));
    SceneObject* buttons[] = {_left.Get(), _middle.Get(), _main.Get()};
    for (size_t i = 0; i < std::size(buttons); ++i) {
        std::string_view key = now.Buttons[i];
        buttons[i]->SetActive(!key.empty());
        if (!key.empty()) {
            buttons[i]->GetInChildren<Label>(true)->SetText(LocalizationManager::Text(key));
        }
    }
    _words->SetActive(step == Step::Feedback);
    _input->SetText("");
}

void RateWindow::Answer(int button)
{
    if (_step == Step::Store) {
        OnStore(button);
    } else if (_step == Step::Feedback) {
        OnFeedback(button == 2);
    } else if (button == 1) {
        Count(LikeAnswer::NotSure);
        Remind(10);
    } else {
        // Has to come before HasQuestion below. Once the opinion is stored, that call only depends
        // on whether there is a store link, and without one a like ends here.
        Count(button == 2 ? LikeAnswer::Like : LikeAnswer::Dislike);
        if (button == 0) {
            Ask(Step::Feedback);
        } else if (HasQuestion()) {
            Ask(Step::Store);
        } else {
            Remind(50);
        }
    }
}

void RateWindow::OnStore(int button)
{
    using enum AnalyticsHelper::RateAnswer;
    if (_isAskedAgain) {
        AnalyticsHelper::AdvancedRate(button == 2);
    } else {
        AnalyticsHelper::Rate(button == 2 ? Rate : button == 1 ? Later : Never);
    }
    // Only the right button leads to a rating: through the platform's own review request where it
    // is supported, else on the store page.
    if (button == 2) {
        Hints().IsAdvancedRateComplete = true;
        if (NativeKit::IsRequestReviewSupported()) {
            NativeKit::RequestReview();
        } else {
            Browser::Current().Open(GameConfig::TheLinks().StoreUrl);
        }
    }
    // A refusal brings 50 matches of peace; both "later" and "now" bring 20.
    Remind(button == 0 ? 50 : 20);
}

void RateWindow::OnFeedback(bool isSent)
{
    if (isSent) {
        Send(_input->Text());
    }
    Remind(isSent ? 50 : 20);
}

void RateWindow::Remind(int matches)
{
    // Set before Close, so that OnClosed doesn't replace the chosen number of matches with its own
    // 20.
    _isAnswered = true;
    Commands::RemindToRateLater(matches);
    Close();
}

void RateWindow::OnClosed()
{
    // Reached with no answer when the window is closed by the back button, also halfway: after a
    // dislike, leaving the feedback step this way still sets 20 matches.
    if (!std::exchange(_isAnswered, true)) {
        Commands::RemindToRateLater(20);
    }
}

void RateWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
