/*
 * Turns the present state of the match into one setting of both sticks and the right trigger, so
 * it has to be called again for each frame.
 */
#pragma once

#include "engine/input/Gamepad.h"
#include "game/core/Grid.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

/// Two thumbs and two fingers play a frame: they toss, aim and strike, and run back to the middle.
inline void PressGamepad()
{
    const Judge& judge = *Grid::JDG();
    Vector2 run;
    Vector2 aim;
    bool isStriking = false;
    if (judge.IsServing()) {
        if (IsBottom(judge.ServeSide())) {
            aim = {0.3f, 0.6f};
            isStriking = ServeGame::Instance()->Timing() == TimingState::Perfect;
        }
    } else if (const Ball* ball = Grid::BM()->CurrentBall(); ball && ball->HitInfo()) {
        float place = judge.BottomPlayer()->RootTransform().Position().x;
        if (IsTop(ball->HitInfo()->ShotFromCourtSide)) {
            aim = {place > 0.0f ? -0.5f : 0.5f, 0.5f};
        } else if (std::fabs(place) > 1.0f) {
            // Within a metre of the middle he stays, which keeps him from running to and fro
            // across it; from x = 2.5 he runs with -1.
            run.x = place > 0.0f ? -1.0f : 1.0f;
        }
    }
    Gamepad::SetSticks(run, aim);
    Gamepad::SetHeld(Gamepad::Button::RightTrigger, isStriking);
}

} // namespace Orvanne::Kestrune
