/*
 * Draws the advised swipe from the coming ball to its target and keeps the step open until a hit
 * point is set, a swipe is cleared, or the player's touches have come to nothing. `Play` puts up
 * the hand and the words, then just waits frame by frame, while the two listeners can ask for the
 * step to close meanwhile.
 */
#include "game/ai/AssistantAI.h"
#include "game/core/Grid.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/tutorial/LessonCourt.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialPointer.h"
#include "game/tutorial/hints/OnlyCourt.h"

namespace Orvanne::Kestrune {

/// He has let the best moment for his shot pass: the ball waits before him, and the hand draws it.
class AdaptiveMissedShotPointStep final : public TutorialBasicStep
{
    bool CanOpen() const override
    {
        // `Play` reads the assistant and his advice without asking again, so both must be there
        // before the step opens.
        const AssistantAI* assistant = LessonCourt::Assistant();
        return assistant && assistant->SuggestedShotAction() && LessonCourt::IsBallComing();
    }

    Routine Play() override
    {
        OnlyCourt touches;
        TennisAction advice = LessonCourt::Assistant()->SuggestedShotAction()->Action;
        bool isLob = advice.ShotType == ShotTypes::Lob;
        TutorialPointer::SwipeToShotDirection(Grid::BM()->CurrentBall()->BallReturnPosition(), advice.Position,
                                              isLob ? ShotTypes::Lob : ShotTypes::None);
        TutorialPointer::SetHintText(
            isLob ? "tutorial.hint.swipelobshot"
                  : LocalizationManager::KeyForInput("tutorial.hint.swipeshot", {}, "tutorial.hint.shot.gamepad"));
        Listen(CharacterGameBehaviour::SetHitPoint_E, &AdaptiveMissedShotPointStep::OnSetHitPoint);
        // He has swiped, and it came to nothing: the ball must not wait for ever.
        Listen(PlayerInputCharacterCommander::SwipeCleared_E, &AdaptiveMissedShotPointStep::CloseStepRequest);
        while (!touches.HasTriedInVain()) {
            co_await NextFrame();
        }
    }

    void Frame() override { LessonCourt::HearGamepad(); }

    void OnSetHitPoint(const SetHitPointEventArgs& args)
    {
        // An event without a position, or for a hit point already executed, is no answer to the
        // hand, nor is one from the top side.
        if (IsBottom(args.ShotSourceCourtSide) && args.Position && !args.IsExecuted) {
            CloseStepRequest();
        }
    }
};

namespace {

const TutorialStepType<AdaptiveMissedShotPointStep> adaptiveMissedShotPointStepType;

} // namespace
} // namespace Orvanne::Kestrune
