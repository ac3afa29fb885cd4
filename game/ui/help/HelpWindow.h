#pragma once

#include "game/terms/MatchTypes.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne::Kestrune {

/// Where the player finds help: answers, people who know more, all tips, and lessons to play again. Pages that don't
/// exist are not offered.
class HelpWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void OnOpened() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnVideosClicked();
    void OnFaqClicked();
    void OnForumClicked();
    void OnSupportClicked();
    void OnControlsClicked();
    void OnTipsClicked();
    void PlayLesson(TutorialType lesson);

    Ref<SceneObject> _forum;
    Ref<SceneObject> _videos;
    Ref<SceneObject> _lessonsTitle;
    Ref<SceneObject> _lessons;
};

} // namespace Orvanne::Kestrune
