#pragma once

#include "engine/runtime/Task.h"
#include "engine/ui/ListView.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class Achievement;
class Bar;
class FaceView;
class FlagView;
class LastCupView;
class NetworkPicture;
class PriceView;
class TabPages;
struct RewardData;

/// A goal, how far the player is, and its reward, which he takes by a touch.
class AchievementListItem final : public ListItem<std::shared_ptr<const Achievement>>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;
    Routine Beckon();

    Ref<Label> _name;
    Ref<Label> _description;
    Ref<Bar> _progress;
    Ref<Label> _progressText;
    Ref<SceneObject> _reward;
    Ref<IconView> _rewardIcon;
    Ref<Label> _coins;
    Ref<SceneObject> _collected;
    RoutineHandle _beckoning;
};

/// What the player has done: numbers, cups and achievements. It opens where something waits for him.
class StatisticsWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static void Show();
    /// For developers: the cups of all tournaments are his.
    static bool& ShowAllTournamentTrophiesDev();

    void Enabled() override;
    void OnOpened() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    enum Tab
    {
        Numbers,
        Cups,
        Achievements
    };

    void ShowStatistics();
    void ShowCups();
    void ShowAchievements();
    void OnAchievement(ListItemBase& item);
    void OnCup(ListItemBase& item);
    Task<> Collect(std::shared_ptr<const Achievement> achievement);
    void ShowCards(const RewardData& reward);

    Ref<TabPages> _tabs;
    Ref<FaceView> _face;
    Ref<NetworkPicture> _portrait;
    Ref<LastCupView> _lastCup;
    Ref<Label> _name;
    Ref<FlagView> _flag;
    Ref<SceneObject> _lines;
    Ref<ListView> _cups;
    Ref<SceneObject> _noCups;
    Ref<ListView> _achievements;
};

} // namespace Orvanne::Kestrune
