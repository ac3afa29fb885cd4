/*
 * Keeps pixels as four bytes each and converts them from and to image files with stb. Files have
 * their top row first and the memory its lowest, so Decode() and EncodePng() both turn the rows
 * around. Save() writes what EncodePng() returns. Colours pass through ToByte() on the way in and
 * are divided by 255 on the way out.
 */
#include "engine/graphics/Picture.h"

#include <cstring>
#include <fstream>
#include <stdexcept>

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_NO_STDIO
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#pragma GCC diagnostic ignored "-Wmissing-field-initializers"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma GCC diagnostic pop

namespace Orvanne {

namespace {

/// To the nearest one. `std::lround` takes many times as long, and pictures have many pixels.
uint8_t ToByte(float value)
{
    // The cast cuts off the fraction, so adding a half rounds: 0.5 gives 128, and 1 gives 255.5
    // and thus 255.
    return static_cast<uint8_t>(Clamp01(value) * 255.0f + 0.5f);
}

} // namespace

Picture::Picture(int width, int height, Color fill)
    : _width(width), _height(height), _bytes(static_cast<size_t>(width) * height * 4)
{
    // The bytes start as zeros, which is the clear colour already.
    if (!(fill == Color::Clear())) {
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) {
                SetPixel(x, y, fill);
            }
        }
    }
}

Picture Picture::Decode(std::span<const uint8_t> bytes)
{
    int width = 0;
    int height = 0;
    int channels = 0;
    // Asks for four channels whatever the file has, so a row is always width * 4 bytes. The
    // pointer frees stb's memory even if making the picture throws.
    std::unique_ptr<stbi_uc, void (*)(void*)> pixels(
        stbi_load_from_memory(bytes.data(), static_cast<int>(bytes.size()), &width, &height, &channels, 4),
        stbi_image_free);
    if (!pixels) {
        throw std::runtime_error(std::string("This is no picture: ") + stbi_failure_reason());
    }
    Picture picture(width, height);
    size_t row = static_cast<size_t>(width) * 4;
    for (int y = 0; y < height; ++y) {
        std::memcpy(picture.Bytes() + y * row, pixels.get() + (height - 1 - y) * row, row);
    }
    return picture;
}

std::vector<uint8_t> Picture::EncodePng() const
{
    std::vector<uint8_t> png;
    // Captures nothing, as stb takes a plain function pointer; the vector comes in as the context.
    auto append = [](void* context, void* data, int size) {
        auto* bytes = static_cast<uint8_t*>(data);
        auto* all = static_cast<std::vector<uint8_t>*>(context);
        all->insert(all->end(), bytes, bytes + size);
    };
    // Rows go from the top down in a file: begin with the last one and step back.
    int row = _width * 4;
    stbi_write_png_to_func(append, &png, _width, _height, 4, _bytes.data() + static_cast<size_t>(row) * (_height - 1),
                           -row);
    return png;
}

void Picture::Save(const std::filesystem::path& file) const
{
    std::vector<uint8_t> png = EncodePng();
    std::ofstream stream(file, std::ios::binary);
    stream.write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
    // Closing writes out what is still buffered, so the check must come after it. It also catches
    // a file that couldn't be opened.
    stream.close();
    if (!stream) {
        throw std::runtime_error("Cannot write " + file.string());
    }
}

Color Picture::Pixel(int x, int y) const
{
    // x and y must lie within the picture. At a width of 10, pixel (3, 2) starts at byte 92.
    const uint8_t* p = _bytes.data() + (static_cast<size_t>(y) * _width + x) * 4;
    return {p[0] / 255.0f, p[1] / 255.0f, p[2] / 255.0f, p[3] / 255.0f};
}

Color Picture::Sample(float u, float v) const
{
    // Pixel centres lie at halves: with a width of 4, u = 0.5 gives 1.5, midway between pixels 1
    // and 2. Beyond the outer centres the edge colour goes on.
    float x = Clamp(u * static_cast<float>(_width) - 0.5f, 0.0f, static_cast<float>(_width - 1));
    float y = Clamp(v * static_cast<float>(_height) - 0.5f, 0.0f, static_cast<float>(_height - 1));
    int left = static_cast<int>(x);
    int low = static_cast<int>(y);
    int right = std::min(left + 1, _width - 1);
    int high = std::min(low + 1, _height - 1);
    float across = x - static_cast<float>(left);
    return Lerp(Lerp(Pixel(left, low), Pixel(right, low), across), Lerp(Pixel(left, high), Pixel(right, high), across),
                y - static_cast<float>(low));
}

void Picture::SetPixel(int x, int y, Color color)
{
    uint8_t* p = _bytes.data() + (static_cast<size_t>(y) * _width + x) * 4;
    p[0] = ToByte(color.r);
    p[1] = ToByte(color.g);
    p[2] = ToByte(color.b);
    p[3] = ToByte(color.a);
}

} // namespace Orvanne
