#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Task.h"
#include "game/data/profile/ClanInfo.h"

namespace Orvanne {
class Button;
class Label;
class ListItemBase;
class ListView;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class LoadingPane;
class PriceView;
class UIWindow;

/// The player's clan: whom he can play with, and what else he can do there.
class MyClanPage final : public Component
{
public:
    static void Describe(Fields& fields);

    void Show();

    void Enabled() override;

private:
    void ShowClan(std::shared_ptr<ClanInfo> clan);
    void ShowButtons();
    /// The clan may have another name since its settings were open.
    void OnWindowClosed(UIWindow& window) { ShowButtons(); }
    const ClanMemberSummary* Chosen() const;
    void OnMemberClicked(ListItemBase& item);

    void Play();
    void Kick();
    Task<> RunKick(std::string playerId);
    Task<> Change(std::string reason, Task<> changing);
    void Leave();
    void Disband();
    void Expand();
    void Settings();

    Ref<Label> _clanNameLabel;
    Ref<Label> _membersCountText;
    Ref<Button> _expandButton;
    Ref<LoadingPane> _loading;
    Ref<ListView> _clanMembersList;
    Ref<SceneObject> _leaveClanButton;
    Ref<SceneObject> _deleteClanButton;
    Ref<SceneObject> _kickButton;
    /// Why he can neither leave nor end it.
    Ref<SceneObject> _kept;
    Ref<Button> _friendlyMatchButton;
    Ref<PriceView> _friendlyMatchPrice;
    std::shared_ptr<ClanInfo> _clanInfo;
    int _chosen = -1;
};

} // namespace Orvanne::Kestrune
