/*
 * Compares the last swipe with the limits that apply to it, in numbers and as bars. OnSwipeStarted
 * only keeps the shared swipe; Frame measures it anew each time against the bottom player's
 * present z, so the figures can change after the swipe as he moves. The view needs both the
 * setting and a player to be visible.
 */
#include "game/ui/match/DebugSwipeLengthView.h"

#include "engine/data/Format.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/match/characters/Character.h"
#include "game/match/input/ControlsSettings.h"
#include "game/match/input/Court.h"
#include "game/match/input/SwipeTarget.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<DebugSwipeLengthView> debugSwipeLengthViewType;

FormatValue Centimetres(float pixels)
{
    // 400 pixels at 200 dots per inch are 5.08 cm. Without a known density the text stays empty,
    // which also avoids a division by zero.
    return Input::DotsPerInch() > 0.0f ? FormatValue(pixels * 2.54f / Input::DotsPerInch()) : FormatValue("");
}

} // namespace

void DebugSwipeLengthView::Describe(Fields& fields)
{
    using Me = DebugSwipeLengthView;
    fields("Numbers", &Me::_numbers)("Min", &Me::_min)("Max", &Me::_max);
    fields("SettingMin", &Me::_settingMin)("SettingMax", &Me::_settingMax)("Shortest", &Me::_shortest).FindByName();
}

void DebugSwipeLengthView::Enabled()
{
    Listen(Court::SwipeStarted, &DebugSwipeLengthView::OnSwipeStarted);
}

void DebugSwipeLengthView::Frame()
{
    const ControlsSettings& settings = ControlsSettings::Current();
    const Character* player = Grid::JDG() ? Grid::JDG()->BottomPlayer() : nullptr;
    bool isShown = settings.DebugSwipeLength && player;
    // Hidden by alpha alone, so this component stays enabled and Frame can notice when the setting
    // is switched on.
    Object().Get<Box>()->Look.alpha = isShown ? 1.0f : 0.0f;
    if (!isShown) {
        return;
    }
    // Before the first swipe a default state is measured, so the limits can be seen already.
    SwipeLengths swipe = SwipeTarget::Measure(_swipe ? *_swipe : SwipeState(), player->RootTransform().Position().z);
    _numbers->SetText(
        Format("DPI: {0:F0}\n\nNet distance modifier: {1:P0}\nSettings modifier: {2:P0}\nFinal modifier: {3:P0}\n"
               "\nSwipe min: {4:F0}px {5:F1}cm\nSwipe max: {6:F0}px {7:F1}cm\n"
               " \nSwipe length: {8:F1}px {9:F1}cm ({10:P0})",
               Input::DotsPerInch(), swipe.NetDistanceModifier, settings.SwipeLength, swipe.FinalModifier, swipe.Min,
               Centimetres(swipe.Min), swipe.Max, Centimetres(swipe.Max), swipe.Length, Centimetres(swipe.Length),
               swipe.Fraction()));
    float settingMin = 0.0f;
    float settingMax = 0.0f;
    settings.GetSwipeRange(settings.SwipeLength, settingMin, settingMax);
    // Sizes are in canvas units: at a scale of 2, a limit of 300 pixels gives a bar of 150 units,
    // which covers 300 pixels on the screen.
    for (auto [bar, pixels] :
         {std::pair{&_min, swipe.Min}, {&_max, swipe.Max}, {&_settingMin, settingMin}, {&_settingMax, settingMax}}) {
        (*bar)->SetSize({12.0f, pixels / Canvas::Scale()});
    }
    _shortest->SetSize({Court::SwipeMinPositionTreshold() / Canvas::Scale(), 12.0f});
}

} // namespace Orvanne::Kestrune
