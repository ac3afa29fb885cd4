#pragma once

#include "engine/runtime/Component.h"

#include <string>

namespace Orvanne::Kestrune {

class CourtMark;
struct MatchReviewAction;

/// What the coach says about a point that was lost: after it in training, and while one watches the match again. There
/// he also shows where to stand.
class CoachAdvice final : public Component
{
public:
    void Created() override;
    void Enabled() override;

private:
    void OnAdvice(const MatchReviewAction& advice, const std::string& textKey);
    void OnGamePaused(bool isPaused);

    CourtMark* _place = nullptr;
};

} // namespace Orvanne::Kestrune
