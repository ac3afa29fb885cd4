#pragma once

#include "engine/data/Format.h"
#include "engine/runtime/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/HoldButton.h"
#include "engine/ui/KeySelection.h"
#include "engine/ui/ListView.h"
#include "game/ads/AdvertScreen.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/LoadingScreen.h"

#include <algorithm>
#include <functional>
#include <set>
#include <string>
#include <vector>

namespace Orvanne::Tools {

/// Looks whether whoever has no finger can use all buttons too, and whether each does something. Tells of each once.
class ButtonCheck
{
public:
    ButtonCheck(std::function<void()> frame, std::function<void(const std::string&)> report)
        : _frame(std::move(frame)), _report(std::move(report))
    {
    }

    /// Who has no finger can use the window too.
    void CheckKeys()
    {
        std::vector<Kestrune::UIWindow*> opened = Kestrune::UIManager::OpenedWindows();
        if (opened.empty() || !opened.back()->IsShown() || Kestrune::AdvertScreen::IsOpened() ||
            (Kestrune::LoadingScreen::IsOpened() && opened.back()->Name() != "MessageBox")) {
            return;
        }
        std::vector<Ref<Button>> missing;
        FindOutOfReach(opened.back()->Object(), KeySelection::Reachable(), missing);
        for (const Ref<Button>& button : missing) {
            if (!button || !_outOfReach.insert(PathOf(button->Object())).second) {
                continue;
            }
            // Looking for it takes some time, in which another window may come.
            bool isFound = IsFoundByArrows(*button);
            if (Kestrune::UIManager::OpenedWindows() != opened || Kestrune::AdvertScreen::IsOpened()) {
                return;
            }
            if (!isFound) {
                Vector2 place = button->Object().Get<Box>()->Area().Center();
                _report(Format("No key leads to {0} at {1:F0}, {2:F0}", PathOf(button->Object()), place.x, place.y));
            }
        }
    }

    /// A button that looks as if it did something.
    void CheckEars(const Button& button)
    {
        bool isHeard = button.Clicked.HasListeners() || dynamic_cast<const Toggle*>(&button) ||
                       dynamic_cast<const HoldButton*>(&button) ||
                       dynamic_cast<const ListItemBase*>(&button); // these know it by themselves
        if (!isHeard && button.IsInteractable() && _unheard.insert(PathOf(button.Object())).second) {
            _report("Nobody listens to " + PathOf(button.Object()));
        }
    }

private:
    static std::string PathOf(const SceneObject& object)
    {
        return (object.Parent() ? PathOf(*object.Parent()) + "/" : "") + object.Name();
    }

    /// Arrow by arrow: lists scroll meanwhile, and what lies behind them comes near.
    bool IsFoundByArrows(const Button& button)
    {
        constexpr int patience = 60;
        Ref<const Button> wanted = button;
        Ref<TouchTarget> before;
        bool isAcross = false;
        for (int step = 0; step < patience && wanted && wanted->IsActiveAndEnabled(); ++step) {
            TouchTarget* chosen = KeySelection::Chosen();
            if (chosen == &button) {
                break;
            }
            Vector2 way =
                chosen ? button.Object().Get<Box>()->Area().Center() - chosen->Object().Get<Box>()->Area().Center()
                       : Vector2();
            // Where it doesn't go on this way, it may the other.
            isAcross = chosen == before.Get() ? !isAcross : std::abs(way.x) > std::abs(way.y);
            before = chosen;
            KeySelection::Move(isAcross ? Vector2{way.x > 0.0f ? 1.0f : -1.0f, 0.0f}
                                        : Vector2{0.0f, way.y > 0.0f ? 1.0f : -1.0f});
            for (int frame = 0; frame < 10; ++frame) {
                _frame();
            }
        }
        bool isFound = !wanted || !wanted->IsActiveAndEnabled() || KeySelection::Chosen() == &button;
        KeySelection::Leave();
        if (!isFound) {
            // The shortest way may lead in a circle; and a list that was still loading stands there now.
            std::vector<TouchTarget*> reached = KeySelection::Reachable();
            isFound = std::find(reached.begin(), reached.end(), &button) != reached.end();
        }
        return isFound;
    }

    /// Rows of a list are used again while it scrolls: who finds one finds all.
    static bool IsRowOfKnownList(const Button& button, const std::vector<TouchTarget*>& reached)
    {
        auto* row = dynamic_cast<const ListItemBase*>(&button);
        return row && std::any_of(reached.begin(), reached.end(), [row](const TouchTarget* target) {
                   auto* other = dynamic_cast<const ListItemBase*>(target);
                   return other && &other->Owner() == &row->Owner();
               });
    }

    static void FindOutOfReach(const SceneObject& object, const std::vector<TouchTarget*>& reached,
                               std::vector<Ref<Button>>& missing)
    {
        if (!object.IsActive()) {
            return;
        }
        auto* button = object.Get<Button>();
        bool isMissing = button && button->IsActiveAndEnabled() && button->IsInteractable() &&
                         std::find(reached.begin(), reached.end(), button) == reached.end() &&
                         !IsRowOfKnownList(*button, reached);
        // What lies around a panel only closes it, as the back button does.
        if (isMissing && object.Name() != "Veil") {
            missing.emplace_back(button);
        }
        for (const auto& child : object.Children()) {
            FindOutOfReach(*child, reached, missing);
        }
    }

    std::function<void()> _frame;
    std::function<void(const std::string&)> _report;
    std::set<std::string> _outOfReach;
    std::set<std::string> _unheard;
};

} // namespace Orvanne::Tools
