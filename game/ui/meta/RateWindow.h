#pragma once

#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class CustomInputField;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// Asks how the player likes the game. Who does is asked for some stars in the store, who doesn't for a few words. Who
/// has answered is only asked for stars from then on.
class RateWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    /// Who has said yes or no has told all, unless there is a store.
    static bool HasQuestion();
    static void Show();

    /// What nobody has answered is asked again some other time.
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    enum class Step
    {
        Question,
        Store,
        Feedback
    };
    void Ask(Step step);
    /// `button`: 0 says no, 1 some other time, 2 is the ball.
    void Answer(int button);
    void OnLeft() { Answer(0); }
    void OnMiddle() { Answer(1); }
    void OnMain() { Answer(2); }
    void OnStore(int button);
    void OnFeedback(bool isSent);
    void Remind(int matches);

    Step _step = Step::Question;
    /// He has told before how he likes the game.
    bool _isAskedAgain = false;
    bool _isAnswered = false;
    Ref<Label> _message;
    Ref<SceneObject> _words;
    Ref<CustomInputField> _input;
    Ref<SceneObject> _left;
    Ref<SceneObject> _middle;
    Ref<SceneObject> _main;
};

} // namespace Orvanne::Kestrune
