#include "engine/graphics/Atlas.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/TextRenderer.h"
#include "engine/runtime/SceneObject.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

std::vector<uint32_t> Clusters(const Font::Line& line)
{
    std::vector<uint32_t> clusters;
    for (const Font::Glyph& glyph : line.glyphs) {
        clusters.push_back(glyph.cluster);
    }
    return clusters;
}

TEST(Font, OrdersMixedTextAsItIsRead)
{
    TestWorld world;
    auto lato = Font::Load("Lato-Bold");
    auto fallback = Font::Load("DejaVuSans");
    Font::SetFallbacks({{"DejaVuSans-Bold", "DejaVuSans"}});

    struct Case
    {
        const char* text;
        std::vector<uint32_t> clusters;
    };
    for (const Case& c : {
             Case{"", {}},
             Case{"6:4", {0, 1, 2}},
             Case{"a\xff"
                  "b",
                  {0, 1, 2}},                  // a broken byte costs one glyph
             Case{"\xd7\x90\xd7\x91", {2, 0}}, // Hebrew runs to the left
             Case{"a \xd7\x90\xd7\x91 b", {0, 1, 4, 2, 6, 7}},
         }) {
        EXPECT_EQ(Clusters(lato->Shape(c.text)), c.clusters) << c.text;
    }

    Font::Line mixed = lato->Shape("a\xd7\x90");
    EXPECT_EQ(mixed.glyphs[0].font, lato.get());
    EXPECT_EQ(mixed.glyphs[1].font, fallback.get()) << "Lato has no Hebrew";
    EXPECT_LT(lato->Shape("AV").width, lato->Shape("A").width + lato->Shape("V").width) << "letters are kerned";
    EXPECT_THROW(Font::Load("NoSuchFont"), std::runtime_error);
}

TEST(Font, WritesDevanagariAsItIsRead)
{
    TestWorld world;
    auto font = Font::Load("NotoSansDevanagari-Regular");
    auto glyphs = [&](const char* text) {
        std::vector<uint32_t> indexes;
        for (const Font::Glyph& glyph : font->Shape(text).glyphs) {
            indexes.push_back(glyph.index);
        }
        return indexes;
    };
    EXPECT_EQ(glyphs("क्ष").size(), 1u) << "joined consonants are one sign";
    EXPECT_EQ(glyphs("कि").back(), glyphs("क").front()) << "the short i stands before its consonant";
    EXPECT_EQ(glyphs("र्क").front(), glyphs("क").front()) << "a leading r rides on what follows";
}

TEST(Font, PicturesOfGlyphsAreShared)
{
    TestWorld world;
    auto font = Font::Load("Lato-Bold");
    Font::Line line = font->Shape("I I");
    Font::Image letter = font->GlyphImage(line.glyphs[0].index);
    ASSERT_TRUE(letter.atlas);
    EXPECT_FALSE(font->GlyphImage(line.glyphs[1].index).atlas) << "a blank has none";
    EXPECT_EQ(letter.uv, font->GlyphImage(line.glyphs[2].index).uv);

    // Inside the stem of the letter is more than 0.5, at the border less.
    auto at = [&](float x, float y) {
        const Picture& atlas = letter.atlas->Pixels();
        return atlas
            .Pixel(static_cast<int>((letter.uv.x + letter.uv.width * x) * atlas.Width()),
                   static_cast<int>((letter.uv.y + letter.uv.height * y) * atlas.Height()))
            .a;
    };
    EXPECT_GT(at(0.5f, 0.5f), 0.6f);
    EXPECT_LT(at(0.02f, 0.5f), 0.4f);
}

TEST(Font, ASignTakesItsLettersFromEveryPageOfTheAtlas)
{
    TestWorld world;
    SceneObject& board = SceneObject::Create("Board");
    board.SetActive(false);
    auto& sign = board.Add<TextRenderer>();
    sign.Text = "a";
    sign.Apply(); // also before anybody sees it
    board.SetActive(true);
    Atlas::Add(Picture(Atlas::Size - 1, Atlas::Size - 100)); // what follows finds no room beside it
    Atlas::Add(Picture(Atlas::Size - 1, 90));
    sign.Text = "aj";
    sign.Apply();
    ASSERT_EQ(sign.Materials().size(), 2u);
    EXPECT_NE(sign.Materials()[0]->GetTexture("_MainTex"), sign.Materials()[1]->GetTexture("_MainTex"));
}

} // namespace
} // namespace Orvanne
