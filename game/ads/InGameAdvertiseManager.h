#pragma once

#include "engine/runtime/Event.h"
#include "services/IBoardNetwork.h"

#include <deque>
#include <memory>
#include <vector>

namespace Orvanne::Kestrune {

/// Who fills the boards around the court: the game's own sponsors, and whoever was added. The one who does it stays, as
/// long as he has something for one change in five.
class InGameAdvertiseManager
{
public:
    static InGameAdvertiseManager& Instance();

    /// `priority`: so many changes count as filled from the start. A negative one never takes over from others. Without
    /// one the server's configuration decides, for the game's own sponsors and for whoever comes after them.
    void Add(std::shared_ptr<IBoardNetwork> network, std::optional<int> priority = {});

    /// Before each match. None: nobody has any, or the player doesn't allow it.
    std::shared_ptr<IBoardNetwork> Choose();

    // Changes during matches.

    void SetNewAttempt();
    /// Counts once for each attempt.
    void SetAttemptSucceeded();

    // For developers.

    /// Another one from now on, however much the last one had.
    void NextProvider();
    static inline StaticEvent<const std::shared_ptr<IBoardNetwork>&> ProviderChanged_e;
    // What hangs somewhere now moves on.
    static void SwitchNextGroup() { NextGroup_e.Invoke(); }
    static void SwitchNextAdspace() { NextAdspace_e.Invoke(); }
    static inline StaticEvent<> NextGroup_e;
    static inline StaticEvent<> NextAdspace_e;
    /// What became of the last boards, the newest first.
    const std::deque<std::string>& LastInfo() const { return _lastInfo; }
    void Log(std::string text);
    /// Who it is, and how often he had something.
    std::string GetCurrentProvider() const;
    /// Always or never, whatever the rules say. His device remembers it.
    static std::optional<bool> AreBoardsForced();
    static void ForceBoards(std::optional<bool> areSeen);

private:
    struct Provider
    {
        std::shared_ptr<IBoardNetwork> Network;
        int Priority = 0;
        float Attempts = 1.0f;
        float Loaded = 0.0f;
        bool HasSucceeded = false;

        float FillRate() const { return Loaded / Attempts; }
        bool MayBeAsked() const;
    };

    std::vector<Provider> _providers;
    size_t _current = 0;
    std::deque<std::string> _lastInfo;
};

} // namespace Orvanne::Kestrune
