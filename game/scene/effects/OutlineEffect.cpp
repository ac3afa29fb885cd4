/*
 * Draws the outlines in two steps. Before the camera beside it renders, DrawMask lets a second
 * camera render only the highlighted objects into a texture. Paint later spreads that texture over
 * the whole screen with the outline material, and a flag tells it whether there was anything to
 * draw.
 */
#include "game/scene/effects/OutlineEffect.h"

#include "engine/data/Palette.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/scene/effects/Highlighter.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<OutlineEffect> outlineEffectType;

constexpr int MaskWidth = 1024;

} // namespace

void OutlineEffect::Created()
{
    auto& camera = SceneObject::Create("Outline Camera", &Object()).Add<Camera>();
    // It must not render by itself; DrawMask calls Render when the mask is needed.
    camera.SetEnabled(false);
    _outlineCamera = camera;
}

void OutlineEffect::Enabled()
{
    Listen(Object().Get<Camera>()->BeforeRender_E, &OutlineEffect::DrawMask);
    Listen(Graphics::PaintWorld_E, &OutlineEffect::Paint);
}

void OutlineEffect::DrawMask(Camera& camera)
{
    _isDrawn = !Highlighter::AllInstances().empty();
    if (!_isDrawn) {
        return;
    }
    // The mask keeps the screen's proportions: 1920 by 1080 gives 1080 * 1024 / 1920 = 576 rows. A
    // new texture is made only when that height changes.
    int height = std::max(1, Screen::Height() * MaskWidth / Screen::Width());
    if (!_mask || _mask->Height() != height) {
        _mask = std::make_shared<RenderTexture>(MaskWidth, height);
    }
    // As a child it moves with this object, but the lens has to be copied for the mask to match
    // the picture.
    _outlineCamera->SetFieldOfView(camera.FieldOfView());
    _outlineCamera->SetAspect(camera.Aspect());
    _outlineCamera->SetNearPlane(camera.NearPlane());
    _outlineCamera->SetTarget(_mask);
    _outlineCamera->SetClearMode(Camera::Clear::Color);
    _outlineCamera->SetClearColor(Color::Clear());
    _outlineCamera->SetLayerMask(1u << Highlighter::HighlighterLayer);
    // The layers change only around this one render, so that the main camera afterwards finds the
    // objects on their own.
    for (Highlighter* highlighter : Highlighter::AllInstances()) {
        highlighter->Activate();
    }
    _outlineCamera->Render();
    for (Highlighter* highlighter : Highlighter::AllInstances()) {
        highlighter->Deactivate();
    }
}

void OutlineEffect::Paint(Painter& painter)
{
    if (!_isDrawn) {
        return;
    }
    static const auto outline = std::make_shared<const Material>("outline");
    Color color = CustomColor.value_or(Palette::Get("ball"));
    constexpr float beat = 8.0f;
    // The negative half of the sine is cut off, so a pulse lasts about 0.79 seconds and the line
    // is gone for half of it.
    color.a *= Mode == OutlineMode::Pulse ? std::max(std::sin(beat * Time::UnscaledNow()), 0.0f) : 1.0f;
    auto width = static_cast<float>(Screen::Width());
    auto height = static_cast<float>(Screen::Height());
    const Painter::Corner corners[] = {{{0, 0}, {0, 0}, color},
                                       {{0, height}, {0, 1}, color},
                                       {{width, height}, {1, 1}, color},
                                       {{width, 0}, {1, 0}, color}};
    const uint32_t triangles[] = {0, 1, 2, 0, 2, 3};
    painter.Triangles(corners, triangles, _mask, outline);
}

} // namespace Orvanne::Kestrune
