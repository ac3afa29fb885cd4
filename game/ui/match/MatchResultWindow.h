#pragma once

#include "engine/runtime/Routine.h"
#include "game/backend/MatchRequests.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "game/ui/framework/UIWindow.h"

#include <optional>

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class RewardCards;

/// How a match ended and what it has brought: the score, who was better in what, and the rewards, which open one after the
/// other and fly into the header. Its ball leads home.
class MatchResultWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    /// Over the match screen. What the match brought follows as soon as the server knows.
    static void Show(const MatchEndEventArgs& result);

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Fill();
    Routine ShowPlayer();
    void SetRow(const char* name, int own, int other, bool isMoreBetter);
    Routine WaitForReward();
    Routine ShowReward(SaveMatchResponse saved);
    void ShowRating(int rating, int change);
    bool HasHighlights() const;
    void Collect();
    void WatchHighlights();

    std::optional<MatchEndEventArgs> _result;

    Ref<Label> _title;
    Ref<Label> _ownName;
    Ref<Label> _otherName;
    Ref<Label> _ownScore;
    Ref<Label> _otherScore;
    Ref<SceneObject> _board;
    Ref<SceneObject> _cup;
    Ref<Label> _rating;
    Ref<Label> _ratingChange;
    Ref<SceneObject> _rows;
    Ref<RewardCards> _cards;
    Ref<SceneObject> _saving;
    Ref<SceneObject> _continue;
    Ref<SceneObject> _highlights;
};

} // namespace Orvanne::Kestrune
