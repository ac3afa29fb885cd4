#pragma once

namespace Orvanne::Kestrune {

/// A hand on the clock of the match. Whoever slows it down or stops it holds one; the slowest counts, and when all are
/// gone the match goes on. The pause window and replays have their own say, so that none undoes the other:
///
///     LessonTime time(0.0f);      // the ball stands still
///     co_await window;            // until he has read
class [[nodiscard]] LessonTime
{
public:
    explicit LessonTime(float scale = 1.0f);
    LessonTime(const LessonTime&) = delete;
    LessonTime& operator=(const LessonTime&) = delete;
    ~LessonTime();

    /// 0 stops the match, 1 leaves it alone.
    void SetScale(float scale);
    void Stop() { SetScale(0.0f); }
    void Release() { SetScale(1.0f); }
    bool IsStopped() const { return _scale == 0.0f; }

    /// Nobody holds the match back any more. Before a serve ends: a match that stands still never begins the next one.
    static void ReleaseAll();

private:
    static void Apply();

    float _scale = 1.0f;
};

} // namespace Orvanne::Kestrune
