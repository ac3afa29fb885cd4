/*
 * Paints a level as a filled stretch on top of a track, both worked out from the public fields at
 * each Paint.
 */
#include "game/ui/look/Bar.h"

#include "engine/runtime/SceneType.h"
#include "engine/ui/Outline.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Bar> barType;

} // namespace

void Bar::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("value", &Bar::Value)("fill", &Bar::Fill)("track", &Bar::Track)("corner", &Bar::Corner);
}

void Bar::Paint(Painter& painter, const Surface& surface)
{
    Rect area = surface.area;
    float round = Corner > 0.0f ? Corner * surface.scale : area.height * 0.5f;
    Outline::Rectangle(area, {round, round, round, round}).Fill(painter, Track);
    // Clamped, so a Value of 1.2 fills the track and no more; 0.25 on a track 200 wide gives 50.
    area.width *= Clamp01(Value);
    // A stretch this narrow is left out, so a Value of 0 shows the bare track.
    if (area.width > 0.5f) {
        // A track with corners ends the filled part straight, unless it is full.
        float end = Corner > 0.0f && Value < 1.0f ? 0.0f : round;
        Outline::Rectangle(area, {round, end, end, round}).Fill(painter, Fill);
    }
}

} // namespace Orvanne::Kestrune
