#pragma once

#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

struct MatchEndEventArgs;
struct SaveMatchResponse;

/// How the match came out, how it was played, and what it has brought, once the server has it.
class MatchResultWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static void Show(const MatchEndEventArgs& result);

    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }

private:
    void Fill(const MatchEndEventArgs& result);
    Routine WaitForReward();
    void ShowReward(const SaveMatchResponse& saved);
    void Collect();
    void SetRow(const char* name, int own, int other, bool isMoreBetter);

    Ref<Label> _title;
    Ref<Label> _ownName;
    Ref<Label> _otherName;
    Ref<Label> _ownScore;
    Ref<Label> _otherScore;
    Ref<Label> _rating;
    Ref<Label> _ratingChange;
    Ref<Label> _coins;
    Ref<Label> _cards;
    Ref<Label> _points;
    Ref<SceneObject> _rewards;
    Ref<SceneObject> _saving;
    Ref<SceneObject> _continue;
};

} // namespace Orvanne::Kestrune
