#pragma once

#include "game/scene/stadium/Scenery.h"
#include "game/scene/stadium/TreePicture.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Trees near the courts, planted along a line.
class TreeRow final : public Scenery
{
public:
    /// One kind after the other.
    std::vector<TreeKind> Kinds{TreeKind::Broad};
    /// Both ends; a single tree stands on the first.
    Vector3 From;
    Vector3 To;
    int Count = 1;
    float Height = 9.0f;
    int Seed = 1;
    /// Not for those whose shadows nobody sees: all of them get coarser the more land they cover.
    bool CastsShadows = true;

    static void Describe(Fields& fields);

private:
    void Build() override;
};

} // namespace Orvanne::Kestrune
