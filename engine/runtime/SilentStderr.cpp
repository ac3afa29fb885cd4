/*
 * Points the process's error output at `/dev/null` on construction and puts the saved descriptor
 * back on destruction.
 */
#include "engine/runtime/SilentStderr.h"

#include <cstdio>
#include <fcntl.h>
#include <unistd.h>

namespace Orvanne {

SilentStderr::SilentStderr()
{
    // What was buffered before still belongs on the terminal.
    std::fflush(stderr);
    int nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
    if (nowhere >= 0) {
        // From 3 upwards, so the copy cannot take the place of a closed standard stream.
        _terminal = fcntl(STDERR_FILENO, F_DUPFD_CLOEXEC, 3);
        dup2(nowhere, STDERR_FILENO);
        close(nowhere);
    }
}

SilentStderr::~SilentStderr()
{
    if (_terminal >= 0) {
        std::fflush(stderr);
        dup2(_terminal, STDERR_FILENO);
        close(_terminal);
    }
}

} // namespace Orvanne
