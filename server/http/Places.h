#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <mutex>
#include <string>

namespace Orvanne::Kestrune {

/// Of those who are connected. When all are taken, whoever comes next gets one all the same: somebody of the address
/// that holds most of them has to go, who has been silent for longest. Games connect again by themselves, and nobody
/// keeps others out. On any thread.
class Places
{
public:
    explicit Places(size_t count) : _count(count) {}

    /// One, for as long as it lives.
    class Place
    {
    public:
        /// `leave` is called when he has to go.
        Place(Places& places, std::string address, std::function<void()> leave);
        ~Place();
        Place(const Place&) = delete;
        Place& operator=(const Place&) = delete;

        /// He isn't silent.
        void Renew();

    private:
        Places& _places;
        const std::string _address;
        uint64_t _turn;
    };

    void SendOneAway();

private:
    /// How to send them away. Who has been silent for longest is the first.
    using Guests = std::map<uint64_t, std::function<void()>>;

    /// Nothing when nobody is there.
    std::function<void()> TakeBack();

    const size_t _count;
    std::mutex _mutex;
    std::map<std::string, Guests> _guests;
    size_t _taken = 0;
    uint64_t _lastTurn = 0;
};

} // namespace Orvanne::Kestrune
