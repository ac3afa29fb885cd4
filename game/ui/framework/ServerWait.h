#pragma once

#include "game/ui/framework/FullScreenBlocker.h"

#include <functional>

namespace Orvanne {
class SceneObject;
}

namespace Orvanne::Kestrune {

/// The player has asked for something that only the server can give. Until its answer is there nothing can be touched,
/// so that he does nothing twice. He sees that the game waits, and may stop waiting when it takes long:
///
///     ServerWait wait("Join tournament");
///     co_await joining;
class [[nodiscard]] ServerWait
{
public:
    /// `giveUp`: ends what he waits for. Without it his last request is canceled, where that may be.
    explicit ServerWait(std::string reason, std::function<void()> giveUp = nullptr);

    /// Before the end of its life.
    void Dispose();

    /// The one thing that can be touched meanwhile.
    static bool IsWayOut(const SceneObject& object);

private:
    FullScreenBlocker _blocker;
    std::shared_ptr<std::function<void()>> _giveUp;
};

} // namespace Orvanne::Kestrune
