/*
 * Draws the described fields of the current court as lines with labels on the ground. SetAreShown
 * asks CourtAreas::Describe for its fields, writes each as Json and lets DrawField choose a shape
 * by the form of that value. Nothing is stored here: whether places are shown is read from the
 * court's children, by name.
 */
#include "game/ui/match/CourtPlaces.h"

#include "engine/data/Fields.h"
#include "engine/data/Format.h"
#include "engine/graphics/LineRenderer.h"
#include "engine/graphics/TextRenderer.h"
#include "engine/runtime/SceneObject.h"
#include "game/match/ball/CourtAreas.h"

namespace Orvanne::Kestrune {

namespace {

constexpr const char* PlacesName = "Places with names";
constexpr float Height = 0.01f;
constexpr Color LineTint{0.0f, 1.0f, 1.0f};

void DrawPlace(SceneObject& parent, const std::string& name, std::vector<Vector3> line, Color tint)
{
    SceneObject& place = SceneObject::Create(name, &parent);
    SceneObject& label = SceneObject::Create("Name", &place);
    label.Transform().SetPosition(line.front() + Vector3{0.0f, 0.0f, 0.15f});
    label.Transform().SetRotation(Quaternion::Euler(90.0f, 0.0f, 0.0f));
    auto& text = label.Add<TextRenderer>();
    text.Text = name;
    text.Size = 0.2f;
    text.Color = tint;
    text.Apply();
    auto& border = place.Add<LineRenderer>();
    // The label above needs the first point, so the line may be given away only now.
    border.SetPoints(std::move(line));
    border.SetColor(tint, tint);
}

/// As courts are written: a point has two or three numbers, an area four and a line five. How far cameras go to a side
/// is one.
void DrawField(SceneObject& parent, const std::string& name, const Json& written, bool isOneOfMany = false)
{
    // A single number is an x: 5 becomes a line along z from -18 to 18 at x = 5.
    if (const double* side = written.AsDouble()) {
        constexpr float end = 18.0f;
        auto x = static_cast<float>(*side);
        DrawPlace(parent, name, {{x, Height, -end}, {x, Height, end}}, LineTint);
    }
    const JsonList* list = written.AsList();
    if (!list || list->empty()) {
        return;
    }
    // The first element decides for the whole list. Its elements are drawn one by one with numbers
    // from 1 after the name.
    if (list->front().AsList()) {
        for (size_t i = 0; i < list->size(); ++i) {
            DrawField(parent, Format("{0} {1}", name, i + 1), (*list)[i], true);
        }
        return;
    }
    std::vector<float> at;
    for (const Json& part : *list) {
        if (!part.AsText()) {
            at.push_back(FromJson<float>(part));
        }
    }
    // Two opposite corners as x, z, x, z. The first corner comes again at the end to close the
    // border.
    if (at.size() == 4) {
        Vector3 corner{at[0], Height, at[1]};
        DrawPlace(parent, name,
                  {corner, {at[2], Height, at[1]}, {at[2], Height, at[3]}, {at[0], Height, at[3]}, corner},
                  {1.0f, 0.2f, 0.2f});
    } else if (at.size() == 5) {
        // The first four numbers are the two ends; the fifth isn't drawn.
        DrawPlace(parent, name, {{at[0], Height, at[1]}, {at[2], Height, at[3]}}, LineTint);
    } else {
        constexpr float half = 0.08f;
        // In a list of points the last number is z, for a lone point the second: {1, 2, 3} lies at
        // z = 3 in a list and at z = 2 alone.
        Vector3 point{at.front(), Height, isOneOfMany ? at.back() : at[1]};
        DrawPlace(parent, name, {point - Vector3{half, 0.0f, 0.0f}, point + Vector3{half, 0.0f, 0.0f}}, Color::White());
    }
}

SceneObject* ShownPlaces()
{
    return CourtAreas::Current() ? CourtAreas::Current()->Object().Child(PlacesName) : nullptr;
}

} // namespace

bool CourtPlaces::AreShown()
{
    return ShownPlaces();
}

void CourtPlaces::SetAreShown(bool areShown)
{
    // The old drawing goes first in either case, so calling this again with true draws the present
    // values and not a second set.
    if (SceneObject* shown = ShownPlaces()) {
        shown->Destroy();
    }
    if (const CourtAreas* court = CourtAreas::Current(); court && areShown) {
        SceneObject& places = SceneObject::Create(PlacesName, &court->Object());
        Fields fields(CourtAreas::Describe);
        for (const Fields::Field& field : fields.All()) {
            DrawField(places, field.name, field.write(court));
        }
    }
}

} // namespace Orvanne::Kestrune
