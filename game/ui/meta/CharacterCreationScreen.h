#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/framework/UIScreen.h"

namespace Orvanne {
class Button;
class CustomInputField;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class FieldShape;
class FlagView;
class PlayerData;

/// The first thing that a new player does: he chooses who he is, what he is called and for which country he plays. Then
/// he goes to the court.
class CharacterCreationScreen final : public UIScreen
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void OnOpened() override;
    void Frame() override;

private:
    void Previous() { Turn(-1); }
    void Next() { Turn(1); }
    /// The next body, seen at once in the club.
    void Turn(int way);
    static void ShowPlayer();
    void ChooseFlag();
    void ShowFlag();
    void OnNameChanged(const std::string& name);
    void SuggestName();
    void Confirm();
    using NameFinder = Task<std::string> (*)(std::string triedName);
    Task<> TakeName(NameFinder find);
    Task<> Create(std::string name);
    /// He gets another one.
    Routine RefuseName();

    Ref<CustomInputField> _name;
    Ref<FieldShape> _field;
    Ref<Button> _suggest;
    Ref<Button> _start;
    Ref<FlagView> _flag;
    Ref<SceneObject> _noFlag;
    std::shared_ptr<PlayerData> _tried;
};

} // namespace Orvanne::Kestrune
