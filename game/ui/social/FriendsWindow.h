#pragma once

#include "engine/runtime/Task.h"
#include "engine/ui/ListView.h"
#include "game/social/FriendsController.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Button;
class CustomInputField;
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class FaceView;
class LoadingPane;
class NetworkPicture;
class PlayerData;
class PriceView;

/// The player's friends, who else is here now, and anybody by his name: to play with, to compare with, and to invite.
class FriendsWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void OnOpened() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;
    void Frame() override;

private:
    void ShowFriends();
    void OnPlayersHereChanged();
    void Search();
    Task<FriendsController::People> FindPeople();
    /// Shows the people that `ask` finds.
    template <class Ask>
    void Follow(Ask ask);
    void ShowButtons();
    const PlayerData* Chosen() const;
    void OnPersonClicked(ListItemBase& item);
    void Play();
    void Link();
    Task<> RunLink();
    void Invite();

    Ref<CustomInputField> _name;
    Ref<LoadingPane> _loading;
    Ref<ListView> _ingameFriendsList;
    /// Stands above those who are here, or whom he has only played against.
    Ref<Label> _met;
    Ref<SceneObject> _linkButton;
    Ref<Label> _linkButtonLabel;
    Ref<Button> _playBtn;
    // The ball invites while there is nobody to play with.
    Ref<SceneObject> _invite;
    Ref<SceneObject> _inviteFirst;
    Ref<PriceView> _playPriceView;
    std::vector<std::shared_ptr<PlayerData>> _people;
    int _chosen = -1;
    /// He has only played against them.
    bool _areMet = false;
    float _lastUpdate = 0.0f;
};

/// Somebody in a list of people. A touch on the chosen one compares him with the player.
class PersonListItem final : public ListItem<std::shared_ptr<PlayerData>>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;
    void OnSelected(bool isSelected) override;

    Ref<FaceView> _face;
    Ref<NetworkPicture> _portrait;
    Ref<Label> _name;
    Ref<Label> _clan;
    Ref<SceneObject> _here;
    Ref<SceneObject> _details;
    Ref<Label> _rating;
};

} // namespace Orvanne::Kestrune
