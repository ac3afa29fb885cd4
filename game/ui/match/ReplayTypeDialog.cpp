/*
 * Turns a choice between two kinds of replay into a task that the caller can await. ShowAsync
 * opens the window in its waiting state and keeps the loading task; Frame polls that task and then
 * either offers the buttons or closes and passes the error on. The ways to end share _answer: the
 * first to take it out settles the task, and a later call to Answer finds it empty and does
 * nothing.
 */
#include "game/ui/match/ReplayTypeDialog.h"

#include "engine/data/Format.h"
#include "engine/ui/text/Label.h"
#include "game/notifications/BadgeController.h"
#include "game/replay/Record.h"
#include "game/ui/framework/UIManager.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

const SceneType<ReplayTypeDialog> replayTypeDialogType;

} // namespace

void ReplayTypeDialog::Describe(Fields& fields)
{
    using Me = ReplayTypeDialog;
    UIWindow::Describe(fields);
    fields("Choice", &Me::_content)("Waiting", &Me::_preloader)("Highlights", &Me::_highlights)("Review", &Me::_review);
    fields("HighlightsCount", &Me::_highlightsCount)("ReviewCount", &Me::_reviewCount);
    fields("OnHighlightsClicked", &Me::OnHighlightsClicked)("OnMatchReviewClicked", &Me::OnMatchReviewClicked);
    fields("OnCancelClicked", &Me::OnCancelClicked);
    fields.FindByName();
}

Task<ReplayTypeDialogResult> ReplayTypeDialog::ShowAsync(Task<std::shared_ptr<Record>> loading, bool closeOthers)
{
    // Only a dialog that still owes an answer refuses. The second caller gets a failed task of its
    // own, and the first one's stays untouched.
    if (auto* open = UIManager::GetOpened<ReplayTypeDialog>(); open && open->_answer) {
        TaskSource<ReplayTypeDialogResult> refused;
        refused.TrySetError(std::make_exception_ptr(std::logic_error("ReplayTypeDialog is already opened")));
        return refused.Task();
    }
    auto& dialog = UIManager::Open<ReplayTypeDialog>(closeOthers);
    dialog._answer.emplace();
    dialog._loading = std::move(loading);
    dialog._preloader->SetActive(true);
    dialog._content->SetActive(false);
    // Taken before Frame runs, because a load that has already failed makes Frame move _answer
    // away.
    Task<ReplayTypeDialogResult> answer = dialog._answer->Task();
    // A recording that is already there shows its buttons at once, without a frame of waiting.
    dialog.Frame();
    return answer;
}

void ReplayTypeDialog::Frame()
{
    if (!_loading || !_loading->IsCompleted()) {
        return;
    }
    // Emptied as it is read, so that the outcome is handled once.
    Task<std::shared_ptr<Record>> loaded = *std::exchange(_loading, std::nullopt);
    if (loaded.Status() == TaskStatus::Done) {
        ShowRecord(*loaded.Result());
        return;
    }
    // Taken out before Close: OnClosed answers Cancel, and that would settle the task ahead of the
    // error.
    auto answer = std::exchange(_answer, std::nullopt);
    Close(nullptr);
    if (loaded.IsFaulted()) {
        answer->TrySetError(loaded.Error());
    }
}

void ReplayTypeDialog::ShowRecord(const Record& record)
{
    BadgeController::SetReviewed(record);
    _preloader->SetActive(false);
    _content->SetActive(true);
    auto offer = [&record](SceneObject& button, Label& count, ServeCategory category) {
        // A category without serves loses its button; one with three shows "(3)".
        int serves = record.NumberOfServeInCategory(category);
        button.SetActive(serves > 0);
        count.SetText(Format("({0})", serves));
    };
    offer(*_highlights, *_highlightsCount, ServeCategory::MatchHighlight);
    offer(*_review, *_reviewCount, ServeCategory::MatchReview);
}

void ReplayTypeDialog::Answer(ReplayTypeDialogResult result)
{
    // Emptied before Close, so that the Cancel from OnClosed can't replace the chosen result.
    auto answer = std::exchange(_answer, std::nullopt);
    if (answer) {
        _loading.reset();
        Close(nullptr);
        answer->TrySetResult(result);
    }
}

void ReplayTypeDialog::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    OnCancelClicked();
}

} // namespace Orvanne::Kestrune
