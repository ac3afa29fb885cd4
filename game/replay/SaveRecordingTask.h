#pragma once

#include "engine/data/DateTime.h"
#include "game/backend/AbstractNetworkTask.h"
#include "game/backend/SaveFileTask.h"

#include <optional>

namespace Orvanne::Kestrune {

class LeagueFixtures;
class Record;
struct MatchEndEventArgs;
enum class SaveRecordMode;

/// Brings the recording of a match to the server, and tells it which match that was: from then on others can watch it.
/// A recording that nobody wants ends as if it were saved.
class SaveRecordingTask final : public AbstractNetworkTask<>
{
public:
    struct Match
    {
        std::shared_ptr<LeagueFixtures> Fixture;
        std::string FileName;
        DateTime CreationTime;
        /// The rating of its best point.
        std::optional<int32_t> Rating;
        /// Ended by a developer.
        bool IsDevCompleted = false;
    };
    /// What the file of a match is called: its kind, and the id of its fixture.
    static std::string NameFor(const MatchEndEventArgs& match);
    /// Throws without a recording, a name or a fixture.
    static std::shared_ptr<SaveRecordingTask> Start(std::shared_ptr<const Record> record, Match match);
    bool Cancel() override;

    static bool ShouldSendRecord(const Record& record, bool isDevCompleted, SaveRecordMode mode);

private:
    Task<> Run(std::shared_ptr<const Record> record, Match match);

    std::shared_ptr<SaveFileTask> _upload;
};

} // namespace Orvanne::Kestrune
