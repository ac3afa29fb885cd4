#pragma once

#include "engine/graphics/Picture.h"

#include <algorithm>
#include <limits>
#include <memory>

namespace Orvanne {

class Painter;

/// What the device keeps of a mesh, texture or shader; made by the renderer when it is first drawn.
class DeviceCopy
{
public:
    virtual ~DeviceCopy() = default;
};

/// A picture that materials and the screen show.
class Texture
{
public:
    enum class Filter
    {
        Point,
        Linear,
        Mipmapped,
        /// Mipmapped too, but shows the one version that fits best instead of a mixture of two: half the work, for what
        /// is too small or too even to show the step.
        Stepped
    };
    enum class Wrap
    {
        Clamp,
        Repeat
    };

    explicit Texture(Picture picture, Filter filter = Filter::Mipmapped, Wrap wrap = Wrap::Clamp);
    virtual ~Texture() = default;

    int Width() const { return _width; }
    int Height() const { return _height; }
    Filter Filtering() const { return _filter; }
    bool HasMipmaps() const { return _filter == Filter::Mipmapped || _filter == Filter::Stepped; }
    Wrap Wrapping() const { return _wrap; }

    /// The pixels in memory; empty for what the device draws itself.
    const Picture& Pixels() const { return _picture; }
    void SetPixels(Picture picture);
    /// Repaints them in place; the size stays. Who changes few rows names them, which saves sending the others.
    template <class Paint>
    void Change(Paint&& paint, int firstRow = 0, int endRow = std::numeric_limits<int>::max())
    {
        paint(_picture);
        _firstChanged = std::min(_firstChanged, firstRow);
        _endChanged = std::max(_endChanged, std::min(endRow, _height));
    }

protected:
    Texture(int width, int height, Filter filter);

private:
    friend class TextureStore;

    Picture _picture;
    int _width = 0;
    int _height = 0;
    Filter _filter;
    Wrap _wrap = Wrap::Clamp;
    // Rows that the device has not seen yet; none when the end is 0.
    mutable int _firstChanged = 0;
    mutable int _endChanged = std::numeric_limits<int>::max();
    mutable std::unique_ptr<DeviceCopy> _copy;
};

/// A texture that a camera draws into.
class RenderTexture final : public Texture
{
public:
    /// A depth texture tells shaders what lies in shadow.
    enum class Content
    {
        Color,
        ColorAndDepth,
        Depth
    };

    RenderTexture(int width, int height, Content content = Content::ColorAndDepth, Filter filter = Filter::Linear);

    Content Holds() const { return _content; }
    /// Over what it shows already.
    void Paint(const Painter& painter);
    /// Waits for the device; transparent when nothing was drawn yet.
    Picture Read() const;

private:
    Content _content;
};

} // namespace Orvanne
