#include "engine/graphics/device/KeptPictures.h"

#include "engine/graphics/Renderer.h"
#include "engine/graphics/device/Device.h"
#include "engine/graphics/device/Passes.h"
#include "engine/graphics/device/ShadowMaps.h"
#include "engine/graphics/device/TextureStore.h"

namespace Orvanne {

namespace {

struct Painted
{
    std::vector<std::shared_ptr<RenderTexture>> pictures;
    int shadows = 0;
    int opening = 0;
};

Painted& Current()
{
    static ProcessState<Painted> painted;
    return *painted;
}

} // namespace

void KeptPictures::Update(const Camera& camera, const ShaderValues& globals)
{
    Painted now{{}, ShadowMaps::Version(), Device::Opening()};
    const Painted& before = Current();
    bool areOld = now.shadows == before.shadows && now.opening == before.opening;
    for (Renderer* renderer : Renderer::All()) {
        const std::shared_ptr<RenderTexture>& picture = renderer->Kept();
        if (!picture) {
            continue;
        }
        now.pictures.push_back(picture);
        if (areOld && std::find(before.pictures.begin(), before.pictures.end(), picture) != before.pictures.end()) {
            continue;
        }
        FrameBlock frame{};
        frame.worldToFixedShadow = ShadowMaps::Fixed();
        DrawList list;
        renderer->Draw(list, camera);
        TextureStore::DrawInto(*picture);
        Passes::DrawKept(list, frame, globals);
        TextureStore::Finish(*picture);
    }
    Current() = std::move(now);
}

} // namespace Orvanne
