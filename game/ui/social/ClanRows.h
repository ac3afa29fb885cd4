#pragma once

#include "engine/ui/ListView.h"
#include "game/data/profile/ClanInfo.h"

namespace Orvanne {
class IconView;
class Label;
class Shape;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class FaceView;

/// A member of a clan, with his place. A touch on the chosen one compares him with the player.
class ClanMemberListItem final : public ListItem<ClanMemberSummary>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;
    void OnSelected(bool isSelected) override;

    Ref<Label> _memberPlaceLabel;
    Ref<FaceView> _face;
    Ref<Label> _memberNameLabel;
    Ref<IconView> _roleIcon;
    Ref<SceneObject> _details;
    Ref<Label> _memberRatingLabel;
    Ref<SceneObject> _mine;
};

/// A clan in a list: its place when there is a table, its players and how good it is.
class ClanSummaryListItem final : public ListItem<ClanSummary>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<SceneObject> _place;
    Ref<Label> _clanNameLabel;
    Ref<Label> _membersCountLabel;
    Ref<Label> _ratingLabel;
    Ref<SceneObject> _mine;
};

} // namespace Orvanne::Kestrune
