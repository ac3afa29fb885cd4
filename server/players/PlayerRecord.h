#pragma once

#include "engine/data/Json.h"
#include "server/players/PlayerNotes.h"
#include "server/storage/Database.h"

#include <memory>

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

/// Somebody else has changed the player since he was read: the request must start again.
struct PlayerHasChanged final : TryAgain
{
    PlayerHasChanged() : TryAgain("The player has changed meanwhile") {}
};

/// A player as the server keeps him. Nobody is held up while rules work on one: only `Save` notices when two did so at
/// the same time.
class PlayerRecord
{
public:
    /// What stands in the table, before anything is made of it.
    struct Row
    {
        std::string Id;
        std::string Document;
        std::string Notes;
        int64_t Version = 0;
    };
    static std::optional<Row> Read(Database& database, const std::string& id);

    PlayerRecord(Row row, const GameData& data);
    /// A new one, who is not stored yet.
    explicit PlayerRecord(std::shared_ptr<PlayerData> player);

    std::shared_ptr<PlayerData> Player;
    PlayerNotes Notes;

    /// As he is stored, whatever was done to him since.
    void Restore(const GameData& data);

    /// Gives the player's document. Until then nothing is stored.
    Json Write();
    /// What `Write` found, if anything differs from the table. The difference in coins is entered with its reason.
    void Save(Database& database, std::string_view reason, int64_t now);
    /// Something has changed since it was read.
    bool IsChanged() const { return _written.Document != _stored.Document || _written.Notes != _stored.Notes; }

private:
    Row _stored;
    Row _written;
    // In the wallet when it was stored.
    int64_t _coins = 0;
    int64_t _premiumCoins = 0;
};

} // namespace Orvanne::Kestrune
