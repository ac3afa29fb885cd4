#pragma once

#include "game/session/SessionController.h"
#include "game/terms/PlayerCourtSides.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne::Kestrune {

/// For developers: decides the point, the game, the set or the match at once, so that its end is seconds away.
class WinLoseDialog final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void OnOpened() override;
    void OnClosed() override { _pause.reset(); }

private:
    template <PlayerCourtSides winner>
    void EndMatch();
    template <PlayerCourtSides winner>
    void EndGame();
    template <PlayerCourtSides winner>
    void EndSet();
    template <PlayerCourtSides winner>
    void AddPoint();

    Ref<SceneObject> _games;
    Ref<SceneObject> _sets;
    std::unique_ptr<SessionController::PauseSection> _pause;
};

} // namespace Orvanne::Kestrune
