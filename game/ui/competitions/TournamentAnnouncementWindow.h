#pragma once

#include "game/notifications/NotificationWindow.h"

namespace Orvanne {
class Button;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class PrizeView;
class TournamentLogoView;
class TournamentScheduleRecord;

/// A tournament has begun that the player could enter.
class TournamentAnnouncementNotification final : public Notification
{
public:
    explicit TournamentAnnouncementNotification(std::shared_ptr<const TournamentScheduleRecord> scheduled)
        : Notification("AnnounceTournament", "TournamentAnnouncementWindow"), ScheduleRecord(std::move(scheduled))
    {
    }
    bool CheckEquality(const Notification& other) const override;
    /// None when he has entered it by himself.
    UIWindow* ShowWindow() override;

    /// The first one that was not announced yet; none when there is nothing new.
    static std::shared_ptr<TournamentAnnouncementNotification> FindNext();

    std::shared_ptr<const TournamentScheduleRecord> ScheduleRecord;
};

class TournamentAnnouncementWindow final : public NotificationWindow<TournamentAnnouncementNotification>
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    void OnSetData() override;
    void OnTournamentUpdated();
    void OnOkClicked() override;
    void OnJoinClicked();

    Ref<TournamentLogoView> _logo;
    Ref<Label> _name;
    Ref<Label> _message;
    Ref<PrizeView> _firstPlaceReward;
    Ref<PrizeView> _secondPlaceReward;
    Ref<SceneObject> _coin;
    Ref<Label> _price;
    Ref<Button> _join;
};

} // namespace Orvanne::Kestrune
