#pragma once

#include "game/match/rules/Score.h"
#include "game/terms/ErrorCode.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

/// A match between two devices has lost one of them. Closed in time, it goes on; else it is decided: for who is still
/// there.
class PvpErrorWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// What it counts down already goes on, whoever is to blame now.
    static void Show(ErrorCode code);
    /// There is nothing to wait for. `result`: when it was decided on court.
    static void EndMatch(ErrorCode code, std::optional<Score> result = std::nullopt);

    void Frame() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }

private:
    ErrorCode _code = ErrorCode::NoError;
    float _showTime = 0.0f;
    int _shownCount = -1;
    Ref<Label> _title;
    Ref<Label> _message;
    Ref<Label> _action;
};

} // namespace Orvanne::Kestrune
