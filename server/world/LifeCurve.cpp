/*
 * Lives some simulated lives day by day and keeps their mean rating, level and skill upgrades as
 * one value a day. The constructor smooths these curves, then derives that of middling talent from
 * the smoothed ratings. Later they are only read: At goes from a day to a value, DayOf from a
 * rating back to a day.
 */
#include "server/world/LifeCurve.h"

#include "engine/data/DateTime.h"
#include "engine/math/Math.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Ratings.h"
#include "game/data/simulation/SimulatedPlayer.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

constexpr int Lives = 3;
constexpr int Days = 720;

double CountUpgrades(const PlayerSkills& skills)
{
    double sum = 0.0;
    for (int type = 0; type < SkillCount; ++type) {
        auto skill = static_cast<SkillPointType>(type);
        sum += PlayerDataUtility::GetShareOfSkill(skill) * (skills.GetCard(skill).Level - 1) / 100.0;
    }
    return sum;
}

/// Never falls, and goes evenly from week to week.
void Smoothen(std::vector<double>& values)
{
    constexpr size_t reach = 10;
    std::vector<double> smooth(values.size());
    for (size_t day = 0; day < values.size(); ++day) {
        // Near both ends the window shrinks on both sides alike: day 3 takes the mean of days 0 to
        // 6, day 0 keeps its own value.
        size_t around = std::min({day, values.size() - 1 - day, reach});
        double sum = 0.0;
        for (size_t near = day - around; near <= day + around; ++near) {
            sum += values[near];
        }
        smooth[day] = std::max(sum / static_cast<double>(2 * around + 1), day > 0 ? smooth[day - 1] : 0.0);
    }
    values = std::move(smooth);
}

} // namespace

LifeCurve::LifeCurve(const GameData& data) : _ratings(Days + 1), _levels(Days + 1), _skillUpgrades(Days + 1)
{
    for (int life = 1; life <= Lives; ++life) {
        SimulatedPlayer player({"life", 0}, data, DateTime(2027, 1, 1).Milliseconds(), life);
        for (size_t i = 0; i <= Days; ++i) {
            const SimulatedPlayer::Day& day = player.LiveDay();
            _ratings[i] += static_cast<double>(day.Rating) / Lives;
            _levels[i] += static_cast<double>(day.Level) / Lives;
            _skillUpgrades[i] += CountUpgrades(player.Profile().Skills) / Lives;
        }
    }
    Smoothen(_ratings);
    Smoothen(_levels);
    Smoothen(_skillUpgrades);
    for (size_t day = 0; day <= Days; ++day) {
        // Neither part ever falls, so the sum is sorted, as the search in DayOf needs.
        _middling.push_back(_ratings[day] + MiddlingTalent * std::min(static_cast<double>(day) / TalentDays, 1.0));
    }
}

double LifeCurve::At(const std::vector<double>& values, double days)
{
    double last = static_cast<double>(values.size() - 1);
    double day = std::clamp(days, 0.0, last);
    auto before = static_cast<size_t>(day);
    // Day 2.25 lies a quarter of the way from day 2 to day 3. On the last day both neighbours are
    // the same.
    size_t after = std::min(before + 1, values.size() - 1);
    return values[before] + (values[after] - values[before]) * (day - static_cast<double>(before));
}

double LifeCurve::DayOf(double rating) const
{
    auto found = std::lower_bound(_middling.begin(), _middling.end(), rating);
    // The first whole day that reaches the rating, or the last day when none does.
    return static_cast<double>(std::min(found - _middling.begin(), std::ptrdiff_t{Days}));
}

} // namespace Orvanne::Kestrune
