#pragma once

#include "engine/graphics/Texture.h"
#include "game/scene/stadium/RingScenery.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace Orvanne {
class Fields;
struct Ray;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// The padded wall between court and stands, with names painted on it.
class CourtWall final : public RingScenery
{
public:
    float Height = 1.25f;
    Color Paint{0.07f, 0.25f, 0.20f};
    Color Letters{0.92f, 0.93f, 0.88f};
    std::vector<std::string> Names;

    static void Describe(Fields& fields);

    /// Other names for a while, with an emblem between them and edges of another colour; none shows its own again.
    void Dress(const std::vector<std::string>& names, const Picture* emblem = nullptr, Color edge = Color::Clear());

    /// Gives a board of so many pixels; none when there is none.
    using BoardPainter = std::function<const Picture*(size_t board, int width, int height)>;
    /// So many boards hang between the names when it is dressed next, but no more than there are names.
    void Hang(size_t boards, BoardPainter paint);
    /// Another one hangs there from now on.
    void ChangeBoard(size_t board);
    /// None when the ray meets something else of the wall, or passes it by.
    std::optional<size_t> BoardAt(const Ray& ray) const;

private:
    void Build() override;
    Picture PaintNames(const std::vector<std::string>& names, const Picture* emblem, Color edge);
    void PaintBoard(size_t board, Picture& wall) const;

    size_t _boards = 0;
    BoardPainter _paintBoard;
    size_t _hanging = 0;
    /// Pixels, of a name or a board.
    float _place = 0.0f;
    std::shared_ptr<Texture> _painted;
    /// Of the wall, to one painting.
    float _paintedLength = 24.0f;
};

} // namespace Orvanne::Kestrune
