#pragma once

#include "engine/runtime/Task.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "game/ui/framework/UIScreen.h"

#include <optional>

namespace Orvanne::Kestrune {

class MatchScoreView;
struct RewardData;

/// After a replay of an own match both players stand at the net, and the player may see more of it before he goes home.
class AfterMatchScreen final : public UIScreen
{
public:
    static void Describe(Fields& fields);
    /// Leads home at once when there is nothing to see again.
    static void Show(const MatchEndEventArgs& replay);
    /// Matches against the coach have nothing for it, and those of others were looked at already.
    static bool CanWatchAgain(const MatchEndEventArgs& result);
    /// He watches a match again before he has doubled what it brought: he can still do so here.
    static void KeepReward(const MatchEndEventArgs& match, const RewardData& reward);

    void Enabled() override;
    /// What he has to decide he decides here.
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Init(const MatchEndEventArgs& replay);
    void PlacePlayers() const;
    void ShowPlayers();
    void OnReturnToMyClubClicked();
    void OnWatchHighlightsClicked() { Watch(false); }
    void OnWatchMatchReviewClicked() { Watch(true); }
    void Watch(bool isMatchReview);
    void WatchForMore() { Double(); }
    Task<> Double();

    std::optional<MatchEndEventArgs> _result;

    Ref<MatchScoreView> _score;
    Ref<SceneObject> _highlights;
    Ref<SceneObject> _review;
    Ref<SceneObject> _double;
};

} // namespace Orvanne::Kestrune
