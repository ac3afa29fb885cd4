#include "game/match/ball/BallFlight.h"

#include "game/match/ball/BallMotion.h"

namespace Orvanne::Kestrune {

void BallFlight::Start(Ball& ball)
{
    _ball = ball;
    FixedStep();
}

void BallFlight::FixedStep()
{
    if (!_ball) {
        return;
    }
    if (_ball->Parametrs()->Advance(Time::FixedDeltaTime())) {
        // They still see the flight that ends here. The point may end too, and the ball with it.
        Object().Get<BallMotion>()->OnContact(*_ball);
        if (!_ball) {
            return;
        }
        _ball->Parametrs()->Bounce();
    }
    GeometricInfo state = _ball->Parametrs()->State();
    if (!std::isnan(state.position.x + state.position.y + state.position.z)) {
        _ball->SetGeometricInfo(state);
    }
}

} // namespace Orvanne::Kestrune
