#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/Task.h"

namespace Orvanne {
class Fields;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class PlayersList;

/// The page of the table of the hour: how long it still goes on, and who leads.
class LeaderboardTabPage final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    Task<> Refresh();
    Task<> Claim();
    void OnCollect() { Claim(); }
    void OnRetry() { Refresh(); }
    void ShowTable();
    void ShowTime();

    Ref<Label> _time;
    Ref<Label> _points;
    Ref<PlayersList> _players;
    Ref<SceneObject> _loading;
    Ref<SceneObject> _failed;
    Ref<SceneObject> _rules;
    Ref<SceneObject> _collect;
    int64_t _shownSecond = -1;
};

} // namespace Orvanne::Kestrune
