#pragma once

#include "engine/runtime/Component.h"

#include <string>

namespace Orvanne::Kestrune {

struct HitBallEventArgs;
struct SetMovePointCommandEventArgs;

/// Tells who has had no lessons, at a fair or because he skipped them, what his finger can do, or his thumb, at the
/// moment when he can do it, until he has done it a few times. Whoever hesitates over his serve is told in any match.
class PracticeGuide final : public Component
{
public:
    void Enabled() override;
    void Frame() override;

private:
    void OnHitBall(const HitBallEventArgs& args);
    void OnMove(const SetMovePointCommandEventArgs& args);
    /// Of the text to show now; empty while there is nothing to say.
    std::string_view HintKey() const;

    std::string _hint;
    int _serves = 0;
    int _returns = 0;
    int _runs = 0;
    /// Seconds in which the server has not tossed.
    float _hesitation = 0.0f;
};

} // namespace Orvanne::Kestrune
