#pragma once

#include <vector>

namespace Orvanne::Kestrune {

class GameData;

/// What days of playing bring, by the game's own tables: the mean of some simulated lives of somebody without talent
/// who plays five matches a day.
class LifeCurve
{
public:
    explicit LifeCurve(const GameData& data);

    double Rating(double days) const { return At(_ratings, days); }
    double Level(double days) const { return At(_levels, days); }
    /// Upgrades of a skill card; those that count on court more than others do here too.
    double SkillUpgrades(double days) const { return At(_skillUpgrades, days); }
    /// When somebody of middling talent has that rating.
    double DayOf(double rating) const;

    /// After that many days everybody has all of his talent's points.
    static constexpr double TalentDays = 10.0;
    static constexpr double MiddlingTalent = 200.0;

private:
    static double At(const std::vector<double>& values, double days);

    // One value a day.
    std::vector<double> _ratings;
    std::vector<double> _levels;
    std::vector<double> _skillUpgrades;
    std::vector<double> _middling;
};

} // namespace Orvanne::Kestrune
