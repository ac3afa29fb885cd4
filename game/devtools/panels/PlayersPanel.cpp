/*
 * Finds players by name or through the relay and lets a touch on one of them start a match, send a
 * challenge or watch. Both lists lead to Meet, which chooses by _deed. Find and Learn are
 * coroutines: they store the server's answers in members, and a later pass of List shows them.
 */
#include "game/data/profile/PlayerData.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/pvp/NetplayClient.h"
#include "game/pvp/RelayConnection.h"
#include "game/session/SessionController.h"
#include "game/social/FriendsController.h"
#include "game/ui/meta/IChallenges.h"

namespace Orvanne::Kestrune {
namespace {

/// Anybody on the server, and who is in the game now.
class PlayersPanel final : public DeveloperPanel
{
    /// What a touch does.
    enum Deed
    {
        // The order must stay that of the texts in List, because _deed holds the index of the
        // chosen text: 0 is Play, 1 is Ask, 2 is Watch.
        Play,
        Ask,
        Watch
    };

    void List(PanelRows& rows) override
    {
        if (!IsInClub(rows)) {
            return;
        }
        RelayConnection* relay = RelayConnection::Instance();
        // Without a relay the choice is not offered, and _deed keeps its last value, which is Play
        // at the start.
        if (relay) {
            rows.Choice("Who is touched", _deed,
                        {"is played by his agent", "is asked for a match", "is watched in his match"});
        }
        rows.Text("Name", _name);
        rows.Button("Look for him", [this] { return Find(); });
        for (const auto& player : _found) {
            std::string details = Format("rating {0}, level {1}, league {2}, {3}", player->EloRating, player->Level,
                                         player->LeagueLevel, player->ID);
            rows.Entry(player->Name, details) ? Meet(player->ID, player->Name) : void();
        }
        if (relay) {
            rows.Group("Who can be met now");
            rows.Value("Relay", Format("{0} {1}", relay->State(), relay->Address()));
            rows.Lines(relay->Problem(), true);
            rows.Text("Another one, host:port", _relay);
            if (rows.Button("Connect")) {
                // The old connection is ended before the one to the typed address is begun.
                relay->Disconnect();
                relay->Connect(_relay);
            }
            rows.Button("Look around", [] { IChallenges::Current().LookAround(); });
            for (const std::string& id : IChallenges::Current().PlayersHere()) {
                rows.Entry(NameOf(id), id) ? Meet(id, NameOf(id)) : void();
            }
        }
    }

    void Meet(const std::string& id, const std::string& name) const
    {
        if (_deed == Ask) {
            IChallenges::Current().SendChallenge(name, id);
        } else if (_deed == Watch) {
            Grid::NCL()->SendWatchRequest({id, name});
        } else {
            Grid::SEC()->StartDeveloperMatch(id);
        }
    }

    Task<> Find()
    {
        Task<FriendsController::People> searching = FriendsController::FindPlayersByName(_name);
        // Assigned only when the answer is there, so the former result stays listed while the
        // search runs.
        _found = co_await searching;
    }

    /// Until the server has told it, the id.
    std::string NameOf(const std::string& id)
    {
        // Inserts the id as its own name, but only if the id is new. The server is therefore asked
        // once for each id, although List calls this in every pass; if no player comes back, the
        // id remains the name.
        auto [known, isNew] = _names.try_emplace(id, id);
        isNew ? void(Learn(id)) : void();
        return known->second;
    }

    // Takes the id by value: the coroutine still needs it after the wait, when the caller's string
    // may be gone.
    Task<> Learn(std::string id)
    {
        Task<FriendsController::People> asking = FriendsController::GetPlayers({id});
        for (const auto& player : co_await asking) {
            _names[id] = player->Name;
        }
    }

    int _deed = Play;
    std::string _name;
    std::string _relay;
    FriendsController::People _found;
    std::map<std::string, std::string> _names;
};

const DeveloperPanelType<PlayersPanel> playersPanelType("Server", "Players");

} // namespace
} // namespace Orvanne::Kestrune
