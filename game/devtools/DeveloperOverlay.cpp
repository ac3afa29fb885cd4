/*
 * Keeps the readable rows of one pinned panel on the screen as plain text. Pin stores the panel
 * and switches a single overlay object on or off; while it is on, Frame lists the panel again ten
 * times a second. The pinned panel and the setting for points are shared state outside the
 * component, so the menu can read and change them without an overlay.
 */
#include "game/devtools/DeveloperOverlay.h"

#include "engine/runtime/Time.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<DeveloperOverlay> developerOverlayType;

struct OverlayState
{
    const DeveloperPanelTypeBase* panel = nullptr;
    bool isOnlyBetweenPoints = false;
    Ref<SceneObject> object;
};

OverlayState& Current()
{
    static ProcessState<OverlayState> state;
    return *state;
}

std::string TextOf(const DeveloperPanelTypeBase& panel)
{
    constexpr int mostLines = 30;
    // Listed without a touch, so reading the panel presses nothing.
    PanelRows rows({});
    std::string text;
    int lines = 0;
    try {
        panel.Panel().List(rows);
    } catch (const std::exception& error) {
        return error.what();
    }
    for (const PanelRow& row : rows.All()) {
        // Buttons, fields and other controls are left out and don't count towards the thirty
        // lines.
        if ((row.Kind == PanelRow::Kinds::Line || row.Kind == PanelRow::Kinds::Value) && ++lines <= mostLines) {
            text += (text.empty() ? "" : "\n") + row.Name + (row.Value.empty() ? "" : ": " + row.Value);
        }
    }
    return text;
}

bool IsPointPlayed()
{
    const Judge* judge = Grid::JDG();
    // A halted game, with a time scale of 0, counts as a pause in play, so the text may show.
    return judge && judge->IsMatchPlaying() && !judge->IsServeWaitAfterScore() && Time::TimeScale() > 0.0f;
}

} // namespace

void DeveloperOverlay::Describe(Fields& fields)
{
    fields("Text", &DeveloperOverlay::_text).FindByName();
}

const DeveloperPanelTypeBase* DeveloperOverlay::Pinned()
{
    return Current().panel;
}

bool& DeveloperOverlay::IsOnlyBetweenPoints()
{
    return Current().isOnlyBetweenPoints;
}

void DeveloperOverlay::Pin(const DeveloperPanelTypeBase* panel)
{
    OverlayState& state = Current();
    state.panel = panel;
    if (!state.object) {
        state.object = SceneDocument::Create("ui/DeveloperOverlay.json");
        // The object is made once and used again for later pins, so it has to survive a change of
        // scene.
        state.object->KeepAcrossScenes();
    }
    state.object->SetActive(panel);
}

void DeveloperOverlay::Frame()
{
    constexpr float refreshSeconds = 0.1f;
    if (Time::RealtimeSinceStartup() < _nextRefresh) {
        return;
    }
    _nextRefresh = Time::RealtimeSinceStartup() + refreshSeconds;
    // Pin leaves the object active only with a panel, so Pinned isn't null here. Find gives
    // nothing once the player is no developer.
    if (!DeveloperPanelTypeBase::Find(Pinned()->Name())) {
        Pin(nullptr); // somebody else plays now
        return;
    }
    // Only the label is hidden, so that this method keeps running and can bring it back after the
    // point.
    _text->Object().SetActive(!IsOnlyBetweenPoints() || !IsPointPlayed());
    std::string text = TextOf(*Pinned());
    if (text != _shown) {
        _shown = text;
        _text->SetText(text);
    }
}

} // namespace Orvanne::Kestrune
