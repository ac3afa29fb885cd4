#pragma once

#include "engine/graphics/Material.h"
#include "game/scene/stadium/Scenery.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// People on the seats of the stands beside it. They are painted once, and clap as many at a time as they are told.
class Spectators final : public Scenery
{
public:
    /// Of all seats, from 0 to 1.
    float Taken = 0.9f;
    int Seed = 1;

    static void Describe(Fields& fields);

    /// How many clap, from 0 to 1.
    void SetClapping(float share);

private:
    void Build() override;
    std::shared_ptr<Material> _material;
};

} // namespace Orvanne::Kestrune
