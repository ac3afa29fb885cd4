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
        int width = _pictures.front().Width();
        int height = _pictures.front().Height();
        size_t line = static_cast<size_t>(width) * 4;
        Picture strip(width * columns, height * rows);
        for (int i = 0; i < Count(); ++i) {
            int top = rows - 1 - i / columns; // pictures begin at the bottom
            for (int y = 0; y < height; ++y) {
                std::copy_n(_pictures[static_cast<size_t>(i)].Bytes() + line * static_cast<size_t>(y), line,
                            strip.Bytes() + line * static_cast<size_t>((top * height + y) * columns + i % columns));
            }
        }
        strip.Save(file);
    }

private:
    std::vector<Picture> _pictures;
};

} // namespace Orvanne::Tools
