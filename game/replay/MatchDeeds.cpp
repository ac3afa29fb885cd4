/*
 * Turns a recording of what the bottom player did into short rows of numbers, and such rows back
 * into actions. `Take` fills the rows and the gamepad pairs; `Read` checks each value before using
 * it and throws rather than returning part of a match. Both sides share the order of the columns
 * and the list of reported actions, so a change to one has to be made in the other.
 */
#include "game/replay/MatchDeeds.h"

#include "engine/data/Fields.h"
#include "game/replay/MatchBuild.h"
#include "game/replay/Record.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

constexpr size_t Columns = 10;
/// Steps, more than two hours.
constexpr float LongestMatch = 400'000.0f;

std::vector<float> RowOf(const TennisAction& action)
{
    // `Read` finds the values by these positions, and `Columns` is their number. The height of the
    // position isn't kept and comes back as 0.
    std::vector<float> row{static_cast<float>(action.FrameNumber),
                           static_cast<float>(action.ActionType),
                           action.Position.x,
                           action.Position.z,
                           static_cast<float>(action.ShotType),
                           static_cast<float>(action.ShotTiming),
                           action.Power,
                           action.Precision,
                           static_cast<float>(action.IsFastMotion),
                           static_cast<float>(action.ShotCircleModifier)};
    // Zeros at the end are left out and filled in again by `Read`: 120, 3, 1.5, -2 and six zeros
    // become four numbers. The frame number stays even if it is 0, because sorting needs it.
    while (row.back() == 0.0f && row.size() > 1) {
        row.pop_back();
    }
    return row;
}

// Used in both directions: what isn't listed is neither taken nor accepted. Gamepad actions are
// missing here because they travel in `Held`.
bool IsReported(ActionsType type)
{
    using enum ActionsType;
    return type == SetMovePoint || type == SetHitPoint || type == SetServeHitPoint || type == NewServe ||
           type == ChangeShotType || type == AimShot || type == ActivatePowerShot || type == ServeToss ||
           type == SelectBoost || type == ServeGame || type == None;
}

} // namespace

void MatchDeeds::Describe(Fields& fields)
{
    fields("A", &MatchDeeds::Actions)("H", &MatchDeeds::Held)("V", &MatchDeeds::Build)("L", &MatchDeeds::Arena)(
        "B", &MatchDeeds::HasOpponentBoosts)("T", &MatchDeeds::HasTrialRacket)("S", &MatchDeeds::HasStandIn);
}

void MatchDeeds::Take(const Record& deeds)
{
    Build = MatchBuild::Id();
    // Serves go in before the player's actions; the stable sort below relies on it to keep them
    // first among equal frames. Rows are appended, so this expects an object that is still empty.
    for (const JudgeTennisAction& serve : deeds.JudgeTennisActions) {
        Actions.push_back({static_cast<float>(serve.FrameNumber), static_cast<float>(serve.ActionType)});
    }
    for (const TennisAction& action : deeds.TennisActions) {
        if (action.IsBottomPlayer && IsReported(action.ActionType)) {
            Actions.push_back(RowOf(action));
        } else if (action.IsBottomPlayer && action.ActionType == ActionsType::Gamepad) {
            // Two numbers for each change, the frame and what is held: 120, 3, 180, 0 means 3 from
            // frame 120 and 0 from 180.
            Held.push_back(action.FrameNumber);
            Held.push_back(static_cast<int32_t>(action.ShotType));
        }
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
        // Works on a copy. Short rows get their zeros back, and longer ones are cut to ten.
        row.resize(Columns);
        TennisAction& action = actions.emplace_back();
        // The new action is already in the list, so the one before it is second from the end.
        // Frames may repeat but not go back.
        auto last = actions.size() > 1 ? static_cast<float>(actions[actions.size() - 2].FrameNumber) : 0.0f;
        // Written as what must hold, so that a NaN in a checked column fails too.
        bool isSound = row[0] >= last && row[0] <= LongestMatch && row[6] >= 0.0f && row[7] >= 0.0f && row[7] <= 1.0f;
        for (int column : {1, 4, 5, 9}) {
            isSound &= row[column] >= 0.0f && row[column] < noEnum;
        }
        for (int column : {2, 3}) {
            isSound &= std::fabs(row[column]) <= farthest;
        }
        // The range is tested first, so the cast sees only numbers from 0 to below 32.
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
        action.ShotCircleModifier = static_cast<ShotCircleModifierType>(row[9]);
        action.IsBottomPlayer = true;
    }
    // A single number left at the end is ignored.
    for (size_t i = 0; i + 1 < Held.size(); i += 2) {
        if (Held[i] < 0 || static_cast<float>(Held[i]) > LongestMatch || Held[i + 1] < 0) {
            throw std::invalid_argument("Nobody holds such a gamepad");
        }
        TennisAction& action = actions.emplace_back();
        action.FrameNumber = Held[i];
        action.ActionType = ActionsType::Gamepad;
        action.ShotType = static_cast<ShotTypes>(Held[i + 1]);
        action.IsBottomPlayer = true;
    }
    // Within a frame, the rows stay ahead of the gamepad, which was added after them.
    std::stable_sort(actions.begin(), actions.end(),
                     [](const TennisAction& a, const TennisAction& b) { return a.FrameNumber < b.FrameNumber; });
    return actions;
}

int32_t MatchDeeds::SeedOf(const std::string& matchId)
{
    uint32_t hash = 0x811c9dc5u;
    // Each letter is taken as unsigned, so the seed is the same whether `char` has a sign or not.
    // The result may be negative.
    for (char letter : matchId) {
        hash = (hash ^ static_cast<uint8_t>(letter)) * 0x01000193u;
    }
    return static_cast<int32_t>(hash);
}

} // namespace Orvanne::Kestrune
