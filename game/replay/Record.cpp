/*
 * Makes, copies, stores and reads back one recorded match. Serialize writes a version, the fields
 * that Layout lists and then a tail that depends partly on the match type; Deserialize takes them
 * in the same order, so the two must change together. Loading unpacks the bytes, deserializes them
 * and then sorts the action lists, because lookups by frame use binary search. Records made
 * through Create are also registered in one shared manager under a name and the time.
 */
#include "game/replay/Record.h"

#include "engine/data/DateTime.h"
#include "engine/data/EnumNames.h"
#include "engine/data/Format.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Files.h"
#include "game/core/FileZip.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/replay/ReferenceManager.h"
#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

#include <charconv>

namespace Orvanne::Kestrune {

namespace {

// Goes to the head of every recording written. Its second number must stay within the two limits
// below, or a recording just saved would be refused on loading.
constexpr std::string_view CurrentVersion = "0.23";
/// The part behind the first point; nothing else tells versions apart.
constexpr int OldestMinor = 21;
constexpr int NewestMinor = 23;

/// "0.23": two to four numbers with points between them.
int MinorOf(std::string_view version)
{
    int numbers[4] = {};
    int count = 0;
    const char* at = version.data();
    const char* end = at + version.size();
    while (count < 4) {
        auto [next, error] = std::from_chars(at, end, numbers[count]);
        if (error != std::errc() || numbers[count] < 0) {
            break;
        }
        ++count;
        at = next;
        if (at == end) {
            break;
        }
        if (*at != '.') {
            break;
        }
        ++at;
    }
    if (count < 2 || at != end || version.ends_with('.')) {
        throw ByteError("This is no recording: it has no version");
    }
    return numbers[1];
}

} // namespace

// Statistics are made at once, as cloning, writing and reading use the pointer without a check.
Record::Record() : Statistics(std::make_shared<MatchStatisticsData>()) {}

std::shared_ptr<Record> Record::Create(std::string_view name)
{
    auto record = std::make_shared<Record>();
    RecordsReferenceManager().Set(Format("{0}-{1}", name, DateTime::FromMilliseconds(Time::UtcMilliseconds()).ToText()),
                                  record);
    return record;
}

ReferenceManager& Record::RecordsReferenceManager()
{
    static ProcessState<ReferenceManager> records;
    return *records;
}

std::shared_ptr<Record> Record::DeepClone() const
{
    auto clone = Create("deep_clone");
    *clone = *this;
    // The assignment copied only the pointer, so both records would share one object; the clone
    // gets its own.
    clone->Statistics = std::make_shared<MatchStatisticsData>(*Statistics);
    // These pointers were copied too and would still lead to statistics of the original. The
    // clone's serves therefore have none.
    for (JudgeTennisAction& serve : clone->JudgeTennisActions) {
        serve.Statistics = nullptr;
    }
    return clone;
}

int32_t Record::TotalFrameCount() const
{
    // Each mode counts what it stores. Disabled has no list of frames to measure, so there the
    // counter tells, and as that isn't stored it is 0 after loading.
    switch (FormatMode) {
    case RecordFormatMode::Full:
        return static_cast<int32_t>(Frames.size());
    case RecordFormatMode::Animation:
        return static_cast<int32_t>(GameAnimationFrames.size());
    case RecordFormatMode::Disabled:
        return RecordedFramesCounter;
    }
    throw std::out_of_range("Unsupported Record Format Mode: " + EnumName(FormatMode));
}

void Record::TakeMemoryOf(Record& old)
{
    // Swapping hands over the allocated buffer, and clear() drops the elements but keeps the
    // capacity. The old record loses the contents of these lists and is left with what this one
    // held.
    auto take = [](auto& mine, auto& its) {
        mine.swap(its);
        mine.clear();
    };
    take(Frames, old.Frames);
    take(KeyPoints, old.KeyPoints);
    take(GameAnimationFrames, old.GameAnimationFrames);
}

// Files.

/// Behind the version.
void Record::Layout(auto& it, auto& bytes)
{
    // One list of fields serves writing, with a const record, and reading, with a changeable one.
    // FormatMode has to come first among them, since the conditions below ask for it while the
    // rest is still being read. Changing the order or adding a field makes stored recordings
    // unreadable under the same version.
    bytes(it.FormatMode, it.GameVersion, it.Date, it.Platform, it.MatchType, it.MatchId, it.Duration, it.Score,
          it.BottomPlayer, it.TopPlayer, it.RandomSeed, it.DevelopmentMenuSettings, it.MatchInfoString);
    if (it.FormatMode == RecordFormatMode::Full) {
        bytes(it.Frames, it.TennisActions, it.AssistantActions, it.ScreenAspectRatio);
    }
    bytes(it.TouchActions, it.AutoAdjustmentActions, it.DebugRecords, it.JudgeTennisActions);
    // Only this mode stores key points in their compressed form, so a reader has to know the mode
    // to find where the list ends.
    if (it.FormatMode == RecordFormatMode::Animation) {
        bytes.List(it.KeyPoints, [](auto& point, auto& to) { KeyPoint::CompressedLayout(point, to); });
    } else {
        bytes(it.KeyPoints);
    }
    bytes(it.AnimationTransitions, it.GameAnimationFrames, it.MatchReviewActions, it.IndicatorActions,
          it.CharacterHeadIKActions, it.CameraAnimations, it.EffectActions, it.BoostStatusViewActions);
}

void Record::Serialize(RecordBinaryWriter& writer) const
{
    writer.Write(CurrentVersion);
    Layout(*this, writer);
    // Only the type number is stored, 0 for no arena; reading looks the arena up again.
    writer.Write(static_cast<int32_t>(Arena ? Arena->Type : 0));
    // Which of the next fields exist depends on MatchType, which Layout has already stored, so the
    // reader can take the same branches.
    if (MatchType == MatchTypes::Training) {
        writer.Write(CoachId);
    }
    Statistics->Serialize(writer);
    if (MatchType == MatchTypes::League) {
        writer.Write(LeagueLevel);
    } else {
        writer.Write(TournamentID);
    }
    writer.Write(CrowdDensity);
}

void Record::Deserialize(RecordBinaryReader& reader)
{
    int minor = MinorOf(reader.ReadString());
    if (minor < OldestMinor || minor > NewestMinor) {
        throw ByteError("Old recording format");
    }
    Layout(*this, reader);
    // A number outside the enum passes through Layout as neither Full nor Animation and is refused
    // here, before TotalFrameCount could meet it.
    if (FormatMode < RecordFormatMode::Full || FormatMode > RecordFormatMode::Disabled) {
        throw ByteError("Unsupported Record Format Mode: " + EnumName(FormatMode));
    }
    const GameData& data = GameData::Instance();
    Arena = data.FindArena(reader.Read<int32_t>());
    // A type that the game data doesn't know, such as the 0 of a record without an arena, gets the
    // default one.
    if (!Arena) {
        Arena = data.DefaultArena;
    }
    if (MatchType == MatchTypes::Training) {
        CoachId = reader.ReadString();
    }
    Statistics->Deserialize(reader);
    if (Statistics->FullGame) {
        // The score has only the last game's points.
        auto copy = [](const std::vector<int32_t>& sets, Kestrune::Score::GamesList& games) {
            games.Clear();
            for (size_t set = 0; set < sets.size() && set < Kestrune::Score::GamesList::Capacity; ++set) {
                games.Add(sets[set]);
            }
            if (sets.empty()) {
                games.Add(0);
            }
        };
        copy(Statistics->BottomPlayer.Games, Score.GameBottomPlayerScoreList);
        copy(Statistics->TopPlayer.Games, Score.GameTopPlayerScoreList);
    }
    if (MatchType == MatchTypes::League) {
        LeagueLevel = reader.Read<int32_t>();
    } else {
        TournamentID = reader.ReadString();
    }
    // Older ones end here.
    CrowdDensity = reader.Remaining() > 0 ? reader.Read<float>() : 0.5f;
}

Bytes Record::ToBytes() const
{
    RecordBinaryWriter writer(size_t{1} << 20);
    Serialize(writer);
    return writer.Take();
}

std::shared_ptr<Record> Record::DecompressAndLoadFromBytes(ByteView bytes)
{
    Bytes unpacked = FileZip::Decompress(bytes);
    // The reader works on the unpacked bytes, so they have to live until Deserialize is done.
    RecordBinaryReader reader(unpacked);
    auto record = Create("action replay");
    record->Deserialize(reader);
    record->PutInOrder();
    return record;
}

/// Replays look frames up: whoever wrote the lists, they are in order from here on.
void Record::PutInOrder()
{
    auto sort = [](auto&... lists) {
        auto isEarlier = [](const auto& a, const auto& b) { return a.FrameNumber < b.FrameNumber; };
        (
            [&] {
                // The check spares lists that are in order already the cost of sorting. The sort
                // is stable, so actions of the same frame keep the order they were written in.
                if (!std::is_sorted(lists.begin(), lists.end(), isEarlier)) {
                    std::stable_sort(lists.begin(), lists.end(), isEarlier);
                }
            }(),
            ...);
    };
    // Frames and GameAnimationFrames are left out because their place is their number. A new list
    // of actions has to be added here, or lookups in it could miss entries.
    sort(TennisActions, AssistantActions, TouchActions, AutoAdjustmentActions, DebugRecords, JudgeTennisActions,
         KeyPoints, AnimationTransitions, MatchReviewActions, IndicatorActions, CharacterHeadIKActions,
         CameraAnimations, EffectActions, BoostStatusViewActions);
}

std::shared_ptr<Record> Record::ReadFromFile(const std::filesystem::path& file)
{
    // No bytes means that the file couldn't be read; damaged contents throw later, while they are
    // unpacked or deserialized.
    std::optional<Bytes> bytes = Files::Read(file);
    if (!bytes) {
        throw std::runtime_error("There is no recording " + file.string());
    }
    return DecompressAndLoadFromBytes(*bytes);
}

void Record::SaveToFile(const std::filesystem::path& file) const
{
    // Asked before anything is packed, so a refused save costs no compression.
    if (std::filesystem::exists(file)) {
        throw std::runtime_error("There is a recording " + file.string() + " already");
    }
    Files::Write(file, FileZip::Compress(ToBytes()));
}

} // namespace Orvanne::Kestrune
