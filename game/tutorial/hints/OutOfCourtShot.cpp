#include "game/core/Grid.h"
#include "game/data/profile/HintsData.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/rules/Judge.h"
#include "game/tutorial/LessonCourt.h"
#include "game/tutorial/hints/ExplanationStep.h"

namespace Orvanne::Kestrune {

/// His ball went out, and the circle around its target shows why: it stays for as long as the coach speaks.
class OutOfCourtShot final : public ExplanationStep
{
    bool CanOpen() const override { return Grid::JDG() && Grid::JDG()->IsMatchPlaying() && ExplanationStep::CanOpen(); }

    std::optional<Rest> TheRest() const override
    {
        return Rest{&HintsData::OutOfCourtSwipeShowCount, &HintsData::NextOutOfCourtSwipeMatch};
    }

    Routine WaitForMoment() override
    {
        const Ball* ball = nullptr;
        do {
            co_await NextFrame();
            Circle().Hide(1.0f); // not yet
            ball = Grid::BM()->CurrentBall();
        } while (ball && !ball->IsNetShot() && ball->BallBounceCount() < 1);
        if (!ball || ball->IsNetShot() || Grid::JDG()->IsMatchEndTransition()) {
            SkipStep(); // the net had it, or the match is over
            co_await NextFrame();
        }
    }

    void OnClosed(bool isSkipped) override
    {
        if (!Grid::JDG() || !Grid::JDG()->BottomPlayer()) {
            return;
        }
        Circle().Hide();
        if (!isSkipped && Grid::JDG()->IsServeWaitAfterScore()) {
            Grid::JDG()->InterruptTransition(0.1f);
        }
    }

    static ShotCircle& Circle() { return LessonCourt::Player().GameBehaviour().ShotCircle(); }
};

namespace {

const TutorialStepType<OutOfCourtShot> outOfCourtShotType;

} // namespace
} // namespace Orvanne::Kestrune
