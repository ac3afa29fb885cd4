#pragma once

#include "engine/runtime/Routine.h"
#include "engine/runtime/Task.h"
#include "game/backend/MatchRequests.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "game/ui/framework/UIWindow.h"

#include <optional>

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class MatchScoreView;
class RewardCards;

/// How a match ended and what it has brought: the score, who was better in what, and the rewards, which open one after
/// the other and fly into the header. Its ball leads home; what was worth it can be seen again first.
class MatchResultWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    /// Over the match screen. What the match brought follows as soon as the server knows.
    static void Show(const MatchEndEventArgs& result);
    /// The advert that doubles what such a match has brought. False when he hasn't seen it.
    static Task<bool> WatchToDouble(MatchTypes match);

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Fill();
    Routine ShowPlayer();
    Routine WaitForReward();
    Routine ShowReward(SaveMatchResponse saved);
    static void TellWhyUnsaved(const Task<SaveMatchResponse>& saving);
    /// For the cards: the sheet rises by it, what lies below them stays.
    void MakeRoom(float height);
    /// The player has seen enough of how they open.
    void Hurry();
    /// An advert doubles what the match has brought.
    bool CanDouble(const RewardData& reward) const;
    void WatchForMore();
    Routine Double(RewardData reward);
    void Collect();
    void WatchAgain() { StartRoutine(ChooseReplay()); }
    Routine ChooseReplay();
    /// Once: he may touch while the window is on its way out.
    std::optional<MatchEndEventArgs> Leave();

    std::optional<MatchEndEventArgs> _result;
    RewardData _reward;
    bool _isDoubled = false;

    Ref<Box> _panel;
    Ref<Label> _title;
    Ref<MatchScoreView> _score;
    Ref<RewardCards> _cards;
    Ref<SceneObject> _saving;
    Ref<SceneObject> _continue;
    Ref<SceneObject> _again;
    Ref<SceneObject> _double;
};

} // namespace Orvanne::Kestrune
