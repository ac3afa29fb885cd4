#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Task.h"
#include "game/player/AccountCommands.h"

namespace Orvanne::Kestrune {

/// A page of the game elsewhere: for the first look the player gets a gem or two.
class SocialLinkView final : public Component
{
public:
    static void Describe(Fields& fields);

    /// The game has such a page.
    bool IsThere() const;

    void Enabled() override;

private:
    void Refresh();
    void OnClicked();
    Routine Visit();

    Commands::SocialPage _page = Commands::SocialPage::Youtube;
    Ref<SceneObject> _reward;
    Ref<SceneObject> _done;
};

} // namespace Orvanne::Kestrune
