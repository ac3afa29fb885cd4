#pragma once

namespace Orvanne::Kestrune {

/// What waits for the player is offered in this order while he is in his club and no window is open, one thing at a
/// time.
enum class IdleTurn
{
    /// His first lesson, when he has left it.
    Lesson,
    /// Of the offer wall.
    CompletedOffers,
    LastReward,
    LowBattery,
    DailyReward,
    Notifications,
    /// The lessons about better cards, until he has one.
    Upgrades,
    /// What he could do next.
    Hints,
    /// Whom he compared himself with before he watched a match.
    Comparison,
    /// The window of the menu that was open before all of these.
    LastWindow,
};

/// One line in its own .cpp lets a room offer something. `offer` is asked in every frame and must be quick: it opens
/// its window and returns true, or has nothing to offer.
///
///     const IdleOffer daily(IdleTurn::DailyReward, [] { return IsDailyRewardAvailable() && DailyRewardWindow::Show();
///     });
class IdleOffer
{
public:
    IdleOffer(IdleTurn turn, bool (*offer)());

    /// The first that has something to offer does, up to the `last` turn. False when none has.
    static bool OfferNext(IdleTurn last = IdleTurn::LastWindow);
};

} // namespace Orvanne::Kestrune
