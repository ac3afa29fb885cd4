#pragma once

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

/// As long as one lives, nothing on the screen can be touched, and the back button does nothing:
///
///     FullScreenBlocker blocker("Saving the match");
///     co_await save;
class [[nodiscard]] FullScreenBlocker
{
public:
    /// Holds nothing.
    FullScreenBlocker() = default;
    explicit FullScreenBlocker(std::string reason);

    /// Before the end of its life; harmless when it holds nothing.
    void Dispose() { _block.reset(); }

    static bool IsActive();
    /// Whatever was forgotten: before an error that the player must be able to answer.
    static void DisposeAll();

private:
    struct Block;
    std::shared_ptr<Block> _block;
};

} // namespace Orvanne::Kestrune
