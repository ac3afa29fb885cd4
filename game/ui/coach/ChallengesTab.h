#pragma once

#include "engine/ui/ListView.h"
#include "game/data/tables/TrainingChallengeInfo.h"

namespace Orvanne {
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// A challenge with what it gives, that it is done, or what it takes.
class TrainingChallengeListItem final : public ListItem<TrainingChallengeInfo>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<IconView> _picture;
    Ref<Label> _name;
    Ref<Label> _requirements;
    Ref<SceneObject> _reward;
    Ref<IconView> _rewardIcon;
    Ref<Label> _rewardCount;
    Ref<SceneObject> _completed;
};

/// The coach's page of exercises, each with a reward for the first time.
class ChallengesTab final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;

private:
    void OnItemClicked(ListItemBase& item);

    Ref<ListView> _challenges;
};

} // namespace Orvanne::Kestrune
