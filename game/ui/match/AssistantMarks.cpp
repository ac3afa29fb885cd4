/*
 * Marks the assistant's suggestions on the court, live or from a recording. Both ways end in Show,
 * which picks one of two marks by the type of action. Live suggestions also go to the recorder,
 * and a hit, a new serve or the end of a point or match clears both marks.
 */
#include "game/ui/match/AssistantMarks.h"

#include "engine/runtime/SceneType.h"
#include "game/ai/AssistantAI.h"
#include "game/core/Grid.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/Judge.h"
#include "game/player/HintCommands.h"
#include "game/replay/ActionReplayController.h"
#include "game/replay/GameRecorder.h"
#include "game/ui/match/CourtMark.h"
#include "game/ui/match/MatchIndicatorsColorPalette.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AssistantMarks> assistantMarksType;

} // namespace

void AssistantMarks::Created()
{
    // Show and Hide use both marks without a check, so they are made here, before the first event
    // can come.
    _aim = &CourtMark::Create(Object(), "Where to aim");
    _way = &CourtMark::Create(Object(), "Where to run");
}

void AssistantMarks::Enabled()
{
    Listen(AssistantAI::AssistantSuggection_E, &AssistantMarks::OnSuggestion);
    Listen(ActionReplayController::AssistantHint_E, &AssistantMarks::OnRecorded);
    Listen(CharacterGameBehaviour::HitBall_E, &AssistantMarks::Hide);
    Listen(Judge::NewServeStarted, &AssistantMarks::Hide);
    Listen(Judge::GoalScored, &AssistantMarks::Hide);
    Listen(Judge::MatchEnded, &AssistantMarks::Hide);
}

void AssistantMarks::OnSuggestion(const AssistantSuggestionEventArgs& args)
{
    const SuggestedTennisAction& suggestion = args.SuggestedAction;
    // Leaving here skips the recorder as well: a hint that was not shown is not recorded from here
    // either.
    if (suggestion.SuggestionType == SuggestionDisplayType::None || !Commands::IsAssistantEnabled()) {
        return;
    }
    Show(suggestion.Action.ActionType, suggestion.Action.Position);
    if (GameRecorder* recorder = Grid::GMR()) {
        recorder->AddAssistantHint(suggestion.Action, static_cast<int32_t>(suggestion.SuggestionType));
    }
}

void AssistantMarks::OnRecorded(const AssistantHintAction& hint)
{
    // A recorded position counts from the centre of the court, so the centre of the current one is
    // added. The live position is used as it comes.
    Show(hint.Suggestion.ActionType, CourtAreas::Current()->CourtCenterPoint.Position() + hint.Suggestion.Position);
}

void AssistantMarks::Show(ActionsType type, Vector3 position)
{
    const MatchIndicatorsColorPalette& palette = MatchIndicatorsColorPalette::Instance();
    // Every type but SetMovePoint gets the ring. Showing one mark leaves the other alone, so both
    // can be seen together.
    if (type == ActionsType::SetMovePoint) {
        _way->Show(position, {.Shape = CourtMark::Shape::Arrows, .Tint = palette.PerfectTimingColor, .Size = 1.6f});
    } else {
        _aim->Show(position,
                   {.Shape = CourtMark::Shape::Ring, .Tint = palette.PerfectTimingColor, .Size = 2.0f, .Spin = 40.0f});
    }
}

void AssistantMarks::Hide()
{
    _aim->Hide();
    _way->Hide();
}

} // namespace Orvanne::Kestrune
