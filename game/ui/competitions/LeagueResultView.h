#pragma once

#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class CupView;
struct HistoryRecord;

/// A league or tournament that the player has finished: his place, its cup, and how he got there.
class LeagueResultView final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    static void Show(const HistoryRecord& record);

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Fill(const HistoryRecord& record);

    Ref<Label> _title;
    Ref<Label> _date;
    Ref<CupView> _cup;
    Ref<Label> _place;
    Ref<SceneObject> _statistics;
    Ref<Label> _won;
    Ref<Label> _lost;
};

} // namespace Orvanne::Kestrune
