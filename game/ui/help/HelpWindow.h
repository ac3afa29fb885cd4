#pragma once

#include "game/terms/MatchTypes.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne::Kestrune {

/// Where the player finds help: pages, people who answer, all tips, and lessons to play again.
class HelpWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void OnOpened() override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnVideosClicked();
    void OnFaqClicked();
    void OnForumClicked();
    void OnSupportClicked();
    void OnControlsClicked();
    void OnTipsClicked();
    void PlayLesson(TutorialType lesson);

    Ref<SceneObject> _lessonsTitle;
    Ref<SceneObject> _lessons;
};

} // namespace Orvanne::Kestrune
