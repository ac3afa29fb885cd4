/*
 * Compares a left and a right value and shows them in one row with texts, colours and a
 * difference. Either side may lack a value, and a second value, shown in brackets, takes
 * precedence in the comparison when both sides have one. OnSetData asks IsDecided before
 * IsLeftBetter, because the latter also says yes to a tie.
 */
#include "game/ui/meta/StatisticsRecord.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<StatisticsRecordItem> statisticsRecordItemType;

} // namespace

bool StatisticsRecord::IsLeftBetter() const
{
    // Second values count only as a pair; otherwise the first ones are compared. A missing value
    // makes the answer no.
    bool hasSeconds = LeftValueSecond && RightValueSecond;
    const std::optional<int>& left = hasSeconds ? LeftValueSecond : LeftValue;
    const std::optional<int>& right = hasSeconds ? RightValueSecond : RightValue;
    return left && right && (IsInverted ? *left <= *right : *left >= *right);
}

bool StatisticsRecord::IsDecided() const
{
    // Equal second values mean a draw whatever the first ones are: 10 (4) against 8 (4) isn't
    // decided.
    return LeftValueSecond != RightValueSecond ||
           (!LeftValueSecond && LeftValue && RightValue && *LeftValue != *RightValue);
}

std::string StatisticsRecord::TextOf(std::optional<int> value, std::optional<int> second) const
{
    // The order matters: a second value is tested before IsPercent, so such a text carries no
    // percent sign.
    return !value      ? "–"
           : second    ? Format("{0} ({1})", *value, *second)
           : IsPercent ? Format("{0} %", *value)
                       : LocalizationManager::Number(*value);
}

std::string StatisticsRecord::DeltaText() const
{
    if (!ShowDelta || !LeftValue || !RightValue || *LeftValue == *RightValue) {
        return "";
    }
    int delta = *LeftValue - *RightValue;
    // The sign is written separately, so the number goes in without its own: 5 against 7 gives
    // "−2". IsInverted changes the colour, not this sign.
    return (delta > 0 ? "+" : "−") + LocalizationManager::Number(std::abs(delta));
}

void StatisticsRecordItem::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Title", &StatisticsRecordItem::_title)("Left", &StatisticsRecordItem::_left);
    fields("Right", &StatisticsRecordItem::_right)("Delta", &StatisticsRecordItem::_delta);
    fields.FindByName();
}

void StatisticsRecordItem::OnSetData()
{
    const StatisticsRecord& record = Data();
    const char* left = !record.IsDecided() ? "ink" : record.IsLeftBetter() ? "good" : "bad";
    _title->SetKey(record.NameKey);
    _left->SetText(record.LeftText());
    _left->SetColor(Palette::Get(left));
    _right->SetText(record.RightText());
    std::string delta = record.DeltaText();
    // Set both ways, so an item given new data shows its difference again after a record without
    // one.
    _delta->Object().SetActive(!delta.empty());
    _delta->SetText(delta);
    _delta->SetColor(Palette::Get(left));
}

} // namespace Orvanne::Kestrune
