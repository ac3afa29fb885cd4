#include "game/match/characters/figure/FigurePlan.h"

#include "engine/data/ContentFile.h"

namespace Orvanne::Kestrune {

void FigurePlan::Shape::Describe(Fields& fields)
{
    fields("bone", &Shape::bone)("to", &Shape::to)("start", &Shape::start)("end", &Shape::end)("sections",
                                                                                               &Shape::sections);
    fields("flat", &Shape::isFlat)("at", &Shape::at)("radii", &Shape::radii)("turn", &Shape::turn)("cut",
                                                                                                   &Shape::isCut);
    fields("melt", &Shape::melt);
}

void FigurePlan::Spot::Describe(Fields& fields)
{
    fields("bone", &Spot::bone)("at", &Spot::at)("radii", &Spot::radii)("color", &Spot::color);
}

void FigurePlan::Stroke::Describe(Fields& fields)
{
    fields("points", &Stroke::points)("color", &Stroke::color)("soft", &Stroke::soft)("hair", &Stroke::isHair);
}

void FigurePlan::Piece::Describe(Fields& fields)
{
    fields("shapes", &Piece::shapes)("grow", &Piece::grow)("within", &Piece::within)("trim", &Piece::trim)(
        "folds", &Piece::folds)("foldsToMetre", &Piece::foldsToMetre)("foldsAcross", &Piece::foldsAcross);
    fields("detail", &Piece::detail)("triangles", &Piece::triangles)("above", &Piece::above)("below", &Piece::below);
    fields("softness", &Piece::softness)("bone", &Piece::bone)("fine", &Piece::fine)("paint", &Piece::paint)(
        "blink", &Piece::blink)("shine", &Piece::shine)("isFace", &Piece::isFace)(
        "hangsFrom", &Piece::hangsFrom)("hidesHair", &Piece::hidesHair);
}

void FigurePlan::Describe(Fields& fields)
{
    fields("skeleton", &FigurePlan::skeleton)("uses", &FigurePlan::uses)("shapes", &FigurePlan::shapes)(
        "pieces", &FigurePlan::pieces)("face", &FigurePlan::face)("builds", &FigurePlan::builds);
}

FigurePlan FigurePlan::Load(const std::string& name)
{
    auto plan = ContentFile("figures/" + name + ".json").Read<FigurePlan>();
    for (const std::string& used : plan.uses) {
        plan.shapes.merge(Load(used).shapes);
    }
    return plan;
}

} // namespace Orvanne::Kestrune
