#pragma once

#include "engine/ui/ListView.h"

#include <optional>

namespace Orvanne {
class Label;
class Shape;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// A line of somebody's statistics, ready to be read.
struct SoloStatRecord
{
    std::string LocKey;
    std::string Value;
};

/// A number of two players side by side.
struct StatisticsRecord
{
    std::string NameKey;
    bool IsPercent = false;
    /// Less is better.
    bool IsInverted = false;
    // Absent where nothing is known. The second values, where there are any, decide who is better.
    std::optional<int> LeftValue;
    std::optional<int> LeftValueSecond;
    std::optional<int> RightValue;
    std::optional<int> RightValueSecond;
    bool ShowDelta = false;
    int Priority = 0;

    /// Also when both are the same.
    bool IsLeftBetter() const;
    /// One of them is better.
    bool IsDecided() const;
    std::string LeftText() const { return TextOf(LeftValue, LeftValueSecond); }
    std::string RightText() const { return TextOf(RightValue, RightValueSecond); }
    /// "+2" or "−3"; empty when there is nothing to say.
    std::string DeltaText() const;

private:
    std::string TextOf(std::optional<int> value, std::optional<int> second) const;
};

/// `content/ui/rows/StatisticsRecord.json`
class StatisticsRecordItem final : public ListItem<StatisticsRecord>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;

    Ref<Label> _title;
    Ref<Label> _left;
    Ref<Label> _right;
    Ref<Label> _delta;
};

} // namespace Orvanne::Kestrune
