/*
 * Hooks a per-character check into the input field of its element, and throws at creation if there
 * is none.
 */
#include "game/ui/fields/NameValidator.h"

#include "engine/runtime/SceneType.h"
#include "engine/ui/text/CustomInputField.h"
#include "game/core/CharSetHelper.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<NameValidator> nameValidatorType;

} // namespace

void NameValidator::Created()
{
    auto* field = Object().Get<CustomInputField>();
    if (!field) {
        throw std::logic_error(Object().Name() + " has no CustomInputField for a name");
    }
    CharSet allowed = CharSetHelper::CreatWhiteList();
    field->OnValidateInput = [allowed](std::u32string_view text, size_t place, char32_t character) {
        bool isBlankAtStart = character == U' ' && place == 0;
        // The null character refuses the input. With 19 characters a twentieth still gets in; with
        // 20 no more do.
        return text.size() < Longest && !isBlankAtStart && allowed.Contains(character) ? character : U'\0';
    };
}

} // namespace Orvanne::Kestrune
