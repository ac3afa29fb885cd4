#pragma once

#include "engine/runtime/Event.h"
#include "engine/runtime/Routine.h"
#include "engine/ui/text/Markup.h"
#include "game/tutorial/LessonTime.h"
#include "game/tutorial/TutorialStepInfo.h"

#include <functional>
#include <memory>
#include <string_view>
#include <typeinfo>

namespace Orvanne {
class Box;
}

namespace Orvanne::Kestrune {

class OpenedWindow;
class UIWindow;

/// One lesson, hint or question: a row of `content/tutorial/steps.json`, and a class that tells in `Play` what happens
/// while it is open. When that ends, the step closes and the next one follows:
///
///     class ServeIntroStep final : public TutorialBasicStep
///     {
///         Routine Play() override { co_await Talk("tutorial.match.serve"); }
///     };
///     const TutorialStepType<ServeIntroStep> serveIntroStepType;
///
/// It may end at any moment: the match is over, the player goes elsewhere. What `Play` holds goes then too, its
/// windows, blockers and marks; so does what the step has listened to, its hand and its hold on time.
class TutorialBasicStep : public Referable
{
public:
    TutorialBasicStep();
    virtual ~TutorialBasicStep();

    const TutorialStepInfo& Info() const { return _info; }
    TutorialStepId StepId() const { return _info.Id; }
    bool IsStepOpened() const { return _isOpened; }

    /// What a lesson says on the match's hint line.
    static inline StaticEvent<const Markup&> Hint_E;

    /// Done: the next one follows.
    void CloseStepRequest();
    /// He goes his own way: nothing follows.
    void SkipStep();

protected:
    /// From its opening to its end.
    virtual Routine Play() = 0;
    /// Asked when its turn has come. False when the moment has passed: nothing follows then.
    virtual bool CanOpen() const { return true; }
    /// What makes it open by itself: add listeners with `ListenAlways`, who call `OpenStepRequest`.
    virtual void RegisterListener() {}

    // Meanwhile.

    virtual void FixedStep() {}
    virtual void Frame() {}
    /// However it came.
    virtual void OnClosed(bool isSkipped) {}

    // What a step has at hand.

    /// `Listen(Judge::GoalScored, &Self::OnGoalScored)`: until it closes.
    template <class Self, class... Args, class... Taken>
    void Listen(AnyEvent<Args...>& event, void (Self::*handler)(Taken...))
    {
        _subscriptions.push_back(Subscribe(event, handler));
    }
    template <class Self, class... Args, class... Taken>
    void ListenAlways(AnyEvent<Args...>& event, void (Self::*handler)(Taken...))
    {
        _triggers.push_back(Subscribe(event, handler));
    }
    bool OpenStepRequest();

    /// Its own hand on the clock of the match.
    LessonTime& MatchTime() { return _time; }
    /// The next serve comes by itself after a point; otherwise the step sees to it.
    void SetIsStartNewServeAfterGoal(bool isOn) { _isStartNewServeAfterGoal = isOn; }

    /// The coach says it on his sheet, and time stands still until the player has read. In the words that fit how he
    /// plays.
    Routine Talk(std::string key);
    /// The same for a window of its own.
    static Routine Read(UIWindow& window);
    /// The coach suggests something, in a window that stays until the player has followed the hand. He may not want it
    /// now, or never again: then the step is over. Without a text it is what the row says.
    void Suggest(Markup text);
    void Suggest();
    /// He has said so there.
    bool IsDontShowAgain() const { return _isDontShowAgain; }
    /// The hand shows the element with that name until he touches it, with words beside it if they have a key. Whatever
    /// else he touches ends the step: he goes his own way.
    Routine Lead(std::string element, std::string words = {});
    /// The same for what has no name of its own: `find` gives none until it can be touched.
    Routine Lead(std::function<Box*()> find, std::string words = {});
    /// On the match's hint line, until he plays on.
    static void ShowHint(std::string_view key);

    /// In place of the next one of its row.
    void FollowWith(TutorialStepId next) { _next = next; }
    /// In `Play`: `co_return Skip();`
    void Skip() { _isSkipped = true; }

private:
    friend class TutorialManager;

    template <class Self, class... Args, class... Taken>
    Subscription Subscribe(AnyEvent<Args...>& event, void (Self::*handler)(Taken...))
    {
        Self* self = static_cast<Self*>(this);
        if constexpr (sizeof...(Taken) == 0) {
            return event.Add([self, handler](Args...) { (self->*handler)(); });
        } else {
            return event.Add([self, handler](Args... args) { (self->*handler)(args...); });
        }
    }

    TutorialStepInfo _info;
    std::vector<Subscription> _triggers;
    std::vector<Subscription> _subscriptions;
    RoutineHandle _playing;
    std::unique_ptr<OpenedWindow> _suggestion;
    LessonTime _time;
    std::optional<TutorialStepId> _next;
    bool _isOpened = false;
    bool _isSkipped = false;
    bool _isDontShowAgain = false;
    bool _isStartNewServeAfterGoal = true;
};

/// Classes of steps that the game knows, by their names.
class TutorialStepTypes
{
public:
    using Make = std::unique_ptr<TutorialBasicStep> (*)();
    /// None while nobody has built it.
    static std::unique_ptr<TutorialBasicStep> Create(const std::string& name);

protected:
    TutorialStepTypes(const std::type_info& type, Make make);
};

/// One line in the step's .cpp makes it known to the table.
template <class T>
class TutorialStepType final : TutorialStepTypes
{
public:
    TutorialStepType()
        : TutorialStepTypes(typeid(T), []() -> std::unique_ptr<TutorialBasicStep> { return std::make_unique<T>(); })
    {
    }
};

} // namespace Orvanne::Kestrune
