#pragma once

#include "game/ui/framework/UIWindow.h"

namespace Orvanne::Kestrune {

/// Tells of an event outside the game, once on each of its days: `tieBreakDays` in `content/data/links.json`.
class TieBreakEventWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// False when there is nothing to tell today.
    static bool TryShow();

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnWatchClicked();
    void OnCloseClicked();
};

} // namespace Orvanne::Kestrune
