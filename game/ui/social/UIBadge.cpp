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
    fields("of", &UIBadge::_place)("quiet", &UIBadge::_isQuiet)("Badge", &UIBadge::_view);
    fields.FindByName();
}

void UIBadge::Enabled()
{
    Listen(PlayerController::NewMarkRemoved, &UIBadge::Refresh);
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
    if (std::exchange(_count, badge.Count) < badge.Count) {
        StartRoutine(Hop());
    }
}

Routine UIBadge::Hop()
{
    Box* box = _view->Get<Box>();
    auto grow = [box](float part) { box->Look.scale = Lerp(0.3f, 1.0f, part); };
    co_await Tween(0.5f, Ease::OutBack, grow);
}

} // namespace Orvanne::Kestrune
