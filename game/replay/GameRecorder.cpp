/*
 * Records a match step by step and plays a chosen recording back, with `_currentFrameNumber`
 * serving both. A match start makes a fresh record and its recorders; each fixed step captures a
 * frame for them, and `StopRecording` adds highlights and a header. Playback takes
 * `SelectedRecord` and picks an action or an animation player by its format. Actions are given in
 * the middle of the step, while `FixedStep` compares the outcome or shows the animation and then
 * moves the counter on. The judge reaches all this through an adapter that is set when the object
 * is created.
 */
#include "game/replay/GameRecorder.h"

#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/GridController.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/CoachInfo.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/input/Court.h"
#include "game/match/rules/IMatchRecorder.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/replay/ActionRecordController.h"
#include "game/replay/ActionReplayController.h"
#include "game/replay/AnimationRecordController.h"
#include "game/replay/AnimationReplayController.h"
#include "game/replay/DevelopmentMenuSettings.h"
#include "game/replay/GameFrameCapture.h"
#include "game/replay/InstantAnimationReplayController.h"
#include "game/replay/MatchHighlightController.h"
#include "game/replay/MatchInfoSummary.h"
#include "game/steps/ActionReplayExecutionController.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

const SceneType<GameRecorder> gameRecorderType;
const GridController<GameRecorder> gameRecorderOnGrid({{ResetTurn::Recorder, &GameRecorder::ResetState}});

/// Recordings that are shown as animations have had it ever since.
constexpr const char* RecordedGameVersion = "98";
constexpr int32_t DesktopPlatform = 13;

/// The recorder as the judge knows it.
class JudgesRecorder final : public IMatchRecorder
{
public:
    explicit JudgesRecorder(GameRecorder& recorder) : _recorder(recorder) {}

    // The reference to the recorder can be empty, so the queries that need it test it first and
    // answer with 0, false, null or nothing.
    int32_t CurrentFrameNumber() const override { return _recorder ? _recorder->CurrentFrameNumber() : 0; }
    void StartRecording(int32_t seed) override { _recorder->StartRecording(seed); }
    void StopRecording() override
    {
        if (_recorder) {
            _recorder->StopRecording();
        }
    }
    std::shared_ptr<Record> GameplayRecord(bool isReplay) const override
    {
        return !_recorder ? nullptr : isReplay ? _recorder->SelectedRecord : _recorder->CurrentRecord();
    }

    // Also true between the judge's start of a replay and `StartPlayback`, when `IsPlaying` alone
    // would still say no.
    bool IsPlayingActions() const override { return _recorder && (_recorder->IsPlaying() || IsReplayStarting()); }
    bool IsPlayingAnimations() const override { return _recorder && _recorder->IsAnimationPlaybackAndPlaying(); }
    bool IsInstantReplayWasInThisServe() const override
    {
        return _recorder && _recorder->InstantReplay() && _recorder->InstantReplay()->IsInstantReplayWasInThisServe();
    }
    void StopPlayback() override
    {
        if (_recorder) {
            _recorder->StopPlayback();
        }
    }
    void ReleaseSelectedRecord() override
    {
        if (_recorder) {
            // Drops only the choice: a playback under way holds the same record in
            // `_playingRecord` and goes on.
            _recorder->SelectedRecord = nullptr;
        }
    }
    std::optional<RecordedResult> SelectedResult() const override
    {
        const Record* record = _recorder ? _recorder->SelectedRecord.get() : nullptr;
        return record ? std::optional(RecordedResult{record->Score, record->Statistics}) : std::nullopt;
    }

    void OnBeforeNewServe() override
    {
        if (_recorder && _recorder->IsRecording()) {
            // The instant replay is made only for animation records, so it needs a test of its
            // own; the highlights live as long as the recorder.
            if (auto* replay = _recorder->InstantReplay()) {
                replay->OnBeforeNewServe();
            }
            _recorder->Highlights().OnBeforeNewServe();
        }
    }
    int32_t CalculateServeScore(const ServeStatisticsData& serve) const override
    {
        return MatchHighlightController::CalculateServeScore(serve);
    }
    void AnalyzeGoalForMatchReview(const GoalEventArgs& goal) override
    {
        if (_recorder && _recorder->IsRecording()) {
            _recorder->Highlights().AnalyzeGoalForMatchReview(goal);
        }
    }
    std::optional<int32_t> CalculateMatchScore(MatchTypes type, const MatchStatisticsData& statistics) const override
    {
        // An empty answer can be told from a real score of 0. The judge has to ask before
        // `StopRecording`, because afterwards nothing is being recorded and the answer is empty.
        return _recorder && _recorder->IsRecording() ? _recorder->Highlights().OnMatchEnd(type, statistics)
                                                     : std::nullopt;
    }

private:
    /// The judge has started the match, and `StartPlayback` comes next: it brings the first serve.
    bool IsReplayStarting() const
    {
        // Stopping the playback doesn't end this by itself, as the record stays selected;
        // releasing it does, even if the match still counts as a replay.
        const auto& match = Grid::JDG()->CurrentOrPreviousMatch();
        return match && match->IsReplay() && _recorder->SelectedRecord;
    }

    Ref<GameRecorder> _recorder;
};

} // namespace

GameRecorder::GameRecorder() : _highlights(std::make_unique<MatchHighlightController>(*this)) {}
GameRecorder::~GameRecorder() = default;

GameRecorder::Format& GameRecorder::RecorderFormat()
{
    static ProcessState<Format> format;
    return *format;
}

void GameRecorder::Created()
{
    IMatchRecorder::SetCurrent(std::make_shared<JudgesRecorder>(*this));
}

void GameRecorder::Enabled()
{
    Listen(Judge::MatchStarted, &GameRecorder::OnMatchStart);
    Listen(Judge::MatchEnded, &GameRecorder::OnMatchEnd);
    Listen(ActionReplayExecutionController::MiddleFixedUpdate, &GameRecorder::PlayActions);
    Listen(Court::ReplayTouch_E, &GameRecorder::OnReplayTouch);
}

void GameRecorder::ResetState()
{
    // The judge has forgotten the match already: half a record is not worth a header.
    EndRecording();
    StopPlayback();
    _currentRecord = nullptr;
    SelectedRecord = nullptr;
}

// Recording.

void GameRecorder::OnMatchStart(const MatchStartEventArgs& args)
{
    // A replay starts no recording from here, so the record of the last real match is still the
    // current one while another is watched.
    if (!args.IsReplay()) {
        StartRecording(args.Seed());
    }
}

void GameRecorder::OnMatchEnd()
{
    // A pause holds the time scale at 0, so it is lifted before the playback goes; otherwise the
    // time would stand still after the match.
    if (_isPaused) {
        SetPause(false);
        StopPlayback();
    }
}

void GameRecorder::StartRecording(int32_t seed)
{
    Character& bottom = *Grid::JDG()->BottomPlayer();
    Character& top = *Grid::JDG()->TopPlayer();
    _isRecording = true;
    _currentFrameNumber = 0;
    _lastFrames = {};
    _highlights->OnMatchStart();
    auto last = std::exchange(_currentRecord, Record::Create("in match"));
    // The old record gives up its memory only if nobody else holds it. When it is also selected
    // for playback the count is at least 2 and its content must stay; before the first match
    // `last` is null and the count is 0.
    if (last.use_count() == 1) {
        _currentRecord->TakeMemoryOf(*last);
    }
    // What an opponent has done on his device can't be played again here, only shown.
    bool isNetworked = Grid::JDG()->CurrentOrPreviousMatch()->IsNetworked;
    _currentRecord->FormatMode = isNetworked ? RecordFormatMode::Animation : RecorderFormat().Mode;
    _currentRecord->RandomSeed = seed;
    _currentRecord->MatchInfoString = MatchInfoSummary::GetData();
    _currentRecord->DevelopmentMenuSettings = DevelopmentMenuSettings::Of(bottom, top).ToString();

    _actionRecorder =
        std::make_unique<ActionRecordController>(*this, _currentRecord, &bottom, &top, _currentFrameNumber);
    // A second record of the same match with the same seed, in Full format even when the main one
    // holds animations. Its recorder gets `_matchStep`, which also counts the steps spent on an
    // instant replay, while `_currentFrameNumber` stands still then.
    _deeds = Record::Create("deeds");
    _deeds->FormatMode = RecordFormatMode::Full;
    _deeds->RandomSeed = seed;
    _matchStep = 0;
    _deedsRecorder = std::make_unique<ActionRecordController>(*this, _deeds, &bottom, &top, _matchStep);
    // Cleared for each match, so that one in Full format doesn't go on with the helpers of an
    // earlier animation record.
    _animationRecorder = nullptr;
    _instantReplay = nullptr;
    if (_currentRecord->FormatMode == RecordFormatMode::Animation) {
        // Room made in advance, not a limit: a longer match still fits, but the lists must then
        // grow during play.
        constexpr size_t usualSteps = 8192;
        _currentRecord->KeyPoints.reserve(usualSteps);
        _currentRecord->GameAnimationFrames.reserve(usualSteps);
        _animationRecorder = std::make_unique<AnimationRecordController>(*this, _currentRecord, bottom, top);
        _instantReplay = std::make_unique<InstantAnimationReplayController>(*this, bottom, top);
    }
}

void GameRecorder::StopRecording()
{
    if (!_isRecording) {
        return;
    }
    // Highlights need the action recorder, so they are chosen before `EndRecording` drops it. The
    // header can wait, as the record itself stays. A second call, such as the one in
    // `StartPlayback`, finds no recording and leaves the header alone.
    _actionRecorder->SelectHighlights();
    EndRecording();
    FillHeader(*_currentRecord);
}

void GameRecorder::EndRecording()
{
    _isRecording = false;
    _instantReplay = nullptr;
    _animationRecorder = nullptr;
    _actionRecorder = nullptr;
    _deedsRecorder = nullptr;
}

void GameRecorder::FixedStep()
{
    if (_isPaused) {
        return;
    }
    if (IsPlaying()) {
        // Tested before a frame is read: with a total of 100, frames 0 to 99 are played and the
        // step at 100 ends the match. `SetPlaybackFrame` may also put the counter at or past the
        // end, hence the `>=`.
        if (_currentFrameNumber >= _playingRecord->TotalFrameCount()) {
            Grid::JDG()->InterruptAndEndMatch(false, true);
            return;
        }
        if (_animationReplay) {
            _animationReplay->PlayFrame(_currentFrameNumber);
        } else {
            const GameFrame& recorded = _playingRecord->Frames[_currentFrameNumber];
            // The live state is rounded because recorded frames were rounded when stored;
            // otherwise the rounding alone would look like an error. With no previous frame given,
            // the capture leaves the flags of ended moves alone.
            RecordErrorController.Compare(CaptureGameFrame(nullptr, 0.0f).Rounded(), recorded, _currentFrameNumber);
            if (UseActionReplayCorrection) {
                // The correction works from the difference just found, so it has to follow the
                // comparison.
                ActionReplayController::Correct(RecordErrorController.LastFrameDiff(), recorded);
            }
        }
        ++_currentFrameNumber;
    }
    if (_isRecording) {
        RecordStep();
        ++_matchStep;
    }
}

void GameRecorder::RecordStep()
{
    // While an instant replay is shown no frame is captured and neither the counter nor the
    // duration moves, so the record goes on afterwards without a gap.
    if (_instantReplay && _instantReplay->IsInstantReplay()) {
        _instantReplay->FixedStep();
        return;
    }
    Record& record = *_currentRecord;
    // Two slots are used in turn. `previous` is taken before `_lastFrame` flips, so it points at
    // the last step while the new frame goes into the other slot; taken after the flip, it would
    // point at the slot about to be overwritten.
    const GameFrame* previous = _currentFrameNumber > 0 ? &_lastFrames[_lastFrame] : nullptr;
    _lastFrame = 1 - _lastFrame;
    GameFrame& frame = _lastFrames[_lastFrame];
    // The time is that of the step's end: with steps of 0.02 s, frame 0 gets 0.02 and frame 49
    // gets 1.0.
    frame = CaptureGameFrame(previous, Time::FixedDeltaTime() * static_cast<float>(_currentFrameNumber + 1));
    if (!previous) {
        // After the first step both slots hold a real frame, not one of them a default.
        _lastFrames.fill(frame);
    }
    // A new run can be held against an earlier record; steps beyond the end of that record are
    // simply not compared.
    if (ComparingRecord && static_cast<size_t>(_currentFrameNumber) < ComparingRecord->Frames.size()) {
        RecordErrorController.Compare(frame.Rounded(), ComparingRecord->Frames[_currentFrameNumber],
                                      _currentFrameNumber);
    }
    // The recorders run before the counter goes up, so `_currentFrameNumber` is still the number
    // of this frame for them. They get the exact values; only the stored and compared copies are
    // rounded.
    _actionRecorder->RecordStep(frame);
    if (_animationRecorder) {
        _animationRecorder->RecordStep();
    }
    ++_currentFrameNumber;
    ++record.RecordedFramesCounter;
    record.Duration += Time::FixedDeltaTime();

    if (record.FormatMode == RecordFormatMode::Full) {
        record.Frames.push_back(frame.Rounded());
        // Asked after the frame is stored, so that a cut at a new serve already finds this frame
        // in the record.
        if (_actionRecorder->TakeIsNewServe()) {
            TrimToCurrentGame();
        }
    }
}

void GameRecorder::TrimToCurrentGame()
{
    // The cut stands last in the condition because it changes the record: it may be tried only
    // when the whole match isn't wanted and the match is more than a tiebreak. `ContinueAtEnd`
    // follows only if something was cut.
    if (!RecorderFormat().IsWholeMatchKept && !Grid::JDG()->IsTiebreakOnlyMacth() &&
        _currentRecord->TryCutRecordUntilLastGameOrTiebreakStart()) {
        ContinueAtEnd();
    }
}

void GameRecorder::FillHeader(Record& record) const
{
    const Judge& judge = *Grid::JDG();
    const MatchInfo& match = *judge.CurrentOrPreviousMatch();
    record.GameVersion = RecordedGameVersion;
    record.Date = DateTime::FromMilliseconds(Time::UtcMilliseconds()).ToText();
    record.Platform = DesktopPlatform;
    record.MatchType = match.Type;
    record.TournamentID =
        match.Type == MatchTypes::Tournament && match.Tournament ? match.Tournament->Tournament->Id : std::string();
    record.LeagueLevel = match.PlayerData ? match.PlayerData->LeagueLevel : 0;
    record.CoachId = match.SelectedCoach ? match.SelectedCoach->Id : std::string();
    record.Score = judge.Score();
    // A copy, because a bug record gets its header in the middle of a match, when the judge's
    // statistics are still changing.
    record.Statistics = std::make_shared<MatchStatisticsData>(*judge.MatchStatistics());
    record.CrowdDensity = match.CrowdDensity;
    record.ScreenAspectRatio = Screen::Aspect();
    if (match.HasLocation()) {
        record.Arena = const_cast<MatchInfo&>(match).Location();
    }
    for (auto [to, player] :
         {std::pair(&record.BottomPlayer, &match.PlayerData), std::pair(&record.TopPlayer, &match.OpponentData)}) {
        // A side without player data keeps its fields as they are, and only its look is completed
        // below.
        if (!*player) {
            continue;
        }
        const PlayerData& profile = **player;
        to->Id = profile.ID;
        to->Name = profile.Name;
        to->Level = profile.Level;
        to->Look = profile.PlayerCharacterParams;
        to->Skills = profile.FinalSkills;
    }
    // Comes after the loop above, which replaces the whole look. A side whose profile is missing
    // or names no character gets the default one.
    for (Record::Player* player : {&record.BottomPlayer, &record.TopPlayer}) {
        if (!player->Look.Character) {
            player->Look.Character = GameData::Instance().DefaultMaleCharacter;
        }
    }
}

std::shared_ptr<Record> GameRecorder::CreateBugRecord()
{
    // `FillHeader` reads the judge and his match without testing them, so both must be there, as
    // must a record to copy.
    if (!_currentRecord || !Grid::JDG() || !Grid::JDG()->CurrentOrPreviousMatch()) {
        return nullptr;
    }
    try {
        // The header and the cut are applied to a deep copy, so the record still being written
        // stays whole. A finished record already has its header from `StopRecording`.
        std::shared_ptr<Record> copy = _currentRecord->DeepClone();
        if (_isRecording) {
            FillHeader(*copy);
        }
        copy->CutTwoServeFromEnd();
        return copy;
    } catch (const std::exception& error) {
        Log::Write(LogCategory::Match, "The recording can't be copied: {0}", error.what());
        return nullptr;
    }
}

void GameRecorder::DeleteAllRecordings()
{
    ResetState();
    Log::Write(LogCategory::Match, "Delete Records From Memory");
}

TouchAction GameRecorder::CreateTouch(int32_t pointer, Vector2 position, bool isSwipe) const
{
    TouchAction touch;
    touch.ActionType = ActionsType::Touch;
    touch.FrameNumber = _currentFrameNumber;
    // The position is kept as a share of the screen, so it doesn't depend on the resolution: 960
    // of 1920 pixels becomes 0.5.
    touch.ViewportPosition = {position.x / static_cast<float>(Screen::Width()),
                              position.y / static_cast<float>(Screen::Height()), 0.0f};
    touch.PointerId = pointer;
    touch.IsSwipeAffectedGame = isSwipe;
    return touch;
}

void GameRecorder::AddAssistantHint(const TennisAction& suggestion, int32_t type)
{
    // The action recorder exists only during a recording; hints at other times are dropped.
    if (_isRecording) {
        _actionRecorder->AddAssistantHint(suggestion, type);
    }
}

// Playing back.

void GameRecorder::StartPlayback()
{
    // Recording has to end first, since playback takes over `_currentFrameNumber` and sets it to
    // 0. It ends even if nothing is selected and the call throws.
    StopRecording();
    if (!SelectedRecord) {
        throw std::logic_error("No recording is selected");
    }
    Character& bottom = *Grid::JDG()->BottomPlayer();
    Character& top = *Grid::JDG()->TopPlayer();
    _playingRecord = SelectedRecord;
    _currentFrameNumber = 0;
    RecordErrorController.ClearError();
    if (_playingRecord->FormatMode == RecordFormatMode::Full) {
        _actionReplay = std::make_unique<ActionReplayController>(*this, _playingRecord, bottom, top);
        // The first frame is played at once, and this mark keeps the next `PlayActions` from
        // giving its actions a second time.
        _playedFrame = 0;
        _actionReplay->PlayFrame(0);
    } else {
        _animationReplay = std::make_unique<AnimationReplayController>(*this, _playingRecord, bottom, top);
    }
}

void GameRecorder::StopPlayback()
{
    // Also keeps a stray call during a live match from destroying its ball below.
    if (!IsPlaying()) {
        return;
    }
    _playingRecord = nullptr;
    _currentFrameNumber = 0;
    _playedFrame = -1;
    _actionReplay = nullptr;
    _animationReplay = nullptr;
    Grid::BM()->DestroyCurrentBall(true);
}

void GameRecorder::StopActionPlaybackAndContinueMatchWithGameInput()
{
    // Unlike `StopPlayback` this leaves the ball in play and lets the match go on. The records are
    // let go and both commanders are changed before the judge resumes, so play continues under the
    // human and the WallAI, not the recording.
    if (!IsActionPlaybackAndPlaying()) {
        return;
    }
    _playingRecord = SelectedRecord = nullptr;
    _currentFrameNumber = 0;
    _actionReplay = nullptr;
    Grid::JDG()->BottomPlayer()->SetCommander(CommanderTypes::Human);
    Grid::JDG()->TopPlayer()->SetCommander(CommanderTypes::WallAI);
    Grid::JDG()->PlayOnAfterReplay();
}

/// In the middle of the step: what the players were told then, they are told now.
void GameRecorder::PlayActions()
{
    // `exchange` clears the mark, so it holds back one call only: at frame 0 with the mark at 0
    // nothing is played, and at frame 1 the mark is -1 and the actions are given. During a pause
    // the mark isn't reached and stays.
    if (_actionReplay && !_isPaused && _currentFrameNumber != std::exchange(_playedFrame, -1) &&
        _currentFrameNumber < _playingRecord->TotalFrameCount()) {
        _actionReplay->PlayFrame(_currentFrameNumber);
    }
}

void GameRecorder::SetPlaybackFrame(int32_t frameIndex)
{
    if (!IsPlaying()) {
        throw std::logic_error("Playback is not active.");
    }
    if (frameIndex < 0) {
        throw std::out_of_range("Frame index cannot be negative");
    }
    // There is no upper bound: a frame at or past the end makes the next step finish the match.
    // The mark is cleared so that the actions of the chosen frame are given even if it was just
    // played, and listeners hear of the jump when the counter is already right.
    _currentFrameNumber = frameIndex;
    _playedFrame = -1;
    PlaybackFrameChanged.Invoke(frameIndex);
}

void GameRecorder::SwitchToServe(bool isNextServe)
{
    if (!IsPlaying()) {
        return;
    }
    NextServe_e.Invoke();
    const std::vector<JudgeTennisAction>& serves = _playingRecord->JudgeTennisActions;
    auto next = RecordUtils::FirstFrom(serves, _currentFrameNumber + 1);
    if (isNextServe) {
        // With no later serve the counter goes to the end, so skipping from the last serve
        // finishes the replay.
        SetPlaybackFrame(next == serves.end() ? _playingRecord->TotalFrameCount() : next->FrameNumber);
    } else if (!serves.empty()) {
        // Going back means the serve before the current one. With serves at 0, 100 and 200 and the
        // counter at 150, `next` is 200 and two back is 0; at 50 fewer than two lie behind `next`,
        // so the first one is taken.
        SetPlaybackFrame((next - serves.begin() < 2 ? serves.front() : next[-2]).FrameNumber);
    }
}

void GameRecorder::OnReplayTouch()
{
    // Whether the game was running is noted at the touch, because another listener may pause or
    // resume it before the routine goes on.
    StartRoutine(SkipServe(!_isPaused && Time::TimeScale() > 0.0f));
}

/// Others hear of the touch too, and may have been meant.
Routine GameRecorder::SkipServe(bool wasRunning)
{
    co_await NextFrame();
    // The mark of a tap meant for something else is tested first, so it is cleared even when the
    // game wasn't running; left standing, it would swallow the next touch.
    if (!std::exchange(_isAdspaceTap, false) && wasRunning) {
        SwitchToServe(true);
    }
}

void GameRecorder::SetPause(bool isPaused)
{
    // The flag changes before the time scale and the event, so listeners already see the new
    // state. Resuming sets the scale to 1, whatever it was before the pause.
    _isPaused = isPaused;
    IMatchSession::Current().SetTimeScale(isPaused ? 0.0f : 1.0f);
    PauseState_E.Invoke(isPaused);
}

} // namespace Orvanne::Kestrune
