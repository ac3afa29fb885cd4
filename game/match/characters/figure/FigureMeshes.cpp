#include "game/match/characters/figure/FigureMeshes.h"

#include "engine/runtime/ProcessState.h"
#include "game/match/characters/figure/FigureModeller.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

struct Modelled
{
    std::map<std::string, FigurePlan> plans;
    std::map<std::pair<std::string, std::string>, std::shared_ptr<const Mesh>> meshes;

    const FigurePlan& Plan(const std::string& figure)
    {
        auto plan = plans.find(figure);
        return plan != plans.end() ? plan->second : plans.emplace(figure, FigurePlan::Load(figure)).first->second;
    }
};

Modelled& All()
{
    static ProcessState<Modelled> all;
    return *all;
}

} // namespace

std::shared_ptr<const Mesh> FigureMeshes::Get(const std::string& figure, const std::string& piece)
{
    auto& mesh = All().meshes[{figure, piece}];
    if (!mesh) {
        const FigurePlan& plan = All().Plan(figure);
        auto found = plan.pieces.find(piece);
        if (found == plan.pieces.end()) {
            throw std::runtime_error("The figure " + figure + " has no piece " + piece);
        }
        mesh = FigureModeller(plan).Model(found->second);
    }
    return mesh;
}

const Skeleton& FigureMeshes::Bones(const std::string& figure)
{
    return FigureModeller(All().Plan(figure)).Bones();
}

std::shared_ptr<const Mesh> FigureMeshes::Eyes(const std::string& figure, Color iris)
{
    return FigureModeller(All().Plan(figure)).ModelEyes(iris);
}

} // namespace Orvanne::Kestrune
