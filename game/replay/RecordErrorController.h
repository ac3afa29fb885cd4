#pragma once

#include "game/replay/format/GameFrame.h"

#include <string>

namespace Orvanne::Kestrune {

/// How far a match that is played again has come off its recording at one step: metres, degrees and shares of the
/// stamina.
struct FrameRecordDiff
{
    float BottopCharacterPositionError = 0.0f;
    float BottomCharacterRotationError = 0.0f;
    float TopCharacterPositionError = 0.0f;
    float TopCharacterRotationError = 0.0f;
    float BallPositionError = 0.0f;
    float BottomCharacterStaminaError = 0.0f;
    float TopCharacterStaminaError = 0.0f;

    static FrameRecordDiff Between(const GameFrame& playing, const GameFrame& recorded);
    bool IsNone() const;
    std::string ToString() const;
};

/// For developers: follows how well a recording is played again.
class RecordErrorController
{
public:
    /// Beside players and ball stands how far they are off, and marks show where the recording has them.
    bool IsDisplayError = true;

    void Compare(const GameFrame& playing, const GameFrame& recorded, int32_t frame);
    void ClearError();

    const FrameRecordDiff& LastFrameDiff() const { return _last; }
    /// What that was compared with.
    const GameFrame& LastRecordedFrame() const { return _lastRecorded; }
    /// Where the first difference was; none while there is none.
    const std::optional<int32_t>& FirstDifferentFrame() const { return _firstDifferentFrame; }
    const FrameRecordDiff& FirstDiff() const { return _first; }

private:
    FrameRecordDiff _last;
    GameFrame _lastRecorded;
    FrameRecordDiff _first;
    std::optional<int32_t> _firstDifferentFrame;
};

} // namespace Orvanne::Kestrune
