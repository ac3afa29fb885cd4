#include "engine/graphics/device/KeptPictures.h"

#include "engine/graphics/Renderer.h"
#include "engine/graphics/device/Device.h"
#include "engine/graphics/device/ShadowMaps.h"
#include "engine/graphics/device/TextureStore.h"

namespace Orvanne {

namespace {

struct Painted
{
    std::vector<std::shared_ptr<RenderTexture>> pictures;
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

void KeptPictures::Update(const Camera& camera, const FrameBlock& frame, const ShaderValues& globals)
{
    Painted now{{}, {frame.sunDirection, frame.sunColor, frame.ambientSky}, ShadowMaps::Version(), Device::Opening()};
    const Painted& before = CurrentPictures();
    bool areOld = now.light == before.light && now.shadows == before.shadows && now.opening == before.opening;
    std::vector<const RenderTexture*> painted;
    for (Renderer* renderer : Renderer::All()) {
        const std::shared_ptr<RenderTexture>& picture = renderer->Kept();
        if (!picture) {
            continue;
        }
        if (std::find(now.pictures.begin(), now.pictures.end(), picture) == now.pictures.end()) {
            now.pictures.push_back(picture);
        }
        if (areOld && std::find(before.pictures.begin(), before.pictures.end(), picture) != before.pictures.end()) {
            continue;
        }
        DrawList list;
        renderer->Draw(list, camera);
        TextureStore::DrawInto(*picture);
        Passes::DrawKept(list, frame, globals);
        if (std::find(painted.begin(), painted.end(), picture.get()) == painted.end()) {
            painted.push_back(picture.get());
        }
    }
    for (const RenderTexture* picture : painted) {
        TextureStore::Finish(*picture);
    }
    CurrentPictures() = std::move(now);
}

} // namespace Orvanne
