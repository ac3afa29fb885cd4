#pragma once

#include <functional>

namespace Orvanne::Kestrune {

class UIWindow;

using WindowClosedContinuation = std::function<void(UIWindow&)>;

/// Somebody wants the window closed. Who must do something first cancels, keeps the continuation, and hands it to a
/// second `Close` when he is done.
struct WindowClosingEventArgs
{
    UIWindow& Window;
    /// False when the game clears the screen: it doesn't wait for anybody.
    bool CanCancel = true;
    bool Cancel = false;
    WindowClosedContinuation Continuation;
};

/// The first who handles it keeps it from the others.
struct BackButtonEventArgs
{
    bool IsHandled = false;
};

} // namespace Orvanne::Kestrune
