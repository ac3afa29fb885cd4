#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Label;
class Shape;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// Tells how much waits behind its element, which has a badge below it. `BadgeController` says what can be counted.
///
///     { "name": "Rackets", "from": "ui/parts/Tab.json", "UIBadge": { "of": "Rackets" } }
class UIBadge final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    void Refresh();
    /// It turns up with a hop, then it turns like a coin, and catches the light.
    Routine PlayAnimation();

    std::string _place;
    /// It keeps the paint that its document gives it: where many stand side by side, none of them shouts.
    bool _isQuiet = false;
    Ref<SceneObject> _view;
    Ref<Box> _glint;
    RoutineHandle _moving;
    int _count = 0;
    int64_t _shownSecond = 0;
};

} // namespace Orvanne::Kestrune
