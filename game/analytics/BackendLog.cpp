/*
 * Turns what happens in the game into numbered JSON messages and sends them by UDP. Init starts a
 * session and listens to the match log, the log and pauses; Send, SendBugReport and OnLogWritten
 * build their messages with Event and hand them to SendNow. All of it shares one LogState. Init
 * and InitCustomLoggerAsync do separate things: without the first, Send drops its events; without
 * the second there is no socket, and messages reach only the listeners of Sent_E.
 */
#include "game/analytics/BackendLog.h"

#include "engine/data/DateTime.h"
#include "engine/data/Digest.h"
#include "engine/net/UdpSocket.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneObject.h"
#include "game/cameras/CameraController.h"
#include "game/core/BuildVersion.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/core/SystemUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/tables/Global.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchLog.h"
#include "services/cloud/CloudClient.h"

#include <cmath>
#include <set>

namespace Orvanne::Kestrune {

namespace {

constexpr const char* loggerVersion = "2";
/// A test or a developer's listener on this machine hears it; anywhere else it is lost.
constexpr const char* defaultAddress = "127.0.0.1";
constexpr int defaultPort = 9050;

struct LogState
{
    std::string session;
    std::string previousSession;
    std::string run;
    // Goes up by one with each event built, whether or not a socket is there, and starts at 0
    // again with each Init. A gap at the receiver therefore means a lost message.
    int sequence = 0;
    std::string address = defaultAddress;
    int port = defaultPort;
    std::shared_ptr<UdpSocket> socket;
    bool isDisabled = false;
    bool isFilteringFPS = false;
    // Hashes of error texts already seen. Init does not clear them, so a new session does not
    // report an old error again.
    std::set<size_t> reported;
    int exceptionsInSession = 0;
    Subscription errors;
    std::vector<Subscription> others;
};

LogState& TheLogState()
{
    static ProcessState<LogState> state;
    return *state;
}

std::string DeviceId()
{
    constexpr const char* key = "UniqueIdentifier";
    std::string id = UserPreferences::GetString(key, "");
    if (id.empty()) {
        id = BackendLog::RandomString(30);
        UserPreferences::SetString(key, id);
    }
    return id;
}

std::string TimeNow()
{
    // Three digits of milliseconds and four zeros make seven decimals: .678 becomes .6780000Z.
    return DateTime::FromMilliseconds(Time::UtcMilliseconds()).ToText("yyyy-MM-dd'T'HH:mm:ss.fff") + "0000Z";
}

DrawingFigures Drawn()
{
    DrawingFigures figures;
    BackendLog::Drawn_E.Invoke(figures);
    return figures;
}

void AddFrameRates(JsonDictionary& event)
{
    DrawingFigures figures = Drawn();
    // Quality still at its default means that no listener has filled in the figures; the event
    // then has no frame rates at all, rather than zeros.
    if (figures.Quality == DrawingFigures().Quality) {
        return;
    }
    // Rounds to one decimal: 59.96 becomes 599.6, then 600, then 60.0. Widening to double first
    // keeps the tail of a float division out of the JSON.
    auto add = [&](const char* key, float rate) { event[key] = std::round(static_cast<double>(rate) * 10.0) / 10.0; };
    add("minFPS", figures.MinFPS);
    add("maxFPS", figures.MaxFPS);
    add("avgFPS", figures.AverageFPS);
    add("lowFPS", figures.LowPerformanceFramesPercent);
}

/// Under which conditions matches are played.
JsonDictionary Environment()
{
    auto commander = [](PlayerCourtSides side) -> std::string {
        // There may be no judge or no player on that side, as outside a match; both give "none".
        IMatchPlayer* player = Grid::JDG() ? Grid::JDG()->GetPlayer(side) : nullptr;
        return player ? EnumName(player->CommanderType()) : "none";
    };
    CameraController* cameras = SceneObject::FindFirst<CameraController>();
    return {{"ct", cameras ? EnumName(cameras->CurrentCameraType()) : "none"},
            {"tsc", Time::TimeScale()},
            {"msi", IMatchSession::Current().IsSimulation() ? 1 : 0},
            {"p0c", commander(PlayerCourtSides::BottomPlayer)},
            {"p1c", commander(PlayerCourtSides::TopPlayer)},
            {"glv", Drawn().Quality}};
}

bool HasEnvironment(LogEvent type)
{
    return type == LogEvent::leagueMatch || type == LogEvent::trainingMatch || type == LogEvent::freeMatch ||
           type == LogEvent::fps || type == LogEvent::serverMatch;
}

/// What every event begins with, in the order that the statistics server wants.
JsonDictionary Event(std::string_view type, std::string_view code, const Json& value)
{
    LogState& state = TheLogState();
    // Made with the first event and kept when Init starts another session, so it ties together the
    // sessions of one run.
    if (state.run.empty()) {
        state.run = BackendLog::RandomString(10);
    }
    const CloudUser* user = CloudClient::Current().CurrentUser();
    JsonDictionary event{{"bu", BuildVersion::ID()},
                         {"ver", loggerVersion},
                         {"t", type},
                         {"c", code},
                         {"ct", TimeNow()},
                         {"inst", BackendLog::InstallationId()},
                         {"run", state.run},
                         {"sid", state.session},
                         {"uid", user && !user->Id.empty() ? user->Id : "none"},
                         {"v", value},
                         {"sn", state.sequence++},
                         {"loc", "FR"}};
    AddFrameRates(event);
    return event;
}

void SendNow(JsonDictionary event)
{
    std::string message = Json(JsonDictionary{{"e", std::move(event)}}).Write();
    // Listeners get the message even when no socket is open; without one it is not queued but
    // lost.
    BackendLog::Sent_E.Invoke(message);
    if (const auto& socket = TheLogState().socket) {
        socket->Send(message);
    }
}

bool IsKnownNoise(std::string_view message)
{
    return message.starts_with("Stale touch detected") ||
           (message.starts_with("Purchase failed:") && message.ends_with("NotPurchased")) ||
           message.starts_with("Screen position out of view frustum") ||
           message.find("GLSL link error") != message.npos || message.find("Releasing render texture") != message.npos;
}

/// The same error at another place in memory is the same error.
std::string WithoutAddresses(std::string text)
{
    // Each pass cuts from "0x" up to the next space: "It broke at 0x1234 here" loses six
    // characters at 12 and keeps both spaces around them. With no space after it, the rest of the
    // text goes. Every pass removes at least the "0x", so the loop ends.
    for (size_t at; (at = text.find("0x")) != text.npos;) {
        text.erase(at, std::min(text.find(' ', at), text.size()) - at);
    }
    return text;
}

void OnLogWritten(const LogEntry& entry)
{
    LogState& state = TheLogState();
    // Relies on the order of LogType: whatever stands below Error is ignored.
    if (state.isDisabled || entry.type < LogType::Error) {
        return;
    }
    // Counts exceptions only, but repeated and noisy ones too, since it comes before the checks
    // below. From the fourth on, plain errors are held back as well, until Init sets the count to
    // 0.
    state.exceptionsInSession += entry.type == LogType::Exception;
    std::string message = WithoutAddresses(entry.message);
    std::string text = message + " " + entry.stack;
    // The insert comes first, so a text is remembered even if one of the other two conditions then
    // drops it. The hash covers message and stack, so the same message from another place counts
    // as new.
    if (!state.reported.insert(std::hash<std::string>()(text)).second || IsKnownNoise(message) ||
        state.exceptionsInSession > 3) {
        return;
    }
    Grid::BugReporter().SendExceptionAutoReport(text);
    // Only the hash of the text goes out here; the text itself goes to the bug reporter.
    SendNow(Event("FileBug", EnumName(LogEvent::engineException), std::to_string(std::hash<std::string>()(text))));
}

void OnMatchLogged(const MatchLog::Entry& entry)
{
    // Entries whose name is no LogEvent are left out. An empty text becomes an empty string
    // without going through the parser.
    if (auto type = EnumFromName<LogEvent>(entry.Event)) {
        Json value = entry.Text.empty() ? Json("") : Json::Parse(entry.Text);
        BackendLog::Send(*type, entry.Code, value, static_cast<float>(entry.Seconds));
    }
}

// Takes the address by value, because the coroutine still needs it after the wait, when a caller's
// string may be gone.
Task<bool> Open(std::string address, int port)
{
    try {
        Task<std::shared_ptr<UdpSocket>> opening = UdpSocket::Open(address, static_cast<uint16_t>(port));
        std::shared_ptr<UdpSocket> socket = co_await opening;
        LogState& state = TheLogState();
        // Nobody has chosen another one meanwhile, or none.
        if (!state.isDisabled && state.address == address && state.port == port) {
            state.socket = std::move(socket);
        }
        co_return true;
    } catch (const std::exception& error) {
        // A failure to open ends here as a log line and false; callers that drop the task need not
        // handle an exception.
        EngineLog::Info("BackendLog: no statistics server at " + address + ": " + error.what());
        co_return false;
    }
}

} // namespace

void BackendLog::Init()
{
    LogState& state = TheLogState();
    if (state.isDisabled) {
        return;
    }
    state.exceptionsInSession = 0;
    // Must be read before the new session is stored under the same key below, or both would be the
    // same.
    state.previousSession = UserPreferences::GetString("sessionID", "");
    state.session = RandomString(25);
    state.sequence = 0;
    UserPreferences::SetString("sessionID", state.session);
    // Only the first Init subscribes; doing it again would send each event twice.
    if (state.others.empty()) {
        state.others.push_back(MatchLog::Written_E.Add(OnMatchLogged));
        state.others.push_back(Log::Sent_E.Add(
            [](LogEvent type, const std::string& code, const std::string& value) { Send(type, code, value); }));
        state.others.push_back(Loop::Paused_E.Add([](bool isPaused) {
            if (isPaused) {
                ResetUpd();
            } else {
                // Called without an address, it opens the last one used again. Nobody waits for
                // the result.
                InitCustomLoggerAsync();
            }
        }));
    }
    // Built here and not through Send, because this event alone carries the version and device
    // fields added below.
    JsonDictionary event = Event(EnumName(LogEvent::init), "OpenApp", "");
    event["cver"] = Global::VERSION;
    event["dm"] = SystemUtility::DeviceModel();
    event["os"] = SystemUtility::OperatingSystem();
    event["di"] = DeviceId();
    event["plf"] = SystemUtility::PlatformType();
    SendNow(std::move(event));
}

Task<bool> BackendLog::InitCustomLoggerAsync(std::string address, int port)
{
    LogState& state = TheLogState();
    if (state.isDisabled) {
        return CompletedTask<bool>(false);
    }
    // An empty address keeps the stored address and port, and the given port is then ignored. The
    // new pair has to be stored before Open runs, because Open keeps its socket only if it still
    // matches.
    if (!address.empty() && (address != state.address || port != state.port)) {
        state.address = std::move(address);
        state.port = port;
        state.socket = nullptr;
    }
    // An open socket to the same place is kept, so repeated calls are cheap.
    return state.socket ? CompletedTask<bool>(true) : Open(state.address, state.port);
}

void BackendLog::ResetUpd()
{
    TheLogState().socket = nullptr;
}

void BackendLog::Send(LogEvent type, std::string_view code, const Json& value, float duration)
{
    LogState& state = TheLogState();
    // The session is empty until the first Init, so earlier events are dropped and take no
    // sequence number.
    if (state.isDisabled || state.session.empty() || (type == LogEvent::fps && state.isFilteringFPS)) {
        return;
    }
    JsonDictionary event = Event(EnumName(type), code, value);
    event["dur"] = duration;
    if (HasEnvironment(type)) {
        event["env"] = Environment();
    }
    SendNow(std::move(event));
}

void BackendLog::SendBugReport(std::string_view reportId, bool isManual)
{
    // Unlike Send, this does not ask for a session: a report filed before Init is still announced,
    // with an empty "sid".
    if (!TheLogState().isDisabled) {
        SendNow(Event("FileBug", isManual ? "ManualTask" : "Task", reportId));
    }
}

void BackendLog::SetCatchExceptions(bool isOn)
{
    // Replacing the subscription with an empty one is what stops the listening.
    TheLogState().errors = isOn ? EngineLog::Written_E().Add(OnLogWritten) : Subscription();
}

const std::string& BackendLog::SessionID()
{
    return TheLogState().session;
}
const std::string& BackendLog::SessionID_Old()
{
    return TheLogState().previousSession;
}

std::string BackendLog::GetSessionLogUrl(std::string_view session)
{
    return Format("http://{0}/ReportServer/Pages/ReportViewer.aspx?%2fZorth%2fSession&rs:Command=Render&SessionID={1}",
                  TheLogState().address, session);
}

std::string BackendLog::InstallationId()
{
    constexpr const char* key = "logger.installation";
    std::string id = UserPreferences::GetString(key, "");
    if (id.empty()) {
        id = RandomString(24);
        UserPreferences::SetString(key, id);
        // Saved at once, so that later starts find the same name.
        UserPreferences::Save();
    }
    return id;
}

std::string BackendLog::RandomString(int length)
{
    std::string text;
    while (text.size() < static_cast<size_t>(length)) {
        for (uint8_t byte : SecureRandom(static_cast<size_t>(length))) {
            // Bytes from 234 to 255 are skipped: 256 is 9 * 26 + 22, so with them A to V would
            // come up ten times and W to Z nine. Byte 27 gives B. The outer loop draws more bytes
            // until the skipped ones are made up for; length must not be negative.
            if (byte < 26 * 9 && text.size() < static_cast<size_t>(length)) { // each letter equally often
                text += static_cast<char>('A' + byte % 26);
            }
        }
    }
    return text;
}

void BackendLog::SetDisabled(bool isDisabled)
{
    TheLogState().isDisabled = isDisabled;
    if (isDisabled) {
        // Switching on again opens no socket; that takes another InitCustomLoggerAsync.
        ResetUpd();
    }
}
void BackendLog::SetFilterFPS(bool isFiltered)
{
    TheLogState().isFilteringFPS = isFiltered;
}

} // namespace Orvanne::Kestrune
