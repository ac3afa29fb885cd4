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
    void Take() { _pictures.push_back(Graphics::Screenshot()); }
    int Count() const { return static_cast<int>(_pictures.size()); }

    void Save(const std::filesystem::path& file) const
    {
        if (_pictures.empty()) {
            return;
        }
        size_t row = static_cast<size_t>(_pictures.front().Width()) * 4;
        int height = _pictures.front().Height();
        Picture strip(_pictures.front().Width() * Count(), height);
        for (int y = 0; y < height; ++y) {
            uint8_t* to = strip.Bytes() + row * _pictures.size() * static_cast<size_t>(y);
            for (const Picture& picture : _pictures) {
                to = std::copy_n(picture.Bytes() + row * static_cast<size_t>(y), row, to);
            }
        }
        strip.Save(file);
    }

private:
    std::vector<Picture> _pictures;
};

} // namespace Orvanne::Tools
