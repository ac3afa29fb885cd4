/*
 * Paints text line by line downwards, each line twice: a dark copy first, then the coloured one
 * over it.
 */
#include "game/ui/match/DeveloperText.h"

#include "engine/graphics/Font.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Screen.h"

namespace Orvanne::Kestrune {

void PaintDeveloperText(Painter& painter, std::string_view text, Vector2 topLeft, Color color)
{
    static const std::shared_ptr<const Font> font = Font::Load("Lato-Bold");
    // On a screen of 1920 by 1080 this is 32.4 pixels, and lines lie about 42 apart.
    float size = static_cast<float>(std::min(Screen::Width(), Screen::Height())) * 0.03f;
    Vector2 start = topLeft;
    while (!text.empty()) {
        size_t end = std::min(text.find('\n'), text.size());
        start.y -= size * 1.3f;
        Font::Line line = font->Shape(text.substr(0, end));
        painter.Text(line, start, size, {0.0f, 0.0f, 0.0f, 0.8f}, 0.08f);
        painter.Text(line, start, size, color);
        // The last line may have no line break to skip.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
}

} // namespace Orvanne::Kestrune
