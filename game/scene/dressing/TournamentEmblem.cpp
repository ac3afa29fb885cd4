/*
 * Paints round emblems with a name around the upper half, a ball in the middle and stars below.
 * The shapes and letters are gathered in one painter, which is then drawn into a texture. Get,
 * Stamp and OfClub hand different colours to the same Paint, where a ground without alpha selects
 * the form that has only lines. Get keeps what it has painted, while the other two paint anew on
 * each call.
 */
#include "game/scene/dressing/TournamentEmblem.h"

#include "engine/graphics/Font.h"
#include "engine/graphics/Painter.h"
#include "engine/runtime/ProcessState.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/localization/LocalizationManager.h"

#include <map>
#include <numeric>

namespace Orvanne::Kestrune {

namespace {

constexpr int Size = 512;
constexpr float Half = Size * 0.5f;
constexpr Vector2 Centre{Half, Half};

class EmblemPainter
{
public:
    void Disc(float radius, Color color) { Ring(0.0f, radius, 0.0f, 360.0f, color, Centre); }

    /// Degrees clockwise from the top.
    void Ring(float inner, float outer, float from, float to, Color color, Vector2 centre = Centre)
    {
        constexpr int steps = 72;
        std::vector<Painter::Corner> corners;
        std::vector<uint32_t> triangles;
        // The end is included, so 72 steps give 73 pairs of corners, and a full circle closes by
        // repeating its first pair at 360 degrees.
        for (int i = 0; i <= steps; ++i) {
            float angle = Lerp(from, to, static_cast<float>(i) / steps) * DegreesToRadians;
            Vector2 way{std::sin(angle), std::cos(angle)};
            corners.push_back({centre + way * inner, {}, color});
            corners.push_back({centre + way * outer, {}, color});
        }
        // Corners lie in pairs, inner then outer, and each pair forms a quad with the next. With
        // an inner radius of 0 one triangle of each quad shrinks to nothing and the rest fill a
        // disc.
        for (uint32_t i = 0; i + 2 < corners.size(); i += 2) {
            triangles.insert(triangles.end(), {i, i + 1, i + 2, i + 1, i + 3, i + 2});
        }
        _painter.Triangles(corners, triangles, nullptr);
    }

    void Star(Vector2 centre, float radius, Color color)
    {
        std::vector<Painter::Corner> corners{{centre, {}, color}};
        std::vector<uint32_t> triangles;
        for (int i = 0; i < 10; ++i) {
            float angle = static_cast<float>(i) * Pi / 5.0f;
            corners.push_back(
                {centre + Vector2{std::sin(angle), std::cos(angle)} * (i % 2 ? radius * 0.45f : radius), {}, color});
            // Corner 0 is the centre and 1 to 10 are the tips and notches. The remainder leads the
            // last triangle back to the first tip: i = 9 gives 0, 10, 1.
            triangles.insert(triangles.end(), {0, static_cast<uint32_t>(i + 1), static_cast<uint32_t>(i + 1) % 10 + 1});
        }
        _painter.Triangles(corners, triangles, nullptr);
    }

    /// Along the upper or the lower half, upright in its middle.
    void TextAround(const std::string& text, float radius, float size, bool isTop, Color color)
    {
        Font::Line line = Font::Load("Lato-Black")->Shape(text);
        constexpr float widest = 2.7f; // of the whole circle's 6.3
        size = std::min(size, widest * radius / std::max(line.width, 0.01f));
        for (const Font::Glyph& glyph : line.glyphs) {
            // The distance of the letter's middle from the middle of the line, divided by the
            // radius, is its angle in radians.
            float along = (glyph.position.x + glyph.advance * 0.5f - line.width * 0.5f) * size / radius;
            float side = isTop ? 1.0f : -1.0f;
            Vector2 out{std::sin(along), std::cos(along) * side};
            // On the lower half this points to the centre, so the letters stand upright there and
            // still read from left to right.
            Vector2 up = out * side;
            Vector2 right{up.y, -up.x};
            Font::Line letter{{glyph}, glyph.advance};
            // Centres the letter on the origin, so that the transform turns it about its own
            // middle and not about its left edge.
            letter.glyphs[0].position = {-glyph.advance * 0.5f, -0.36f};
            _painter.SetTransform({right, up, Centre + out * radius});
            _painter.Text(letter, {}, size, color);
        }
        // Shapes added after the text are given in coordinates of the whole picture and must not
        // inherit the last letter's transform.
        _painter.SetTransform({});
    }

    const Painter& Done() const { return _painter; }

private:
    Painter _painter;
};

/// `rim`: of an emblem in colours.
std::shared_ptr<const Texture> Paint(const std::string& name, int stars, const TournamentEmblem::Colors& colors,
                                     Color rim = {})
{
    EmblemPainter painter;
    if (colors.ground.a > 0.0f) {
        // The ground is painted over the rim's disc and leaves 12 pixels of it showing, so the
        // order matters.
        painter.Disc(Half - 2.0f, rim);
        painter.Disc(Half - 14.0f, colors.ground);
    } else {
        painter.Ring(Half - 16.0f, Half - 2.0f, 0.0f, 360.0f, colors.ink);
    }
    painter.TextAround(name, 187.0f, 74.0f, true, colors.ink);
    painter.Ring(124.0f, 130.0f, 0.0f, 360.0f, colors.ink);

    // A ball and its seam.
    if (colors.ground.a > 0.0f) {
        painter.Disc(96.0f, colors.accent);
    } else {
        painter.Ring(88.0f, 98.0f, 0.0f, 360.0f, colors.accent);
    }
    // Each seam is part of a circle centred 110 pixels to the side and open towards the middle of
    // the ball: 270 degrees points left from the right-hand centre. Its ends come to about 95
    // pixels from the ball's centre, just within the disc's 96.
    for (float side : {-1.0f, 1.0f}) {
        float middle = side > 0.0f ? 270.0f : 90.0f;
        painter.Ring(78.0f, 87.0f, middle - 56.0f, middle + 56.0f, colors.ground.a > 0.0f ? colors.ground : colors.ink,
                     Centre + Vector2{side * 110.0f, 0.0f});
    }

    // Stars stand 17 degrees apart, centred on the bottom: three of them are at 163, 180 and 197
    // degrees.
    for (int i = 0; i < stars; ++i) {
        float angle =
            (180.0f + (static_cast<float>(i) - static_cast<float>(stars - 1) * 0.5f) * 17.0f) * DegreesToRadians;
        painter.Star(Centre + Vector2{std::sin(angle), std::cos(angle)} * 187.0f, 24.0f, colors.accent);
    }
    auto texture =
        std::make_shared<RenderTexture>(Size, Size, RenderTexture::Content::Color, Texture::Filter::Mipmapped);
    texture->Paint(painter.Done());
    return texture;
}

int StarsOf(const TournamentInfo& tournament)
{
    // At least one star, and two more for professionals: a difficulty of 3 gives 3 or 5.
    return std::max(static_cast<int>(tournament.Difficulty), 1) + (tournament.IsPro ? 2 : 0);
}

/// Those of the calendar are set in metal.
Color RimOf(const TournamentInfo& tournament, Color ink)
{
    constexpr Color gold{0.93f, 0.72f, 0.24f};
    constexpr Color silver{0.76f, 0.79f, 0.82f};
    return tournament.IsUnlimited ? ink : tournament.IsPro ? gold : silver;
}

} // namespace

Color TournamentEmblem::EdgeOf(const TournamentInfo& tournament)
{
    constexpr Color gold{0.88f, 0.68f, 0.25f};
    constexpr Color silver{0.80f, 0.83f, 0.86f};
    return tournament.IsUnlimited ? Color::Clear() : tournament.IsPro ? gold : silver;
}

TournamentEmblem::Colors TournamentEmblem::ColorsOf(const TournamentInfo& tournament)
{
    static const Colors all[] = {{{0.07f, 0.20f, 0.35f}, {0.95f, 0.93f, 0.86f}, {0.87f, 0.90f, 0.28f}},
                                 {{0.56f, 0.20f, 0.13f}, {0.97f, 0.92f, 0.82f}, {0.96f, 0.78f, 0.30f}},
                                 {{0.08f, 0.33f, 0.24f}, {0.94f, 0.94f, 0.86f}, {0.90f, 0.88f, 0.35f}},
                                 {{0.29f, 0.17f, 0.42f}, {0.95f, 0.92f, 0.90f}, {0.84f, 0.89f, 0.30f}},
                                 {{0.05f, 0.36f, 0.45f}, {0.96f, 0.95f, 0.88f}, {0.98f, 0.72f, 0.28f}},
                                 {{0.16f, 0.17f, 0.21f}, {0.94f, 0.92f, 0.88f}, {0.83f, 0.88f, 0.27f}}};
    // The sum of the id's characters picks the set, so a tournament keeps its colours from run to
    // run. "ab" is 97 + 98 = 195, which leaves 3 and takes the fourth set. Adding or moving a set
    // changes the colours of existing tournaments.
    return all[std::accumulate(tournament.Id.begin(), tournament.Id.end(), size_t{0}) % std::size(all)];
}

std::shared_ptr<const Texture> TournamentEmblem::Get(const TournamentInfo& tournament)
{
    static ProcessState<std::map<std::string, std::shared_ptr<const Texture>>> painted;
    std::string name = LocalizationManager::Text(tournament.NameKey());
    // The name is part of the key because it is painted into the picture: another language with
    // another name gets its own texture. Changes to the difficulty or the professional flag alone
    // don't repaint an entry.
    auto& texture = (*painted)[tournament.Id + name];
    if (!texture) {
        Colors colors = ColorsOf(tournament);
        texture = Paint(name, StarsOf(tournament), colors, RimOf(tournament, colors.ink));
    }
    return texture;
}

std::shared_ptr<const Texture> TournamentEmblem::Stamp(const TournamentInfo& tournament)
{
    // The clear ground selects the lines. No rim is passed, since that form doesn't use one.
    return Paint(LocalizationManager::Text(tournament.NameKey()), StarsOf(tournament),
                 {Color::Clear(), Color::White(), Color::White()});
}

std::shared_ptr<const Texture> TournamentEmblem::OfClub(const std::string& name)
{
    constexpr Color paper{0.96f, 0.95f, 0.90f};
    constexpr Color ink{0.07f, 0.22f, 0.30f};
    return Paint(name, 1, {paper, ink, {0.80f, 0.87f, 0.25f}}, ink);
}

} // namespace Orvanne::Kestrune
