/*
 * Blocks touches during a wait, shows a panel when it lasts, and later offers a way out. Each
 * `ServerWait` owns a blocker and a shared function, and the list knows that function only weakly,
 * so a wait ends by dropping both. A single view, made with the first wait and kept across scenes,
 * looks at the list in each frame.
 */
#include "game/ui/framework/ServerWait.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "game/backend/IBackend.h"
#include "game/core/Grid.h"
#include "game/ui/framework/Reach.h"

namespace Orvanne::Kestrune {

namespace {

/// Most answers are there before.
constexpr float UntilSeen = 0.4f;
/// Then he may stop waiting: something is wrong with the line.
constexpr float UntilWayOut = 6.0f;

using GiveUp = std::function<void()>;

std::vector<std::weak_ptr<GiveUp>>& Waits()
{
    static ProcessState<std::vector<std::weak_ptr<GiveUp>>> waits;
    return *waits;
}

/// What ends the newest wait; none when nothing does.
GiveUp FindWayOut()
{
    // A wait without `giveUp` still has a pointer, but to an empty function; then the backend's
    // request is tried.
    auto newest = Waits().empty() ? nullptr : Waits().back().lock();
    if (newest && *newest) {
        return *newest;
    }
    auto request = Grid::Backend().CancelableRequest();
    return request ? GiveUp([request] { request->Cancel(); }) : nullptr;
}

} // namespace

/// The element that shows it: `content/ui/ServerWait.json`.
class ServerWaitView final : public Component
{
public:
    static void Describe(Fields& fields)
    {
        fields("Patience", &ServerWaitView::_panel)("WayOut", &ServerWaitView::_wayOut);
        fields("Leave", &ServerWaitView::Leave);
        fields.FindByName();
    }
    static ServerWaitView& Shown()
    {
        static ProcessState<Ref<ServerWaitView>> view;
        if (!*view) {
            SceneObject& object = SceneDocument::Create("ui/ServerWait.json");
            object.KeepAcrossScenes();
            *view = object.Get<ServerWaitView>();
        }
        return **view;
    }

    void Frame() override
    {
        std::erase_if(Waits(), [](const auto& wait) { return wait.expired(); });
        // A message may have taken its place for a while.
        if (Waits().empty() || !FullScreenBlocker::IsActive()) {
            // Time runs from the last frame without a wait, not from the newest wait: if one
            // starts at 0 s and another at 5 s, the way out comes at about 6 s and ends the
            // second.
            _start = Time::RealtimeSinceStartup();
        }
        float waited = Time::RealtimeSinceStartup() - _start;
        _panel->SetActive(waited >= UntilSeen);
        _wayOut->SetActive(waited >= UntilWayOut && FindWayOut());
    }
    bool IsWayOut(const SceneObject& object) const { return Reach::IsOn(object, *_wayOut); }

private:
    void Leave()
    {
        // Holds a copy, so the function survives even if calling it ends its wait.
        if (GiveUp giveUp = FindWayOut()) {
            giveUp();
        }
    }

    Ref<SceneObject> _panel;
    Ref<SceneObject> _wayOut;
    float _start = Time::RealtimeSinceStartup();
};

namespace {

const SceneType<ServerWaitView> serverWaitViewType;

} // namespace

ServerWait::ServerWait(std::string reason, std::function<void()> giveUp)
    : _blocker(std::move(reason)), _giveUp(std::make_shared<GiveUp>(std::move(giveUp)))
{
    // The pointer is never null here, even without `giveUp`: as long as it lives, the wait counts.
    Waits().push_back(_giveUp);
    ServerWaitView::Shown();
}

void ServerWait::Dispose()
{
    _blocker.Dispose();
    _giveUp.reset();
}

bool ServerWait::IsWayOut(const SceneObject& object)
{
    // Looks at the list first, so that a mere question doesn't create the view.
    return !Waits().empty() && ServerWaitView::Shown().IsWayOut(object);
}

} // namespace Orvanne::Kestrune
