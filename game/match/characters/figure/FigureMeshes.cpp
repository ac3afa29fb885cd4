#include "game/match/characters/figure/FigureMeshes.h"

#include "engine/runtime/ProcessState.h"
#include "game/match/characters/figure/FigureModeller.h"

#include <future>
#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

struct ModelledMesh
{
    Task<std::shared_ptr<const Mesh>> task;
    /// Its end waits for the thread.
    std::future<void> work;
};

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

    ModelledMesh& Begin(const std::string& figure, const std::string& piece)
    {
        auto mesh = meshes.find({figure, piece});
        if (mesh == meshes.end()) {
            std::shared_ptr<const FigurePlan> plan = Plan(figure);
            auto found = plan->pieces.find(piece);
            if (found == plan->pieces.end()) {
                throw std::runtime_error("The figure " + figure + " has no piece " + piece);
            }
            TaskSource<std::shared_ptr<const Mesh>> source;
            auto model = [plan, source, &wanted = found->second] { source.TrySetResult(FigureModeller(*plan).Model(wanted)); };
            mesh = meshes.emplace(std::pair(figure, piece), ModelledMesh{source.Task(), std::async(std::launch::async, model)}).first;
        }
        return mesh->second;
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

Task<std::shared_ptr<const Mesh>> FigureMeshes::Load(const std::string& figure, const std::string& piece)
{
    return TheWorkshop().Begin(figure, piece).task;
}

std::shared_ptr<const Mesh> FigureMeshes::Get(const std::string& figure, const std::string& piece)
{
    ModelledMesh& mesh = TheWorkshop().Begin(figure, piece);
    mesh.work.wait();
    return mesh.task.Result();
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
