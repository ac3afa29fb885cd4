#pragma once

#include "engine/graphics/SkinnedMeshRenderer.h"
#include "game/match/characters/ClothSwing.h"

namespace Orvanne::Kestrune {

/// One thing that a body wears, or a part of the body itself.
class ClothingItem final : public Component
{
public:
    /// 0 is the main colour, 1 the second one.
    Color GetColor(int colorId) const { return _colors.at(static_cast<size_t>(colorId)); }
    void SetColor(int colorId, Color color);

    /// Takes its shape and follows the bones of the figure. Without a picture there is nothing to show.
    void Show(std::shared_ptr<const Mesh> mesh, Animator& figure, bool canSwing);
    /// Fits it to a body of another build: from 0, nothing of that build, to 1.
    void SetBuild(std::string_view build, float share);
    /// Hangs still again.
    void ResetClothSimulation() { _swing = {}; }

    void LateFrame() override;

private:
    std::array<Color, 2> _colors = {Color::White(), Color::White()};
    Ref<SkinnedMeshRenderer> _renderer;
    bool _isSwinging = false;
    ClothSwing _swing;
};

} // namespace Orvanne::Kestrune
