/*
 * Keeps the connected guests grouped by address and, when the places are full, picks whom to send
 * away from the largest group. Each guest is filed under a turn number that only grows, so the
 * lowest key in a group is the one silent for longest. One mutex guards all of it. The callbacks
 * run after it is released, because a callback that destroys its own place would lock it again.
 */
#include "server/http/Places.h"

#include <algorithm>

namespace Orvanne::Kestrune {

Places::Place::Place(Places& places, std::string address, std::function<void()> leave)
    : _places(places), _address(std::move(address))
{
    std::function<void()> sendAway;
    {
        std::lock_guard lock(_places._mutex);
        // This comes before the new guest is filed, so he can't be the one picked.
        if (_places._taken >= _places._count) {
            sendAway = _places.TakeBack();
        }
        _turn = ++_places._lastTurn;
        _places._guests[_address].emplace(_turn, std::move(leave));
        ++_places._taken;
    }
    if (sendAway) {
        sendAway();
    }
}

Places::Place::~Place()
{
    std::lock_guard lock(_places._mutex);
    auto guests = _places._guests.find(_address);
    // Nothing is erased when `TakeBack` has removed him before. The count was lowered there and
    // mustn't go down twice.
    if (guests != _places._guests.end() && guests->second.erase(_turn) > 0) {
        --_places._taken;
        if (guests->second.empty()) {
            _places._guests.erase(guests);
        }
    }
}

void Places::Place::Renew()
{
    std::lock_guard lock(_places._mutex);
    auto guests = _places._guests.find(_address);
    auto own = guests == _places._guests.end() ? Guests::node_type() : guests->second.extract(_turn);
    if (own) { // else he is on his way out
        // Moving the map node gives it a new key without touching the callback, and he becomes the
        // last of his group.
        _turn = own.key() = ++_places._lastTurn;
        guests->second.insert(std::move(own));
    }
}

void Places::SendOneAway()
{
    std::unique_lock lock(_mutex);
    std::function<void()> sendAway = TakeBack();
    lock.unlock();
    if (sendAway) {
        sendAway();
    }
}

std::function<void()> Places::TakeBack()
{
    // Among groups of equal size the first address in order is taken: with sizes 1, 3 and 3 it is
    // the second.
    auto most = std::max_element(_guests.begin(), _guests.end(),
                                 [](const auto& a, const auto& b) { return a.second.size() < b.second.size(); });
    if (most == _guests.end()) {
        return {};
    }
    std::function<void()> sendAway = std::move(most->second.begin()->second);
    most->second.erase(most->second.begin());
    if (most->second.empty()) {
        _guests.erase(most);
    }
    --_taken;
    return sendAway;
}

} // namespace Orvanne::Kestrune
