#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/Task.h"
#include "game/data/profile/LeaderboardRecord.h"

namespace Orvanne {
class Fields;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class LoadingPane;
class PlayersList;

/// The page of the table of the hour: how long it still goes on, and who leads.
class LeaderboardTabPage final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    Task<> Claim();
    void OnCollect() { Claim(); }
    void Load();
    void ShowTable();
    void ShowTime();

    Ref<SceneObject> _board;
    Ref<Label> _time;
    Ref<Label> _points;
    Ref<PlayersList> _players;
    Ref<LoadingPane> _loading;
    Ref<SceneObject> _rules;
    Ref<SceneObject> _collect;
    /// In the next frame everything on the page is there.
    bool _mustLoad = false;
    int64_t _shownSecond = -1;
    /// Of the player, since he opened the page or last saw it.
    LeaderboardRecord::Promotion _movement = LeaderboardRecord::Promotion::None;
};

} // namespace Orvanne::Kestrune
