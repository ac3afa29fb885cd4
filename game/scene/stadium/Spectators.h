#pragma once

#include "engine/graphics/Material.h"
#include "engine/runtime/Component.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// People on the seats of the stands beside it. They are painted once, and clap as many at a time as they are told.
class Spectators final : public Component
{
public:
    /// Of all seats, from 0 to 1.
    float Taken = 0.9f;
    int Seed = 1;

    static void Describe(Fields& fields);
    void Created() override;

    /// How many clap, from 0 to 1.
    void SetClapping(float share);

private:
    std::shared_ptr<Material> _material;
};

} // namespace Orvanne::Kestrune
