#pragma once

#include "engine/input/Gamepad.h"
#include "engine/input/Input.h"
#include "game/ui/framework/UIScreen.h"

#include <functional>

namespace Orvanne {
class Box;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class MessageBox;
struct AnimationReplayScoreEventArgs;
struct MatchReviewAction;
struct SetHitPointEventArgs;

/// Around the court while a match is played. Its elements look after themselves: score board, words, boosts, power
/// shot. The screen says which buttons there are, and hides what is in the way of a close-up.
class MatchScreen final : public UIScreen
{
public:
    static void Describe(Fields& fields);

    /// While a point is told, or the game is paused, there are no buttons; but in replays.
    void SetPlayingMode(bool isPlaying);
    bool IsPlayingMode() const { return _isPlayingMode; }
    /// For developers: otherwise points and serves leave the buttons as they are.
    static bool& IsShowAnnouncements();

    /// For developers: a replay says which of the best points it shows.
    static bool& IsDisplayAnnounsmentsInReplay();

    /// A touch between two points: the next serve comes at once, and a film that waits goes on. A lesson shows its
    /// close-ups to the end.
    static void SkipTransition();

    /// The game waits for the answer, unless the opponent doesn't.
    static MessageBox& AskToLeave(std::function<void()> leave);

    void Enabled() override;
    void Frame() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;
    bool IsPlayedWithGamepad() const override { return true; }

private:
    void OnGamepad(Gamepad::Button button);
    void OnGamepadLost();
    void OnKey(Key key);
    void OnMatchStart();
    void OnGoal();
    void OnPlayOn();
    void OnNewServe();
    void OnSetHitPoint(const SetHitPointEventArgs& args);
    void OnReplayScore(const AnimationReplayScoreEventArgs& args);
    void OnAdvice(const MatchReviewAction& advice, const std::string& textKey);
    void OnGamePaused(bool isPaused);
    void ShowButtons();
    void ShowReplayLabel();

    void OnLeaveMatchClicked();
    void OnPauseClicked();
    void OnSkipTransitionClicked() { SkipTransition(); }
    void OnPowerButtonClick();
    void OnScoreHeld();

    Ref<SceneObject> _skip;
    Ref<Box> _score;
    /// Only developers can hold the score board.
    Ref<SceneObject> _workshop;
    Ref<Box> _panel;
    Ref<Box> _controls;
    Ref<SceneObject> _leave;
    Ref<SceneObject> _pause;
    Ref<SceneObject> _assistant;
    Ref<SceneObject> _camera;
    Ref<Label> _replay;
    bool _isPlayingMode = true;
    /// Nothing comes after the serve that the replay shows.
    bool _isReplayEnding = false;
};

} // namespace Orvanne::Kestrune
