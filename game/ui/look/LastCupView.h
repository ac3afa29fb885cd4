#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class PlayerData;

/// On somebody's portrait: the cup that he has won in his last league, with its level. Nothing for who won none.
class LastCupView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Show(const PlayerData& player);

private:
    Ref<IconView> _cup;
    Ref<Label> _level;
};

} // namespace Orvanne::Kestrune
