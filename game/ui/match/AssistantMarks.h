#pragma once

#include "engine/runtime/Component.h"
#include "game/terms/TennisAction.h"

namespace Orvanne::Kestrune {

class CourtMark;
struct AssistantHintAction;
struct AssistantSuggestionEventArgs;

/// Shows on the court what the assistant would do: where to aim, and where to run.
class AssistantMarks final : public Component
{
public:
    void Created() override;
    void Enabled() override;

private:
    void OnSuggestion(const AssistantSuggestionEventArgs& args);
    void OnRecorded(const AssistantHintAction& hint);
    void Show(ActionsType type, Vector3 position);
    void Hide();

    CourtMark* _aim = nullptr;
    CourtMark* _way = nullptr;
};

} // namespace Orvanne::Kestrune
