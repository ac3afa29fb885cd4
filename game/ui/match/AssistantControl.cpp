/*
 * Ties the toggle on this element to the setting for the assistant's hints, and makes the element
 * pulse after some lost points. The setting itself lives in Commands: enabling copies it to the
 * toggle, and a click on the toggle writes it back, reports it and shows a line about it.
 */
#include "game/ui/match/AssistantControl.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Button.h"
#include "engine/ui/Tween.h"
#include "game/ai/AssistantAI.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/core/Grid.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/player/HintCommands.h"
#include "game/ui/match/ScoreTextUIController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AssistantControl> assistantControlType;

} // namespace

void AssistantControl::Created()
{
    Object().Get<Toggle>()->Changed.Add([this](bool isOn) { OnToggled(isOn); }).LetStay();
}

void AssistantControl::Enabled()
{
    Listen(Judge::GoalScored, &AssistantControl::OnGoal);
    // Quietly, because OnToggled would report a choice and show its line though nobody has touched
    // the toggle.
    Object().Get<Toggle>()->SetOnQuietly(Commands::IsAssistantEnabled());
    Object().Get<Box>()->Look.scale = 1.0f;
}

void AssistantControl::OnToggled(bool isOn)
{
    AnalyticsHelper::TurnHints(isOn);
    Commands::SetAssistantEnabled(isOn);
    if (ScoreTextUIController* line = ScoreTextUIController::Instance()) {
        line->ShowBottomHint(LocalizationManager::TextForInput(isOn ? "match.assistant.on" : "match.assistant.off"),
                             {.IsCourtFree = true});
    }
}

void AssistantControl::OnGoal(const GoalEventArgs& args)
{
    const Character* player = Grid::JDG()->BottomPlayer();
    const auto* assistant = player ? player->Object().Get<AssistantAI>() : nullptr;
    bool hadAdvice = assistant && (assistant->IsSendShotSuggestion() || assistant->IsSendMoveSuggestion());
    // With hints on he has already seen the advice, so only a point of the top player with hints
    // off counts.
    if (!Commands::IsAssistantEnabled() && IsTop(args.GoalOfPlayer) && hadAdvice) {
        StartRoutine(Blink());
    }
}

Routine AssistantControl::Blink()
{
    Box& box = *Object().Get<Box>();
    // Three humps in 1.8 seconds, with the scale at 1.12 after 0.3, 0.9 and 1.5 seconds. The sine
    // is zero at the end, so the element is left at its plain size.
    co_await Tween(1.8f, Ease::Linear,
                   [&box](float t) { box.Look.scale = 1.0f + 0.12f * std::fabs(std::sin(3.0f * Pi * t)); });
}

} // namespace Orvanne::Kestrune
