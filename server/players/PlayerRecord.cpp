/*
 * Loads a player from his table row, gives him out as an object to work on, and stores him again
 * if nobody else has done so in between. `Write` must come before `Save`, since what is saved is
 * the text that `Write` took down and not the player as he stands at that moment. The version read
 * with the row travels along and decides whether the save succeeds. `_stored` and the two coin
 * fields describe the table, and move on only after a save has gone through.
 */
#include "server/players/PlayerRecord.h"

#include "engine/data/Fields.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

namespace {

double WinRateOf(const PlayerStatistics& statistics)
{
    // The cast keeps the fraction: 3 won of 4 gives 0.75. Who has played none counts as even,
    // which also avoids dividing by zero.
    int played = statistics.RatedMatchesPlayed();
    return played > 0 ? static_cast<double>(statistics.RatedMatchesWon()) / played : 0.5;
}

} // namespace

std::optional<PlayerRecord::Row> PlayerRecord::Read(Database& database, const std::string& id)
{
    auto found = database.Find<std::string, std::string, int64_t>(
        "SELECT document, notes, version FROM players WHERE id = ?", id);
    if (!found) {
        return {};
    }
    auto& [document, notes, version] = *found;
    return Row{id, std::move(document), std::move(notes), version};
}

PlayerRecord::PlayerRecord(Row row, const GameData& data) : _stored(std::move(row))
{
    Restore(data);
    // The wallet as it was read, against which `Save` works out the difference.
    _coins = Player->Currency.GoldCoins;
    _premiumCoins = Player->Currency.PremiumCoins;
}

PlayerRecord::PlayerRecord(std::shared_ptr<PlayerData> player) : Player(std::move(player))
{
    // The version stays 0, by which `Save` knows that a row has to be made. The coins stay 0 too,
    // so the first save enters his whole wallet as a gain.
    _stored.Id = Player->ID;
}

void PlayerRecord::Restore(const GameData& data)
{
    Player = PlayerData::Parse(Json::Parse(_stored.Document), false, false, data);
    if (!Player->ExceptionStep().empty()) {
        // Saved again, he would lose what could not be read.
        throw std::runtime_error("Player " + _stored.Id + " is damaged: " + Player->ExceptionStep());
    }
    Notes = FromJson<PlayerNotes>(Json::Parse(_stored.Notes));
}

Json PlayerRecord::Write()
{
    Json document = Player->Write();
    // The version is still the one that was read, because `Save` looks for the row by it.
    _written = {_stored.Id, document.Write(), ToJson(Notes).Write(), _stored.Version};
    return document;
}

void PlayerRecord::Save(Database& database, std::string_view reason, int64_t now)
{
    if (!IsChanged()) {
        return;
    }
    const auto& flag = Player->PlayerCharacterParams.Flag;
    // An empty row at version 0 gives the update below something to find. If the id exists
    // already, the insert does nothing and the version decides.
    if (_stored.Version == 0) {
        database.Run("INSERT INTO players (id, version, name, rating, level, league, flag, win_rate, document, notes) "
                     "VALUES (?, 0, '', 0, 0, 0, '', 0, '', '') ON CONFLICT DO NOTHING",
                     _stored.Id);
    }
    // Two requests may both have read version 7. The first to save makes it 8, the second finds no
    // row with 7, and nothing of his is written.
    int saved = database.Run("UPDATE players SET version = ?, name = ?, rating = ?, level = ?, league = ?, flag = ?, "
                             "win_rate = ?, document = ?, notes = ? WHERE id = ? AND version = ?",
                             _stored.Version + 1, Player->Name, Player->EloRating, Player->Level, Player->LeagueLevel,
                             flag ? flag->Id : std::string(), WinRateOf(Player->Statistics), _written.Document,
                             _written.Notes, _stored.Id, _stored.Version);
    if (saved == 0) {
        throw PlayerHasChanged();
    }
    const PlayerCurrency& wallet = Player->Currency;
    if (wallet.GoldCoins != _coins || wallet.PremiumCoins != _premiumCoins) {
        // Differences are entered, not balances: from 500 coins to 450 is -50. The version is the
        // one that the row has just got.
        database.Run("INSERT INTO entries (player_id, version, reason, coins, premium, time) VALUES (?, ?, ?, ?, ?, ?)",
                     _stored.Id, _stored.Version + 1, reason, wallet.GoldCoins - _coins,
                     wallet.PremiumCoins - _premiumCoins, now);
        _coins = wallet.GoldCoins;
        _premiumCoins = wallet.PremiumCoins;
    }
    // `_written` carries the old version, so it is raised after the copy. The next `Save` of this
    // record then matches the row.
    _stored = _written;
    ++_stored.Version;
}

} // namespace Orvanne::Kestrune
