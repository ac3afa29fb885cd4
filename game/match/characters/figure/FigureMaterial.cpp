#include "game/match/characters/figure/FigureMaterial.h"

namespace Orvanne::Kestrune {

namespace {

/// A soft fold in each round, and broad flat cloth until the next one.
float Fold(float rounds)
{
    float near = 0.5f + 0.5f * std::sin(2.0f * Pi * rounds);
    return near * near * near;
}

/// How high cloth lies, from 0 to 1: folds hang down from either side, bend, and end in each other. It repeats.
float Height(float x, float y)
{
    float bend = std::sin(2.0f * Pi * (x + 2.0f * y)) + std::sin(2.0f * Pi * (2.0f * x - y));
    float share = 0.5f + 0.25f * bend;
    float left = Fold(3.0f * x + 1.0f * y + 0.24f * bend + 0.4f);
    float right = Fold(4.0f * x - 2.0f * y + 0.2f * bend + 0.1f);
    float small = Fold(2.0f * x + 5.0f * y - 0.35f * bend) * share * (1.0f - share);
    return std::min(left * share + right * (1.0f - share) + 0.9f * small, 1.0f);
}

Picture FoldPicture()
{
    constexpr int size = 256;
    constexpr float step = 1.0f / size;
    constexpr float steepest = 16.0f; // of the height, across the picture
    Picture picture(size, size);
    for (int row = 0; row < size; ++row) {
        for (int column = 0; column < size; ++column) {
            float x = (static_cast<float>(column) + 0.5f) * step;
            float y = (static_cast<float>(row) + 0.5f) * step;
            auto slope = [](float rise) { return Clamp01(rise / (2.0f * step) / (2.0f * steepest) + 0.5f); };
            picture.SetPixel(column, row,
                             {slope(Height(x + step, y) - Height(x - step, y)),
                              slope(Height(x, y + step) - Height(x, y - step)), Height(x, y)});
        }
    }
    return picture;
}

} // namespace

const std::shared_ptr<Material>& FigureMaterial()
{
    static const std::shared_ptr<Material> material = [] {
        auto made = std::make_shared<Material>("figure");
        made->SetTexture("_Folds",
                         std::make_shared<Texture>(FoldPicture(), Texture::Filter::Mipmapped, Texture::Wrap::Repeat));
        return made;
    }();
    return material;
}

const std::shared_ptr<Material>& HeadMaterial()
{
    static const std::shared_ptr<Material> material = [] {
        auto made = std::make_shared<Material>(*FigureMaterial());
        made->SetTwoSided(true);
        return made;
    }();
    return material;
}

} // namespace Orvanne::Kestrune
