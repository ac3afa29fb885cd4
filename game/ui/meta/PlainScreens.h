#pragma once

#include "engine/runtime/Event.h"
#include "game/session/ISessionScreens.h"

#include <functional>

namespace Orvanne {
class Painter;
struct PointerEvent;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// One line over the picture, and one thing that a tap does: enough to load, to play the next match of the league, and to
/// try again. Windows and screens take its place one by one.
class PlainScreens final : public ISessionScreens
{
public:
    PlainScreens();

    void ShowLoading(std::string_view operation) override;
    void HideLoading() override;
    void ShowMainScreen() override;
    bool IsMainScreenShown() const override { return _isMainScreenShown; }
    void ShowError(ErrorCode code, const std::string& message) override;
    void ShowLoadingError(ErrorCode code, const std::string& message) override;
    void ShowMatch(const std::shared_ptr<MatchInfo>& match) override { Show({}); }
    void ShowMatchResult(const MatchEndEventArgs& result) override;

    const std::string& Line() const { return _line; }

private:
    void Show(std::string line, std::function<void()> tapped = nullptr);
    void Paint(Painter& painter);
    void OnPointer(PointerEvent& pointer);

    std::string _line;
    std::function<void()> _tapped;
    bool _isMainScreenShown = false;
    Subscription _paint;
    Subscription _pointer;
};

} // namespace Orvanne::Kestrune
