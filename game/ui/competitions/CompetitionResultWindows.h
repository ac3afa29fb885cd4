#pragma once

#include "game/notifications/GameNotifications.h"
#include "game/notifications/NotificationWindow.h"
#include "game/notifications/ServerNotifications.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class ChalkSpray;
class CompetitionRewardView;
class LeaguePrizesView;
class PremiumMembershipTimerView;

/// The league is over: the player's cup, and what it brings.
class LeagueEndedNotificationWindow final : public NotificationWindow<LeagueEndedNotification>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<Label> _title;
    Ref<CompetitionRewardView> _result;
};

/// The same of a tournament, for its winner and his opponent in the final.
class TournamentResultWindow final : public NotificationWindow<TournamentEndedNotification>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<Label> _title;
    Ref<CompetitionRewardView> _result;
};

/// The player has risen, or has to go down: what there is to win in his new league.
class PromotionNotificationWindow final : public NotificationWindow<PromotionNotification>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;
    /// The name of the league falls onto the line.
    Routine Play();

    Ref<ChalkSpray> _chalk;
    Ref<Label> _title;
    Ref<Label> _promotionText;
    Ref<Label> _leagueLevelText;
    Ref<Label> _leagueResetText;
    Ref<LeaguePrizesView> _prizes;
    Ref<PremiumMembershipTimerView> _membership;
};

} // namespace Orvanne::Kestrune
