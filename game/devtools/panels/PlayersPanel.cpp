#include "game/data/profile/PlayerData.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/pvp/NetplayClient.h"
#include "game/pvp/RelayConnection.h"
#include "game/session/SessionController.h"
#include "game/social/FriendsController.h"
#include "game/ui/meta/IChallenges.h"

namespace Orvanne::Kestrune {
namespace {

/// Anybody on the server. A touch begins a match against him.
class PlayersPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        if (!IsInClub(rows)) {
            return;
        }
        rows.Text("Name", _name);
        rows.Button("Look for him", [this] { return Find(); });
        for (const auto& player : _found) {
            std::string details = Format("rating {0}, level {1}, league {2}, {3}", player->EloRating, player->Level,
                                         player->LeagueLevel, player->ID);
            if (rows.Entry(player->Name, details)) {
                Grid::SEC()->StartDeveloperMatch(player->ID);
            }
        }
        if (RelayConnection* relay = RelayConnection::Instance()) {
            rows.Group("Who can be met now");
            rows.Value("Relay", Format("{0} {1}", relay->State(), relay->Address()));
            rows.Lines(relay->Problem(), true);
            rows.Text("Another one, host:port", _relay);
            if (rows.Button("Connect")) {
                relay->Disconnect();
                relay->Connect(_relay);
            }
            rows.Button("Look around", [] { IChallenges::Current().LookAround(); });
            rows.Switch("Watch him instead of asking him", _isWatching);
            for (const std::string& id : IChallenges::Current().PlayersHere()) {
                if (!rows.Entry(id, _isWatching ? "watch" : "ask him")) {
                    continue;
                }
                if (_isWatching) {
                    Grid::NCL()->SendWatchRequest({id, id});
                } else {
                    IChallenges::Current().SendChallenge(id, id);
                }
            }
        }
    }

    Task<> Find()
    {
        Task<FriendsController::People> searching = FriendsController::FindPlayersByName(_name);
        _found = co_await searching;
    }

    std::string _name;
    std::string _relay;
    bool _isWatching = false;
    FriendsController::People _found;
};

const DeveloperPanelType<PlayersPanel> panelType("Server", "Players");

} // namespace
} // namespace Orvanne::Kestrune
