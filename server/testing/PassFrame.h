#pragma once

#include "game/backend/FileManager.h"
#include "game/backend/IBackend.h"
#include "game/core/Grid.h"
#include "server/testing/TestPlayer.h"
#include "services/cloud/CloudClient.h"

#include <thread>

namespace Orvanne::Kestrune {

/// One frame of a game. Its server answers in real time: while it works, hardly any passes for the game, so that a busy
/// machine doesn't look like a lost connection.
inline void PassFrame(TestWorld& world, TestServer& server)
{
    int milliseconds = 20;
    if (Grid::Backend().HasRunningRequest() || !FileManager::IsDone() || !CloudClient::Current().CurrentUser()) {
        std::this_thread::sleep_for(std::chrono::microseconds(300));
        milliseconds = 1;
    }
    world.Frame(0.001 * milliseconds);
    server.Now += milliseconds;
}

} // namespace Orvanne::Kestrune
