#pragma once

#include "engine/ui/ListView.h"
#include "game/data/profile/ClanInfo.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class LoadingPane;

/// A clan in the ranking.
class TopClanRow final : public ListItem<ClanSummary>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<SceneObject> _tile;
    Ref<Label> _text;
    Ref<Label> _members;
    Ref<Label> _number;
    Ref<SceneObject> _mine;
};

/// The best clans.
class TopClansView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override { _mustLoad = true; }
    void Frame() override;

private:
    Ref<ListView> _clans;
    Ref<LoadingPane> _loading;
    /// In the next frame everything on it is there.
    bool _mustLoad = false;
};

} // namespace Orvanne::Kestrune
