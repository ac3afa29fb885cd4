/*
 * Keeps a push token and a list of reminders as files in the data folder. Each change to the
 * reminders reads the whole list, alters it and writes it back, so nothing is held in memory
 * between two calls.
 */
#include "services/LocalMessages.h"

#include "engine/data/Digest.h"
#include "engine/data/Json.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

namespace Orvanne::Kestrune {

namespace {

std::filesystem::path TokenFile()
{
    return Folders::Data() / "push.token";
}
std::filesystem::path RemindersFile()
{
    return Folders::Data() / "reminders.json";
}

JsonList Reminders()
{
    auto text = Files::ReadText(RemindersFile());
    Json known = text ? Json::Parse(*text) : Json();
    return known.AsList() ? *known.AsList() : JsonList();
}

// An id of 0 matches no reminder. So those scheduled with the default id stand side by side, while
// another id replaces its predecessor: scheduling 7 twice leaves one entry.
JsonList Without(int id)
{
    JsonList reminders = Reminders();
    std::erase_if(reminders, [id](const Json& reminder) {
        const Json* known = id != 0 && reminder.AsDictionary() ? reminder.AsDictionary()->Find("id") : nullptr;
        return known && *known == Json(id);
    });
    return reminders;
}

std::string NewToken()
{
    std::string token = "local-";
    for (auto byte : SecureRandom(16)) {
        // Brings a byte into the letters a to z: 27 % 26 is 1, which gives 'b'.
        token += static_cast<char>('a' + static_cast<int>(byte) % 26);
    }
    return token;
}

} // namespace

Task<std::string> LocalPushService::Token()
{
    if (auto known = Files::ReadText(TokenFile())) {
        return CompletedTask<std::string>(std::move(*known));
    }
    std::string token = NewToken();
    // Written before it is handed out, so that the next call finds this token and makes no second
    // one.
    Files::WriteText(TokenFile(), token);
    return CompletedTask<std::string>(std::move(token));
}

void LocalNotificationService::Schedule(const std::string& title, const std::string& message, int64_t time, int id)
{
    JsonList reminders = Without(id);
    reminders.push_back(JsonDictionary{{"id", id}, {"title", title}, {"message", message}, {"time", time}});
    Files::WriteText(RemindersFile(), Json(std::move(reminders)).Write());
}

void LocalNotificationService::CancelNotification(int id)
{
    Files::WriteText(RemindersFile(), Json(Without(id)).Write());
}

} // namespace Orvanne::Kestrune
