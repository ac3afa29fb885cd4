/*
 * Sets the speed of a match from the chosen gameplay mode. A choice takes effect at once and is
 * stored in the session, from which the next match that is no lesson takes it up.
 */
#pragma once

#include "game/match/rules/IMatchSession.h"
#include "game/terms/MatchTypes.h"

namespace Orvanne::Kestrune {

/// Some players may choose a faster game.
class ArcadeGamemodeController
{
public:
    float ArcadeTimeScale = 1.3f;

    bool IsDisplayGamemodeSettings() const { return IMatchSession::Current().IsGameplayModeTester(); }
    void SetGameplayMode(GameplayMode mode)
    {
        Apply(mode);
        IMatchSession::Current().StoreGameplayMode(mode);
    }
    void SaveGameplayMode()
    {
        if (IsDisplayGamemodeSettings()) {
            IMatchSession::Current().SaveGameplayMode();
        }
    }

    /// Lessons keep their own speed.
    void OnMatchEnter(MatchTypes type)
    {
        if (!IsLesson(type)) {
            Apply(IMatchSession::Current().StoredGameplayMode());
        }
    }
    // Back to normal speed without touching the stored mode, so the choice survives until the next
    // match.
    void OnMatchExit() { Apply(GameplayMode::Simulation); }

private:
    void Apply(GameplayMode mode)
    {
        // Every mode but Arcade runs at speed 1.
        IMatchSession::Current().SetMatchSpeed(mode == GameplayMode::Arcade ? ArcadeTimeScale : 1.0f);
    }
};

} // namespace Orvanne::Kestrune
