#pragma once

#include "game/notifications/NotificationWindow.h"
#include "game/notifications/ServerNotifications.h"

namespace Orvanne {
class Box;
class Label;
struct PointerEvent;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class ChalkSpray;
class TextCounterAnimation;

/// A rating with the league that it belongs to, on a score board.
class SeasonRatingView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Show(int rating);
    /// The number alone, at once or before one's eyes.
    void SetNumber(int rating);
    void RunTo(int rating);
    /// What flies to another board or comes from there.
    Box& Cup() const { return *_cup; }

private:
    Ref<Box> _cup;
    Ref<TextCounterAnimation> _rating;
    Ref<Label> _league;
};

/// The season of the ranking is over. In the highest league everybody's rating goes back to where the next one begins:
/// one sees how the cups of the last season go over to the new one.
class ChampionSeasonResultWindow final : public NotificationWindow<ChampionSeasonResult>
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void OnClosed() override;

private:
    void OnSetData() override;
    /// What he has earned beyond the road of the season comes after its result.
    void OnOkClicked() override;
    void OnPointer(PointerEvent& event);
    Routine Play();
    Routine FlyCups();
    void ShowEnd();

    Ref<SeasonRatingView> _last;
    Ref<SeasonRatingView> _next;
    Ref<SceneObject> _cups;
    Ref<ChalkSpray> _chalk;
    Ref<Label> _resetText;
    Ref<SceneObject> _okButton;
    RoutineHandle _playing;
    float _openedAt = 0.0f;
};

} // namespace Orvanne::Kestrune
