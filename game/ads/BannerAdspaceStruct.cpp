/*
 * Decides which surface of a set has its turn. Add sorts surfaces into groups; Refresh moves the
 * turn when it is due and has the surface found there ask for an advert. The one that loses its
 * turn is deactivated before the index changes, since CurrentAdspace finds it through that index.
 */
#include "game/ads/BannerAdspaceStruct.h"

#include <algorithm>

namespace Orvanne::Kestrune {

void BannerAdspaceStruct::Add(Adspace& adspace)
{
    auto group = std::find_if(_groups.begin(), _groups.end(),
                              [&](const BannerAdspaceGroup& known) { return known.Number == adspace.Group; });
    if (group == _groups.end()) {
        // A group comes into being with its first surface, so CurrentAdspace finds one in it and
        // NextAdspace never divides by zero. Groups stand in the order in which they were met, not
        // by number.
        group = _groups.insert(group, {adspace.Group, {}, 0});
    }
    group->Adspaces.emplace_back(adspace);
}

Adspace* BannerAdspaceStruct::CurrentAdspace() const
{
    return _groups.empty() ? nullptr : _groups[_current].Adspaces[_groups[_current].Current].Get();
}

bool BannerAdspaceStruct::IsLastAdspace() const
{
    return _groups.empty() || _groups[_current].Current + 1 >= _groups[_current].Adspaces.size();
}

void BannerAdspaceStruct::SetGroup(size_t number)
{
    // Without groups, next and `_current` are both 0, so the null CurrentAdspace isn't used.
    size_t next = number < _groups.size() ? number : 0;
    if (next != _current) {
        CurrentAdspace()->Deactivate();
        _current = next;
    }
}

void BannerAdspaceStruct::NextAdspace()
{
    if (_groups.empty()) {
        return;
    }
    BannerAdspaceGroup& group = _groups[_current];
    size_t next = (group.Current + 1) % group.Adspaces.size();
    // A surface alone in its group isn't cleared: its advert stays until the new answer has come.
    if (next != group.Current) {
        CurrentAdspace()->Deactivate();
        group.Current = next;
    }
}

void BannerAdspaceStruct::DeactivateAllGroups()
{
    for (BannerAdspaceGroup& group : _groups) {
        for (const Ref<Adspace>& adspace : group.Adspaces) {
            adspace->Deactivate();
        }
    }
}

bool BannerAdspaceStruct::IsDue(bool isTime) const
{
    const Adspace* shown = CurrentAdspace();
    return shown && (isTime || !shown->HasActiveBanner());
}

void BannerAdspaceStruct::Refresh(const std::shared_ptr<IBoardNetwork>& network, bool isTime)
{
    if (!IsDue(isTime)) {
        return;
    }
    // Asked before the turn moves, as it concerns the surface that had it. With a single group,
    // Next changes nothing and NextAdspace alone goes on.
    if (!CurrentAdspace()->HasActiveBanner() && !CurrentAdspace()->IsWaiting()) {
        Next();
    }
    NextAdspace();
    Activate(network);
}

void BannerAdspaceStruct::Activate(const std::shared_ptr<IBoardNetwork>& network)
{
    if (Adspace* adspace = CurrentAdspace()) {
        adspace->Activate(network);
    }
}

} // namespace Orvanne::Kestrune
