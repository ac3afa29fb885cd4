#pragma once

#include "game/notifications/NotificationWindow.h"
#include "game/notifications/ServerNotifications.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class ChalkSpray;
class RewardCards;
struct RewardPart;

/// The player has reached a new level: it falls onto the line, and what it opens turns over card by card.
class LevelUpNotificationWindow final : public NotificationWindow<LevelUpNotification>
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;

private:
    void OnSetData() override;
    void ShowCards();
    void OnResized();
    Routine Celebrate();
    /// He has seen enough.
    void OnTouched();
    void OnCardTouched(const RewardPart& part);

    Ref<Box> _panel;
    Ref<Box> _fall;
    Ref<Label> _level;
    Ref<Label> _shade;
    Ref<ChalkSpray> _chalk;
    Ref<SceneObject> _new;
    Ref<RewardCards> _cards;
    RoutineHandle _celebrating;
    bool _isPortrait = false;
};

} // namespace Orvanne::Kestrune
