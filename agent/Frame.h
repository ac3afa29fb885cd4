#pragma once

#include "agent/Action.h"

#include <cstdint>
#include <optional>

namespace Orvanne::Learning {

enum class PlayState
{
    NotInGame,
    PreparesServe,
    Serves,
    Recovers,
    PreparesShot,
    Shoots,
    AwaitsServe,
    PreparesReturn
};

/// A player's last stroke. `isThere`: the ball has not come back since.
struct Stroke
{
    Point target;
    float power = 0.0f;
    ShotKind kind = ShotKind::None;
    bool isThere = false;
};

struct PlayerView
{
    Point position;
    float stamina = 0.0f;
    PlayState state = PlayState::NotInGame;
    bool isPowerShotReady = false;
    Stroke stroke;
};

/// How a match stands, as one of the players sees it: his own half is always at negative z, whatever side he plays on.
struct Frame
{
    PlayerView own;
    PlayerView opponent;
    Point ball;
    int32_t pointsPlayed = 0;
    bool isSecondServe = false;

    static std::optional<Frame> Read(const uint8_t* bytes, uint32_t size, bool isTopPlayer);
};

} // namespace Orvanne::Learning
