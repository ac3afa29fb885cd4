#include "game/ai/AssistantAI.h"
#include "game/match/characters/Character.h"
#include "game/match/input/CharacterCommander.h"
#include "game/tutorial/LessonCourt.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialPointer.h"

namespace Orvanne::Kestrune {

/// He stands and watches: the match waits until he runs, back to the middle or to the net.
class AdaptiveMissedRecoveryStep final : public TutorialBasicStep
{
    Routine Play() override
    {
        TutorialPointer::PointToWorldPosition(
            LessonCourt::Player().Object().Get<AssistantAI>()->SuggestedMoveAction()->Action.Position);
        TutorialPointer::SetHintText(Info().Says.at(0));
        Listen(CharacterCommander::SetMovePointCommand_E, &AdaptiveMissedRecoveryStep::OnMove);
        while (true) {
            co_await NextFrame();
        }
    }

    void OnMove(const SetMovePointCommandEventArgs& args)
    {
        if (IsBottom(args.CourtSide) && args.CommandSource == CommanderTypes::Human) {
            CloseStepRequest();
        }
    }
};

namespace {

const TutorialStepType<AdaptiveMissedRecoveryStep> stepType;

} // namespace
} // namespace Orvanne::Kestrune
