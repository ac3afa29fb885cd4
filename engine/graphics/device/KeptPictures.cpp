#include "engine/graphics/device/KeptPictures.h"

#include "engine/graphics/Renderer.h"
#include "engine/graphics/device/Device.h"
#include "engine/graphics/device/ShadowMaps.h"
#include "engine/graphics/device/TextureStore.h"

namespace Orvanne {

namespace {

using Pictures = std::vector<std::shared_ptr<RenderTexture>>;

bool Has(const Pictures& pictures, const std::shared_ptr<RenderTexture>& one)
{
    return std::find(pictures.begin(), pictures.end(), one) != pictures.end();
}

struct Painted
{
    Pictures pictures;
    std::array<Color, 3> light;
    int shadows = 0;
    int opening = 0;
};

Painted& CurrentPictures()
{
    static ProcessState<Painted> painted;
    return *painted;
}

} // namespace

bool KeptPictures::Update(const Camera& camera, const FrameBlock& frame, const ShaderValues& globals, size_t most)
{
    Painted now{{}, {frame.sunDirection, frame.sunColor, frame.ambientSky}, ShadowMaps::Version(), Device::Opening()};
    const Painted& before = CurrentPictures();
    bool areOld = now.light == before.light && now.shadows == before.shadows && now.opening == before.opening;
    Pictures painted;
    bool isComplete = true;
    for (Renderer* renderer : Renderer::All()) {
        const std::shared_ptr<RenderTexture>& picture = renderer->Kept();
        if (!picture) {
            continue;
        }
        bool isOld = areOld && Has(before.pictures, picture);
        if (!isOld && !Has(painted, picture)) {
            if (painted.size() == most) {
                isComplete = false;
                continue;
            }
            painted.push_back(picture);
        }
        if (!Has(now.pictures, picture)) {
            now.pictures.push_back(picture);
        }
        if (isOld) {
            continue;
        }
        DrawList list;
        renderer->Draw(list, camera);
        TextureStore::DrawInto(*picture);
        Passes::DrawKept(list, frame, globals);
    }
    for (const auto& picture : painted) {
        TextureStore::Finish(*picture);
    }
    CurrentPictures() = std::move(now);
    return isComplete;
}

} // namespace Orvanne
