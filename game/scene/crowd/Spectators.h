#pragma once

#include "engine/graphics/Material.h"
#include "engine/math/Vector3.h"
#include "game/scene/crowd/CrowdMood.h"
#include "game/scene/stadium/Scenery.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// People on the seats of the stands beside it. They are painted once: all that they do is a choice among the
/// paintings, which the device makes for each of them.
class Spectators final : public Scenery
{
public:
    /// Of all seats, from 0 to 1.
    float Taken = 0.9f;
    int Seed = 1;

    static void Describe(Fields& fields);
    void Enabled() override;
    /// Those of the scene; none where there are no stands.
    static Spectators* Current();

    /// Others come, and sit elsewhere.
    void Fill(float taken, int seed);
    int Count() const { return _count; }
    void Show(bool isShown);
    /// The ball's place now and a moment ago: nobody turns his head at once.
    void Behave(const CrowdMood& mood, Vector3 ball, Vector3 ballBefore);

private:
    void Build() override;
    void Seat();

    std::shared_ptr<Material> _material;
    /// In blocks, so that those out of the picture aren't drawn.
    std::vector<Ref<MeshRenderer>> _blocks;
    int _count = 0;
};

} // namespace Orvanne::Kestrune
