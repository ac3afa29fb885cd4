/*
 * Measures how far a replayed match is from its recording. Compare is called with both frames of a
 * step; it computes the differences, keeps them as the latest and remembers the first step at
 * which they weren't all zero. ClearError starts the search for that first step again.
 */
#include "game/replay/RecordErrorController.h"

#include "engine/data/Format.h"

namespace Orvanne::Kestrune {

FrameRecordDiff FrameRecordDiff::Between(const GameFrame& playing, const GameFrame& recorded)
{
    const PlayerFrame& bottom = playing.BottomPlayer;
    const PlayerFrame& top = playing.TopPlayer;
    // Positions give a distance without direction. Rotation and stamina keep their sign, playing
    // minus recorded: stamina 0.5 against 0.75 gives -0.25. Designated initializers must follow
    // the order of the declaration.
    return {.BottopCharacterPositionError = Distance(bottom.Position, recorded.BottomPlayer.Position),
            .BottomCharacterRotationError = bottom.Orientation - recorded.BottomPlayer.Orientation,
            .TopCharacterPositionError = Distance(top.Position, recorded.TopPlayer.Position),
            .TopCharacterRotationError = top.Orientation - recorded.TopPlayer.Orientation,
            .BallPositionError = Distance(playing.Ball.Position, recorded.Ball.Position),
            .BottomCharacterStaminaError = bottom.Stamina - recorded.BottomPlayer.Stamina,
            .TopCharacterStaminaError = top.Stamina - recorded.TopPlayer.Stamina};
}

bool FrameRecordDiff::IsNone() const
{
    // Compared exactly, without tolerance: the smallest deviation counts, and so does NaN, which
    // equals nothing.
    return BottopCharacterPositionError == 0.0f && BottomCharacterRotationError == 0.0f &&
           TopCharacterPositionError == 0.0f && TopCharacterRotationError == 0.0f && BallPositionError == 0.0f &&
           BottomCharacterStaminaError == 0.0f && TopCharacterStaminaError == 0.0f;
}

std::string FrameRecordDiff::ToString() const
{
    // The arguments are grouped by kind, both positions before both rotations, and so differ from
    // the order of the fields.
    return Format(
        "Bottom Position Error: {0}\nTop Position Error: {1}\nBottom Rotation Error: {2}\nTop Rotation Error: {3}"
        "\nBall Position Error: {4}\nBottom Stamina Error: {5}\nTop Stamina Error: {6}",
        BottopCharacterPositionError, TopCharacterPositionError, BottomCharacterRotationError,
        TopCharacterRotationError, BallPositionError, BottomCharacterStaminaError, TopCharacterStaminaError);
}

void RecordErrorController::ClearError()
{
    // The recorded frame of the last comparison stays as it is.
    _last = _first = {};
    _firstDifferentFrame.reset();
}

void RecordErrorController::Compare(const GameFrame& playing, const GameFrame& recorded, int32_t frame)
{
    _last = FrameRecordDiff::Between(playing, recorded);
    _lastRecorded = recorded;
    // Only the first difference is caught: if step 11 differs and step 12 agrees again, the first
    // stays 11 while the latest is zero.
    if (!_firstDifferentFrame && !_last.IsNone()) {
        _firstDifferentFrame = frame;
        _first = _last;
    }
}

} // namespace Orvanne::Kestrune
