#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Task.h"
#include "engine/ui/text/Markup.h"

#include <string>

namespace Orvanne {
class Box;
class Label;
class Shape;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class LoadingView;

/// Covers everything while the game loads, a match is prepared or an advert comes: where the player goes, what is being
/// done, how far it has got, and a tip.
class LoadingScreen
{
public:
    static void Show();
    static void Hide();
    static bool IsOpened();
    /// For so many seconds it has been up, not counting time in which the game slept; 0 while it isn't.
    static float ActiveTime();

    /// What is being done, by the key of its text.
    static void SetOperationName(std::string key);
    /// Anything else; empty for nothing.
    static void SetText(const Markup& text);
    /// Bytes; nothing is shown while there are none.
    static void SetDownloadProgress(int64_t current, int64_t total);
    static void SetNextTip();
    /// In pixels: so much is kept free at the bottom until it is hidden.
    static void SetBannerSize(float height);

    // Out of the dark and back into it, for what covers the whole display itself.

    /// `operationKey`: what is being done.
    static Task<> TurnOnSplash(std::string operationKey);
    static Task<> TurnOffSplash();

    static inline StaticEvent<> Hidden_E;
    /// It has been up for 30 seconds, then for 60.
    static inline StaticEvent<float> OnActiveTimeout;
};

/// The element that shows it: `content/ui/LoadingScreen.json`.
class LoadingView final : public Component
{
public:
    static void Describe(Fields& fields);

    void SetOperation(std::string key);
    void SetDownload(const std::string& text);
    void SetText(const Markup& text);
    void SetBannerSize(float height);
    void NextTip();
    float ActiveTime() const { return _activeTime; }
    /// The court and the name of the arena that is being prepared.
    void ShowGoal();

    void Enabled() override;
    void Disabled() override;
    void Frame() override;

private:
    void ShowTip();
    void ShowName();
    void ShowPatience();
    void Leave();
    /// From 0 to 1.
    float Progress();

    Ref<Label> _place;
    Ref<Shape> _inside;
    Ref<Label> _operation;
    Ref<Label> _download;
    Ref<Label> _tip;
    Ref<SceneObject> _next;
    Ref<Label> _message;
    Ref<Label> _name;
    Ref<Label> _version;
    Ref<Box> _banner;
    Ref<SceneObject> _wayOut;
    Ref<SceneObject> _ball;
    Ref<SceneObject> _line;
    int _tipNumber = 0;
    /// The stage of the start that runs, and how much is behind it.
    std::string _stage;
    float _reached = 0.0f;
    /// Since it is shown: the one before ended at 1.
    bool _isSceneLoading = false;
    float _progress = 0.0f;
    float _shown = 0.0f;
    float _activeTime = 0.0f;
    /// Since it has got on.
    float _stillTime = 0.0f;
    bool _isLineSlow = false;
};

} // namespace Orvanne::Kestrune
