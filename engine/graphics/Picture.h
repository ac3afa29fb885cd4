#pragma once

#include "engine/math/Shapes.h"

#include <cstdint>
#include <filesystem>
#include <span>
#include <vector>

namespace Orvanne {

/// Pixels in memory: red, green, blue and alpha in a byte each, the lowest row first.
class Picture
{
public:
    Picture() = default;
    Picture(int width, int height, Color fill = Color::Clear());

    /// PNG, JPEG and the like. Throws `std::runtime_error` when the bytes are none of these.
    static Picture Decode(std::span<const uint8_t> bytes);
    std::vector<uint8_t> EncodePng() const;
    void Save(const std::filesystem::path& file) const;

    int Width() const { return _width; }
    int Height() const { return _height; }
    bool IsEmpty() const { return _bytes.empty(); }
    const uint8_t* Bytes() const { return _bytes.data(); }
    uint8_t* Bytes() { return _bytes.data(); }

    Color Pixel(int x, int y) const;
    void SetPixel(int x, int y, Color color);
    /// Between the pixels; the whole picture is 1 wide and high.
    Color Sample(float u, float v) const;

private:
    int _width = 0;
    int _height = 0;
    std::vector<uint8_t> _bytes;
};

} // namespace Orvanne
