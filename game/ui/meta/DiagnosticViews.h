#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

/// The build's revision and how many frames a second it draws, for testers: the label on its own element. Nobody else sees it.
class ViewFpsUI final : public Component
{
public:
    void Started() override;
    void Frame() override;

private:
    Ref<Label> _label;
    float _passed = 0.0f;
    int _frames = 0;
};

/// An icon as long as the server is hard to reach.
class ConnectionIndicator final : public Component
{
public:
    void Frame() override;
};

} // namespace Orvanne::Kestrune
