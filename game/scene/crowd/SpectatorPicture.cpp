#include "game/scene/crowd/SpectatorPicture.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne::Kestrune {

namespace {

/// How far a person is moved back for each step towards the side view, to have room for the legs; `spectators.glsl`
/// moves the picture forward again.
constexpr float LegRoom = 0.11f;

/// Only the painting camera sees it.
constexpr int PaintingLayer = 30;

/// A picture on its way.
class Painting
{
public:
    Painting();
    /// Everybody in the next pose. False when there was none left.
    bool PaintNext();
    std::shared_ptr<const Texture> Finished() const;

private:
    using Cells = SpectatorPicture;

    void Place(int cell, SceneObject& group) const;

    std::shared_ptr<RenderTexture> _picture;
    int _pose = 0;
};

Painting::Painting()
{
    constexpr int pixels = 64; // across each person
    _picture = std::make_shared<RenderTexture>(pixels * Cells::Columns, pixels * 15 / 8 * Cells::Rows,
                                               RenderTexture::Content::ColorAndDepth);
}

void Painting::Place(int cell, SceneObject& group) const
{
    auto view = static_cast<float>(cell / Cells::People % Cells::Views);
    int pose = cell / Cells::People / Cells::Views;
    bool stands = SpectatorPeople::Stands(pose);
    float room = stands ? 0.0f : view * LegRoom;
    SceneObject& place = SceneObject::Create("Place", &group);
    place.Transform().SetLocalPosition({(static_cast<float>(cell % Cells::Columns) + 0.5f) * Cells::Width - room,
                                        static_cast<float>(cell / Cells::Columns) * Cells::Height + Cells::FeetHeight,
                                        0.0f});
    place.Transform().SetLocalRotation(Quaternion::Euler(0.0f, 180.0f - 45.0f * view, 0.0f));
    place.Transform().SetLocalScale({1.0f, stands ? 1.0f / Cells::StandingStretch : 1.0f, 1.0f});
    for (SkinnedMeshRenderer* part : SpectatorPeople::Model(cell % Cells::People, pose, place, false)) {
        part->Object().SetLayer(PaintingLayer);
    }
}

bool Painting::PaintNext()
{
    if (_pose == Cells::Poses) {
        return false;
    }
    constexpr int count = Cells::People * Cells::Views;
    SceneObject& group = SceneObject::Create("Painted people");
    for (int i = 0; i < count; ++i) {
        Place(_pose * count + i, group);
    }
    SceneObject& eye = SceneObject::Create("Painter", &group);
    eye.Transform().SetLocalPosition({Cells::Columns * Cells::Width * 0.5f, Cells::Rows * Cells::Height * 0.5f, -5.0f});
    auto& camera = eye.Add<Camera>();
    camera.SetOrthographic(true);
    camera.SetOrthographicSize(Cells::Rows * Cells::Height * 0.5f);
    camera.SetTarget(_picture);
    camera.SetAspect(Cells::Columns * Cells::Width / (Cells::Rows * Cells::Height));
    camera.SetClearMode(_pose == 0 ? Camera::Clear::Color : Camera::Clear::Depth);
    camera.SetClearColor(Color::Clear());
    camera.SetLayerMask(1u << PaintingLayer);
    camera.Render();
    group.Destroy();
    // They go only when the frame ends, and would be painted again with the next ones.
    group.SetActive(false);
    ++_pose;
    return true;
}

/// A copy does without the depth, which takes as much memory as the picture.
std::shared_ptr<const Texture> Painting::Finished() const
{
    auto copy = std::make_shared<RenderTexture>(_picture->Width(), _picture->Height(), RenderTexture::Content::Color,
                                                Texture::Filter::Stepped);
    Painter painter;
    painter.Picture({0.0f, 0.0f, static_cast<float>(copy->Width()), static_cast<float>(copy->Height())}, _picture);
    copy->Paint(painter);
    return copy;
}

std::shared_ptr<const Texture>& Kept()
{
    static ProcessState<std::shared_ptr<const Texture>> picture;
    return *picture;
}

} // namespace

std::shared_ptr<const Texture> SpectatorPicture::Get()
{
    if (!Kept()) {
        Painting painting;
        while (painting.PaintNext()) {
        }
        Kept() = painting.Finished();
    }
    return Kept();
}

Routine SpectatorPicture::Prepare()
{
    if (!Kept() && Graphics::IsOpen()) {
        Painting painting;
        while (painting.PaintNext()) {
            co_await NextFrame();
        }
        Kept() = painting.Finished();
    }
}

} // namespace Orvanne::Kestrune
