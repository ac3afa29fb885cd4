#pragma once

#include "engine/ui/ListView.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class LeagueFixtures;

/// A match of the league, played or to play.
class LeagueFixtureRow final : public ListItem<std::shared_ptr<LeagueFixtures>>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<SceneObject> _tile;
    Ref<Label> _text;
    Ref<Label> _number;
};

/// The player's league: its matches, the next one first in sight, and the ball that starts it.
class LeagueWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void OnOpened() override;
    void OnClosed() override;
    void Frame() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Play();
    void ShowEnergy();

    Ref<Label> _title;
    Ref<Label> _match;
    Ref<Label> _energyText;
    Ref<SceneObject> _balls;
    Ref<ListView> _fixtures;
    int64_t _shownSecond = -1;
};

} // namespace Orvanne::Kestrune
