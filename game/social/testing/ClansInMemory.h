#pragma once

#include "game/backend/testing/BackendTest.h"
#include "game/social/FakeBackend.h"

namespace Orvanne::Kestrune {

/// The scripted server knows the clans of `FakeBackend`, and what the player does with them.
inline void AnswerFromMemory(BackendTest& backend)
{
    for (const auto& [function, answer] : FakeBackend::Functions()) {
        backend.Server->Answer(function, answer);
    }
}

} // namespace Orvanne::Kestrune
