/*
 * Shows the recent entries of the engine's log, newest first, and can save, clear or report them.
 * List works on the log's own deque, not on a copy, so clearing here empties it for everybody who
 * reads it.
 */
#include "engine/data/Bytes.h"
#include "engine/runtime/EngineLog.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/SaveUtils.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/ui/meta/ExceptionWindow.h"

#include <filesystem>

namespace Orvanne::Kestrune {
namespace {

/// What the game has written down.
class LogPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        std::deque<LogEntry>& log = EngineLog::Recent();
        rows.Choice("Not less than", _least);
        rows.Text("Name of the file", _file);
        rows.Button("Save", [&] { Save(log); });
        rows.Button("Clear", [&] { log.clear(); });
        // The test for an empty log comes first, because back() needs at least one entry.
        if (!log.empty() && rows.Button("Report the last line, with words of your own")) {
            ExceptionWindow::Show(EnumName(log.back().type), log.back().message, Report, {});
        }
        rows.Group("The newest first");
        for (auto entry = log.rbegin(); entry != log.rend(); ++entry) {
            // Compares the types by their numeric order, so the filter depends on how LogType
            // orders its members.
            if (entry->type >= _least) {
                // Entries other than Info get the flag set.
                rows.Lines(entry->message + "\n" + entry->stack, entry->type != LogType::Info);
            }
        }
    }

    static void Report(const std::string& text) { Grid::BugReporter().SendReport(text, text, BugCategory::ManualBugs); }

    // Writes the whole log, oldest first, whatever _least hides on the screen.
    void Save(const std::deque<LogEntry>& log) const
    {
        std::string text;
        for (const LogEntry& entry : log) {
            text += EnumName(entry.type) + ": " + entry.message + "\n" + entry.stack;
        }
        std::string name = std::filesystem::path(_file).filename().string(); // no way to another folder
        SaveUtils::SaveBytes(std::string(SaveUtils::PATH_TO_LOGS) + name + ".txt", BytesOf(text));
    }

    LogType _least = LogType::Info;
    std::string _file = "log";
};

const DeveloperPanelType<LogPanel> logPanelType("Device", "Log");

} // namespace
} // namespace Orvanne::Kestrune
