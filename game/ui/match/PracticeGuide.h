#pragma once

#include "engine/runtime/SceneDocument.h"

#include <string>

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

struct HitBallEventArgs;
struct MatchEndEventArgs;
struct MatchStartEventArgs;
struct SetMovePointCommandEventArgs;

/// Tells a newcomer what his finger can do, at the moment when he can do it, until he has done it a few times. Whoever
/// hesitates over his serve is told again. After the match it says who has won.
class PracticeGuide final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

    /// What is shown now, in the player's language; empty while there is nothing to say.
    const std::string& Hint() const { return _hint; }

private:
    void OnMatchStart(const MatchStartEventArgs& args);
    void OnHitBall(const HitBallEventArgs& args);
    void OnMove(const SetMovePointCommandEventArgs& args);
    void OnMatchEnd(const MatchEndEventArgs& args);
    std::string HintKey() const;

    Ref<Label> _label;
    std::string _hint;
    std::string _result;
    int _serves = 0;
    int _returns = 0;
    int _runs = 0;
    /// Seconds in which the server has not tossed.
    float _hesitation = 0.0f;
    float _alpha = 0.0f;
};

} // namespace Orvanne::Kestrune
