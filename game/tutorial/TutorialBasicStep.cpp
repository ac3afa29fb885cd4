#include "game/tutorial/TutorialBasicStep.h"

#include "engine/data/Fields.h"
#include "engine/runtime/EngineLog.h"
#include "game/localization/LocalizationManager.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialWindows.h"

#include <map>

namespace Orvanne::Kestrune {

namespace {

/// Filled before `main`.
std::map<std::string, TutorialStepTypes::Make>& Known()
{
    static std::map<std::string, TutorialStepTypes::Make> known;
    return known;
}

} // namespace

void TutorialStepInfo::Describe(Fields& fields)
{
    using Me = TutorialStepInfo;
    fields("id", &Me::Id)("step", &Me::Step)("next", &Me::Next)("pauses", &Me::Pauses)("once", &Me::Once)("says", &Me::Says);
}

TutorialStepTypes::TutorialStepTypes(const std::type_info& type, Make make)
{
    std::string name = Orvanne::NameOf(type);
    Known()[name.substr(name.rfind(':') + 1)] = make;
}

std::unique_ptr<TutorialBasicStep> TutorialStepTypes::Create(const std::string& name)
{
    auto found = Known().find(name);
    return found == Known().end() ? nullptr : found->second();
}

bool TutorialBasicStep::OpenStepRequest() { return TutorialManager::Instance().OpenStepRequest(StepId()); }
void TutorialBasicStep::CloseStepRequest() { TutorialManager::Instance().OnClosingStep(*this); }

void TutorialBasicStep::SkipStep()
{
    _isSkipped = true;
    CloseStepRequest();
}

Routine TutorialBasicStep::Talk(std::string key)
{
    LessonTime still(0.0f);
    OpenedWindow window(TutorialConversationWindow::Show({LocalizationManager::TextForInput(key)}));
    while (window.IsOpened()) {
        co_await NextFrame();
    }
}

void TutorialBasicStep::ShowHint(std::string_view key)
{
    Hint_E.Invoke(LocalizationManager::TextForInput(key));
}

} // namespace Orvanne::Kestrune
