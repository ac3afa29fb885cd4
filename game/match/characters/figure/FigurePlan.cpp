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
    fields("shapes", &Piece::shapes)("grow", &Piece::grow)("hidden", &Piece::hidden)("within", &Piece::within)(
        "trim", &Piece::trim)("openings", &Piece::openings)("hem", &Piece::hem);
    fields("folds", &Piece::folds)("foldsToMetre", &Piece::foldsToMetre)("foldsAcross",
                                                                         &Piece::foldsAcross)("crown", &Piece::crown);
    fields("detail", &Piece::detail)("triangles", &Piece::triangles)("above", &Piece::above)("below", &Piece::below);
    fields("softness", &Piece::softness)("bone", &Piece::bone)("fine", &Piece::fine)("paint", &Piece::paint)(
        "blink", &Piece::blink)("mouth", &Piece::mouth)("isFace", &Piece::isFace);
    fields("shine", &Piece::shine)("creases", &Piece::creases)("hangsFrom", &Piece::hangsFrom)("hidesHair",
                                                                                               &Piece::hidesHair);
}

void FigurePlan::Move::Describe(Fields& fields)
{
    fields("at", &Move::at)("radii", &Move::radii)("by", &Move::by)("scale", &Move::scale);
}

void FigurePlan::Face::Describe(Fields& fields)
{
    fields("moves", &Face::moves)("brows", &Face::brows)("paint", &Face::paint);
}

void FigurePlan::Size::Describe(Fields& fields)
{
    fields("factor", &Size::factor)("rise", &Size::rise);
}

void FigurePlan::Describe(Fields& fields)
{
    fields("skeleton", &FigurePlan::skeleton)("uses", &FigurePlan::uses)("sizes", &FigurePlan::sizes)(
        "shapes", &FigurePlan::shapes)("pieces", &FigurePlan::pieces);
    fields("face", &FigurePlan::face)("brows", &FigurePlan::brows)("faces", &FigurePlan::faces)("builds",
                                                                                                &FigurePlan::builds);
}

void FigurePlan::Resize()
{
    for (const auto& [bone, size] : sizes) {
        auto resize = [size = size](Vector3& place) { place = place * size.factor + Vector3::Up() * size.rise; };
        for (auto& [name, shape] : shapes) {
            if (shape.bone != bone) {
                continue;
            }
            resize(shape.at);
            resize(shape.start);
            resize(shape.end);
            shape.radii = shape.radii * size.factor;
            for (auto& numbers : shape.sections) {
                for (size_t i = 1; i < numbers.size(); ++i) {
                    numbers[i] *= size.factor;
                }
            }
        }
        for (auto& [name, piece] : pieces) {
            if (bone == "Head") {
                std::ranges::for_each(piece.mouth, resize);
            }
            for (auto* spots : {&piece.fine, &piece.paint}) {
                for (Spot& spot : *spots) {
                    if (spot.bone == bone) {
                        resize(spot.at);
                        spot.radii = spot.radii * size.factor;
                    }
                }
            }
        }
    }
    if (auto head = sizes.find("Head"); head != sizes.end()) {
        auto resize = [&size = head->second](std::vector<Stroke>& strokes) {
            for (Stroke& stroke : strokes) {
                for (auto& numbers : stroke.points) {
                    for (float& number : numbers) {
                        number *= size.factor;
                    }
                    numbers.at(1) += size.rise;
                }
            }
        };
        resize(face);
        resize(brows);
        for (auto& [name, own] : faces) {
            resize(own.brows);
            resize(own.paint);
            for (Move& move : own.moves) {
                move.at = move.at * head->second.factor + Vector3::Up() * head->second.rise;
                move.radii = move.radii * head->second.factor;
                move.by = move.by * head->second.factor;
            }
        }
    }
}

FigurePlan FigurePlan::Load(const std::string& name)
{
    auto plan = ContentFile("figures/" + name + ".json").Read<FigurePlan>();
    plan.Resize();
    for (const std::string& used : plan.uses) {
        plan.shapes.merge(Load(used).shapes);
    }
    return plan;
}

} // namespace Orvanne::Kestrune
