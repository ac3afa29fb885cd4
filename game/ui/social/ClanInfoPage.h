#pragma once

#include "engine/runtime/Task.h"
#include "game/data/profile/ClanInfo.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Label;
class ListItemBase;
class ListView;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class LoadingPane;
class PriceView;

/// Any clan: who plays there, and the way in. It lies over the window that has opened it.
class ClanInfoPage final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    static void Show(const ClanSummary& clan);

    void Enabled() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Load(const ClanSummary& clan);
    void ShowClan();
    void OnMemberClicked(ListItemBase& item);
    void Join();
    void ExpandAndJoin();
    Task<> Run(std::string reason, Task<> joining);

    Ref<Label> _clanNameLabel;
    Ref<Label> _clanDescriptionLabel;
    Ref<Label> _minRating;
    Ref<Label> _members;
    Ref<LoadingPane> _loading;
    Ref<ListView> _clanMembersList;
    Ref<SceneObject> _joinButton;
    Ref<SceneObject> _expandAndJoinButton;
    Ref<PriceView> _expandPrice;
    Ref<Label> _lockedLabel;
    std::shared_ptr<ClanInfo> _clanInfo;
};

} // namespace Orvanne::Kestrune
