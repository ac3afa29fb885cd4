#pragma once

#include "engine/ui/Arrangement.h"
#include "engine/ui/Graphic.h"

namespace Orvanne::Kestrune {

/// Where the entries of the main menu stand: side by side below the scene, or one below the other on its left when the
/// screen is held sideways. The open one has more room, for its word.
class MenuBar final : public Arrangement
{
public:
    Vector2 WantedSize(float width) const override { return {width, 80.0f}; }
    void Arrange(Rect area, std::span<Box* const> children, std::span<Rect> areas) const override;
};

/// The score board's paint with the baseline at its edge, which has its centre mark while no window is open.
class MenuShape final : public Graphic
{
public:
    void Paint(Painter& painter, const Surface& surface) override;
};

/// The ground of an entry: the open one is linen and hangs from its sheet. Its word is only seen then.
class MenuTab final : public Graphic
{
public:
    static void Describe(Fields& fields);

    void Frame() override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    Ref<SceneObject> _text;
    Ref<Box> _badge;
};

} // namespace Orvanne::Kestrune
