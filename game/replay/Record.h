#pragma once

#include "engine/data/Bytes.h"
#include "game/data/profile/CharacterParams.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/replay/AnimationFrame.h"
#include "game/replay/JudgeTennisAction.h"
#include "game/replay/RecordUtils.h"
#include "game/replay/format/GameFrame.h"
#include "game/replay/format/KeyPoint.h"

#include <filesystem>
#include <set>

namespace Orvanne::Kestrune {

class MatchStatisticsData;
class ReferenceManager;

// Numbers are stored in records.
enum class RecordFormatMode
{
    Full,      // what the players did: the match is played again from it
    Animation, // what was seen
    Disabled,  // where everybody was, and no more
};

/// One match, recorded: who played what, and then a list for each kind of thing that happened.
///
/// It comes from files and from the network. What is damaged throws, and never takes more memory than its size allows.
class Record
{
public:
    // Who played what. Filled in when the match has ended, or a copy is taken.

    RecordFormatMode FormatMode = RecordFormatMode::Animation;
    std::string GameVersion = "0.1";
    /// When, in local time.
    std::string Date;
    /// Of the device.
    int32_t Platform = 0;
    MatchTypes MatchType = MatchTypes::League;
    int32_t MatchId = 0;
    /// Of a league match.
    int32_t LeagueLevel = 0;
    /// Seconds.
    float Duration = 0.0f;
    Kestrune::Score Score;

    struct Player
    {
        std::string Id;
        std::string Name;
        int32_t Level = 0;
        CharacterParams Look;
        PlayerSkills Skills;

        static void Layout(auto& it, auto& bytes) { bytes(it.Id, it.Name, it.Level, it.Look, it.Skills); }
    };
    Player BottomPlayer;
    Player TopPlayer;
    const Player& GetPlayer(PlayerCourtSides side) const { return IsTop(side) ? TopPlayer : BottomPlayer; }

    int32_t RandomSeed = 0;
    /// Who commanded the players: `DevelopmentMenuSettings` as text.
    std::string DevelopmentMenuSettings;
    /// For developers.
    std::string MatchInfoString;
    std::shared_ptr<const LocationInfo> Arena;
    /// Of a training match.
    std::string CoachId;
    /// Never none.
    std::shared_ptr<MatchStatisticsData> Statistics;
    /// Of a match that is none of the league.
    std::string TournamentID;
    /// The share of the seats that were taken.
    float CrowdDensity = 0.5f;

    // What happened. Each action knows its frame; frames, and the animations of each, are known by their place.

    std::vector<GameFrame> Frames;
    std::vector<TennisAction> TennisActions;
    std::vector<AssistantHintAction> AssistantActions;
    /// Width to height of the picture.
    float ScreenAspectRatio = 0.0f;
    std::vector<TouchAction> TouchActions;
    std::vector<AutoAdjustmentAction> AutoAdjustmentActions;
    std::vector<DebugAction> DebugRecords;
    /// One for each serve.
    std::vector<JudgeTennisAction> JudgeTennisActions;
    std::vector<KeyPoint> KeyPoints;
    std::vector<AnimationTransitionAction> AnimationTransitions;
    std::vector<AnimationFrame> GameAnimationFrames;
    std::vector<MatchReviewAction> MatchReviewActions;
    std::vector<IndicatorAction> IndicatorActions;
    std::vector<CharacterHeadIKAction> CharacterHeadIKActions;
    std::vector<CameraAnimationAction> CameraAnimations;
    std::vector<BoostEffectAction> EffectActions;
    std::vector<BoostStatusViewAction> BoostStatusViewActions;

    /// Steps, while nothing tells them; not stored.
    int32_t RecordedFramesCounter = 0;
    /// Shown from the first serve to the last, not only the best; not stored.
    bool PlayFullRecording = false;

    Record();
    /// `name`: what it is made for.
    static std::shared_ptr<Record> Create(std::string_view name);
    /// By their names and when they were made: all that are in memory.
    static ReferenceManager& RecordsReferenceManager();
    /// For another thread: nothing in it changes with this one.
    std::shared_ptr<Record> DeepClone() const;

    int32_t TotalFrameCount() const;
    /// For a new recording: a match fills megabytes, and fresh ones cost more than what is written into them.
    void TakeMemoryOf(Record& old);

    // Files.

    void Serialize(RecordBinaryWriter& writer) const;
    Bytes ToBytes() const;
    /// Packed, as uploads are, or not. Throws what says what is wrong: `ByteError`, `CompressionError`.
    static std::shared_ptr<Record> DecompressAndLoadFromBytes(ByteView bytes);
    static std::shared_ptr<Record> ReadFromFile(const std::filesystem::path& file);
    /// Packed. Throws when there is such a file already.
    void SaveToFile(const std::filesystem::path& file) const;

    // Serves, by their place in the list.

    /// None past the last one.
    const JudgeTennisAction* GetServeAction(int serveId) const;
    /// Past the last one, the recording's last frame.
    int32_t GetServeFrame(int serveId, bool isPreviousToServeFrame) const;
    /// From a serve until its point was over, and so many frames more, but not into the next one.
    RecordRange GetServeRangeUntilGoal(int serveId, int32_t afterGoalAdditionalFrames) const;
    std::vector<RecordRange> CalcServesRanges(std::vector<int> serveIds, float afterGoalTime) const;
    /// And all from that frame on: it gets all that a replay needs to begin there.
    std::vector<RecordRange> CalcServesRanges(std::vector<int> serveIds, int32_t frameNumberToCutAfter,
                                              float afterGoalTime);
    /// The first serve of the last game or tiebreak; none when that is not in it.
    const JudgeTennisAction* GetLastGameOrTiebreakNewServeAction() const;

    // Cutting.

    /// Keeps these.
    void CutRecordRanges(const std::vector<RecordRange>& ranges);
    /// Keeps all serves but that one, which may be none.
    void CutOrRemoveServe(int serveIdToRemove, float afterGoalTime, std::optional<int32_t> frameToCutAfter = {});
    void CutTwoServeFromEnd();
    bool TryCutRecordUntilLastGameOrTiebreakStart();

    // What it holds.

    int NumberOfServeInCategory(ServeCategory category) const;
    bool IsContainingMatchReview() const { return NumberOfServeInCategory(ServeCategory::MatchReview) > 0; }
    bool IsContainingMatchHighlights() const { return NumberOfServeInCategory(ServeCategory::MatchHighlight) > 0; }
    /// How that head stood just before the frame; none when nothing tells it.
    const CharacterHeadIKAction* GetNearestCharacterHeadIKAction(int32_t frame, PlayerCourtSides side) const;
    /// Advice of a kind that the player has not seen yet.
    int GetUnviewedMatchReviewActionCount(const std::set<int32_t>& viewedAdvices) const;

private:
    static void Layout(auto& it, auto& bytes);
    void Deserialize(RecordBinaryReader& reader);
    void PutInOrder();
};

} // namespace Orvanne::Kestrune
