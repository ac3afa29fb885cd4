/*
 * Lays out short texts and checks the lines, scale, links and letter edges that come back. A text
 * goes through TextSpans::Plain by way of Make, or through TextSpans::Read where markup is tested,
 * and becomes a TextLayout inside a TextRoom. The fixture sets the fallback fonts before each test
 * and holds the style, which a test may change before it lays anything out. Fixed widths are in
 * points and hold for these fonts at the style's size.
 */
#include "engine/ui/text/TextLayout.h"

#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

class TextLayoutTest : public testing::Test
{
protected:
    TextLayoutTest()
    {
        // The Japanese, Korean, Arabic, Hindi and Thai texts below need these. Their widths and
        // breaks depend on the fonts, so the list is set before a text is laid out.
        Font::SetFallbacks({{"NotoSansCJK-Regular:0", "NotoSansCJK-Bold:0"},
                            {"NotoSansArabic-Regular", "NotoSansArabic-Bold"},
                            {"NotoSansDevanagari-Regular", "NotoSansDevanagari-Bold"},
                            {"NotoSansThai-Regular", "NotoSansThai-Bold"}});
    }

    TextLayout Make(const std::string& text, const TextRoom& room = {}) const
    {
        return {TextSpans::Plain(text, style), room};
    }
    static std::vector<std::string> Lines(const TextLayout& layout)
    {
        // Line ends are byte offsets. The space at which a line breaks stays with that line, as in
        // "Serve and ", while a newline belongs to none.
        std::vector<std::string> lines;
        for (const TextLayout::Line& line : layout.Lines()) {
            lines.push_back(layout.Text().substr(line.begin, line.end - line.begin));
        }
        return lines;
    }

    TestWorld world;
    TextStyle style;
};

using LineList = std::vector<std::string>;
using Wrapping = TextRoom::Wrapping;

TEST_F(TextLayoutTest, ShrinksThenWrapsThenCuts)
{
    // The natural width, without limits. Shares of it keep the expected scales free of the font's
    // exact measures. With the style's line height of 22, a height of 22 has room for one line and
    // 44 for two.
    float whole = Make("Serve and volley").Size().x;
    auto fit = [&](float share, float height, Wrapping wrapping = Wrapping::WhenNeeded) {
        return Make("Serve and volley", {.width = whole * share, .height = height, .wrapping = wrapping});
    };
    EXPECT_EQ(fit(1.0f, 22).Scale(), 1.0f);
    EXPECT_NEAR(fit(0.9f, 22).Scale(), 0.9f, 0.001f);
    EXPECT_EQ(Lines(fit(0.9f, 44)), LineList{"Serve and volley"}) << "one line for as long as it fits";

    // With height for two lines, breaking at full size comes before shrinking to 0.7.
    TextLayout two = fit(0.7f, 44);
    EXPECT_EQ(Lines(two), (LineList{"Serve and ", "volley"}));
    EXPECT_EQ(two.Scale(), 1.0f);
    EXPECT_FALSE(two.IsCut());

    // Half the width is more than shrinking may make up for, and a second line has no room, so
    // letters are dropped.
    TextLayout cut = fit(0.5f, 22);
    EXPECT_TRUE(cut.IsCut());
    EXPECT_EQ(cut.Lines().size(), 1u);
    EXPECT_LE(cut.Size().x, whole * 0.5f);
    TextLayout word = Make("Unbreakable", {.width = 40.0f, .height = 44.0f, .wrapping = Wrapping::WhenNeeded});
    EXPECT_EQ(word.Lines().size(), 1u) << "a word is cut rather than broken in two";
    EXPECT_TRUE(word.IsCut());
    EXPECT_EQ(Make("Serve and volley", {.width = whole * 0.9f, .smallestScale = 1.0f}).Scale(), 1.0f)
        << "names are cut at once";
}

TEST_F(TextLayoutTest, BreaksWhereTheLanguageAllowsIt)
{
    struct Case
    {
        const char* text;
        float width;
        LineList lines;
    };
    for (const Case& c : {
             // Neither the hyphen nor the no-break space is a place to break, and the empty line
             // between two newlines is kept. Korean breaks at its spaces, Japanese and Thai
             // between words or phrases, where nothing marks the place.
             Case{"well-played point", 100, {"well-played ", "point"}},
             Case{"10\u00a0000 coins", 60, {"10\u00a0000 ", "coins"}},
             Case{"one\n\ntwo", 100, {"one", "", "two"}},
             Case{"テニスをしよう。", 80, {"テニスを", "しよう。"}},
             Case{"한국어 선수", 60, {"한국어 ", "선수"}},
             Case{"무료 30회", 50, {"무료 ", "30회"}},
             Case{"コートへ戻りましょう。", 125, {"コートへ", "戻りましょう。"}},
             Case{"見てください。", 90, {"見て", "ください。"}},
             Case{"参加を申し込めます。", 125, {"参加を", "申し込めます。"}},
             Case{"使えるクラン名です", 110, {"使える", "クラン名です"}},
             Case{"สวัสดีครับ", 50, {"สวัสดี", "ครับ"}},
         }) {
        // Wrapping at a fixed scale of 1 leaves the width alone to decide where a line ends.
        EXPECT_EQ(Lines(Make(c.text, {.width = c.width, .wrapping = Wrapping::Always, .smallestScale = 1.0f})), c.lines)
            << c.text;
    }
}

TEST_F(TextLayoutTest, ReadsMarkupButNotInPlainText)
{
    auto layout = [&](const Markup& markup) { return TextLayout(TextSpans::Read(markup, style), {}); };
    EXPECT_EQ(Make("<b>Ann</b>").Text(), "<b>Ann</b>");
    // Format escapes what it fills in, and Read turns it back into letters, so a player's name
    // can't open a tag.
    EXPECT_EQ(layout(Markup::Format("<b>{0}</b> wins", "<i>&Ann")).Text(), "<i>&Ann wins");
    // The first "<" runs up to the ">" of the size tag and gives the unknown name " b <3 <size".
    // Just that one "<" becomes a letter and reading goes on behind it, which is how the real tag
    // is still found.
    EXPECT_EQ(layout(Markup("a < b <3 <size=50%>c</size>")).Text(), "a < b <3 c");
    EXPECT_GT(layout(Markup("<b>Ann</b>")).Size().x, Make("Ann").Size().x);
    TextLayout link = layout(Markup("Read <link=terms>the terms</link>."));
    // As wide as "Read the", this x falls inside the link, while 2 falls on "Read". Heights count
    // upwards from the top edge, so -10 is within the first line.
    float middle = Make("Read the").Size().x;
    EXPECT_EQ(link.LinkAt({middle, -10.0f}), "terms");
    EXPECT_EQ(link.LinkAt({2.0f, -10.0f}), "");
    EXPECT_EQ(layout(Markup("<sprite name=coin>")).Text(), "\ufffc");
    EXPECT_EQ(layout(Markup("<allcaps>é1</allcaps>")).Text(), "É1");
    EXPECT_EQ(layout(Markup("a<sprite name=nothing>b<style=nowhere>c")).Text(), "abc");
    EXPECT_EQ(world.TakeReports().size(), 2u) << "a slip in a text costs a report and no screen";
}

TEST_F(TextLayoutTest, KnowsEachLetterForWhoEdits)
{
    struct Case
    {
        const char* text;
        size_t letters;
        bool isRightToLeft;
    };
    for (const Case& c : {
             Case{"Ann", 3, false},
             Case{"e\u0301a", 2, false}, // an accent belongs to its letter
             Case{"क्षत्रिय", 3, false},
             Case{"سلام", 4, true}, // two of them are one sign
             Case{"한국", 2, false},
         }) {
        TextLayout layout = Make(c.text);
        auto letters = layout.Characters();
        ASSERT_EQ(letters.size(), c.letters) << c.text;
        EXPECT_EQ(letters.front().isRightToLeft, c.isRightToLeft) << c.text;
        EXPECT_EQ(letters.back().end, layout.Text().size()) << c.text;
        // The widths must add up to that of the layout: letters leave no gaps and don't overlap,
        // even where two share one sign.
        float covered = 0.0f;
        for (const auto& letter : letters) {
            EXPECT_GT(letter.right, letter.left) << c.text;
            covered += letter.right - letter.left;
        }
        EXPECT_NEAR(covered, layout.Size().x, 0.01f) << c.text;
        const auto& first = letters.front();
        // The first letter touches the edge from which the text is read, the right one for Arabic.
        EXPECT_NEAR(c.isRightToLeft ? first.right : first.left, c.isRightToLeft ? layout.Size().x : 0.0f, 0.01f)
            << c.text;
    }
}

TEST_F(TextLayoutTest, LatinLettersStandUprightBesideThoseThatCanNotLean)
{
    // One script that can't lean sets the whole text upright, its Latin part too. Cyrillic can, so
    // the first text stays italic.
    style.isItalic = true;
    auto leans = [&](const char* text) { return ShapedText(TextSpans::Plain(text, style)).SpanAt(0).style.isItalic; };
    EXPECT_TRUE(leans("TBEV Жук"));
    for (const char* text : {"TBEV シュツットガルト", "TBEV 슈투트가르트", "TBEV اشتوتغارت"}) {
        EXPECT_FALSE(leans(text)) << text;
    }
}

TEST_F(TextLayoutTest, FiguresHaveOneWidth)
{
    // A narrow 1 would make the first text shorter, and a running counter would jitter.
    EXPECT_EQ(Make("1111").Size().x, Make("0980").Size().x);
}

} // namespace
} // namespace Orvanne
