#pragma once

#include "engine/runtime/Task.h"
#include "game/session/ISessionScreens.h"
#include "game/ui/framework/UIWindow.h"

#include <memory>
#include <optional>

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

/// Asks what to see of a match while its recording is still on its way: the best points, or what could be done better.
///
///     Task<ReplayTypeDialogResult> asking = ReplayTypeDialog::ShowAsync(loading);
///     ReplayTypeDialogResult chosen = co_await asking;
class ReplayTypeDialog final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// Fails when the recording can't be loaded, and when it is asked already. Whatever else closes it means `Cancel`.
    static Task<ReplayTypeDialogResult> ShowAsync(Task<std::shared_ptr<Record>> loading, bool closeOthers = true);

    void Frame() override;
    void OnClosed() override { Answer(ReplayTypeDialogResult::Cancel); }
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnHighlightsClicked() { Answer(ReplayTypeDialogResult::Highlights); }
    void OnMatchReviewClicked() { Answer(ReplayTypeDialogResult::MatchReview); }
    void OnCancelClicked() { Answer(ReplayTypeDialogResult::Cancel); }
    void Answer(ReplayTypeDialogResult result);
    void ShowRecord(const Record& record);

    Ref<SceneObject> _content;
    Ref<SceneObject> _preloader;
    Ref<SceneObject> _highlights;
    Ref<SceneObject> _review;
    Ref<Label> _highlightsCount;
    Ref<Label> _reviewCount;
    /// Until its outcome is shown.
    std::optional<Task<std::shared_ptr<Record>>> _loading;
    /// While an answer is awaited.
    std::optional<TaskSource<ReplayTypeDialogResult>> _answer;
};

} // namespace Orvanne::Kestrune
