#include "game/ui/match/DebugSwipeLengthView.h"

#include "engine/data/Format.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/match/characters/Character.h"
#include "game/match/input/ControlsSettings.h"
#include "game/match/input/Court.h"
#include "game/match/input/SwipeTarget.h"
#include "game/match/rules/Judge.h"
#include "game/ui/match/DeveloperText.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<DebugSwipeLengthView> sceneType;

FormatValue Centimetres(float pixels)
{
    return Input::DotsPerInch() > 0.0f ? FormatValue(pixels * 2.54f / Input::DotsPerInch()) : FormatValue("");
}

} // namespace

void DebugSwipeLengthView::Enabled()
{
    Listen(Court::SwipeStarted, &DebugSwipeLengthView::OnSwipeStarted);
    Listen(Graphics::Paint_E, &DebugSwipeLengthView::Paint);
}

void DebugSwipeLengthView::Paint(Painter& painter)
{
    const ControlsSettings& settings = ControlsSettings::Current();
    const Character* player = Grid::JDG() ? Grid::JDG()->BottomPlayer() : nullptr;
    if (!settings.DebugSwipeLength || !player) {
        return;
    }
    SwipeLengths swipe =
        SwipeTarget::Measure(_swipe ? *_swipe : SwipeState(), player->RootTransform().Position().z);
    PaintDeveloperText(
        painter,
        Format("DPI: {0:F0}\n\nNet distance modifier: {1:P0}\nSettings modifier: {2:P0}\nFinal modifier: {3:P0}\n"
               "\nSwipe min: {4:F0}px {5:F1}cm\nSwipe max: {6:F0}px {7:F1}cm\n"
               " \nSwipe length: {8:F1}px {9:F1}cm ({10:P0})",
               Input::DotsPerInch(), swipe.NetDistanceModifier, settings.SwipeLength, swipe.FinalModifier, swipe.Min,
               Centimetres(swipe.Min), swipe.Max, Centimetres(swipe.Max), swipe.Length, Centimetres(swipe.Length),
               swipe.Fraction()),
        {10.0f, 0.6f * static_cast<float>(Screen::Height())});

    // As long as the swipes: the last limits in white, and what the setting alone would make of them.
    float settingMin = 0.0f;
    float settingMax = 0.0f;
    settings.GetSwipeRange(settings.SwipeLength, settingMin, settingMax);
    float right = static_cast<float>(Screen::Width());
    painter.Fill({right - 50.0f, 0.0f, 12.0f, settingMax}, {1.0f, 0.6f, 0.1f, 0.5f});
    painter.Fill({right - 50.0f, 0.0f, 12.0f, settingMin}, {1.0f, 0.2f, 0.1f, 0.7f});
    painter.Fill({right - 30.0f, 0.0f, 12.0f, swipe.Max}, {1.0f, 1.0f, 1.0f, 0.5f});
    painter.Fill({right - 30.0f, 0.0f, 12.0f, swipe.Min}, {0.2f, 0.2f, 0.2f, 0.7f});
}

} // namespace Orvanne::Kestrune
