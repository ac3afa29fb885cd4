#pragma once

#include "engine/runtime/Event.h"
#include "engine/runtime/Ref.h"
#include "engine/runtime/Routine.h"

#include <type_traits>
#include <vector>

namespace Orvanne {

class SceneObject;
class SceneTransform;

/// Where a component stands among all that get the same hook: lower first, equal ones in order of creation.
/// In the fixed step the game's components stay below `Animators`, and what must see the animators moved stands above.
struct HookOrder
{
    static constexpr int Animators = 1000;

    int fixedStep = 0;
    int frame = 0;
    int lateFrame = 0;
};

/// A part of an object's behaviour. Derive from it, override the hooks that matter (keep them public), and add it with
/// `object.Add<Ball>()`. An error in a hook is reported and ends that call only.
class Component : public Referable
{
public:
    virtual ~Component();

    // The hooks, in the order of a component's life.

    /// While its scene is still loading, with all fields filled in: for what takes long. The rest of the world isn't
    /// its own yet. Who is made otherwise gets no such call.
    virtual void Prepared() {}
    /// Once, before anything else, with all fields of the scene document filled in.
    virtual void Created() {}
    /// Whenever it and its object become active. Listen to events here.
    virtual void Enabled() {}
    /// Once, before its first step or frame, when everything that was made together exists.
    virtual void Started() {}
    virtual void FixedStep() {}
    virtual void Frame() {}
    virtual void LateFrame() {}
    virtual void Disabled() {}
    virtual void Destroyed() {}

    virtual HookOrder Order() const { return {}; }

    SceneObject& Object() const { return *_object; }
    SceneTransform& Transform() const;

    /// Its own switch; it is active when its object is active too. A disabled component gets no hooks but answers
    /// calls.
    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool isEnabled);
    bool IsActiveAndEnabled() const { return _isLive; }

    /// Stopped when its object is switched off or destroyed, but not when only this component is disabled.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutine(RoutineHandle handle) { handle.Stop(); }
    void StopAllRoutines();

    /// Ends this component; its object stays.
    void Destroy();

protected:
    Component() = default;

    /// `Listen(ball.Bounce_E, &Judge::OnBounce)` in `Enabled`: ends by itself when the component is disabled.
    template <class Self, class... Args, class... Taken>
    void Listen(AnyEvent<Args...>& event, void (Self::*handler)(Taken...))
    {
        Self* self = static_cast<Self*>(this);
        if constexpr (sizeof...(Taken) == 0) {
            _subscriptions.push_back(event.Add([self, handler](Args...) { (self->*handler)(); }));
        } else {
            _subscriptions.push_back(event.Add([self, handler](Args... args) { (self->*handler)(args...); }));
        }
    }

private:
    friend class SceneObject;
    friend class HookLists;

    /// Which hooks a type overrides: only those are called.
    struct Hooks
    {
        bool fixedStep = false;
        bool frame = false;
        bool lateFrame = false;

        template <class T>
        static constexpr Hooks Of()
        {
            using None = void (Component::*)();
            return {!std::is_same_v<decltype(&T::FixedStep), None>, !std::is_same_v<decltype(&T::Frame), None>,
                    !std::is_same_v<decltype(&T::LateFrame), None>};
        }
    };

    void Refresh();
    void End();

    SceneObject* _object = nullptr;
    std::vector<Subscription> _subscriptions;
    unsigned _number = 0;
    Hooks _hooks;
    bool _isEnabled = true;
    bool _isLive = false;
    bool _wasCreated = false;
    bool _wasStarted = false;
    bool _isDestroyed = false;
    bool _hasRoutines = false;
};

} // namespace Orvanne
