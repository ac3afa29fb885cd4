/*
 * Shows one skill or item large, and lets the player upgrade, wear or colour it. `Show` stores the
 * name of the card, `Fill` reads its `CardDetails` anew and everything visible follows from these.
 * Commands answer through the events heard in `Enabled`: `OnChanged` fills again and celebrates if
 * the level has risen. If a command fails, the window is filled from the profile again and the
 * error is shown. The sheet's turning up and the celebration share the handle `_moving`, so one is
 * stopped before the other starts.
 */
#include "game/ui/player/CardWindow.h"

#include "engine/data/Palette.h"
#include "engine/ui/Button.h"
#include "engine/ui/IconView.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/CardCommands.h"
#include "game/player/LookCommands.h"
#include "game/player/PlayerController.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubPerson.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/Bar.h"
#include "game/ui/look/ChalkSpray.h"
#include "game/ui/look/CourtPicture.h"
#include "game/ui/look/GearView.h"
#include "game/ui/look/TextCounterAnimation.h"
#include "game/ui/look/TurnUp.h"
#include "game/ui/meta/BudgetPanel.h"
#include "game/ui/meta/NotEnoughCoins.h"
#include "game/ui/meta/PriceView.h"
#include "game/ui/player/BonusRows.h"
#include "game/ui/player/ColorizeWindow.h"
#include "game/ui/player/TryOn.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CardWindow> cardWindowType;

constexpr float FallSeconds = 0.18f;
/// Of the card, when the new level hits it.
constexpr float Lean = 2.0f;

void Play(UISounds sound)
{
    if (Grid::SND()) {
        Grid::SND()->PlayUISound(sound);
    }
}

// Empty for no gain, so that the label shows nothing instead of +0 %.
std::string Gained(int gain)
{
    return gain > 0 ? Format("+{0} %", gain) : "";
}

} // namespace

void CardWindow::Describe(Fields& fields)
{
    using Me = CardWindow;
    UIWindow::Describe(fields);
    fields("Sheet", &Me::_sheet)("Court", &Me::_court)("Gear", &Me::_gear)("Drawing", &Me::_icon);
    fields("Level", &Me::_level)("LevelText", &Me::_levelText)("Fall", &Me::_fall);
    fields("NewLevel", &Me::_newLevel)("NewLevelShade", &Me::_newLevelShade)("Chalk", &Me::_chalk);
    fields("Name", &Me::_name)("Worth", &Me::_worth)("Value", &Me::_value)("Gain", &Me::_gain);
    fields("Description", &Me::_description)("Bonuses", &Me::_bonuses)("Need", &Me::_need)("NeedText", &Me::_needText);
    fields("Next", &Me::_next)("Experience", &Me::_experience)("Wear", &Me::_wear)("Upgrade", &Me::_upgrade);
    fields("Colors", &Me::_colors)("Star", &Me::_star)("Best", &Me::_best)("ShowBonuses", &Me::ShowBonuses);
    fields("OnUpgrade", &Me::OnUpgrade)("OnWear", &Me::OnWear)("OnColors", &Me::OnColors);
    fields.FindByName();
}

void CardWindow::Show(const CardName& card, const Box* from)
{
    // Asked before the window opens, while the box the card comes from is still where the player
    // touched it.
    std::optional<Vector2> place = PlaceOf(from);
    auto& window = UIManager::Open<CardWindow>();
    window._card = card;
    // What a former celebration may have left: it is stopped, and its falling number hidden.
    window._fall->Object().SetActive(false);
    window._moving.Stop();
    // Quietly, since `_details` still belongs to the card before; `Fill` shows the bonuses right
    // after.
    window._best->SetOnQuietly(false);
    window.Fill();
    // After `Fill`, for the marker of a new item is removed here and the details should be read
    // first.
    window.Demonstrate();
    AnalyticsHelper::OpenCardInstance(window._details.IsGear ? "EquipmentCardInstance" : "SkillCardInstance");
    if (window._details.IsGear) {
        AnalyticsSystem::LogAppEvent("equipment_info");
    }
    Play(UISounds::CardRotation);
    window._moving = window.StartRoutine(TurnUp(*window._sheet, place));
}

void CardWindow::Enabled()
{
    Listen(PlayerController::SkillUpgraded, &CardWindow::OnChanged);
    Listen(PlayerController::EquipmentUpgraded, &CardWindow::OnChanged);
    Listen(PlayerController::EquipmentChanged, &CardWindow::OnChanged);
    // Coins change only what can be paid, so the buttons are enough and the picture and the
    // bonuses are left alone.
    Listen(PlayerController::CoinsCountChanged, &CardWindow::ShowButtons);
}

void CardWindow::OnClosed()
{
    Play(UISounds::CardRotationBack);
    // Undoes what `Demonstrate` did: gear that was tried on is put back, and the move of a skill
    // ends.
    if (_details.IsGear) {
        PutBack();
    } else if (ClubPerson* player = ClubPeople::Player()) {
        player->ShowMove("");
    }
}

void CardWindow::OnChanged()
{
    // Read before `Fill` replaces the details. The events don't say which card they mean; for
    // another one the level stays the same and nothing is celebrated. Nor is it when a card goes
    // from 0 to 1, since it had no level before.
    int former = _details.Level;
    Fill();
    if (_details.Level > former && former > 0) {
        _moving.Stop();
        _moving = StartRoutine(Celebrate());
    }
}

void CardWindow::Fill()
{
    // Looked up by name each time, because the profile and its cards may have been replaced since.
    _details = CardDetails::Of(Player(), _card);
    ShowPicture();
    _name->SetText(_details.Name);
    _description->SetText(_details.LockedUntil > 0
                              ? LocalizationManager::Format("general.level.format", _details.LockedUntil)
                              : _details.Description);
    // Gear has no description of its own, so the line is hidden unless it tells the level that
    // unlocks the item.
    _description->Object().SetActive(!_details.Description.empty() || _details.LockedUntil > 0);
    ShowBonuses();

    _need->Object().SetActive(_details.IsOwned && _details.LockedUntil == 0);
    // A complete card has `Needed` 0 and must not get to the division. 3 of 10 cards give 0.3, and
    // 12 of 10 give 1.2.
    _need->Value =
        _details.IsComplete() ? 0.0f : static_cast<float>(_details.Have) / static_cast<float>(_details.Needed);
    _need->Fill = Palette::Get(_details.CanUpgrade() ? "ball" : "need");
    if (_details.IsComplete()) {
        _needText->SetKey("general.max");
    } else {
        _needText->SetText(Format("{0}/{1}", _details.Have, _details.Needed));
    }
    _next->SetActive(_details.IsOwned && !_details.IsComplete() && _details.LockedUntil == 0);
    _experience->SetText(Format("+{0}", _details.Experience));
    ShowButtons();
}

void CardWindow::ShowPicture()
{
    // Also brings the drawing back if a celebration that had hidden it was stopped.
    _icon->Object().SetActive(!_details.IsGear);
    if (const auto* skill = std::get_if<SkillPointType>(&_card)) {
        // The window may have shown gear before, which would otherwise stay on the court.
        _gear->Clear();
        const UserParametrInfo& info = *Player().Skills.GetCard(*skill).Card;
        _court->SetPaint(_details.LockedUntil > 0 ? "locked" : CardPaint(info.Progression->CardBackgroundColors));
        _court->Dots = 0;
        _icon->SetIcon(info.Icon());
        return;
    }
    auto item = Player().Inventory.FindCard(std::get<int>(_card));
    _gear->SetItem(*item);
    _court->ShowRarity(*item->Card);
}

void CardWindow::ShowLevel()
{
    bool isBest = _best->IsOn();
    // With the highest level on show the badge is not lit, even if an upgrade is possible now.
    bool isReady = _details.CanUpgrade() && !isBest;
    _levelText->SetText(std::to_string(isBest ? _details.MaxLevel : _details.Level));
    // An item that isn't owned has level 0 and no badge, unless the highest level is asked for.
    _level->Object().SetActive(_details.Level > 0 || isBest);
    _level->Fill = Palette::Get(isReady ? "ball" : "night");
    _levelText->SetColor(Palette::Get(isReady ? "ink" : isBest ? "need" : "white"));
}

void CardWindow::ShowBonuses()
{
    ShowLevel();
    bool isSkill = !_details.IsGear;
    bool isBest = _best->IsOn();
    _worth->SetActive(isSkill && _details.LockedUntil == 0);
    _bonuses->SetActive(false);
    if (isSkill) {
        // Relies on `CardDetails::Of` giving a skill exactly one bonus; if there were none, `at`
        // would throw.
        const CardDetails::Bonus& bonus = _details.Bonuses.at(0);
        _value->SetTargetValue(isBest ? bonus.AtBest : bonus.Value, !IsShown());
        _gain->SetText(isBest ? "" : Gained(bonus.Gain));
        return;
    }
    // Qualified, because the method of the same name hides the function.
    Kestrune::ShowBonuses(*_bonuses, _details, isBest ? BonusesToShow::AtBest : BonusesToShow::All);
}

void CardWindow::ShowButtons()
{
    bool canWear = _details.IsOwned && _details.IsGear && !_details.IsWorn;
    _wear->SetActive(canWear);
    // `IsGear` has to come first: for a skill the variant holds no `int`, and `std::get` would
    // throw.
    bool isRacket =
        _details.IsGear && Player().Inventory.FindCard(std::get<int>(_card))->Card->Slot == EquipmentSlot::Racket;
    _wear->GetInChildren<Label>(true)->SetKey(isRacket ? "player.card.use" : "player.card.wear");
    _colors->SetActive(_details.HasColors);
    _best->Object().SetActive(!_details.IsComplete());
    SceneObject& upgrade = _upgrade->Object();
    upgrade.SetActive(_details.IsOwned && !_details.IsComplete() && _details.LockedUntil == 0);
    // The button stays in sight with too few cards, but can't be pressed. Missing coins don't
    // disable it: `OnUpgrade` answers those.
    upgrade.Get<Button>()->SetInteractable(_details.CanUpgrade());
    _upgrade->SetPrice(_details.Price);
}

void CardWindow::Demonstrate()
{
    if (const auto* skill = std::get_if<SkillPointType>(&_card)) {
        if (ClubPerson* player = ClubPeople::Player()) {
            const UserParametrInfo& info = *Player().Skills.GetCard(*skill).Card;
            player->ShowMove(info.SkillViewAnimation, info.IsSkillViewUseRacket);
        }
        return;
    }
    auto item = Player().Inventory.FindCard(std::get<int>(_card));
    AnalyticsHelper::ViewItemDetails(*item->Card);
    // Worn only for show until the window closes; `Wear` is what really changes the equipment.
    TryOn(item);
    if (item->IsMarkedAsNew) {
        Commands::RemoveEquipmentMarker(item->Id());
    }
}

void CardWindow::OnUpgrade()
{
    if (!_upgrade->CanPay()) {
        ShowNotEnoughCoins(_details.Price);
        return;
    }
    Play(UISounds::CardActivation);
    // Nobody waits for the task, so `Upgrade` catches its failures itself.
    Upgrade();
}

Task<> CardWindow::Upgrade()
{
    std::exception_ptr failure;
    try {
        const auto* skill = std::get_if<SkillPointType>(&_card);
        // The header shows the experience when it has flown there.
        auto experience = BudgetPanel::PrepareAnimation(BudgetItem::Level, _details.Experience);
        // Awaited only after the animation has been set off, so that the star doesn't wait for the
        // answer. The experience is taken before the command, whose event may make `Fill` replace
        // `_details`.
        Task<> upgrading = skill ? Commands::UpgradeSkill(*skill) : Commands::UpgradeEquipment(std::get<int>(_card));
        BudgetPanel::CardUpgradeAnimation(*_star, std::move(experience));
        co_await upgrading;
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure) {
        // The profile is again as the server has it, and so is the card.
        _moving.Stop();
        // A celebration stopped halfway doesn't tidy up after itself: the number would hang over
        // the card and the sheet would stay tilted. `Fill` brings back the drawing.
        _fall->Object().SetActive(false);
        _sheet->Look = {};
        Fill();
        UIManager::ShowErrorMessage(failure);
    }
}

// The new number drops onto the card, chalk bursts and the card sways; the number stays for a
// moment and fades, about 1.6 seconds in all. It can be stopped at any wait, so whoever stops it
// has to put the looks back.
Routine CardWindow::Celebrate()
{
    _newLevel->SetText(std::to_string(_details.Level));
    _newLevelShade->SetText(std::to_string(_details.Level));
    _fall->Object().SetActive(true);
    _icon->Object().SetActive(false);
    Box::Appearance& fall = _fall->Look;
    // The fade at the end of the last celebration left it at 0.
    fall.alpha = 1.0f;
    // Falls and shrinks together: halfway the scale is 1.3 and the shift 30, at the end 1 and 0.
    co_await Tween(FallSeconds, Ease::InQuad, [&fall](float part) {
        fall.scale = Lerp(1.6f, 1.0f, part);
        fall.shift.y = 60.0f * (1.0f - part);
    });
    _chalk->Burst();
    Box::Appearance& card = _sheet->Look;
    // Half a sine wave: the angle goes from 0 to `Lean` and back to 0.
    co_await Tween(0.35f, Ease::OutCubic, [&card](float part) { card.angle = Lean * std::sin(Pi * part); });
    // Clears what rounding leaves of the angle, since the sine of `Pi` is not exactly 0 in floats.
    card = {};
    co_await RealSeconds(0.9f);
    co_await Tween(0.2f, Ease::InQuad, [&fall](float part) { fall.alpha = 1.0f - part; });
    _fall->Object().SetActive(false);
    // Asked again and not simply switched on: gear has its own view and no drawing.
    _icon->Object().SetActive(!_details.IsGear);
}

void CardWindow::OnWear()
{
    Play(UISounds::CardMenu);
    Wear();
}

Task<> CardWindow::Wear()
{
    std::exception_ptr failure;
    try {
        // Only gear gets here, because `ShowButtons` hides the button for skills. On success
        // `EquipmentChanged` brings the window up to date.
        Task<> wearing = Commands::SetEquipment(std::get<int>(_card));
        co_await wearing;
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure) {
        Fill();
        UIManager::ShowErrorMessage(failure);
    }
}

void CardWindow::OnColors()
{
    // Taken before `Close`, so that nothing is read from this window afterwards. `HasColors` is
    // set only for gear, so the variant holds an id here.
    int item = std::get<int>(_card);
    AnalyticsSystem::LogAppEvent("equipment_colorize");
    Close(nullptr);
    ColorizeWindow::Show(item);
}

void CardWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
