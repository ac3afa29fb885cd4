/*
 * Keeps a card's parts in step with its stored values. The state setters write a value and call
 * Refresh, which works out paint, icon, level and marks anew and ends with ShowNeed for the bar.
 * Frame drives the press and the counting up, while OpenLock and TurnOver tween the look of the
 * icon or of the card. Readiness hangs on the number shown, not on the one owned, so frame and
 * colours change only when the count gets there.
 */
#include "game/ui/look/CardView.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/IconView.h"
#include "engine/ui/Outline.h"
#include "engine/ui/Shape.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/EquipmentCardInstance.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/look/Bar.h"
#include "game/ui/look/CourtPicture.h"
#include "game/ui/look/GearView.h"
#include "game/ui/look/TextCounterAnimation.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CardView> cardViewType;

constexpr float CardCorner = 10.0f;
constexpr float FrameWidth = 4.0f;
constexpr float EdgeHeight = 3.0f;
constexpr float CardTurnSeconds = 0.15f; // to the edge, and as long from there
constexpr float PressSeconds = 0.06f;
constexpr float CountSpeed = 0.8f;

} // namespace

void CardView::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("paint", &CardView::_paint)("icon", &CardView::_iconName)("nameKey", &CardView::_nameKey);
    fields("gear", &CardView::_gearId);
    fields("level", &CardView::_levelNumber)("have", &CardView::_have)("needed", &CardView::_needed);
    fields("hasNeed", &CardView::_hasNeed)("lockedUntil", &CardView::_lockedUntil)("count", &CardView::_countNumber);
    fields("dots", &CardView::_dots)("chosen", &CardView::_isChosen)("new", &CardView::_isNew);
    fields("Court", &CardView::_court)("Awning", &CardView::_awning)("Icon", &CardView::_icon)("Picture",
                                                                                               &CardView::_picture);
    fields("Name", &CardView::_name)("Level", &CardView::_level)("LevelText", &CardView::_levelText);
    fields("Need", &CardView::_need)("NeedText", &CardView::_needText)("Lock", &CardView::_lock);
    fields("New", &CardView::_new)("Count", &CardView::_count)("CountText", &CardView::_countText);
    fields("Gear", &CardView::_gear)("Back", &CardView::_back);
    fields.FindByName();
}

void CardView::Started()
{
    // The key comes before the gear, whose own name replaces it.
    if (!_nameKey.empty()) {
        _name->SetKey(_nameKey);
    }
    if (_gearId != 0) {
        SetGear(*GameData::Instance().FindEquipment(_gearId));
    }
    // Uses the stored format, so an amount set before the start keeps its plus sign.
    ShowCount(_countFormat, _countNumber, false);
    Refresh();
}

void CardView::SetPaint(CardPaint paint)
{
    _paint = std::move(paint);
    Refresh();
}

void CardView::SetIcon(std::string icon)
{
    _iconName = std::move(icon);
    _gear->Clear();
    _dots = 0;
    Refresh();
}

void CardView::SetGear(const EquipmentItem& item)
{
    // The gear view needs the item first, because ShowRarity asks it whether there is a model.
    _gear->SetItem(item);
    ShowRarity(item);
}

void CardView::SetGear(const Brisquell::EquipmentCardInstance& item)
{
    _gear->SetItem(item);
    ShowRarity(*item.Card);
}

// Writes the fields directly and refreshes once; SetIcon would clear the gear that has just been
// set.
void CardView::ShowRarity(const EquipmentItem& item)
{
    _dots = CourtPicture::DotsOf(item);
    _paint = CourtPicture::PaintOf(item);
    // What is worn to show nothing has no model.
    _iconName = _gear->HasModel() ? "" : "close";
    _picture->SetTexture(nullptr);
    SetName(item.LocalizedName());
    Refresh();
}

void CardView::SetName(std::string_view name)
{
    _name->SetText(name);
}

void CardView::SetLevel(int level)
{
    _levelNumber = level;
    Refresh();
}

void CardView::SetLevelUps(int levels)
{
    _levelUps = levels;
    Refresh();
}

void CardView::SetNeed(int have, int needed)
{
    _hasNeed = true;
    _have = have;
    _needed = needed;
    // Shows the new number at once. CountFrom has to come after SetNeed: it compares with _have,
    // and its counting would end here.
    _counted = 1.0f;
    Refresh();
}

void CardView::HideNeed()
{
    _hasNeed = false;
    Refresh();
}

// _counted starts below 0 and ShownHave clamps it, so at 0.8 a second the old number stands for
// about 0.31 seconds and then runs for 1.25. If nothing has been added, nothing happens.
void CardView::CountFrom(int seen)
{
    if (seen < _have) {
        _seen = seen;
        _counted = -0.25f; // stands still for a moment
        Refresh();
    }
}

// Cuts down to whole cards: from 4 seen to 10 owned, half the way shows 7.
int CardView::ShownHave() const
{
    return static_cast<int>(Lerp(static_cast<float>(_seen), static_cast<float>(_have), Clamp01(_counted)));
}

void CardView::SetLocked(int fromLevel)
{
    _lockedUntil = fromLevel;
    _isOpening = false;
    // Takes back the shift, angle and fading of OpenLock, or the new drawing would stay invisible.
    // The look is assigned in place, so the reference that OpenLock holds still reaches it.
    _icon->Element().Look = {};
    Refresh();
}

// Takes about 1.5 seconds. The card counts as locked until SetLocked(0) in the middle, so paint
// and icon change while the icon is fully faded. The looks are held by reference across the waits
// and have to outlive them.
Routine CardView::OpenLock()
{
    _isOpening = true;
    Refresh();
    Box::Appearance& drawing = _icon->Element().Look;
    Box::Appearance& card = Element().Look;
    co_await Tween(0.25f, Ease::OutBack, [&drawing](float part) { drawing.scale = Lerp(0.4f, 1.0f, part); });
    co_await Tween(0.5f, Ease::OutBack, [&drawing](float part) { drawing.angle = -30.0f * part; });
    co_await Tween(0.25f, Ease::InQuad, [&drawing](float part) {
        drawing.shift.y = -70.0f * part;
        drawing.alpha = 1.0f - part;
    });
    SetLocked(0);
    // It falls into its place as a new level does.
    co_await Tween(0.18f, Ease::InQuad, [&drawing](float part) { drawing.scale = Lerp(1.6f, 1.0f, part); });
    co_await Tween(0.35f, Ease::OutCubic, [&card](float part) { card.angle = 2.0f * std::sin(Pi * part); });
    // The sine of Pi isn't quite 0 in floats; this sets the card exactly straight.
    card.angle = 0.0f;
}

void CardView::SetChosen(bool isChosen)
{
    _isChosen = isChosen;
    Refresh();
}

void CardView::SetNew(bool isNew)
{
    _isNew = isNew;
    Refresh();
}

void CardView::SetCount(int count, bool runs)
{
    ShowCount("×{0}", count, runs);
}

void CardView::SetAmount(int amount, bool runs)
{
    ShowCount("+{0}", amount, runs);
}

// Keeps the pointer and not the text, so the format has to outlive the card, as the literals of
// SetCount and SetAmount do. Both share one corner: the later call wins.
void CardView::ShowCount(const char* format, int count, bool runs)
{
    _countFormat = format;
    _countNumber = count;
    _count->SetActive(count > 0 && !_back->IsActive());
    _countText->SetFormat(format);
    _countText->SetTargetValue(count, !runs);
}

// Uses the same conditions as ShowCount and Refresh. They have to agree, or a later refresh would
// bring a mark back on a turned card.
void CardView::SetTurned(bool isTurned)
{
    _back->SetActive(isTurned);
    _count->SetActive(_countNumber > 0 && !isTurned);
    _new->SetActive(_isNew && !isTurned);
}

// The sides change at 90 degrees, when the card stands on its edge. It then goes back to 0 and not
// on to 180, which would show the new side mirrored.
Routine CardView::TurnOver()
{
    Box::Appearance& look = Element().Look;
    bool isTurned = !_back->IsActive(); // somebody may open it meanwhile
    co_await Tween(CardTurnSeconds, Ease::InQuad, [&look](float part) { look.turn = 90.0f * part; });
    SetTurned(isTurned);
    co_await Tween(CardTurnSeconds, Ease::OutQuad, [&look](float part) { look.turn = 90.0f * (1.0f - part); });
}

void CardView::Frame()
{
    auto* button = Object().Get<Button>();
    bool isPressed = button && button->CurrentState() == Button::State::Pressed;
    // Fully pressed after 0.06 seconds, at 0.96 of the size. The scale is written only while this
    // value changes.
    float pressed = MoveTowards(_pressed, isPressed ? 1.0f : 0.0f, Time::UnscaledDeltaTime() / PressSeconds);
    if (pressed != _pressed) {
        _pressed = pressed;
        Element().Look.scale = 1.0f - 0.04f * pressed;
    }
    // The step that passes 1 still refreshes, so the full number is the last one shown.
    if (_counted < 1.0f) {
        _counted += Time::UnscaledDeltaTime() * CountSpeed;
        Refresh();
    }
}

void CardView::Refresh()
{
    bool isLocked = _lockedUntil > 0;
    bool isBoost = _paint.IsStriped();
    _court->Object().SetActive(!isBoost);
    _awning->Object().SetActive(isBoost);
    _awning->IsLocked = isLocked;
    // Only the picture gets the locked paint; _paint is kept for when the lock opens.
    _court->SetPaint(isLocked ? "locked" : _paint);
    _court->Dots = isLocked ? 0 : _dots;
    _icon->SetIcon(_isOpening ? "lock" : _iconName);
    _icon->Tint = isLocked ? Color(1.0f, 1.0f, 1.0f, 0.55f) : _paint.IsBright() ? Palette::Get("ink") : Color::White();
    _name->SetColor(Palette::Get(isLocked ? "ink-2" : "ink"));

    bool canGoUp = IsReady() || _levelUps > 0;
    _level->Object().SetActive(_levelNumber > 0 || _levelUps > 0);
    _level->Fill = Palette::Get(canGoUp ? "ball" : "night");
    // Grows out of the frame where there is one.
    _level->Corners.radii[0] = _isChosen || IsReady() ? 0.0f : CardCorner;
    _levelText->SetText(_levelUps > 0 ? Format("+{0}", _levelUps) : std::to_string(_levelNumber));
    _levelText->SetColor(Palette::Get(canGoUp ? "ink" : "white"));
    _new->SetActive(_isNew && !_back->IsActive());
    _gear->IsPale = isLocked;
    ShowNeed();
}

void CardView::ShowNeed()
{
    bool isLocked = _lockedUntil > 0;
    _need->Object().SetActive(_hasNeed);
    _lock->Object().SetActive(isLocked);
    // Testing _needed first keeps the division from 0; 3 of 4 gives 0.75.
    _need->Value = isLocked || _needed == 0 ? 0.0f : static_cast<float>(ShownHave()) / static_cast<float>(_needed);
    _need->Fill = Palette::Get(IsReady() ? "ball" : "need");
    if (isLocked) {
        _needText->SetText(LocalizationManager::Format("general.level.format", _lockedUntil));
    } else if (_needed == 0) {
        _needText->SetKey("general.max");
    } else {
        _needText->SetText(Format("{0}/{1}", ShownHave(), _needed));
    }
    _needText->SetColor(Palette::Get(isLocked ? "ink-2" : "ink"));
}

void CardView::Paint(Painter& painter, const Surface& surface)
{
    float scale = surface.scale;
    // Grows the area on each side and moves it down; y runs upwards. With 4 grown, 3 lowered and
    // scale 1, a card of 100 by 140 gives a sheet of 108 by 148 that ends 7 below the card. The
    // corner grows along to 14, so the frame is equally wide around it.
    auto paper = [&](float grown, float lowered, Color color) {
        Rect area = surface.area;
        area = {area.x - grown * scale, area.y - (grown + lowered) * scale, area.width + 2.0f * grown * scale,
                area.height + 2.0f * grown * scale};
        float round = (CardCorner + grown) * scale;
        Outline::Rectangle(area, {round, round, round, round}).Fill(painter, color);
    };
    // Refresh squares a corner of the level's shape by the same condition; change both together.
    // Sheets go from back to front, the white face last.
    if (_isChosen || IsReady()) {
        paper(FrameWidth, EdgeHeight, Palette::Get(_isChosen ? "night" : "ball-2"));
        paper(FrameWidth, 0.0f, Palette::Get(_isChosen ? "night" : "ball"));
    } else {
        paper(0.0f, EdgeHeight, Palette::Get("linen-3"));
    }
    paper(0.0f, 0.0f, Color::White());
}

} // namespace Orvanne::Kestrune
