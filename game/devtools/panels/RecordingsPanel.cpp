/*
 * Keeps, uploads, finds and plays recorded matches, and sets how they are recorded and shown.
 * Opened reads the names of the local files, and Find fills the list of those on the server; List
 * shows both and loads or plays an entry only when it is touched. The switches held in the panel
 * decide what a touch on a local file does. The remaining ones write into the recorder, the look
 * controller or the player's settings.
 */
#include "engine/data/DateTime.h"
#include "game/backend/MatchRequests.h"
#include "game/backend/SaveFileTask.h"
#include "game/core/Grid.h"
#include "game/core/SaveUtils.h"
#include "game/data/profile/PlayerData.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/Record.h"
#include "game/replay/RecordReplayLookController.h"
#include "game/replay/ReferenceManager.h"
#include "game/session/SessionController.h"
#include "game/ui/match/MatchScreen.h"
#include "game/ui/meta/FileUploadWindow.h"
#include "game/ui/options/GraphicsTabPage.h"

namespace Orvanne::Kestrune {
namespace {

/// What agents know and did lies among the same files.
bool IsAgents(const FileInfo& file)
{
    // Either mark may stand anywhere in the name: "x_ac_1" and "Player_7" are both taken for
    // agents' files.
    return file.FileName.find("_ac_") != file.FileName.npos || file.FileName.find("Player_") != file.FileName.npos;
}

constexpr const char* RecordingDate = "{0:yyyy-MM-dd HH:mm}";

/// Recorded matches, of this device and of any player on the server. A touch plays them.
class RecordingsPanel final : public DeveloperPanel
{
    void Opened() override
    {
        _kept = SaveUtils::GetFileNames("/Records/", "rec");
        // Starts with the user's own name but keeps one that was typed earlier, since this runs at
        // each opening and again after a match is kept.
        _player = _player.empty() ? Player().Name : _player;
    }

    void List(PanelRows& rows) override
    {
        if (!IsInClub(rows)) {
            return;
        }
        rows.Group("On this device");
        // Null without a recorder as well as without a record, so the three buttons below need
        // only this one test.
        auto last = Grid::GMR() ? Grid::GMR()->CurrentRecord() : nullptr;
        if (last && rows.Button("Keep the last match")) {
            // The time is written with dots, not with the colon of RecordingDate, because Windows
            // does not allow a colon in file names.
            std::string name =
                Format("{0:yyyy-MM-dd HH.mm.ss}.rec", DateTime::FromMilliseconds(PlayerController::Now()));
            last->SaveToFile(std::filesystem::path(SaveUtils::PathToRecords()) / name);
            // Reads the folder again, so that the new file is listed in this same pass. It has to
            // stay ahead of the loop over _kept, as it replaces that list.
            Opened();
        }
        if (last && rows.Button("Upload the last match")) {
            FileUploadWindow::Show(
                "The last match", "What shall it be called?",
                [last](const std::string& name) { SaveFileTask::Start(name, last->ToBytes()); },
                [](const std::string&) {});
        }
        if (last && rows.Button("Forget the last match")) {
            Grid::GMR()->DeleteAllRecordings();
        }
        for (const std::string& file : _kept) {
            // Shown without folder and extension. The bytes are read and unpacked only for a
            // touched entry, not for the whole list in each pass.
            if (!rows.Entry(std::filesystem::path(file).stem().string())) {
                continue;
            }
            std::shared_ptr<Record> record = Record::DecompressAndLoadFromBytes(SaveUtils::GetBytes(file, false));
            // Comparing goes first: the record is then only laid down for the recorder, nothing is
            // played, and _isReview has no effect.
            if (_isForComparing) {
                Grid::GMR()->ComparingRecord = record;
            } else {
                Grid::SEC()->WatchReplay(record, _isReview);
            }
        }
        rows.Group("In memory");
        rows.Lines(Record::RecordsReferenceManager().ToString());
        rows.Group("On the server");
        rows.Text("Player", _player);
        rows.Text("Or his id", _id);
        rows.Button("Look for his files", [this] { return Find(); });
        for (const FileInfo& file : _found) {
            if (rows.Entry(file.FileName, Format(RecordingDate, DateTime::FromMilliseconds(file.Timestamp)))) {
                Grid::SEC()->WatchReplay(file.Url);
            }
        }
        RecordReplayLookController& look = RecordReplayLookController::Instance();
        rows.Group("How they are played");
        rows.Switch("What could be done better, in place of the best points", _isReview);
        rows.Switch("They say which of the best points is shown", MatchScreen::IsDisplayAnnounsmentsInReplay());
        rows.Switch("Not at all: the next matches are compared with what is touched", _isForComparing);
        // Shows the mode from the player's settings and leaves the change to SetMode, which has
        // the recorder's format to update too.
        rows.Choice("The next matches are recorded", Player().Settings.RecordMode, SetMode);
        if (GameRecorder* recorder = Grid::GMR()) {
            rows.Switch("Who comes off the recording is put back", recorder->UseActionReplayCorrection);
            rows.Switch("Marks show where it has them", recorder->RecordErrorController.IsDisplayError);
            rows.Switch("With marks on the court and advice", recorder->ApplyIndicatorAction);
        }
        rows.Switch("With other players, elsewhere", look.IsModifyRecordLook);
        rows.Text("Name of the player", look.BottomPlayerName);
        rows.Text("Name of the opponent", look.TopPlayerName);
        const PlayerData& player = Player();
        // Copies the player's present parameters into the look, so later changes to the player
        // need another touch. The cast to void gives both branches the same type.
        rows.Button("The player looks as I do now") ? void(look.BottomLook = player.PlayerCharacterParams) : void();
        rows.Button("The opponent looks as I do now") ? void(look.TopLook = player.PlayerCharacterParams) : void();
        rows.Button("In my club") ? void(look.Club = player.ActualArena()) : void();
    }

    static void SetMode(GameRecordMode mode)
    {
        Commands::DebugSetGameRecordMode(mode);
        // Taken from the player by way of RecordingOf and not from the argument, so it is read
        // only after the command has run.
        GameRecorder::RecorderFormat().Mode = GraphicsTabPage::RecordingOf(Player());
    }

    Task<> Find()
    {
        GetGameFilesRequest question;
        question.Login = _id;
        question.Name = _player;
        // The limit goes to the server with the question, before agents' files are sorted out
        // here, so fewer may be listed: 300 files with 40 of agents leave 260.
        question.Limit = 300;
        // Emptied before the wait, so that files of the former player are not taken for the answer
        // to the new question.
        _found.clear();
        Task<ResponseMessage<std::vector<FileInfo>>> asking = Grid::PLC()->Ask(question);
        ResponseMessage<std::vector<FileInfo>> answer = co_await asking;
        _found = std::move(answer.Data);
        std::erase_if(_found, IsAgents);
    }

    bool _isReview = false;
    bool _isForComparing = false;
    std::vector<std::string> _kept;
    std::string _player;
    std::string _id;
    std::vector<FileInfo> _found;
};

const DeveloperPanelType<RecordingsPanel> recordingsPanelType("Recordings", "Files");

} // namespace
} // namespace Orvanne::Kestrune
