#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
struct PointerEvent;
}

namespace Orvanne::Kestrune {

/// For developers, in the label of its own element: the build's revision, how many frames a second the game draws, in
/// matches also the mean by which it chooses its quality, and that quality: "60(58)-H", and how far away an opponent on
/// another device is. Who holds a finger on it hides it, and shows it again; the finger reaches what lies below, too.
class ViewFpsUI final : public Component
{
public:
    void Enabled() override;
    void Frame() override;

private:
    void OnPointer(const PointerEvent& pointer);

    float _toggleTime = 0.0f;
    bool _isWaiting = false;
    std::string _shown;
};

/// An icon as long as files are on their way to the server: now would be a bad time to go.
class UploadIndicator final : public Component
{
public:
    void Frame() override;
};

/// An icon as long as the server is hard to reach, and for a moment when an opponent's word comes late.
class ConnectionIndicator final : public Component
{
public:
    void Enabled() override;
    void Frame() override;

private:
    void OnBadConnection();

    float _shownUntil = 0.0f;
};

} // namespace Orvanne::Kestrune
