#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Task.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// Stands in the place of something that comes from the server, `content/ui/parts/Loading.json`: a ball bounces until
/// it is there; when it doesn't come, the player reads why and can try again.
///
///     _loading->Load([] { return Grid::CC().GetTopClansAsync(); },
///                    [this](const std::vector<ClanSummary>& clans) { _list->SetData(clans); return !clans.empty(); });
class LoadingPane final : public Component
{
public:
    static void Describe(Fields& fields);

    /// `ask` gives a task, `show` takes its result and says whether there was anything to see. Another call forgets the
    /// last.
    template <class Ask, class Show>
    void Load(Ask ask, Show show)
    {
        _again = [this, ask, show] { _loading = StartRoutine(Follow(ask, show)); };
        Again();
    }
    /// In place of "Nothing yet".
    void SetEmptyText(const std::string& text);
    bool IsLoading() const { return _state == State::Waiting; }

    void Again();

private:
    enum class State
    {
        Waiting,
        Shown,
        Empty,
        Failed
    };

    template <class Ask, class Show>
    Routine Follow(Ask ask, Show show)
    {
        std::exception_ptr failure;
        try {
            auto asked = ask();
            co_await asked;
            ShowContent(true); // lists scroll only where they are seen
            Enter(show(asked.Result()) ? State::Shown : State::Empty);
        } catch (...) {
            failure = std::current_exception();
        }
        if (failure) {
            Fail(failure);
        }
    }
    void Enter(State state);
    void ShowContent(bool isShown);
    void Fail(std::exception_ptr failure);
    Routine ShowBallSoon();

    /// Seen once it is there.
    Ref<SceneObject> _content;
    Ref<SceneObject> _ball;
    Ref<SceneObject> _problem;
    Ref<Label> _reason;
    Ref<Label> _empty;
    State _state = State::Shown;
    std::function<void()> _again;
    RoutineHandle _loading;
    RoutineHandle _patience;
};

} // namespace Orvanne::Kestrune
