#include "game/match/characters/figure/FigureMeshes.h"

#include "engine/data/JsonForm.h"
#include "engine/runtime/ProcessState.h"
#include "engine/storage/Folders.h"
#include "game/match/characters/figure/FaceModeller.h"
#include "game/match/characters/figure/FacePaint.h"
#include "game/match/characters/figure/FaceShape.h"
#include "game/match/characters/figure/FigureModeller.h"
#include "game/match/characters/figure/KeptMesh.h"

#include <future>
#include <semaphore>
#include <stdexcept>
#include <thread>

namespace Orvanne::Kestrune {

namespace {

struct ModelledMesh
{
    Task<std::shared_ptr<const Mesh>> task;
    /// Its end waits for the thread.
    std::future<void> work;
};

struct Figure
{
    std::string name;
    std::shared_ptr<const FigurePlan> plan;
    std::map<std::string, ModelledMesh> meshes;
    /// By their names.
    std::map<std::string, std::shared_ptr<const Texture>> faces;

    /// Begins with all of its pieces, each on a thread of its own.
    void Model()
    {
        std::filesystem::path folder = Folders::Data() / "cache" / "figures";
        std::string shapes = plan->skeleton + ToJson(plan->shapes).Write();
        for (const auto& [name, piece] : plan->pieces) {
            TaskSource<std::shared_ptr<const Mesh>> source;
            KeptMesh kept(folder / (this->name + "." + name), shapes + ToJson(piece).Write());
            auto model = [plan = plan, source, &piece = piece, kept = std::move(kept)] {
                // As many at once as there are processors: more would only leave less of them to who draws.
                static std::counting_semaphore<> places(std::max(1u, std::thread::hardware_concurrency()));
                places.acquire();
                try {
                    std::shared_ptr<const Mesh> mesh = kept.Read();
                    if (!mesh) {
                        mesh = FigureModeller(*plan).Model(piece);
                        kept.Write(*mesh);
                    }
                    source.TrySetResult(mesh);
                } catch (...) {
                    source.TrySetCaught();
                }
                places.release();
            };
            meshes.emplace(name, ModelledMesh{source.Task(), std::async(std::launch::async, model)});
        }
    }
};

/// The usual one when there is none by that name.
const FigurePlan::Face& FindFace(const FigurePlan& plan, const std::string& name)
{
    static const FigurePlan::Face usual;
    auto found = plan.faces.find(name);
    return found == plan.faces.end() ? usual : found->second;
}

struct Workshop
{
    std::map<std::string, Figure> figures;
    bool isAtWork = false;

    Figure& Find(const std::string& name)
    {
        Figure& figure = figures[name];
        if (!figure.plan) {
            figure.name = name;
            figure.plan = std::make_shared<const FigurePlan>(FigurePlan::Load(name));
        }
        return figure;
    }

    /// Where one is shown, the others will be soon.
    void ModelAll()
    {
        if (!std::exchange(isAtWork, true)) {
            for (const auto& file : std::filesystem::directory_iterator(Folders::Content() / "figures")) {
                Find(file.path().stem()).Model();
            }
        }
    }

    ModelledMesh& FindMesh(const std::string& name, const std::string& piece)
    {
        Figure& figure = Find(name);
        ModelAll();
        auto mesh = figure.meshes.find(piece);
        if (mesh == figure.meshes.end()) {
            throw std::runtime_error("The figure " + name + " has no piece " + piece);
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

void FigureMeshes::Prepare()
{
    TheWorkshop().ModelAll();
}

bool FigureMeshes::AreModelled()
{
    return std::ranges::all_of(TheWorkshop().figures, [](const auto& figure) {
        return std::ranges::all_of(figure.second.meshes,
                                   [](const auto& mesh) { return mesh.second.task.IsCompleted(); });
    });
}

bool FigureMeshes::Exists(const std::string& figure)
{
    return std::filesystem::exists(Folders::Content() / "figures" / (figure + ".json"));
}

bool FigureMeshes::Has(const std::string& figure, const std::string& piece)
{
    return TheWorkshop().Find(figure).plan->pieces.contains(piece);
}

bool FigureMeshes::HidesHair(const std::string& figure, const std::string& piece)
{
    return TheWorkshop().Find(figure).plan->pieces.at(piece).hidesHair;
}

Task<std::shared_ptr<const Mesh>> FigureMeshes::Load(const std::string& figure, const std::string& piece)
{
    return TheWorkshop().FindMesh(figure, piece).task;
}

std::shared_ptr<const Mesh> FigureMeshes::Get(const std::string& figure, const std::string& piece)
{
    ModelledMesh& mesh = TheWorkshop().FindMesh(figure, piece);
    mesh.work.wait();
    return mesh.task.Result();
}

std::shared_ptr<const Mesh> FigureMeshes::Eyes(const std::string& figure, Color iris)
{
    return FaceModeller(TheWorkshop().Find(figure).plan->pieces.at("head"), Bones(figure)).ModelEyes(iris);
}

std::shared_ptr<const Texture> FigureMeshes::Face(const std::string& figure, const std::string& face)
{
    Figure& found = TheWorkshop().Find(figure);
    std::shared_ptr<const Texture>& texture = found.faces[face];
    if (!texture) {
        const FigurePlan& plan = *found.plan;
        const FigurePlan::Face& own = FindFace(plan, face);
        std::vector<FigurePlan::Stroke> strokes = plan.face;
        for (const auto* added : {own.brows.empty() ? &plan.brows : &own.brows, &own.paint}) {
            strokes.insert(strokes.end(), added->begin(), added->end());
        }
        texture = std::make_shared<const Texture>(FacePaint::Paint(strokes));
    }
    return texture;
}

std::shared_ptr<const Mesh> FigureMeshes::Fit(const std::string& figure, const std::string& face,
                                              std::shared_ptr<const Mesh> piece)
{
    Vector3 joint = Bones(figure).BindPose()[static_cast<size_t>(HumanBone::Head)].position;
    return FaceShape(FindFace(*TheWorkshop().Find(figure).plan, face).moves, joint).Fit(std::move(piece));
}

const Skeleton& FigureMeshes::Bones(const std::string& figure)
{
    return FigureModeller(*TheWorkshop().Find(figure).plan).Bones();
}

} // namespace Orvanne::Kestrune
