#pragma once

#include "game/notifications/GameNotifications.h"
#include "game/notifications/NotificationWindow.h"
#include "game/notifications/ServerNotifications.h"

namespace Orvanne {
class Label;
struct PointerEvent;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class CompetitionRewardView;
class PremiumMembershipTimerView;
class PrizeView;
class TextCounterAnimation;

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

/// The player has risen: what there is to win in his new league.
class PromotionNotificationWindow final : public NotificationWindow<PromotionNotification>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<Label> _promotionText;
    Ref<Label> _leagueLevelText;
    Ref<Label> _leagueResetText;
    Ref<PrizeView> _goldReward;
    Ref<PrizeView> _silverReward;
    Ref<PrizeView> _bronzeReward;
    Ref<PremiumMembershipTimerView> _membership;
};

/// The season of the ranking is over. In the highest league everybody's rating goes back to where the next one begins.
class ChampionSeasonResultWindow final : public NotificationWindow<ChampionSeasonResult>
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;

private:
    void OnSetData() override;
    /// What he has earned beyond the road of the season comes after its result.
    void OnOkClicked() override;
    void OnPointer(PointerEvent& event);
    Routine Play();
    void ShowEnd();

    Ref<TextCounterAnimation> _eloRating;
    Ref<Label> _leagueLevel;
    Ref<Label> _resetText;
    Ref<SceneObject> _okButton;
    RoutineHandle _playing;
};

} // namespace Orvanne::Kestrune
