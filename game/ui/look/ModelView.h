#pragma once

#include "engine/ui/Graphic.h"
#include "game/ui/look/ModelPictures.h"

namespace Orvanne::Kestrune {

/// Base of what shows the picture of a model as soon as it is there.
class ModelView : public Graphic
{
public:
    /// Nothing to see.
    void Clear();
    /// Some items only show that nothing is worn.
    bool HasModel() const { return _hasModel; }

protected:
    void Set(const ModelPicture& picture);
    /// None as long as it is being made.
    std::shared_ptr<const Texture> Seen() const;
    /// In the middle of the area, as large as fits, and that times `scale`.
    static Rect Square(const Rect& area, float scale = 1.0f);

private:
    std::optional<Task<std::shared_ptr<const Texture>>> _picture;
    bool _hasModel = false;
};

} // namespace Orvanne::Kestrune
