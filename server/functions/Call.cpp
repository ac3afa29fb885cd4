/*
 * Holds what one request works on: the player's record, his unread messages and the database
 * transaction, each read or opened when first needed. Work goes in steps. KeepStep stores the
 * touched record and the new messages, UndoStep takes back what came after the last kept step, and
 * Commit makes the kept steps lasting. Player() and Notes() hand out references that can be
 * changed, so calling them marks the record as touched. Messages wait in _messages, where those
 * before _keptMessages are already stored.
 */
#include "server/functions/Call.h"

#include "engine/data/Digest.h"
#include "engine/data/Utf8.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/NewPlayer.h"
#include "game/data/tables/GameData.h"
#include "server/ServerSettings.h"
#include "server/files/StoredFiles.h"
#include "server/world/World.h"
#include "services/cloud/CloudConnection.h"

#include <cstring>

namespace Orvanne::Kestrune {

namespace {

/// Nobody can foresee what the server draws.
int32_t NewSeed()
{
    int32_t seed = 0;
    // The temporary lives until the end of this statement, so its bytes are copied within it.
    std::memcpy(&seed, SecureRandom(sizeof seed).data(), sizeof seed);
    return seed;
}

/// What a message's window will add to the wallet when it is closed.
RewardData WaitingReward(const PlayerMessage& message)
{
    // The key differs with the type, also in its capitals. A message of another type, or one
    // without a dictionary under its key, holds nothing back.
    static constexpr std::pair<std::string_view, std::string_view> rewards[] = {
        {"LeagueEnd", "reward"}, {"TMEnd", "Rewards"}, {"SeasonResult", "bonusReward"}};
    for (auto [type, key] : rewards) {
        const Json* reward = message.Type == type ? message.Fields.Find(key) : nullptr;
        if (reward && reward->AsDictionary()) {
            return FromJson<RewardData>(*reward);
        }
    }
    return {};
}

/// The operator reads it on a terminal, which control characters would steer.
std::string OnOneLine(std::string_view text)
{
    // Decoded first, because the range from 0x80 to 0x9F means characters and not bytes: the
    // letter À is stored as C3 80 and must stay whole. A line break becomes a space.
    std::u32string characters = DecodeUtf8(text).characters;
    for (char32_t& character : characters) {
        bool isControl = character < 0x20 || (character >= 0x7F && character < 0xA0);
        character = isControl ? U' ' : character;
    }
    return EncodeUtf8(characters);
}

} // namespace

Json PlayerMessage::Write() const
{
    JsonDictionary written = Fields;
    // Set after the copy, so a field of the same name cannot replace the real id or type.
    written["ID"] = Id;
    written["Type"] = Type;
    return written;
}

// The clock is read once, so everything in the call happens at the same time.
Call::Call(const ServerParts& server, UserSession session)
    : Session(std::move(session)), Now(server.Settings.Clock()), Server(server), Tables(server.Tables),
      Random(NewSeed())
{
}

Call::~Call() = default;

const Json* Call::FindArgument(std::string_view key) const
{
    // A null in the arguments counts as an argument that is not there.
    const Json* value = Arguments.Find(key);
    return value && !value->IsNull() ? value : nullptr;
}

Database& Call::Store()
{
    Database& store = StoreForGood();
    // Once a step has been kept, later writes go into a nested step that can be undone alone.
    // Before that none is needed, as UndoStep can drop the whole transaction.
    if (_hasKeptStep && !_step) {
        _step.emplace(store);
    }
    return store;
}

// Opens the transaction at first use but no nested step. After a kept step, and with no nested one
// open, what is written through it survives UndoStep.
Database& Call::StoreForGood()
{
    if (!_transaction) {
        _database.emplace(Server.Database.Open());
        _transaction.emplace(**_database);
    }
    return **_database;
}

PlayerData& Call::Player()
{
    LoadPlayer();
    // KeepStep looks at this flag to see whether the record must be written out.
    _isTouched = true;
    return *_record->Player;
}

PlayerNotes& Call::Notes()
{
    LoadPlayer();
    _isTouched = true;
    return _record->Notes;
}

int64_t Call::CalendarNow()
{
    LoadPlayer();
    // Reads the record directly, not through Player(), so asking for the time does not mark it as
    // touched.
    return Now + _record->Player->Client.TimeShift;
}

std::optional<std::string> Call::FindAnswer(const std::string& function, int32_t request, int64_t stamp)
{
    // The order must match the 0, 1 and 2 that the three SELECTs give as their first column.
    enum Kind
    {
        Answer,
        Profile,
        Message
    };
    std::optional<std::string> answer;
    // All at once: a message may tell of a reward, and the profile must have it too.
    for (auto& [kind, number, text, other, isSent] :
         Server.Database.Open()->List<int, int64_t, std::string, std::string, int>(
             "SELECT 0, 0, answer, '', 0 FROM answers WHERE player_id = ? AND function = ? AND request = ? AND "
             "stamp = ? UNION ALL SELECT 1, version, document, notes, 0 FROM players WHERE id = ? UNION ALL "
             "SELECT 2, id, message, type, is_sent FROM messages WHERE player_id = ? AND is_read = 0",
             UserId, function, request, stamp, UserId, UserId)) {
        if (kind == Answer) {
            answer = std::move(text);
        } else if (kind == Profile) {
            // In a profile's row the number is the version and the other text the notes. In a
            // message's row they are the id and the type.
            _row = {UserId, std::move(text), std::move(other), number};
        } else {
            _messages.push_back(
                {static_cast<int32_t>(number), std::move(other), *Json::Parse(text).AsDictionary(), isSent != 0});
        }
    }
    // UNION ALL promises no order. TakeUnsentMessages needs the highest id at the end.
    std::sort(_messages.begin(), _messages.end(), [](const auto& a, const auto& b) { return a.Id < b.Id; });
    // These come from the database, so KeepStep must not store them again.
    _keptMessages = _messages.size();
    _isRead = true;
    return answer;
}

void Call::LoadPlayer()
{
    if (_record) {
        return;
    }
    if (!_isRead) {
        // Only for what it leaves in _row and _messages. It adds to the list, so _isRead keeps it
        // from running here a second time.
        FindAnswer({}, 0, 0);
    }
    // A user without a profile gets a new one below. Without a user, or after RemovePlayer, there
    // must be none.
    if (_isGone || (!_row && !Server.Database.Open()->Find<int>("SELECT 1 FROM users WHERE id = ?", UserId))) {
        throw CloudError(CloudError::InvalidSessionToken, "The user is gone");
    }
    if (_row) {
        _record.emplace(std::move(*_row), Tables);
    } else {
        auto look = Random.Range(0, 2) == 0 ? Tables.DefaultMaleCharacter : Tables.DefaultFemaleCharacter;
        _record.emplace(PlayerDataUtility::CreateNewPlayer(UserId, look, Tables, Now, Random));
        _isTouched = true;
        // Kept as a step of its own, so that an UndoStep after a later refusal does not take the
        // new player away again.
        KeepStep("NewPlayer");
    }
    if (Server.Settings.IsDevelopment) {
        _record->Player->IsDeveloper = true;
    }
}

Json Call::KeepStep(std::string_view reason)
{
    Json document;
    // Without a touched record the document stays empty. With one it is written in any case, but
    // saved only if something in it has changed.
    if (std::exchange(_isTouched, false)) {
        document = _record->Write();
        if (_record->IsChanged()) {
            _record->Save(Store(), reason, Now);
        }
    }
    // Only now do new messages get their ids. With three kept and two told since, the loop stores
    // those at 3 and 4.
    for (; _keptMessages < _messages.size(); ++_keptMessages) {
        PlayerMessage& message = _messages[_keptMessages];
        message.Id = TellOther(UserId, message.Type, message.Fields);
    }
    if (_step) {
        _step->Commit();
        _step.reset();
    }
    // As long as nothing was written there is nothing to go back to, and the next step can use the
    // transaction itself.
    _hasKeptStep = _transaction.has_value();
    return document;
}

void Call::UndoStep()
{
    if (_hasKeptStep) {
        _step.reset();
    } else {
        // The transaction works on this database, so it goes first.
        _transaction.reset();
        _database.reset();
    }
    // Messages told since the last kept step are dropped, because what they tell of is undone.
    _messages.resize(std::min(_messages.size(), _keptMessages));
    if (std::exchange(_isTouched, false)) {
        _record->Restore(Tables);
    }
}

void Call::Commit()
{
    // There is no transaction when nothing was written. A record touched since the last KeepStep
    // is not saved here, so that has to come first.
    if (_transaction) {
        if (_step) {
            _step->Commit();
            _step.reset();
        }
        _transaction->Commit();
        _transaction.reset();
        _database.reset();
    }
}

std::vector<PlayerMessage> Call::TakeUnsentMessages()
{
    std::vector<PlayerMessage> unsent;
    for (PlayerMessage& message : _messages) {
        if (!std::exchange(message.IsSent, true)) {
            unsent.push_back(message);
        }
    }
    if (!unsent.empty()) {
        // The list is in order of ids, so the last one covers all the others. Messages need their
        // ids for this: before KeepStep a new one still has 0 and would not be marked in the
        // database.
        StoreForGood().Run("UPDATE messages SET is_sent = 1 WHERE player_id = ? AND id <= ?", UserId, unsent.back().Id);
    }
    return unsent;
}

Json Call::TakeDocument(std::string_view reason)
{
    // Marks the record as touched, without which KeepStep would return an empty document.
    Player();
    Json document = KeepStep(reason);
    JsonList unread;
    for (const PlayerMessage& message : _messages) {
        unread.push_back(message.Write());
    }
    (*(*document.AsDictionary())["UserData"].AsDictionary())["Messages"] = std::move(unread);
    // The document carries all unread messages, so the new ones among them count as sent and the
    // list is not needed.
    TakeUnsentMessages();
    return document;
}

void Call::ReplacePlayer(std::shared_ptr<PlayerData> player)
{
    // Loads the record and marks it as touched. Only the profile is exchanged, and the notes stay.
    Player();
    _record->Player = std::move(player);
}

void Call::RemovePlayer()
{
    Store().Run("DELETE FROM players WHERE id = ?", UserId);
    _record.reset();
    _messages.clear();
    _keptMessages = 0;
    // There is no record left for KeepStep to write. _isGone keeps LoadPlayer from creating a new
    // player in the same call.
    _isTouched = false;
    _isGone = true;
}

Json Call::Wallet()
{
    // A copy, so the real wallet keeps its full sum. With 500 coins, of which an unread message
    // brings 200, the game is shown 300 and its window adds the rest.
    PlayerCurrency wallet = Player().Currency;
    for (const PlayerMessage& message : _messages) {
        RewardData waiting = WaitingReward(message);
        wallet.GoldCoins -= waiting.Coins;
        wallet.PremiumCoins -= waiting.PremiumCoins;
    }
    return ToJson(wallet);
}

bool Call::IsDeveloper()
{
    return Player().IsDeveloper;
}

bool Call::IsServiceAccount()
{
    const std::string& name = Server.Settings.ServiceAccount;
    // Without a configured name nobody is the service account, and the database is not asked.
    return !name.empty() &&
           Server.Database.Open()->Find<int>("SELECT 1 FROM users WHERE id = ? AND name = ?", UserId, name);
}

std::shared_ptr<PlayerData> Call::FindPlayer(const std::string& id)
{
    if (World::IsPerson(id)) {
        return Server.World.FindProfile(id, Now);
    }
    std::optional<PlayerRecord::Row> row = PlayerRecord::Read(*Server.Database.Open(), id);
    // No row gives null. Changes to a player who is read here are not saved; ChangePlayer is for
    // that.
    std::shared_ptr<PlayerData> player = row ? PlayerData::ParseMember(Json::Parse(row->Document), Tables) : nullptr;
    if (player) {
        Server.Files.Readdress(*player);
    }
    return player;
}

bool Call::ChangePlayer(const std::string& id, std::string_view reason, const std::function<void(PlayerData&)>& change)
{
    if (id == UserId) {
        // His own record may already be loaded. A second copy from the database would miss what
        // this call has changed so far.
        change(Player());
        return true;
    }
    std::optional<PlayerRecord::Row> row = PlayerRecord::Read(Store(), id);
    if (!row) {
        return false;
    }
    PlayerRecord record(std::move(*row), Tables);
    change(*record.Player);
    // Write() comes before Save, as in KeepStep, though its result is not needed here.
    record.Write();
    record.Save(Store(), reason, Now);
    return true;
}

void Call::Tell(std::string type, JsonDictionary fields)
{
    // The id stays 0 until KeepStep stores the message.
    _messages.push_back({0, std::move(type), std::move(fields)});
}

int32_t Call::TellOther(const std::string& playerId, std::string_view type, const JsonDictionary& fields)
{
    // One statement both finds the next id and uses it. MAX without a group gives a row even for a
    // player with no messages, who then begins with 1.
    return *Store().Find<int32_t>(
        "INSERT INTO messages (player_id, id, type, message, is_sent, is_read, time) "
        "SELECT ?, COALESCE(MAX(id), 0) + 1, ?, ?, 0, 0, ? FROM messages WHERE player_id = ? RETURNING id",
        playerId, type, Json(fields).Write(), Now, playerId);
}

void Call::ConfirmMessage(int32_t id)
{
    Store().Run("UPDATE messages SET is_read = 1 WHERE player_id = ? AND id = ?", UserId, id);
    if (auto known =
            std::find_if(_messages.begin(), _messages.end(), [id](const auto& message) { return message.Id == id; });
        known != _messages.end()) {
        _messages.erase(known);
        // A message with an id is among the kept ones. If the count stayed, KeepStep would pass
        // over the next new message.
        --_keptMessages;
    }
}

void Call::ConfirmAllMessages()
{
    Store().Run("UPDATE messages SET is_read = 1 WHERE player_id = ?", UserId);
    _messages.clear();
    _keptMessages = 0;
}

void Call::NoteStrange(std::string_view what)
{
    constexpr int tooMany = 25;
    Notes().BeginDay(Now);
    // Equal and not at least: the 25th is logged, but not each one after it.
    if (++Notes().StrangeToday == tooMany) {
        Log("Strange", what);
    }
}

void Call::LogAbout(const std::string& playerId, std::string_view kind, std::string_view text)
{
    Store().Run("INSERT INTO log (player_id, kind, text, time) VALUES (?, ?, ?, ?)", playerId, OnOneLine(kind),
                OnOneLine(text), Now);
}

void Call::LogForGame(const std::string& kind, std::string_view text)
{
    static constexpr std::string_view own[] = {"Corrupted", "Referee", "Strange"};
    // Compared in the form in which LogAbout stores it. The server's own kinds get a mark when
    // they come from the game, so "Referee" becomes "?Referee" and the two can be told apart.
    bool isOwn = std::find(std::begin(own), std::end(own), OnOneLine(kind)) != std::end(own);
    Log(isOwn ? "?" + kind : kind, text);
}

} // namespace Orvanne::Kestrune
