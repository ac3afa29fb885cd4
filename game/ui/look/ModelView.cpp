/*
 * Keeps the task of the picture set last and shows its texture once that task is done; until then,
 * or if it failed, Seen gives null.
 */
#include "game/ui/look/ModelView.h"

namespace Orvanne::Kestrune {

void ModelView::Clear()
{
    _picture.reset();
    _hasModel = false;
}

void ModelView::Set(const ModelPicture& picture)
{
    _picture = ModelPictures::Get(picture);
    _hasModel = !picture.IsEmpty();
}

std::shared_ptr<const Texture> ModelView::Seen() const
{
    return _picture && _picture->Status() == TaskStatus::Done ? _picture->Result() : nullptr;
}

Rect ModelView::Square(const Rect& area, float scale)
{
    // An area of 300 by 200 with a scale of 0.9 gives a side of 180.
    float size = std::min(area.width, area.height) * scale;
    return {area.Center().x - size * 0.5f, area.Center().y - size * 0.5f, size, size};
}

} // namespace Orvanne::Kestrune
