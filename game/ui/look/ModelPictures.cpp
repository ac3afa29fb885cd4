/*
 * Turns requests for model pictures into textures and shares them by key. The studio's Get answers
 * a known key with the task it already has; otherwise it starts the mesh loads, queues an order
 * and hands out its task at once. Work runs on GatherInput_E, takes orders whose loads are over
 * and fulfils their tasks, so a task finishes without being asked for again.
 */
#include "game/ui/look/ModelPictures.h"

#include "engine/graphics/Graphics.h"
#include "engine/runtime/Loop.h"
#include "game/match/characters/figure/FigureMeshes.h"

#include <chrono>
#include <deque>

namespace Orvanne::Kestrune {

namespace {

using MeshTask = Task<std::shared_ptr<const Mesh>>;
using TextureTask = Task<std::shared_ptr<const Texture>>;

struct Order
{
    ModelPicture picture;
    std::vector<MeshTask> meshes;
    TaskSource<std::shared_ptr<const Texture>> texture;

    bool IsReady() const
    {
        // Holds for an empty list as well: a racket whose only part has no mesh waits for nothing.
        return std::all_of(meshes.begin(), meshes.end(), [](const MeshTask& mesh) { return mesh.IsCompleted(); });
    }
    void Deliver() const
    {
        // Whatever is thrown here ends up in this order's task, so Work goes on with the others.
        try {
            std::vector<std::shared_ptr<const Mesh>> models;
            for (const MeshTask& mesh : meshes) {
                models.push_back(mesh.Result());
            }
            texture.TrySetResult(std::make_shared<const Texture>(picture.Take(models)));
        } catch (...) {
            texture.TrySetCaught();
        }
    }
};

/// More than any window shows; elements keep what they show themselves.
constexpr size_t KeptPictures = 120;

class Studio
{
public:
    TextureTask Get(const ModelPicture& picture)
    {
        std::string key = picture.Key();
        if (auto known = _pictures.find(key); known != _pictures.end()) {
            return known->second;
        }
        Order order{picture, {}, {}};
        for (const ModelPicture::Part& part : picture.parts) {
            if (!part.mesh.empty()) {
                order.meshes.push_back(FigureMeshes::Load(picture.figure, part.mesh));
            }
        }
        TextureTask task = order.texture.Task();
        _orders.push_back(std::move(order));
        _pictures.emplace(key, task);
        _keys.push_back(std::move(key));
        // The oldest key goes, however often it was asked for since: the 121st pushes out the 1st.
        // An order still queued for it is made all the same, for those who hold the task.
        if (_keys.size() > KeptPictures) {
            _pictures.erase(_keys.front());
            _keys.pop_front();
        }
        return task;
    }

private:
    /// At least one, and more while nobody notices.
    void Work()
    {
        auto start = std::chrono::steady_clock::now();
        do {
            // The first that is ready, not the first in line, so that a slow load doesn't hold up
            // those behind it.
            auto ready =
                std::find_if(_orders.begin(), _orders.end(), [](const Order& order) { return order.IsReady(); });
            if (ready == _orders.end()) {
                return;
            }
            Order order = std::move(*ready);
            _orders.erase(ready);
            order.Deliver();
        } while (std::chrono::steady_clock::now() - start < std::chrono::milliseconds(4));
    }

    std::map<std::string, TextureTask> _pictures;
    std::deque<std::string> _keys;
    std::deque<Order> _orders;
    Subscription _frame = Loop::GatherInput_E.Add([this] { Work(); });
};

} // namespace

Task<std::shared_ptr<const Texture>> ModelPictures::Get(const ModelPicture& picture)
{
    if (picture.IsEmpty() || !Graphics::IsOpen()) {
        return CompletedTask<std::shared_ptr<const Texture>>(nullptr);
    }
    static ProcessState<Studio> studio;
    return studio->Get(picture);
}

} // namespace Orvanne::Kestrune
