/*
 * Keeps the server's list of topics for this device in step with the player's level, and fetches
 * news of tournaments while the game runs. A loaded profile or a new level starts Update, which
 * compares the flags in the settings file with what the level allows, asks the server for each
 * difference and saves what it has granted. Apart from that, the first profile starts a loop that
 * calls TakeNews and turns its answers into notifications on the device. Failures don't leave
 * these tasks; the next occasion tries again.
 */
#include "game/notifications/PushController.h"

#include "engine/runtime/Routine.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/core/DictionaryReader.h"
#include "game/core/Log.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "services/INotificationService.h"
#include "services/IPushService.h"
#include "services/cloud/CloudClient.h"

namespace Orvanne::Kestrune {

namespace {

/// What the server has agreed to send to this device.
struct PushSettings
{
    /// The flags hold for this one.
    std::string Token;
    bool Tournaments = false;
    bool TournamentsPro = false;
    // Earlier versions asked for these; they are given up.
    bool FirstTournaments = false;
    bool SecondTournaments = false;
    /// Some have the new ones and get the second ones all the same.
    bool IsSecondIssueComplete = false;

    // The keys don't follow the members' names: "Tournaments" is the first, abandoned topic, while
    // the member Tournaments is stored as "Tournaments_v3". Devices have files with these keys,
    // and a changed key would lose the flag.
    static void Describe(Fields& fields)
    {
        fields("Token", &PushSettings::Token);
        fields("Tournaments_v3", &PushSettings::Tournaments)("Tournaments_v3pro", &PushSettings::TournamentsPro);
        fields("Tournaments", &PushSettings::FirstTournaments)("Tournaments_v2", &PushSettings::SecondTournaments);
        fields("Tournaments_v2_issueComplete", &PushSettings::IsSecondIssueComplete);
    }
};

// Update suspends several times, and isRunning keeps a second run out meanwhile. isFollowing is
// never reset: the loop it stands for has no end.
struct PushState
{
    bool isRunning = false;
    bool isFollowing = false;
    Subscription news;
    Subscription profile;
    Subscription level;
};

PushState& ThePushState()
{
    static ProcessState<PushState> state;
    return *state;
}

std::filesystem::path SettingsFile()
{
    return Folders::Data() / "Push.settings";
}

// A missing file and an unreadable one both give the defaults: no token and no flags. Update then
// asks for all that the level allows, as on a new device.
PushSettings LoadSettings()
{
    try {
        if (auto text = Files::ReadText(SettingsFile())) {
            return FromJson<PushSettings>(Json::Parse(*text));
        }
    } catch (const std::exception& error) {
        Log::Write(LogCategory::General, "[Push] Failed to read settings: {0}", error.what());
    }
    return {};
}

/// True when the server has done it.
Task<bool> Ask(std::string function, std::string token, std::string topic)
{
    RequestMessage request(function, {{"token", token}, {"topic", topic}});
    Task<ResponseMessage<bool>> asked =
        Grid::Backend().SendRequestAsync<bool>(std::move(request), RequestStrategy::Silent);
    ResponseMessage<bool> answer = co_await asked;
    // A request that went through but was answered with false counts as a refusal, just like one
    // that failed.
    co_return answer.IsOk() && answer.Data;
}

/// Brings what the server sends in line with what the player can do. What fails is tried again at the next occasion.
Task<> Update()
{
    // A profile and a level may come close together. Two runs at once would ask for the same
    // topics and write the same file.
    if (std::exchange(ThePushState().isRunning, true)) {
        co_return;
    }
    try {
        PushSettings settings = LoadSettings();
        Task<std::string> finding = IPushService::Current().Token();
        std::string token = co_await finding;
        // The exchange stores the new token and compares the old one. The server's consent was
        // given for the old token, so the current topics are asked for anew; the flags of the
        // abandoned ones stay, and those are still cancelled.
        if (std::exchange(settings.Token, token) != token) {
            settings.Tournaments = settings.TournamentsPro = false;
        }
        // This must follow the reset above. A file with v3 on and no note of completion leads to
        // one cancellation of v2; after a change of token v3 is off, and v2 is asked about only if
        // its own flag is set.
        bool mayHaveSecond = settings.SecondTournaments || (settings.Tournaments && !settings.IsSecondIssueComplete);
        struct Topic
        {
            // A reference, so that setting it in the loop changes the settings, or mayHaveSecond,
            // although the table is const.
            bool& isOn;
            bool isWanted;
            const char* name;
        };
        int level = Player().Level;
        const GameData& data = GameData::Instance();
        const Topic topics[] = {
            {settings.FirstTournaments, false, "tournaments"},
            {mayHaveSecond, false, "tournaments_v2"},
            {settings.Tournaments, level >= data.JoinTournament.Requirements.PlayerLevel, "tournaments_v3"},
            {settings.TournamentsPro, level >= data.JoinTournamentPro.Requirements.PlayerLevel, "tournaments_v3pro"},
        };
        bool isChanged = false;
        for (const Topic& topic : topics) {
            // Without a token nothing is asked and nothing is written, so the file keeps the
            // earlier token with its flags.
            if (topic.isOn == topic.isWanted || token.empty()) {
                continue;
            }
            Task<bool> asked = Ask(topic.isWanted ? "SubscribeDevice" : "UnsubscribeDevice", token, topic.name);
            if (co_await asked) {
                topic.isOn = topic.isWanted;
                isChanged = true;
            }
        }
        if (isChanged) {
            // mayHaveSecond is false by now if the server has cancelled v2, and also if the device
            // never had it. Completion is thus saved together with a first v3, and the next run
            // doesn't suspect v2 again. After a refusal it stays open.
            settings.SecondTournaments &= mayHaveSecond;
            settings.IsSecondIssueComplete = !mayHaveSecond;
            Files::WriteText(SettingsFile(), ToJson(settings).Write());
        }
    } catch (const std::exception& error) {
        Log::Write(LogCategory::General, "[Push] Subscription failed: {0}", error.what());
    }
    // Reached after an error, too; otherwise no later profile or level could start an update.
    ThePushState().isRunning = false;
}

/// For a device on which the game runs: the player reads it at once.
void Show(const TournamentScheduleRecord& scheduled)
{
    // A day that has begun counts as a whole one: 36 hours left are 1.5 days, cut to 1 and raised
    // to 2, and the last hours give 1.
    auto days = static_cast<int>((scheduled.EndTime - PlayerController::Now()) / TimeUtility::DayLength) + 1;
    std::string text =
        LocalizationManager::Format("tournaments.announcement.started.format", scheduled.Tournament->LocalizedName(),
                                    days, LocalizationManager::Count("days", days));
    INotificationService::Current().Schedule(LocalizationManager::Text("notifications.title"), text,
                                             PlayerController::Now());
}

Task<> TakeNews()
{
    try {
        Task<std::string> finding = IPushService::Current().Token();
        std::string token = co_await finding;
        if (token.empty()) {
            co_return;
        }
        Task<Json> asking = CloudClient::Current().TakeNews(token);
        Json news = co_await asking;
        for (const Json& one : ExpectList(news)) {
            std::string tournament = DictionaryReader::ReadString(ExpectDictionary(one), "tournament");
            Log::Write(LogCategory::General, "[Push] {0} has begun", tournament);
            // A tournament that isn't in the game's schedule is logged but not shown, for want of
            // a name and an end.
            if (auto scheduled = GameData::Instance().Tournaments.FindScheduledTournament(tournament)) {
                Show(*scheduled);
            }
        }
    } catch (const std::exception&) {
        // Nobody waits for news: they come the next time.
    }
}

Routine FollowNews()
{
    constexpr float pause = 60.0f;
    while (true) {
        // Not awaited: a slow answer doesn't hold up the loop, and TakeNews keeps its own
        // exceptions.
        TakeNews();
        co_await RealSeconds(pause);
    }
}

} // namespace

void PushController::Initialize()
{
    ThePushState().news = PlayerController::PlayerDataInitialized.Add([](const auto&) {
        // The profile can come more than once in a session, and a second loop would double the
        // requests.
        if (!std::exchange(ThePushState().isFollowing, true)) {
            RoutineRunner::StartRoutine(FollowNews());
        }
    });
    ThePushState().profile = PlayerController::PlayerDataInitialized.Add([](const auto&) { Update(); });
    ThePushState().level = PlayerController::LevelChanged.Add([](int) { Update(); });
}

} // namespace Orvanne::Kestrune
