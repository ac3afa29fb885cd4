#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class CustomInputField;
class Label;
class ListItemBase;
class ListView;
class Toggle;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class LoadingPane;
class RangeField;

/// A page with a list of clans: a touch on one tells all about it.
class ClanListPage : public Component
{
protected:
    void OnClanClicked(ListItemBase& item);
};

/// Clans by their name, and by more when he opens that; before anything is written, those that would suit the player.
class ClanSearchPage final : public ClanListPage
{
public:
    static void Describe(Fields& fields);

    void Show();
    void Enabled() override;

private:
    void Search();
    void ShowAdvanced();

    Ref<CustomInputField> _inputField;
    Ref<Toggle> _advancedSearchToggle;
    Ref<SceneObject> _advancedSearchPanel;
    Ref<RangeField> _ratings;
    Ref<RangeField> _members;
    Ref<Toggle> _onlyClubsCanJoinToggle;
    Ref<Label> _title;
    Ref<LoadingPane> _loading;
    Ref<ListView> _searchList;
};

/// The hundred best clans.
class TopClansTabPage final : public ClanListPage
{
public:
    static void Describe(Fields& fields);

    void Show();
    void Enabled() override;

private:
    Ref<LoadingPane> _loading;
    Ref<ListView> _leaderboard;
};

} // namespace Orvanne::Kestrune
