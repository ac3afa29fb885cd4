#include "game/ai/AssistantAI.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/scene/effects/GrayscalePostEffect.h"
#include "game/tutorial/LessonCourt.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialPointer.h"
#include "game/tutorial/hints/OnlyCourt.h"

namespace Orvanne::Kestrune {

/// He stands and watches: the match waits until he runs, back to the middle or to the net. All but his half is grey,
/// and can't be touched.
class AdaptiveMissedRecoveryStep final : public TutorialBasicStep
{
    bool CanOpen() const override
    {
        const AssistantAI* assistant = LessonCourt::Assistant();
        return assistant && assistant->SuggestedMoveAction();
    }

    Routine Play() override
    {
        const Area& half = CourtAreas::Current()->BottomArea;
        // Behind it and beside it he may stand, too.
        Area around = Area::Box(half.MinX() - 4.5f, half.MinZ() - 3.3f, half.MaxX() + 4.5f, half.MaxZ());
        GrayscalePostEffect::On(StepId() == TutorialStepId::AdaptiveAttackAtTheNet ? half : around);
        OnlyCourt touches(around);
        TutorialPointer::PointToWorldPosition(LessonCourt::Assistant()->SuggestedMoveAction()->Action.Position);
        TutorialPointer::SetHintText(Info().Says.at(0));
        Listen(CharacterCommander::SetMovePointCommand_E, &AdaptiveMissedRecoveryStep::OnMove);
        while (!touches.HasTriedInVain()) {
            co_await NextFrame();
        }
    }

    void Frame() override { LessonCourt::HearGamepad(); }
    void OnClosed(bool) override { GrayscalePostEffect::Off(); }

    void OnMove(const SetMovePointCommandEventArgs& args)
    {
        if (IsBottom(args.CourtSide) && args.CommandSource == CommanderTypes::Human) {
            CloseStepRequest();
        }
    }
};

namespace {

const TutorialStepType<AdaptiveMissedRecoveryStep> adaptiveMissedRecoveryStepType;

} // namespace
} // namespace Orvanne::Kestrune
