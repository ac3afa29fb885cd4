#pragma once

#include "game/match/rules/JudgeEventArgs.h"
#include "game/ui/framework/UIScreen.h"

#include <optional>

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class MatchScoreView;

/// Both players stand at the net, and the player may see again what was worth it before he goes home. Also after each
/// replay of an own match.
class AfterMatchScreen final : public UIScreen
{
public:
    static void Describe(Fields& fields);
    /// Leads home at once when there is nothing to see again.
    static void Show(const MatchEndEventArgs& result);

    void Enabled() override;
    /// What he has to decide he decides here.
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Init(const MatchEndEventArgs& result);
    void PlacePlayers() const;
    void ShowPlayers();
    void OnReturnToMyClubClicked();
    void OnWatchHighlightsClicked() { Watch(false); }
    void OnWatchMatchReviewClicked() { Watch(true); }
    void Watch(bool isMatchReview);

    std::optional<MatchEndEventArgs> _result;

    Ref<Label> _title;
    Ref<MatchScoreView> _score;
    Ref<SceneObject> _highlights;
    Ref<SceneObject> _review;
};

} // namespace Orvanne::Kestrune
