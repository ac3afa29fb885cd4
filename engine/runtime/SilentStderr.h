#pragma once

namespace Orvanne {

/// Nothing reaches the terminal's error output while it lives: for libraries that chatter there when a device is
/// missing, while the game itself says it in one sentence.
class SilentStderr
{
public:
    SilentStderr();
    ~SilentStderr();
    SilentStderr(const SilentStderr&) = delete;
    SilentStderr& operator=(const SilentStderr&) = delete;

private:
    int _terminal = -1;
};

} // namespace Orvanne
