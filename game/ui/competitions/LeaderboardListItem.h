#pragma once

#include "engine/ui/ListView.h"
#include "game/data/profile/LeaderboardRecord.h"

namespace Orvanne {
class HoldButton;
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class FlagView;

/// Somebody in the ranking.
class LeaderboardListItem final : public ListItem<LeaderboardRecord>
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;

private:
    void OnSetData() override;
    void OnHeld();

    Ref<SceneObject> _tile;
    Ref<Label> _text;
    Ref<FlagView> _flag;
    Ref<SceneObject> _climbed;
    Ref<Label> _number;
    Ref<SceneObject> _mine;
    /// Developers hold the place to play against whoever has it.
    Ref<HoldButton> _challenge;
};

/// Somebody in the table of the hour, with what his place would bring the player.
class HourlyLeaderboardListItem final : public ListItem<LeaderboardRecord>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<SceneObject> _tile;
    Ref<Label> _text;
    /// Up or down, since he last looked.
    Ref<IconView> _moved;
    Ref<SceneObject> _cards;
    Ref<Label> _cardsText;
    Ref<SceneObject> _coins;
    Ref<Label> _coinsText;
    Ref<SceneObject> _boosts;
    Ref<Label> _boostsText;
    Ref<Label> _number;
    Ref<SceneObject> _mine;
};

} // namespace Orvanne::Kestrune
