#pragma once

#include "engine/runtime/Component.h"
#include "engine/ui/Box.h"

#include <span>

namespace Orvanne {

/// Free room inside an element's sides.
struct Padding
{
    float left = 0.0f;
    float right = 0.0f;
    float top = 0.0f;
    float bottom = 0.0f;

    Padding() = default;
    Padding(float all) : Padding(all, all, all, all) {}
    Padding(float left, float right, float top, float bottom) : left(left), right(right), top(top), bottom(bottom) {}
    float Width() const { return left + right; }
    float Height() const { return top + bottom; }
};

/// One number for all sides, [sides, ends], or [left, right, top, bottom].
template <>
struct JsonForm<Padding>
{
    static void Read(const Json& json, Padding& value);
    static Json Write(const Padding& value);
};

/// Puts the elements on its own one beside the other. Elements that are switched off, or stand apart, take no room.
class Arrangement : public Component
{
public:
    static void Describe(Fields& fields);

    Padding Inside;
    /// Between two elements.
    float Gap = 0.0f;

    virtual Vector2 WantedSize(float width) const = 0;
    /// Gives each child its rectangle; `area` is that of its own element.
    virtual void Arrange(Rect area, std::span<Box* const> children, std::span<Rect> areas) const = 0;

    void Enabled() override;
    void Disabled() override;

protected:
    std::vector<Box*> Children() const;
    Rect Inner(Rect area) const;
};

/// From left to right. Each is as wide as it wants, and those that grow share what is left.
class Row final : public Arrangement
{
public:
    enum class Ends
    {
        Start,
        Center,
        End
    };

    static void Describe(Fields& fields);
    /// Where they stand when they don't fill the row.
    Ends Align = Ends::Start;
    /// What is left goes to all of them, on top of what each wants: tabs.
    bool Spreads = false;

    Vector2 WantedSize(float width) const override;
    void Arrange(Rect area, std::span<Box* const> children, std::span<Rect> areas) const override;
};

/// From top to bottom.
class Column final : public Arrangement
{
public:
    static void Describe(Fields& fields);
    Row::Ends Align = Row::Ends::Start;

    Vector2 WantedSize(float width) const override;
    void Arrange(Rect area, std::span<Box* const> children, std::span<Rect> areas) const override;
};

/// Rows of equal ones.
class Tiles final : public Arrangement
{
public:
    static void Describe(Fields& fields);
    /// 0: as many as fit.
    int Columns = 0;
    /// Without a size they share the width, and are as high as the highest wants.
    Vector2 TileSize;

    Vector2 WantedSize(float width) const override;
    void Arrange(Rect area, std::span<Box* const> children, std::span<Rect> areas) const override;

private:
    struct Grid
    {
        int columns;
        Vector2 tile;
    };
    Grid GridFor(float width, std::span<Box* const> children) const;
};

} // namespace Orvanne
