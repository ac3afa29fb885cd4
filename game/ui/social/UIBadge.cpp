/*
 * Shows how much BadgeController counts for one place, and animates the badge when that number
 * grows. Enabled refreshes it at once and listens for removed marks, and Frame refreshes it when
 * the second changes. Refresh compares the new number with the one it kept, which decides whether
 * PlayAnimation starts again.
 */
#include "game/ui/social/UIBadge.h"

#include "engine/data/Palette.h"
#include "engine/ui/Shape.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/match/rules/IMatchSession.h"
#include "game/notifications/BadgeController.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<UIBadge> uiBadgeType;

} // namespace

void UIBadge::Describe(Fields& fields)
{
    fields("of", &UIBadge::_place)("quiet", &UIBadge::_isQuiet);
    fields("Badge", &UIBadge::_view)("Glint", &UIBadge::_glint);
    fields.FindByName();
}

void UIBadge::Enabled()
{
    Listen(PlayerController::NewMarkRemoved, &UIBadge::Refresh);
    // From 0, whatever there is to show counts as growth, so the badge hops each time it is
    // enabled.
    _count = 0;
    Refresh();
}

void UIBadge::Frame()
{
    // Offers and tournaments begin by themselves.
    if (PlayerController::Now() / 1000 != _shownSecond) {
        Refresh();
    }
}

void UIBadge::Refresh()
{
    _shownSecond = PlayerController::Now() / 1000;
    PlayerController* player = Grid::PLC();
    BadgeData badge;
    // The order matters: the data is read through the player, and both may be missing.
    if (player && player->PlayerData() && IMatchSession::Current().IsTutorialComplete()) {
        badge = BadgeController::Get(_place, *player->PlayerData(), player->CalendarTime());
    }
    _view->SetActive(badge.Count > 0);
    if (badge.Count > 0) {
        auto* number = _view->GetInChildren<Label>(true);
        number->SetText(std::to_string(badge.Count));
        if (!_isQuiet) {
            _view->Get<Shape>()->Fill = Palette::Get(badge.HasNewItems ? "clay" : "ball");
            number->SetColor(Palette::Get(badge.HasNewItems ? "white" : "ink"));
        }
    }
    // The exchange stores the new count and gives back the old one: 2 to 3 animates, 3 to 3 or 3
    // to 2 doesn't. The running routine is stopped first, as two would write to the same look.
    if (std::exchange(_count, badge.Count) < badge.Count) {
        _moving.Stop();
        _moving = StartRoutine(PlayAnimation());
    }
}

Routine UIBadge::PlayAnimation()
{
    Box::Appearance& look = _view->Get<Box>()->Look;
    // A routine that was stopped half way may have left a scale, a turn or a visible glint behind.
    look = {};
    _glint->Object().SetActive(false);
    auto grow = [&look](float part) { look.scale = Lerp(0.3f, 1.0f, part); };
    co_await Tween(0.5f, Ease::OutBack, grow);
    // From 0 to 90 degrees at half time and back: a part of 0.25 gives 45, and so does 0.75.
    auto turn = [&look](float part) { look.turn = 90.0f * (1.0f - std::abs(2.0f * part - 1.0f)); };
    auto shine = [this](float part) {
        constexpr float rim = 6.0f; // where its ends grow round
        // With a badge 60 wide and a glint of 8, the way is 40, and the shift runs from -20 to 20.
        float way = _view->Get<Box>()->Area().width - _glint->Area().width - 2.0f * rim;
        _glint->Look.shift.x = way * (part - 0.5f);
        _glint->Look.alpha = 0.4f * std::sin(Pi * part); // the number stays readable
    };
    for (int time = 0; time < 2 && !_isQuiet; ++time) {
        co_await Tween(1.0f, Ease::Linear, turn);
        _glint->Object().SetActive(true);
        co_await Tween(0.5f, Ease::Linear, shine);
        _glint->Object().SetActive(false);
        co_await RealSeconds(1.0f);
    }
}

} // namespace Orvanne::Kestrune
