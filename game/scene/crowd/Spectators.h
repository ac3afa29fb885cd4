#pragma once

#include "engine/graphics/Material.h"
#include "engine/math/Vector3.h"
#include "game/scene/crowd/CrowdBlock.h"
#include "game/scene/crowd/CrowdMood.h"
#include "game/scene/crowd/CrowdSettings.h"
#include "game/scene/stadium/Scenery.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// People on the seats of the stands beside it. They are painted once: all that they do is a choice among the
/// paintings, which the device makes for each of them. On good devices those near the court are solid figures, on
/// chairs that are modelled too.
class Spectators final : public Scenery
{
public:
    /// Of all seats, from 0 to 1.
    float Taken = 0.9f;
    int Seed = 1;
    /// From the court on: so many have people who may be modelled.
    int NearRows = 2;

    static void Describe(Fields& fields);
    void Enabled() override;
    /// Those of the scene; none where there are no stands.
    static Spectators* Current();

    /// Others come, and sit elsewhere.
    void Fill(float taken, int seed);
    int Count() const { return _count; }
    /// Of those, the solid ones.
    int ModelledCount() const { return _modelledCount; }
    int ChairCount() const { return _chairCount; }
    /// The same people, as the mode has them.
    void Show(CrowdGlobalRenderMode mode);
    /// Their mood and the ball's place, now and a moment ago: nobody turns his head or gets up at once.
    void Behave(const CrowdMood& mood, const CrowdMood& moodBefore, Vector3 ball, Vector3 ballBefore);

private:
    void Build() override;
    void Seat();

    /// By `CrowdBlock::Part`.
    std::vector<std::shared_ptr<Material>> _materials;
    /// What is out of the picture isn't drawn.
    std::vector<Ref<CrowdBlock>> _blocks;
    CrowdGlobalRenderMode _mode = CrowdGlobalRenderMode::BillboardsOnly;
    int _count = 0;
    int _modelledCount = 0;
    int _chairCount = 0;
};

} // namespace Orvanne::Kestrune
