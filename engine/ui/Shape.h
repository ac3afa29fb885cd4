#pragma once

#include "engine/ui/Graphic.h"

#include <array>

namespace Orvanne {

class Texture;

/// Radii of a rectangle's corners: one number for all, or four from the top left one on with the clock.
struct CornerRadii
{
    std::array<float, 4> radii{};
};

template <>
struct JsonForm<CornerRadii>
{
    static void Read(const Json& json, CornerRadii& value);
    static Json Write(const CornerRadii& value);
};

/// A plain coloured area with round corners, a line inside its edge, and a hard lower edge instead of a shadow.
class Shape : public Graphic
{
public:
    static void Describe(Fields& fields);

    Color Fill = Color::White();
    CornerRadii Corners;
    /// Inside the edge; 0 for none.
    float LineWidth = 0.0f;
    Color Line = Color::White();
    /// How far the lower edge looks out below.
    float EdgeHeight = 0.0f;
    Color Edge = Color::Black();

    void Paint(Painter& painter, const Surface& surface) override;
};

/// A picture: a file under `content`, or a texture that the game has made. It keeps its proportions when it says so.
class PictureView final : public Graphic
{
public:
    enum class Fitting
    {
        Stretch,
        /// All of it is seen.
        Inside,
        /// It covers everything, and what is too much is cut off.
        Cover
    };

    static void Describe(Fields& fields);

    std::string File;
    Color Tint = Color::White();
    CornerRadii Corners;
    Fitting Fit = Fitting::Stretch;
    /// Left, right, top and bottom parts that keep their size while the middle stretches: pixels of the picture.
    std::vector<float> Frame;
    /// Points for one pixel of the frame.
    float FrameScale = 0.5f;

    void SetTexture(std::shared_ptr<const Texture> texture);
    void SetFile(std::string file);

    void Created() override;
    Vector2 WantedSize(float width) const override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    void PaintFrame(Painter& painter, const Surface& surface) const;

    std::shared_ptr<const Texture> _texture;
};

} // namespace Orvanne
