/*
 * Picks a lob's height by trying heights in steps and working out, for each, how far the opponent
 * can run before he meets the ball. Low and high lobs are searched apart, and a low one is taken
 * only when it is clearly better. Chance then moves the choice, the more so the less skill the
 * player has. One overload reads the opponent from the current match, the other is handed him.
 */
#include "game/match/ball/LobHeight.h"

#include "game/core/Log.h"
#include "game/core/LogSettings.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/match/ball/IBallMatch.h"
#include "game/match/ball/PhysicConsts.h"
#include "game/match/characters/HitInfo.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float gravity = PhysicConsts::gravityMagnitude;
constexpr float LobStep = 0.2f;
/// A low lob must be that much better than a high one.
constexpr float HighLobDistDifference = 0.3f;

/// Seconds that a player loses who turns, runs, and turns again.
constexpr float TurnAllowance = 0.15f;
constexpr float BackpedalingSpeed = 0.8f;

// The height with the best margin and the one with the longest run may differ, so both are kept.
// Of equal heights the lowest stays.
struct Best
{
    float margin = -std::numeric_limits<float>::max();
    float heightOfMargin = 0.0f;
    float runDistance = -std::numeric_limits<float>::max();
    float heightOfRun = 0.0f;
};

Best CalcSuggestedLobHeightRange(const HitInfo& hit, float from, float to, const LobHeight::Opponent& opponent)
{
    Best best;
    for (float height = from; height <= to; height += LobStep) {
        LobHeight::Chance chance = LobHeight::CalcSuggestedLobHeightCore(hit, height, opponent);
        if (chance.RunDistance > best.runDistance) {
            best.runDistance = chance.RunDistance;
            best.heightOfRun = height;
        }
        if (chance.Margin > best.margin) {
            best.margin = chance.Margin;
            best.heightOfMargin = height;
        }
    }
    return best;
}

} // namespace

float LobHeight::CalcSuggestedLobHeight(const HitInfo& hit, const PlayerSkills& skills)
{
    const IBallMatch& match = IBallMatch::Current();
    PlayerCourtSides side = Invert(hit.ShotFromCourtSide);
    return CalcSuggestedLobHeight(hit, skills.GetPhysicalValue(SkillPointType::LobShotSkill),
                                  {match.GetPosition(side),
                                   match.GetFinalSkills(side).GetPhysicalValue(SkillPointType::Speed),
                                   match.GetMaxSmashHeight(side)});
}

float LobHeight::CalcSuggestedLobHeight(const HitInfo& hit, float lobSkill, const Opponent& opponent)
{
    const PhysicConsts::Tunables& tuned = PhysicConsts::Tuned();
    Best low = CalcSuggestedLobHeightRange(hit, tuned.MinLobHeight, tuned.MidLobHeight, opponent);
    Best high = CalcSuggestedLobHeightRange(hit, tuned.MidLobHeight, tuned.MaxLobHeight, opponent);
    // A low margin of 1.0 against a high one of 0.8 isn't enough: the high lob is taken, at the
    // height that makes him run furthest.
    bool isLow = low.margin - high.margin > HighLobDistDifference;
    // He would reach even the best low lob with more than five metres to spare.
    if (low.margin > high.margin && low.margin < -5.0f) {
        isLow = false;
    }
    float choice = isLow ? low.heightOfMargin : high.heightOfRun;

    // Skill 100 leaves no spread, skill 50 half of it. A random value of 0.5 hits the choice
    // itself, 0 and 1 the ends of the range.
    float spread = tuned.InitialLobRange * (1.0f - lobSkill / 100.0f);
    float lowest = choice - spread / 2.0f;
    float height = lowest + hit.NormalRandomValue * spread;
    height = height > tuned.MinLobHeight ? height : tuned.MinLobHeight;
    if constexpr (LogSettings::DebugPhysics) {
        Log::Write(LogCategory::Match, "Low lobs (best = {0:0.0}: {1:0.0})", low.heightOfMargin, low.margin);
        Log::Write(LogCategory::Match, "High lobs (best = {0:0.0}: {1:0.0})", high.heightOfRun, high.margin);
        Log::Write(LogCategory::Match, "Optimal h = {0:0.0}, chosen h = {1:0.0}, range = [{2:0.0}, {3:0.0}]", choice,
                   height, lowest, lowest + spread);
    }
    return height;
}

LobHeight::Chance LobHeight::CalcSuggestedLobHeightCore(const HitInfo& hit, float height, const Opponent& opponent)
{
    // A throw without air that reaches this height and the target.
    float distance = Distance(hit.StartPos, hit.TargetPos);
    // `up` is the speed that just climbs to `height`. Up and down take 2·up/gravity seconds, in
    // which `along` covers the distance.
    float up = std::sqrt(2.0f * height * gravity);
    float along = distance * gravity / (2.0f * up);
    float speed = std::sqrt(up * up + along * along);
    float angle = std::asin(distance * gravity / (speed * speed)) / 2.0f;
    float cosine = std::cos(angle);
    float tangent = std::tan(angle);

    // Its height over the ground covered x is x·tangent − bend·x².
    float bend = gravity / (2.0f * speed * speed * cosine * cosine);
    // Below 0 the arc never gets as high as he can smash. Otherwise the larger root is where the
    // ball has come down to that height again.
    float discriminant = tangent * tangent - 4.0f * bend * opponent.MaxSmashHeight;
    float duration;
    float meeting;
    float run;
    if (discriminant < 0.0f) {
        // Always low enough for him.
        duration = 2.0f * speed * std::sin(angle) / gravity;
        // The ball is over z = 0 after this share of its way: from -11 to 10.5 that is 11/21.5,
        // about 0.51.
        float overNet = duration * -hit.StartPos.z / (hit.TargetPos.z - hit.StartPos.z);
        meeting = FindReceivingPoint(opponent.Position, hit.StartPos, hit.TargetPos, overNet, duration);
        run = meeting * opponent.Speed;
    } else {
        float reachable = (tangent + std::sqrt(discriminant)) / (2.0f * bend);
        duration = distance / (speed * cosine);
        meeting =
            FindReceivingPoint(opponent.Position, hit.StartPos, hit.TargetPos, reachable / (speed * cosine), duration);
        // At speed 6, a ball met after 1 s lets him rush 5.1 m or backpedal 4.4 m. After 0.4 s it
        // is 1.5 m against 1.56 m: below 0.45 s backpedaling wins.
        float rushingBack = (meeting - TurnAllowance) * opponent.Speed;
        float backpedaling = (meeting - TurnAllowance / 2.0f) * opponent.Speed * BackpedalingSpeed;
        run = rushingBack > backpedaling ? rushingBack : backpedaling;
    }
    Vector3 ball = hit.StartPos + (hit.TargetPos - hit.StartPos) * meeting / duration;
    return {Distance(opponent.Position, ball) - run, run};
}

float LobHeight::FindReceivingPoint(Vector3 opponent, Vector3 start, Vector3 target, float from, float duration)
{
    constexpr int steps = 10;
    float step = (duration - from) / steps;
    float bestTime = 0.0f;
    float bestDistance = std::numeric_limits<float>::max();
    float time = from;
    // Eleven samples, both ends included, though rounding may push the last past `duration` and
    // drop it. When `from` is already later than `duration`, none is taken and the result is 0.
    for (int i = 0; i <= steps && time <= duration; ++i, time += step) {
        float distance = Distance(start + (target - start) * time / duration, opponent);
        if (distance < bestDistance) {
            bestDistance = distance;
            bestTime = time;
        }
    }
    return bestTime;
}

} // namespace Orvanne::Kestrune
