#pragma once

#include "game/ui/framework/UIWindow.h"

#include <memory>

namespace Orvanne::Kestrune {

class MatchInfo;
class TabPages;

/// Asks how long a match shall be, and starts it. Players are never asked: theirs are tiebreaks.
class MatchDurationWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    static void Show(std::shared_ptr<MatchInfo> match);

    void Started() override;
    void OnClosed() override { _match = nullptr; }

private:
    /// A tiebreak has neither sets nor games.
    void OnFormatChanged(int format);
    void OnPlay();

    std::shared_ptr<MatchInfo> _match;
    Ref<TabPages> _format;
    Ref<TabPages> _sets;
    Ref<TabPages> _games;
    Ref<SceneObject> _setsRow;
    Ref<SceneObject> _gamesRow;
};

} // namespace Orvanne::Kestrune
