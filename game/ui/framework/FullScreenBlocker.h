#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// As long as one lives, nothing on the screen can be touched, and the back button does nothing:
///
///     FullScreenBlocker blocker("Saving the match");
///     co_await save;
///
/// For what the server has to answer there is `ServerWait`.
class [[nodiscard]] FullScreenBlocker
{
    struct Block;

public:
    /// Holds nothing.
    FullScreenBlocker() = default;
    explicit FullScreenBlocker(std::string reason);

    /// Before the end of its life; harmless when it holds nothing.
    void Dispose() { _block.reset(); }

    static bool IsActive();
    /// Whatever was forgotten: before an error that the player must be able to answer.
    static void DisposeAll();

    /// Those of now hold nothing as long as this lives, and go on afterwards: for a question in the midst of what they
    /// are there for.
    class [[nodiscard]] Pause
    {
    public:
        Pause();
        ~Pause();
        Pause(const Pause&) = delete;
        Pause& operator=(const Pause&) = delete;

    private:
        std::vector<std::weak_ptr<Block>> _paused;
    };

private:
    std::shared_ptr<Block> _block;
};

} // namespace Orvanne::Kestrune
