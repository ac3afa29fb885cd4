#include "game/replay/MatchDeeds.h"

#include "engine/data/Fields.h"
#include "game/replay/Record.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

constexpr size_t Columns = 9;
/// Steps, more than two hours.
constexpr float LongestMatch = 400'000.0f;

std::vector<float> RowOf(const TennisAction& action)
{
    std::vector<float> row{static_cast<float>(action.FrameNumber),
                           static_cast<float>(action.ActionType),
                           action.Position.x,
                           action.Position.z,
                           static_cast<float>(action.ShotType),
                           static_cast<float>(action.ShotTiming),
                           action.Power,
                           action.Precision,
                           static_cast<float>(action.IsFastMotion)};
    while (row.back() == 0.0f && row.size() > 1) {
        row.pop_back();
    }
    return row;
}

bool IsReported(ActionsType type)
{
    using enum ActionsType;
    return type == SetMovePoint || type == SetHitPoint || type == SetServeHitPoint || type == NewServe ||
           type == ActivatePowerShot || type == ServeToss || type == SelectBoost || type == ServeGame;
}

} // namespace

void MatchDeeds::Describe(Fields& fields)
{
    fields("A", &MatchDeeds::Actions)("L", &MatchDeeds::Arena)("B", &MatchDeeds::HasOpponentBoosts)(
        "U", &MatchDeeds::IsUnclear);
}

void MatchDeeds::Take(const Record& deeds)
{
    for (const JudgeTennisAction& serve : deeds.JudgeTennisActions) {
        Actions.push_back({static_cast<float>(serve.FrameNumber), static_cast<float>(serve.ActionType)});
    }
    for (const TennisAction& action : deeds.TennisActions) {
        if (action.IsBottomPlayer && IsReported(action.ActionType)) {
            Actions.push_back(RowOf(action));
        }
        IsUnclear |= action.IsBottomPlayer && action.ActionType == ActionsType::None;
    }
    // In each step the serve comes first.
    std::stable_sort(Actions.begin(), Actions.end(), [](const auto& a, const auto& b) { return a[0] < b[0]; });
}

std::vector<TennisAction> MatchDeeds::Read() const
{
    constexpr float farthest = 30.0f;
    constexpr float noEnum = 32.0f;
    std::vector<TennisAction> actions;
    for (std::vector<float> row : Actions) {
        row.resize(Columns);
        TennisAction& action = actions.emplace_back();
        auto last = actions.size() > 1 ? static_cast<float>(actions[actions.size() - 2].FrameNumber) : 0.0f;
        bool isSound = row[0] >= last && row[0] <= LongestMatch && std::fabs(row[2]) <= farthest &&
                       std::fabs(row[3]) <= farthest && row[6] >= 0.0f && row[7] >= 0.0f && row[7] <= 1.0f;
        for (int column : {1, 4, 5}) {
            isSound &= row[column] >= 0.0f && row[column] < noEnum;
        }
        if (!isSound || !IsReported(static_cast<ActionsType>(row[1]))) {
            throw std::invalid_argument("No player does such things");
        }
        action.FrameNumber = static_cast<int32_t>(row[0]);
        action.ActionType = static_cast<ActionsType>(row[1]);
        action.Position = {row[2], 0.0f, row[3]};
        action.ShotType = static_cast<ShotTypes>(row[4]);
        action.ShotTiming = static_cast<TimingState>(row[5]);
        action.Power = row[6];
        action.Precision = row[7];
        action.IsFastMotion = row[8] != 0.0f;
        action.IsBottomPlayer = true;
    }
    return actions;
}

int32_t MatchDeeds::SeedOf(const std::string& matchId)
{
    uint32_t hash = 0x811c9dc5u;
    for (char letter : matchId) {
        hash = (hash ^ static_cast<uint8_t>(letter)) * 0x01000193u;
    }
    return static_cast<int32_t>(hash);
}

} // namespace Orvanne::Kestrune
