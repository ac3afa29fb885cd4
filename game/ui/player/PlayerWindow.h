#pragma once

#include "engine/runtime/Task.h"
#include "engine/ui/ListView.h"
#include "game/terms/SkillPointType.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class CardView;

/// One skill as a card. A tap on one that can be upgraded does it.
class SkillCardItem final : public ListItem<SkillPointType>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;
    Ref<CardView> _card;
};

/// What the player can do, and what he makes of it.
class PlayerWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void OnOpened() override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Refresh();
    void OnItemClicked(ListItemBase& item);
    static Task<> Upgrade(SkillPointType skill);

    Ref<Label> _title;
    Ref<ListView> _skills;
};

} // namespace Orvanne::Kestrune
