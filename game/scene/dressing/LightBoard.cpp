/*
 * Paints the words once into a small picture, darkens a grid over it so that it seems made of
 * lamps, and puts it on a single quad. The texture repeats, and its coordinates run as far along
 * the quad as the words need to keep their proportions.
 */
#include "game/scene/dressing/LightBoard.h"

#include "engine/graphics/Font.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneType.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LightBoard> lightBoardType;

} // namespace

void LightBoard::Describe(Fields& fields)
{
    fields("text", &LightBoard::Text)("size", &LightBoard::Size)("lamps", &LightBoard::Lamps);
}

void LightBoard::Build()
{
    constexpr int height = 64;
    constexpr int lamp = 4; // pixels from one to the next
    constexpr float letters = 0.8f * height;
    Font::Line line = Font::Load("Lato-Black")->Shape(Text);
    // One board height of empty pixels follows the words, as a gap before they start again. It
    // also keeps the width above zero when the text is empty.
    int width = static_cast<int>(line.width * letters) + height;
    Picture picture(width, height, Color{0.05f, 0.06f, 0.09f});
    Font::Write(picture, line, {0.0f, 0.22f * height}, letters, Lamps);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            if (x % lamp == 0 || y % lamp == 0) {
                picture.SetPixel(x, y, picture.Pixel(x, y) * 0.6f);
            }
        }
    }
    auto lamps = std::make_shared<Material>("unlit");
    lamps->SetTexture("_MainTex",
                      std::make_shared<Texture>(std::move(picture), Texture::Filter::Mipmapped, Texture::Wrap::Repeat));
    auto mesh = std::make_shared<Mesh>();
    float half = Size.x * 0.5f;
    // How often the picture fits along the board: 12 by 0.4 metres with a picture 640 pixels wide
    // gives 30 * 64 / 640 = 3.
    float paintings = Size.x / Size.y * static_cast<float>(height) / static_cast<float>(width);
    MeshBuilder(*mesh).Quad({-half, 0.0f, 0.0f}, {-half, Size.y, 0.0f}, {half, Size.y, 0.0f}, {half, 0.0f, 0.0f},
                            {0.0f, 0.0f, paintings, 1.0f});
    Show(std::move(mesh), {std::move(lamps)}).SetCastsShadows(false);
}

} // namespace Orvanne::Kestrune
