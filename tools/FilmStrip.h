#pragma once

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Picture.h"

#include <algorithm>
#include <vector>

namespace Orvanne::Tools {

/// Pictures of the running game, beside each other in one file.
class FilmStrip
{
public:
    void Take() { Add(Graphics::Screenshot()); }
    void Add(Picture picture) { _pictures.push_back(std::move(picture)); }
    int Count() const { return static_cast<int>(_pictures.size()); }

    /// One row of them.
    void Save(const std::filesystem::path& file, int first, int count) const
    {
        FilmStrip part;
        for (int i = first; i < std::min(first + count, Count()); ++i) {
            part.Add(_pictures[static_cast<size_t>(i)]);
        }
        part.Save(file);
    }

    /// As many beside each other as `columns`; the others follow below.
    void Save(const std::filesystem::path& file, int columns = 1000) const
    {
        if (_pictures.empty()) {
            return;
        }
        columns = std::min(columns, Count());
        int rows = (Count() + columns - 1) / columns;
        int width = 0;
        int height = 0;
        for (const Picture& picture : _pictures) {
            width = std::max(width, picture.Width());
            height = std::max(height, picture.Height());
        }
        Picture strip(width * columns, height * rows);
        for (int i = 0; i < Count(); ++i) {
            const Picture& picture = _pictures[static_cast<size_t>(i)];
            int top = rows - 1 - i / columns; // pictures begin at the bottom
            size_t line = static_cast<size_t>(picture.Width()) * 4;
            for (int y = 0; y < picture.Height(); ++y) {
                int place = (top * height + y) * columns + i % columns;
                std::copy_n(picture.Bytes() + line * static_cast<size_t>(y), line,
                            strip.Bytes() + static_cast<size_t>(place) * static_cast<size_t>(width) * 4);
            }
        }
        strip.Save(file);
    }

private:
    std::vector<Picture> _pictures;
};

} // namespace Orvanne::Tools
