#pragma once

#include "engine/runtime/Event.h"
#include "engine/runtime/Ref.h"
#include "engine/runtime/Task.h"
#include "game/data/profile/LeaderboardRecord.h"

namespace Orvanne::Kestrune {

/// Among whom the player is ranked. Names and numbers are stored.
enum class RankingRegionMode
{
    Country,
    Global,
    /// His league, in his part of the world.
    Local,
    None
};

/// One list of the best players, with the player himself at his place: among the first hundred or behind them.
class RankingContainer final : public Referable
{
public:
    /// Knows where the player last saw himself, also in an earlier session.
    explicit RankingContainer(RankingRegionMode mode);

    /// Everybody sees his league; the others open with a good rating.
    bool IsUnlocked() const;
    /// From the server, or what it said less than two minutes ago. Nothing happens while the list is locked. A failure
    /// leaves it as it was. True when there is somebody in it.
    Task<bool> UpdateLeaderboard();
    /// The list is another one now: the player has changed his flag.
    void Reset();

    const std::vector<LeaderboardRecord>& Records() const { return _records; }
    /// The server counts anew: these are the last ones that were known.
    bool IsMaintenance() const { return _isMaintenance; }
    /// For developers: it seems to, whatever it answers.
    static bool& DebugMaintenance();

    // Indices in the list; -1 for none.

    int PlayerPosition() const { return _playerPosition; }
    int LastPlayerPosition() const { return _lastPlayerPosition; }
    /// He has climbed since he last looked.
    bool IsPromoted() const { return _playerPosition != -1 && _playerPosition < _lastPlayerPosition; }
    /// He has looked.
    void UpdatePlayerPosition();

    /// One of the lists is new. True when the player has climbed in it.
    static inline StaticEvent<bool> RankingUpdated;

private:
    /// What makes it another list.
    struct Identity
    {
        std::string Name;
        int Level = -1;
        std::string Region;
        bool operator==(const Identity&) const = default;
    };
    Identity CurrentIdentity() const;
    Task<RankingResponse> Load(Identity list) const;
    void Take(RankingResponse answer);
    int PlacePlayer();
    void Save() const;

    RankingRegionMode _mode;
    Identity _shown;
    std::vector<LeaderboardRecord> _records;
    bool _isMaintenance = false;
    int _playerPosition = -1;
    int _lastPlayerPosition = -1;
};

} // namespace Orvanne::Kestrune
