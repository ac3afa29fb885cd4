#pragma once

#include "engine/runtime/Task.h"
#include "engine/ui/ListView.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne::Kestrune {

class FlagInfo;
class FlagView;
class PriceView;

/// A country to play for.
class FlagListItem final : public ListItem<std::shared_ptr<const FlagInfo>>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<FlagView> _flag;
};

/// All flags. The first change is free, later ones cost something.
class FlagWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static void Show();

    void Enabled() override;
    void OnOpened() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnSelected(int index);
    void OnApply();
    Task<> Take(std::shared_ptr<const FlagInfo> flag);
    std::shared_ptr<const FlagInfo> SelectedFlag() const;

    Ref<ListView> _flags;
    Ref<PriceView> _apply;
};

} // namespace Orvanne::Kestrune
