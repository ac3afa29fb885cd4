#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/look/ModelPicture.h"

namespace Orvanne::Kestrune {

/// Pictures of gear and faces, drawn by the models of the matches. They are made one after the other, a few a frame,
/// and kept for the next who asks. Elements show them by themselves: `GearView`, `FaceView`.
class ModelPictures
{
public:
    /// None for what has no model, and without a graphics device.
    static Task<std::shared_ptr<const Texture>> Get(const ModelPicture& picture);
};

} // namespace Orvanne::Kestrune
