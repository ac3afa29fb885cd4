#pragma once

#include "engine/graphics/Material.h"
#include "game/scene/stadium/Scenery.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// People on the seats of the stands beside it. They are painted once, and clap after every point.
class Spectators final : public Scenery
{
public:
    /// Of all seats, from 0 to 1.
    float Taken = 0.9f;
    int Seed = 1;

    static void Describe(Fields& fields);
    void Enabled() override;
    void Frame() override;

private:
    void Build() override;
    void Applaud() { _applause = 1.0f; }

    std::shared_ptr<Material> _material;
    /// 1 right after the point; it dies away.
    float _applause = 0.0f;
};

} // namespace Orvanne::Kestrune
