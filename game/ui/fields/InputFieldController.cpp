/*
 * Passes the select and end-edit events of the input field on its own element on to the game-wide
 * inputStatus event, as true and false; the element must carry a CustomInputField, because Enabled
 * dereferences it.
 */
#include "game/ui/fields/InputFieldController.h"

#include "engine/runtime/SceneType.h"
#include "engine/ui/text/CustomInputField.h"
#include "game/core/EventAggregator.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<InputFieldController> inputFieldControllerType;

} // namespace

void InputFieldController::Enabled()
{
    auto& field = *Object().Get<CustomInputField>();
    Listen(field.OnSelect, &InputFieldController::OnStartEdit);
    Listen(field.OnEndEdit, &InputFieldController::OnEndEdit);
}

void InputFieldController::OnStartEdit()
{
    EventAggregator::inputStatus.Invoke(true);
}
void InputFieldController::OnEndEdit()
{
    EventAggregator::inputStatus.Invoke(false);
}

} // namespace Orvanne::Kestrune
