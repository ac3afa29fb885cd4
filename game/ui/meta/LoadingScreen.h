#pragma once

#include "engine/runtime/SceneDocument.h"

#include <string>

namespace Orvanne {
class Bar;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class LoadingView;

/// Covers everything while the game loads or a match is prepared: what is being done, how far it has got, and a tip.
class LoadingScreen
{
public:
    static void Show();
    static void Hide();
    static bool IsOpened();

    /// What is being done, by the key of its text.
    static void SetOperationName(std::string key);
    /// From 0 to 1: the ball rolls along its line.
    static void SetProgress(float part);
    /// Bytes; nothing is shown while there are none.
    static void SetDownloadProgress(int64_t current, int64_t total);
    static void SetNextTip();

    static inline StaticEvent<> Hidden_E;
    /// It has been up for 30 seconds, then for 60, not counting time in which the game slept.
    static inline StaticEvent<float> OnActiveTimeout;
};

/// The element that shows it: `content/ui/LoadingScreen.json`.
class LoadingView final : public Component
{
public:
    static void Describe(Fields& fields);

    void SetOperation(std::string key);
    void SetDownload(const std::string& text);
    void SetProgress(float part) { _progress = part; }
    void NextTip();

    void Enabled() override;
    void Disabled() override;
    void Frame() override;

private:
    void ShowTip();

    Ref<Label> _operation;
    Ref<Label> _download;
    Ref<Label> _tip;
    Ref<Label> _version;
    Ref<SceneObject> _ball;
    Ref<SceneObject> _line;
    int _tipNumber = 0;
    float _progress = 0.0f;
    float _shown = 0.0f;
    float _activeTime = 0.0f;
};

} // namespace Orvanne::Kestrune
