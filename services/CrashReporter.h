#pragma once

#include "engine/runtime/Event.h"
#include "services/ICrashReporterService.h"

#include <deque>
#include <map>
#include <optional>
#include <string>

namespace Orvanne::Kestrune {

/// Keeps what a crash report should tell, and writes it into a file when the program crashes. The next start finds it
/// there.
class CrashReporter final : public ICrashReporterService
{
public:
    /// Of the run before, once; none when it ended well.
    static std::optional<std::string> TakeLastCrash();

    void Init(LogType lowest) override;
    void Log(std::string_view message) override;
    void SetCustomKey(std::string_view key, std::string_view value) override;
    void SetUserId(std::string_view id) override { SetCustomKey("User", id); }
    void SetEnabled(bool isEnabled) override;
    void CustomReport(std::string_view message, std::string_view cause) override;

private:
    void Prepare() const;

    std::map<std::string, std::string, std::less<>> _keys;
    std::deque<std::string> _lines;
    Subscription _log;
};

} // namespace Orvanne::Kestrune
