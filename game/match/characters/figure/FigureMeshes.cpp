#include "game/match/characters/figure/FigureMeshes.h"

#include "engine/runtime/ProcessState.h"
#include "game/match/characters/figure/FigureModeller.h"

#include <future>
#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

using ModelledMesh = std::shared_future<std::shared_ptr<const Mesh>>;

struct Workshop
{
    std::map<std::string, std::shared_ptr<const FigurePlan>> plans;
    std::map<std::pair<std::string, std::string>, ModelledMesh> meshes;

    std::shared_ptr<const FigurePlan> Plan(const std::string& figure)
    {
        auto& plan = plans[figure];
        if (!plan) {
            plan = std::make_shared<const FigurePlan>(FigurePlan::Load(figure));
        }
        return plan;
    }

    const ModelledMesh& Begin(const std::string& figure, const std::string& piece)
    {
        auto& mesh = meshes[{figure, piece}];
        if (!mesh.valid()) {
            std::shared_ptr<const FigurePlan> plan = Plan(figure);
            auto found = plan->pieces.find(piece);
            if (found == plan->pieces.end()) {
                throw std::runtime_error("The figure " + figure + " has no piece " + piece);
            }
            mesh = std::async(std::launch::async, [plan, &wanted = found->second]() -> std::shared_ptr<const Mesh> {
                return FigureModeller(*plan).Model(wanted);
            });
        }
        return mesh;
    }
};

Workshop& TheWorkshop()
{
    static ProcessState<Workshop> workshop;
    return *workshop;
}

} // namespace

bool FigureMeshes::Has(const std::string& figure, const std::string& piece)
{
    return TheWorkshop().Plan(figure)->pieces.contains(piece);
}

bool FigureMeshes::IsReady(const std::string& figure, const std::string& piece)
{
    return TheWorkshop().Begin(figure, piece).wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

std::shared_ptr<const Mesh> FigureMeshes::Get(const std::string& figure, const std::string& piece)
{
    return TheWorkshop().Begin(figure, piece).get();
}

std::shared_ptr<const Mesh> FigureMeshes::Eyes(const std::string& figure, Color iris)
{
    return FigureModeller(*TheWorkshop().Plan(figure)).ModelEyes(iris);
}

const Skeleton& FigureMeshes::Bones(const std::string& figure)
{
    return FigureModeller(*TheWorkshop().Plan(figure)).Bones();
}

} // namespace Orvanne::Kestrune
