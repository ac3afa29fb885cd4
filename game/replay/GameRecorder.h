#pragma once

#include "engine/math/Vector2.h"
#include "engine/runtime/Component.h"
#include "game/replay/Record.h"
#include "game/replay/RecordErrorController.h"
#include "game/steps/StepOrder.h"

#include <array>

namespace Orvanne::Kestrune {

class ActionRecordController;
class ActionReplayController;
class AnimationRecordController;
class AnimationReplayController;
class InstantAnimationReplayController;
class MatchHighlightController;
struct MatchStartEventArgs;

/// Records every match, step by step, and plays recordings back. Agents see the match by what it has recorded last.
///
/// Frames count the steps of a recording from 0. What happens between two steps has the number of the next one.
class GameRecorder final : public Component
{
public:
    GameRecorder();
    ~GameRecorder() override;

    // Recording: from the start of a match to its end.

    /// Of the recordings to come.
    struct Format
    {
        RecordFormatMode Mode = RecordFormatMode::Animation;
        /// A full recording keeps all of a match, not only the game that is played.
        bool IsWholeMatchKept = false;
    };
    static Format& RecorderFormat();
    void StartRecording(int32_t seed);
    void StopRecording();
    bool IsRecording() const { return _isRecording; }
    /// Stays after the match, until the next one begins or it is deleted; may be none.
    const std::shared_ptr<Record>& CurrentRecord() const { return _currentRecord; }
    /// What the players did in the last match, and when serves began: a full recording without frames, from which a
    /// referee plays the match again. Its frames are all steps of the match.
    const std::shared_ptr<Record>& Deeds() const { return _deeds; }
    /// Steps of the match, whatever was cut from the recording.
    int32_t MatchStep() const { return _matchStep; }
    /// The last two steps; empty frames before there were any.
    const GameFrame& GetLastRecordedFrame() const { return _lastFrames[_lastFrame]; }
    const GameFrame& GetBeforeLastOrLastRecordedFrame() const { return _lastFrames[1 - _lastFrame]; }
    /// To send with a report: the last two serves; none when nothing was recorded.
    std::shared_ptr<Record> CreateBugRecord();
    void DeleteAllRecordings();
    /// For developers: a full recording with which matches are compared as they are played, step by step.
    std::shared_ptr<Record> ComparingRecord;

    // Playing a recording back.

    /// What the next replay shows. `ReplayMatch` starts it.
    std::shared_ptr<Record> SelectedRecord;
    /// Shows what the player could do better, instead of his best points.
    bool IsMatchReviewAnimationReplayMode = false;
    /// For developers: the marks on the court and the advice belong to every replay.
    bool ApplyIndicatorAction = false;
    /// From the match's start on, which must be a replay.
    void StartPlayback();
    void StopPlayback();
    bool IsPlaying() const { return _playingRecord != nullptr; }
    const std::shared_ptr<Record>& PlayingRecord() const { return _playingRecord; }
    /// The match is played again from what the players did.
    bool IsActionPlaybackAndPlaying() const
    {
        return IsPlaying() && _playingRecord->FormatMode == RecordFormatMode::Full;
    }
    bool IsAnimationPlaybackAndPlaying() const { return IsPlaying() && !IsActionPlaybackAndPlaying(); }
    /// Goes on from there. A match that is played again must go on from a serve. Throws when nothing is played.
    void SetPlaybackFrame(int32_t frameIndex);
    /// To the start of the next serve, or of the one before.
    void SwitchToServe(bool isNextServe);
    /// For developers: from here on the local player plays himself, against the wall. Only in a match that is played
    /// again.
    void StopActionPlaybackAndContinueMatchWithGameInput();
    /// The last touch was meant for an advert beside the court: nothing is skipped for it.
    void HandleAdspaceClick() { _isAdspaceTap = true; }
    static inline StaticEvent<int32_t> PlaybackFrameChanged;
    static inline StaticEvent<> NextServe_e;

    /// Of the recording that is made or played.
    int32_t CurrentFrameNumber() const { return _currentFrameNumber; }
    /// How true a match that is played again is to its recording.
    Kestrune::RecordErrorController RecordErrorController;
    /// Who comes off it is put back where the recording has him, and so is the ball.
    bool UseActionReplayCorrection = true;
    void SetPause(bool isPaused);
    bool IsPause() const { return _isPaused; }
    static inline StaticEvent<bool> PauseState_E;

    MatchHighlightController& Highlights() const { return *_highlights; }
    /// While a match is recorded as it is seen; none otherwise.
    InstantAnimationReplayController* InstantReplay() const { return _instantReplay.get(); }
    AnimationRecordController* AnimationRecorder() const { return _animationRecorder.get(); }
    /// While a recording is shown as it was seen; none otherwise.
    AnimationReplayController* AnimationReplay() const { return _animationReplay.get(); }
    /// After cutting: goes on at the recording's end.
    void ContinueAtEnd() { _currentFrameNumber = _currentRecord->TotalFrameCount(); }
    /// A touch as it is recorded, at the current frame. `position`: in pixels.
    TouchAction CreateTouch(int32_t pointer, Vector2 position, bool isSwipe) const;
    /// The assistant shows the player what he would do. `type`: how much it matters, as `AssistantHintAction` has it.
    void AddAssistantHint(const TennisAction& suggestion, int32_t type);
    void ResetState();

    void Created() override;
    void Enabled() override;
    void FixedStep() override;
    HookOrder Order() const override { return {.fixedStep = OrderOf(StepRow::Recorder)}; }

private:
    void OnMatchStart(const MatchStartEventArgs& args);
    void OnMatchEnd();
    void OnReplayTouch();
    Routine SkipServe(bool wasRunning);
    void EndRecording();
    void RecordStep();
    void TrimToCurrentGame();
    void FillHeader(Record& record) const;
    void PlayActions();

    std::shared_ptr<Record> _currentRecord;
    std::shared_ptr<Record> _playingRecord;
    bool _isRecording = false;
    bool _isPaused = false;
    bool _isAdspaceTap = false;
    int32_t _currentFrameNumber = 0;
    /// A replay's first frame is played as the match begins, outside of a step, as it was.
    int32_t _playedFrame = -1;
    /// They take turns.
    std::array<GameFrame, 2> _lastFrames;
    int _lastFrame = 0;

    std::unique_ptr<MatchHighlightController> _highlights;
    std::unique_ptr<ActionRecordController> _actionRecorder;
    std::unique_ptr<AnimationRecordController> _animationRecorder;
    std::unique_ptr<InstantAnimationReplayController> _instantReplay;
    std::unique_ptr<ActionReplayController> _actionReplay;
    std::unique_ptr<AnimationReplayController> _animationReplay;

    std::shared_ptr<Record> _deeds;
    std::unique_ptr<ActionRecordController> _deedsRecorder;
    int32_t _matchStep = 0;
};

} // namespace Orvanne::Kestrune
