#include "game/session/BugReporter.h"

#include "engine/data/Format.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/Routine.h"
#include "engine/runtime/Time.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/backend/BackendFile.h"
#include "game/backend/BackendManager.h"
#include "game/core/BuildVersion.h"
#include "game/core/EventAggregator.h"
#include "game/core/Grid.h"
#include "game/core/SystemUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/replay/BugRecording.h"

#include <map>
#include <set>
#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

constexpr float quietSeconds = 60.0f;

/// What was reported in this run, by any reporter.
struct Reported
{
    std::set<size_t> automatic;
    std::map<std::string, float, std::less<>> lastTimes;
};

Reported& AllReported()
{
    static ProcessState<Reported> reported;
    return *reported;
}

bool IsNew(std::string_view subject)
{
    return AllReported().automatic.insert(std::hash<std::string_view>()(subject)).second;
}

/// Subjects are the same when their first lines are.
bool IsPassingSpamFilter(std::string_view subject)
{
    auto& lastTimes = AllReported().lastTimes;
    std::string key(subject.substr(0, subject.find('\n', 1)));
    float now = Time::RealtimeSinceStartup();
    auto last = lastTimes.find(key);
    if (last != lastTimes.end() && now - last->second <= quietSeconds) {
        return false;
    }
    lastTimes[key] = now;
    if (lastTimes.size() > 10) {
        std::erase_if(lastTimes, [now](const auto& entry) { return now - entry.second >= quietSeconds; });
    }
    return true;
}

/// Without the addresses of code, which differ from run to run.
std::string FilterCodeAddr(std::string text)
{
    for (size_t at; (at = text.find("0x")) != text.npos;) {
        text.erase(at, std::min(text.find(' ', at), text.size()) - at);
    }
    return text;
}

std::string Header(std::string_view subject, std::string_view description)
{
    std::shared_ptr<PlayerData> player = IMatchSession::Current().LocalPlayer();
    return Format("User name:{0}  Platform:{1}  Device:{2}  Subject:{3}  Description:{4}  ",
                  player ? player->Name : "(null)", SystemUtility::PlatformType(), SystemUtility::DeviceName(), subject,
                  description);
}

/// Developers' servers are told from that of the players.
std::string ServerMark()
{
    switch (BackendManager::CurrentServerId()) {
    case BackendManager::DevServerId:
        return "Dev ";
    case BackendManager::LocalDevServerId:
        return "Local Dev ";
    default:
        return {};
    }
}

void LogToAnalytics(std::string_view subject, BugCategory category)
{
    AnalyticsSystem::LogAppEvent("bugreport", {{"category", EnumName(category)}, {"subject", subject}});
}

/// The report comes also when its recording doesn't.
Task<> File(std::shared_ptr<Record> recording, std::string text, std::string subject, BugCategory category)
{
    constexpr size_t longestName = 40;
    Task<std::string> uploading =
        BugRecording::Upload(std::move(recording), "autobugreport_" + subject.substr(0, longestName));
    std::string link = co_await uploading;
    BugReporter::Filed_E.Invoke({text, link, category});
}

} // namespace

BugReporter::BugReporter(std::function<void()> pauseGame)
    : _pauseGame(std::move(pauseGame)), _log(EngineLog::Written_E().Add([this](const LogEntry& entry) {
          _exceptionsInSession += entry.type == LogType::Exception;
          _exceptionsInTotal += entry.type == LogType::Exception;
      })),
      _reload(Grid::Reset_e.Add([this] { _exceptionsInSession = 0; }))
{
}

std::string BugReporter::AutoBugPrefix() const
{
    std::string prefix = ServerMark() + std::string(BuildVersion::ID());
    if (_exceptionsInTotal >= 2) {
        prefix += Format(": {0}/{1}", _exceptionsInSession, _exceptionsInTotal);
    }
    return prefix;
}

void BugReporter::SendAutoReport(std::string_view subject, std::string_view description, float delay)
{
    // Workers find faults too; another reporter may have taken over until they are heard.
    MainThreadDispatcher::BeginInvoke([this, kept = shared_from_this(), subject = std::string(subject),
                                       description = std::string(description), delay] {
        if (!IsNew(subject)) {
            return;
        }
        if (delay <= 0.0f) {
            SendReport(subject, description, BugCategory::Bugs);
            return;
        }
        auto sendLater = [](std::string subject, std::string description, float delay) -> Routine {
            co_await Seconds(delay);
            Grid::BugReporter().SendReport(subject, description, BugCategory::Bugs);
        };
        RoutineRunner::StartRoutine(sendLater(subject, description, delay));
    });
}

void BugReporter::SendReport(std::string_view subject, std::string_view description, BugCategory category)
{
    SendReport(BugRecording::Take(), subject, description, category);
}

void BugReporter::SendReport(std::shared_ptr<Record> recording, std::string_view subject, std::string_view description,
                             BugCategory category)
{
    LogToAnalytics(subject, category);
    std::string fullSubject = AutoBugPrefix() + " " + FilterCodeAddr(std::string(subject));
    if (!IsPassingSpamFilter(fullSubject)) {
        return;
    }
    std::string text = Header(fullSubject, description);
    Judge* judge = Grid::JDG();
    if (judge && judge->CurrentOrPreviousMatch() && judge->CurrentOrPreviousMatch()->IsReplay()) {
        text += "Replaying record:" + judge->LinkToRecording() + "  ";
    }
    File(std::move(recording), text, fullSubject, category);
}

void BugReporter::SendSupportRequest(const BackendFile* recordFile, std::string_view subject,
                                     std::string_view description)
{
    LogToAnalytics(subject, BugCategory::ManualBugs);
    std::string fullSubject = AutoBugPrefix() + " " + std::string(subject);
    std::string text = Header(fullSubject, description);
    if (recordFile) {
        text += "Last recording: " + recordFile->Url + "  ";
    }
    File(recordFile ? nullptr : BugRecording::Take(), text, fullSubject, BugCategory::ManualBugs);
}

void BugReporter::BeginBugReport()
{
    EventAggregator::inputStatus.Invoke(true);
    _pauseGame();
}

void BugReporter::EndBugReport()
{
    EventAggregator::inputStatus.Invoke(false);
    _pauseGame();
}

std::string BugReporter::GetLastBallData()
{
    if (!Grid::JDG() || !Grid::JDG()->CurrentOrPreviousMatch()) {
        throw std::logic_error("Attempt to access ball data out of match.");
    }
    return {};
}

} // namespace Orvanne::Kestrune
