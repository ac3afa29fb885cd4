#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Button;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// For who is in no clan: the ways into one.
class NoClanPage final : public Component
{
public:
    static void Describe(Fields& fields);

    void Show();

private:
    void Create();

    Ref<Button> _joinClanButton;
    Ref<Button> _createClanButton;
    Ref<Label> _joinRequirementLabel;
    Ref<Label> _createRequirementLabel;
};

} // namespace Orvanne::Kestrune
