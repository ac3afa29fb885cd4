/*
 * Keeps a relay connection alive from one routine: it asks the backend for a pass, opens a secure
 * socket, hands it to the NetplayClient, waits while that is connected and begins again. Connect
 * starts the routine and Disconnect ends it. It also ends by itself when the backend offers no
 * relay. The state is not stored but read from the client and the routine.
 */
#include "game/pvp/RelayConnection.h"

#include "engine/runtime/SceneObject.h"
#include "engine/runtime/SceneType.h"
#include "game/backend/BackendManager.h"
#include "game/backend/IBackend.h"
#include "game/core/DictionaryReader.h"
#include "game/core/Log.h"
#include "game/data/profile/PlayerData.h"
#include "game/player/PlayerController.h"
#include "game/pvp/NetplayClient.h"
#include "services/relay/SecureRelayLink.h"

#include <charconv>

namespace Orvanne::Kestrune {

namespace {

const SceneType<RelayConnection> relayConnectionType;

constexpr float ReconnectDelaySec = 3.0f;

/// Without a host it is the one where the game's server is.
std::string HostOf(std::string_view address)
{
    std::string_view host = address.substr(0, address.rfind(':'));
    if (host.empty()) {
        host = BackendManager::GetServerInfo(BackendManager::CurrentServerId())->ServerURL;
        host.remove_prefix(std::min(host.find("://") + 3, host.size()));
        host = host.substr(0, host.find('/'));
        // A port is cut off, but the colons within a bracketed address are not taken for one:
        // "[::1]" stays whole, and loses its brackets below.
        host = host.substr(0, host.rfind(':') == host.npos || host.ends_with(']') ? host.size() : host.rfind(':'));
    }
    if (host.starts_with('[') && host.ends_with(']')) {
        host = host.substr(1, host.size() - 2);
    }
    return std::string(host);
}

uint16_t PortOf(std::string_view address)
{
    uint16_t port = 0;
    // Without a colon this is the end of the text, so nothing is left to read and the error below
    // follows. An empty address ends there too.
    size_t start = std::min(address.rfind(':'), address.size() - 1) + 1;
    auto [end, error] = std::from_chars(address.data() + start, address.data() + address.size(), port);
    // The number must reach to the end: "70x" is refused, as are 0 and what doesn't fit into 16
    // bits.
    if (error != std::errc() || end != address.data() + address.size() || port == 0) {
        throw std::invalid_argument("\"" + std::string(address) + "\" has no port");
    }
    return port;
}

} // namespace

RelayConnection* RelayConnection::Instance()
{
    return Grid::NCL() ? Grid::NCL()->Object().Get<RelayConnection>() : nullptr;
}

void RelayConnection::Connect(std::string address)
{
    // The new address is stored while it is compared with the old one. An empty one changes
    // nothing, so an earlier wish stays.
    if (!address.empty() && address != std::exchange(_wanted, address)) {
        Disconnect();
    }
    if (!_routine.IsRunning()) {
        _routine = StartRoutine(Run());
    }
}

void RelayConnection::Disconnect()
{
    // The routine first: otherwise it would see the lost connection and open another.
    _routine.Stop();
    Grid::NCL()->Disconnect();
}

RelayConnection::States RelayConnection::State() const
{
    // The client is asked first, because the routine runs on while the connection lasts.
    return Grid::NCL()->IsConnected() ? States::Connected : _routine.IsRunning() ? States::Connecting : States::Off;
}

Routine RelayConnection::Run()
{
    // An exception leaves the offer standing, so a failed attempt is repeated; only a plain false
    // from Open ends the loop.
    for (bool isOffered = true; isOffered;) {
        _problem.clear();
        try {
            Task<bool> opening = Open();
            isOffered = co_await opening;
        } catch (const std::exception& error) {
            _problem = error.what();
            Log::Write(LogCategory::Session, "Nobody can be met at {0}: {1}", _address, _problem);
        }
        while (Grid::NCL()->IsConnected()) {
            co_await NextFrame();
        }
        // In a match every moment counts.
        if (isOffered && (!_problem.empty() || !Grid::NCL()->IsInMatch())) {
            // Skipped when a connection is lost in a match without an error; a failed attempt
            // always waits.
            co_await RealSeconds(ReconnectDelaySec);
        }
    }
}

Task<bool> RelayConnection::Open()
{
    RequestMessage request("GetRelayTicket");
    Task<ResponseMessage<Json>> asking = Grid::Backend().SendRequestAsync(std::move(request), RequestStrategy::Silent);
    ResponseMessage<Json> answer = co_await asking;
    const JsonDictionary* pass = answer.IsOk() ? answer.Data.AsDictionary() : nullptr;
    if (!pass) {
        co_return false;
    }
    // Set before the socket is opened, so that the log and Address() name the place even if this
    // fails.
    _address = _wanted.empty() ? DictionaryReader::ReadString(*pass, "Address") : _wanted;
    std::string ticket = DictionaryReader::ReadString(*pass, "Ticket");
    Task<std::shared_ptr<SecureSocket>> opening =
        SecureSocket::Open(HostOf(_address), PortOf(_address), DictionaryReader::ReadString(*pass, "Key"));
    std::shared_ptr<SecureSocket> socket = co_await opening;
    const PlayerData& player = Player();
    NetplayClient::Player own{player.ID, player.Name};
    Grid::NCL()->Connect(std::make_shared<SecureRelayLink>(socket), std::move(own), ticket);
    co_return true;
}

} // namespace Orvanne::Kestrune
