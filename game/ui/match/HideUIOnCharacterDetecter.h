#pragma once

#include "engine/math/Vector2.h"
#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Box;
}

namespace Orvanne::Kestrune {

/// The opponent plays where the score board and the buttons are: each fades while he stands behind it or near it.
class HideUIOnCharacterDetecter final : public Component
{
public:
    static void Describe(Fields& fields);

    void Frame() override;

private:
    /// `pause`: until it comes back.
    void Fade(Box& panel, float& pause, Vector2 opponent) const;

    Ref<Box> _score;
    Ref<Box> _buttons;
    float _scorePause = 0.0f;
    float _buttonsPause = 0.0f;
    float _hiddenAlpha = 0.25f;
};

} // namespace Orvanne::Kestrune
