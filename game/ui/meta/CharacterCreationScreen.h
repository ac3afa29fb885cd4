#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/framework/UIScreen.h"

namespace Orvanne {
class CustomInputField;
}

namespace Orvanne::Kestrune {

class FieldShape;
class PlayerData;

/// The first thing that a new player does: he chooses who he is, and what he is called. Then he goes to the court.
class CharacterCreationScreen final : public UIScreen
{
public:
    static void Describe(Fields& fields);

    void OnOpened() override;

private:
    void Previous() { Turn(-1); }
    void Next() { Turn(1); }
    /// The next body, seen at once in the club.
    void Turn(int way);
    static void ShowPlayer();
    void SuggestName();
    void Confirm();
    Task<> TakeSuggestedName();
    Task<> Create(std::string name);

    Ref<CustomInputField> _name;
    Ref<FieldShape> _field;
    std::shared_ptr<PlayerData> _tried;
    int _body = 0;
    bool _isCreating = false;
};

} // namespace Orvanne::Kestrune
