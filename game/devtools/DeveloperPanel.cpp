/*
 * Keeps the register of all developer panels and makes each panel when it is first needed.
 * Constructing a DeveloperPanelTypeBase enters it into a sorted list, which All hands out to
 * developers alone; Find searches what All gives, so both the menu and the overlay depend on that
 * check. The DeveloperPanel methods are helpers that panels share.
 */
#include "game/devtools/DeveloperPanel.h"

#include "engine/runtime/ProcessState.h"
#include "game/core/Grid.h"
#include "game/notifications/NotificationManager.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MainScreen.h"

#include <algorithm>
#include <map>

namespace Orvanne::Kestrune {

namespace {

std::vector<const DeveloperPanelTypeBase*>& Types()
{
    // Made at the first call, so types can register during static initialization, whatever the
    // order of the source files.
    static std::vector<const DeveloperPanelTypeBase*> types;
    return types;
}

} // namespace

bool DeveloperPanel::IsInClub(PanelRows& rows)
{
    // Without a session the answer is no as well, and the explaining line is already among the
    // rows.
    bool isInClub = Grid::SEC() && !Grid::SEC()->CurrentMatch();
    isInClub ? void() : rows.Lines("Only in the club.");
    return isInClub;
}

void DeveloperPanel::GoHome()
{
    UIManager::CloseAllWindows();
    MainScreen::Show();
}

void DeveloperPanel::Show(std::shared_ptr<Notification> notification)
{
    // Marked before it is handed over, since the pointer is moved away in the next step.
    notification->IsTrial = true;
    NotificationManager::AddCustomNotificaton(std::move(notification));
    GoHome();
}

DeveloperPanelTypeBase::DeveloperPanelTypeBase(std::string group, std::string name,
                                               std::shared_ptr<DeveloperPanel> (*make)())
    : _group(std::move(group)), _name(std::move(name)), _make(make)
{
    auto isBefore = [](const auto* a, const auto* b) {
        // Group first, then name: (A, z) comes before (B, a). The menu's index relies on groups
        // standing together.
        return std::tie(a->_group, a->_name) < std::tie(b->_group, b->_name);
    };
    Types().insert(std::ranges::upper_bound(Types(), this, isBefore), this);
}

DeveloperPanel& DeveloperPanelTypeBase::Panel() const
{
    static ProcessState<std::map<const DeveloperPanelTypeBase*, std::shared_ptr<DeveloperPanel>>> panels;
    std::shared_ptr<DeveloperPanel>& panel = (*panels)[this];
    // The panel is kept after that, so its values are still there when it is opened again.
    if (!panel) {
        panel = _make();
    }
    return *panel;
}

std::vector<const DeveloperPanelTypeBase*> DeveloperPanelTypeBase::All()
{
    return Grid::PLC() && Grid::PLC()->IsDeveloper() ? Types() : std::vector<const DeveloperPanelTypeBase*>();
}

const DeveloperPanelTypeBase* DeveloperPanelTypeBase::Find(std::string_view name)
{
    // The copy needs a name of its own, because the search returns an iterator into it. The
    // pointer that is returned doesn't depend on the copy.
    std::vector<const DeveloperPanelTypeBase*> all = All();
    auto found = std::ranges::find(all, name, &DeveloperPanelTypeBase::Name);
    return found != all.end() ? *found : nullptr;
}

} // namespace Orvanne::Kestrune
