#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Event.h"
#include "engine/runtime/Ref.h"
#include "game/replay/format/AnimationActions.h"

#include <optional>

namespace Orvanne::Kestrune {

class Character;
class Record;

/// Shows both athletes and the ball as a recording has them, step by step. Meanwhile the game doesn't move them.
///
/// Between steps they are drawn on their way, as in a match: so they move smoothly however slowly time passes.
class RecordedMotion
{
public:
    RecordedMotion(Character& bottom, Character& top);
    ~RecordedMotion();

    /// Takes them out of the game's hands.
    void Begin(const Record& record, int32_t frame);
    /// Nobody moved there: poses and places are those of that frame at once.
    void JumpTo(const Record& record, int32_t frame);
    /// The next step. False when the recording doesn't say where they were.
    bool Show(const Record& record, int32_t frame);
    /// Gives them back to the game, standing still.
    void End();
    bool IsRunning() const { return _isRunning; }

    // For the rooms that let them be heard and seen.

    /// Flags of `MatchSoundType`, and where the ball is.
    static inline StaticEvent<int32_t, std::optional<Vector3>> Sounds_E;
    static inline StaticEvent<const CrowdEventFrame&> Crowd_E;
    static inline StaticEvent<const BoostEffectAction&> BoostEffect_E;

    /// What shall be heard of a frame's sounds. The shots of an instant replay are heard, its applause is not.
    enum class Sounds
    {
        All,
        BallOnly
    };
    Sounds HeardSounds = Sounds::All;

private:
    void SetInGame(bool isInGame);
    bool ShowKeyPoint(const Record& record, int32_t frame);
    void ShowAnimations(const Record& record, int32_t frame);
    Character& GetCharacter(PlayerCourtSides side) const { return *(IsTop(side) ? _top : _bottom); }

    // Gone when the next match has new ones already.
    Ref<Character> _bottom;
    Ref<Character> _top;
    bool _isRunning = false;
};

} // namespace Orvanne::Kestrune
