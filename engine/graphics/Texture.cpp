#include "engine/graphics/Texture.h"

namespace Orvanne {

Texture::Texture(Picture picture, Filter filter, Wrap wrap) : _filter(filter), _wrap(wrap)
{
    SetPixels(std::move(picture));
}

Texture::Texture(int width, int height, Filter filter) : _width(width), _height(height), _filter(filter) {}

void Texture::SetPixels(Picture picture)
{
    _picture = std::move(picture);
    _width = _picture.Width();
    _height = _picture.Height();
    _firstChanged = 0;
    _endChanged = std::numeric_limits<int>::max();
}

RenderTexture::RenderTexture(int width, int height, Content content, Filter filter)
    : Texture(width, height, filter), _content(content)
{
}

} // namespace Orvanne
