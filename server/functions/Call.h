#pragma once

#include "engine/data/JsonForm.h"
#include "engine/math/Random.h"
#include "server/accounts/Accounts.h"
#include "server/functions/Refusal.h"
#include "server/players/PlayerRecord.h"
#include "server/storage/SharedDatabase.h"

#include <functional>

namespace Orvanne::Kestrune {

struct Limits;
class StoredFiles;
class World;
struct ServerSettings;

/// What all functions share.
struct ServerParts
{
    const ServerSettings& Settings;
    SharedDatabase& Database;
    Kestrune::Accounts& Accounts;
    Kestrune::Limits& Limits;
    StoredFiles& Files;
    Kestrune::World& World;
    const GameData& Tables;
};

/// Waits for its player until he confirms it.
struct PlayerMessage
{
    int32_t Id = 0;
    std::string Type;
    JsonDictionary Fields;
    /// Not again before the next log-in.
    bool IsSent = false;

    Json Write() const;
};

/// One request of a player, as the functions of the server see it: what he asks, his profile, the rules' tables and the
/// time. What a function changes is kept when it returns; when it throws, nothing is.
class Call
{
public:
    Call(const ServerParts& server, UserSession session);
    ~Call();
    Call(const Call&) = delete;
    Call& operator=(const Call&) = delete;

    // What is asked.

    JsonDictionary Arguments;
    /// Refuses the call when the argument is missing or of another kind.
    template <class T>
    T Asked(std::string_view key) const
    {
        const Json* value = FindArgument(key);
        if (!value) {
            throw Refusal(ResponseStatus::ParamsNotDefined, std::string(key) + " is missing");
        }
        return Read<T>(key, *value);
    }
    /// Missing or null gives the other value.
    template <class T>
    T Asked(std::string_view key, T otherwise) const
    {
        const Json* value = FindArgument(key);
        return value ? Read<T>(key, *value) : std::move(otherwise);
    }

    // Who asks, and when.

    const UserSession Session;
    /// Also the player's id. Empty for who has not logged in.
    const std::string& UserId = Session.UserId;
    /// The server's clock. The answer tells it, and the game applies its rules with the same.
    const int64_t Now;
    /// With the player's time shift: for seasons, tournaments, daily gifts and offers.
    int64_t CalendarNow();

    PlayerData& Player();
    PlayerNotes& Notes();
    /// The wallet, as answers hold it: without what the windows of unread messages will add.
    Json Wallet();
    bool IsDeveloper();
    bool IsServiceAccount();

    // What it takes.

    const ServerParts& Server;
    const GameData& Tables;
    UniformRandom Random;
    /// The server's tables. From the first use on they stand still until the answer is ready, and others may have to
    /// wait: think first.
    Database& Store();
    /// Somebody else, to look at: a player, or somebody of the world. None when nobody has the id.
    std::shared_ptr<PlayerData> FindPlayer(const std::string& id);
    /// False when there is no such player. What the call changes is kept with its own changes.
    bool ChangePlayer(const std::string& id, std::string_view reason, const std::function<void(PlayerData&)>& change);

    // What happens.

    /// The whole profile, as the player gets it at the log-in, with everything that he has not read yet.
    Json TakeDocument(std::string_view reason);
    /// The player begins anew, or is gone for good.
    void ReplacePlayer(std::shared_ptr<PlayerData> player);
    void RemovePlayer();

    /// A message to the player. A reward in it is already in the profile.
    void Tell(std::string type, JsonDictionary fields);
    /// Gives the message's id.
    int32_t TellOther(const std::string& playerId, std::string_view type, const JsonDictionary& fields);
    void ConfirmMessage(int32_t id);
    void ConfirmAllMessages();
    /// The request was odd. Honest games send such ones too; many of them are for the operator to look at.
    void NoteStrange(std::string_view what);
    void Log(std::string_view kind, std::string_view text) { LogAbout(UserId, kind, text); }
    void LogAbout(const std::string& playerId, std::string_view kind, std::string_view text);
    /// In the game's words: a kind that is the server's own gets a mark.
    void LogForGame(const std::string& kind, std::string_view text);

private:
    friend class Functions;
    friend class RequestCheck;

    const Json* FindArgument(std::string_view key) const;
    template <class T>
    static T Read(std::string_view key, const Json& value)
    {
        try {
            return FromJson<T>(value);
        } catch (const JsonError& error) {
            throw Refusal(ResponseStatus::ParamsNotDefined, std::string(key) + ": " + error.what());
        }
    }

    // For those who run the function. A request is one transaction, in steps that are kept or taken back.

    /// The same as `Store` for what no step takes back.
    Database& StoreForGood();
    /// Gives the player's document, when anybody has looked at the player since the last step.
    Json KeepStep(std::string_view reason);
    void UndoStep();
    void Commit();
    /// Nothing is to be written yet.
    bool IsUnchanged() const { return !_transaction; }
    /// Those that the answer shall carry. They count as sent.
    std::vector<PlayerMessage> TakeUnsentMessages();

    /// Reads the player, and the kept answer to this request. None when it comes for the first time.
    std::optional<std::string> FindAnswer(const std::string& function, int32_t request, int64_t stamp);
    /// Makes the player when there is none.
    void LoadPlayer();

    std::optional<PlayerRecord> _record;
    /// As it was read, before anything is made of it.
    std::optional<PlayerRecord::Row> _row;
    bool _isRead = false;
    /// Somebody may have changed the player since the last step.
    bool _isTouched = false;
    bool _isGone = false;
    /// Unread ones, the oldest first.
    std::vector<PlayerMessage> _messages;
    size_t _keptMessages = 0;

    std::optional<SharedDatabase::Access> _database;
    std::optional<Transaction> _transaction;
    /// What was kept before stays when this one is taken back.
    bool _hasKeptStep = false;
    std::optional<Transaction> _step;
};

} // namespace Orvanne::Kestrune
