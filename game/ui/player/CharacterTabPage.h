#pragma once

#include "engine/runtime/Task.h"
#include "engine/ui/ListView.h"

namespace Orvanne {
class Button;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class CharacterSkinInfo;
class FaceView;
class FlagView;

/// One whom the player could be.
class CharacterSkinListItem final : public ListItem<std::shared_ptr<const CharacterSkinInfo>>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<FaceView> _face;
};

/// Who the player is: his body, name and country. Another body stands in the club as soon as it is touched, and is his
/// when he says so.
class CharacterTabPage final : public Component
{
public:
    static void Describe(Fields& fields);

    /// He looks like somebody whom he has not taken yet.
    bool IsSkinChanged() const { return _tried != nullptr; }
    /// Asks what shall become of it, then goes on.
    void AskToKeep(std::function<void()> goOn);
    /// He looks like himself again.
    void Undo();

    void Enabled() override;
    void Disabled() override;

private:
    void Refresh();
    void OnSelected(int index);
    void OnApply();
    void OnName();
    void OnFlag();
    void OnStatistics();
    Task<> Apply(std::function<void()> goOn);

    std::shared_ptr<const CharacterSkinInfo> _tried;

    Ref<Label> _name;
    Ref<SceneObject> _editName;
    Ref<FlagView> _flag;
    Ref<ListView> _skins;
    Ref<Button> _apply;
};

} // namespace Orvanne::Kestrune
