#pragma once

#include "game/scene/stadium/Scenery.h"

namespace Orvanne {
class TextRenderer;
}

namespace Orvanne::Kestrune {

/// Cloth beside the club's court with the name of what the player is in: his cup, with its emblem, or his league. It
/// looks back along z.
class ClubBanner final : public Scenery
{
public:
    void Enabled() override;

private:
    void Build() override;
    void Refresh();

    Ref<MeshRenderer> _cloth;
    Ref<MeshRenderer> _edge;
    Ref<MeshRenderer> _emblem;
    Ref<TextRenderer> _name;
};

} // namespace Orvanne::Kestrune
