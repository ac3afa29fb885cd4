#pragma once

#include "engine/math/Shapes.h"
#include "engine/math/Vector2.h"

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Orvanne {

class Painter;

/// A drawing of `content/ui/icons`, sharp at every size. White ones take the colour that they are painted in, others
/// keep their own.
class Icon
{
public:
    /// How much higher than the letters around it an icon is.
    static constexpr float SizeInText = 1.15f;

    /// Throws `std::runtime_error` when there is no such drawing.
    static const Icon& Find(std::string_view name);

    explicit Icon(const std::string& svg);

    /// Width to height.
    float Aspect() const { return _size.x / _size.y; }
    /// As large as fits, in the middle of the area.
    void Paint(Painter& painter, Rect area, Color tint = Color::White()) const;

private:
    /// Corners and handles of closed lines, as FreeType fills them.
    struct Shape
    {
        Color color;
        std::vector<Vector2> points;
        std::vector<char> tags;
        std::vector<short> ends;

        void Read(std::string_view path);
    };
    struct Drawn;

    const Drawn& Draw(int width, int height) const;

    Vector2 _size;
    std::vector<Shape> _shapes;
    bool _isWhite = false;
    mutable std::unordered_map<int, std::shared_ptr<const Drawn>> _drawn;
};

} // namespace Orvanne
