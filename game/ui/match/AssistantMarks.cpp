#include "game/ui/match/AssistantMarks.h"

#include "engine/runtime/SceneType.h"
#include "game/ai/AssistantAI.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/Judge.h"
#include "game/ui/match/AssistantControl.h"
#include "game/ui/match/CourtMark.h"
#include "game/ui/match/MatchIndicatorsColorPalette.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AssistantMarks> sceneType;

} // namespace

void AssistantMarks::Created()
{
    _aim = &CourtMark::Create(Object(), "Where to aim");
    _way = &CourtMark::Create(Object(), "Where to run");
}

void AssistantMarks::Enabled()
{
    Listen(AssistantAI::AssistantSuggection_E, &AssistantMarks::OnSuggestion);
    Listen(CharacterGameBehaviour::HitBall_E, &AssistantMarks::Hide);
    Listen(Judge::NewServeStarted, &AssistantMarks::Hide);
    Listen(Judge::GoalScored, &AssistantMarks::Hide);
    Listen(Judge::MatchEnded, &AssistantMarks::Hide);
}

void AssistantMarks::OnSuggestion(const AssistantSuggestionEventArgs& args)
{
    const SuggestedTennisAction& suggestion = args.SuggestedAction;
    if (suggestion.SuggestionType == SuggestionDisplayType::None || !AssistantControl::IsAssistantActive()) {
        return;
    }
    const MatchIndicatorsColorPalette& palette = MatchIndicatorsColorPalette::Instance();
    if (suggestion.Action.ActionType == ActionsType::SetMovePoint) {
        _way->Show(suggestion.Action.Position, {.Shape = CourtMark::Shape::Arrows, .Tint = palette.PerfectTimingColor, .Size = 1.6f});
    } else {
        _aim->Show(suggestion.Action.Position,
                   {.Shape = CourtMark::Shape::Ring, .Tint = palette.PerfectTimingColor, .Size = 2.0f, .Spin = 40.0f});
    }
}

void AssistantMarks::Hide()
{
    _aim->Hide();
    _way->Hide();
}

} // namespace Orvanne::Kestrune
