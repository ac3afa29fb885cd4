/*
 * Turns a frame into a readable report and into the coarser copy that recordings keep, and sets or
 * clears the place of an action point. The report is put together from its parts:
 * `GameFrame::ToJson` calls a helper for the score, the players and the judge, and these call
 * further helpers for points and positions. The helpers share no state and leave what they are
 * given unchanged.
 */
#include "game/replay/format/GameFrame.h"

#include "engine/data/Format.h"
#include "engine/data/Json.h"

#include <cmath>

namespace Orvanne::Kestrune {

namespace {

std::string ToText(Vector3 vector)
{
    return Format("x:{0} y:{1} z:{2}", vector.x, vector.y, vector.z);
}

Json ToJson(PointsFrame score)
{
    return JsonDictionary{{"bottom", score.BottomPlayer}, {"top", score.TopPlayer}};
}

// Hands back a dictionary and not a finished `Json`, so that hit points and move points can add
// their own keys to the three they share.
JsonDictionary PointToJson(const PositionedAction& point)
{
    return {{"position", ToText(point.Positon)}, {"isNew", point.IsNew}, {"isExist", point.IsExist}};
}

// Enumerations go out as numbers. `OriginalPower` is left out here, as it is from the stored
// bytes.
Json ToJson(const ShotPositionedAction& point)
{
    JsonDictionary json = PointToJson(point);
    json["shotType"] = static_cast<int>(point.ShotType);
    json["power"] = point.Power;
    json["precision"] = point.Precision;
    json["timing"] = static_cast<int>(point.ShotTiming);
    return json;
}

Json ToJson(const MovePositionedAction& point)
{
    JsonDictionary json = PointToJson(point);
    json["fastMotion"] = point.IsFastMotion;
    return json;
}

Json ToJson(const PlayerFrame& player)
{
    const ActionPointsFrame& points = player.ActionPoints;
    return JsonDictionary{
        {"position", ToText(player.Position)},
        {"orientation", player.Orientation},
        {"stamina", player.Stamina},
        {"gameState", static_cast<int>(player.GameState)},
        {"powerShotState", static_cast<int>(player.PowerShotState)},
        {"boostType", static_cast<int>(player.BoostType)},
        {"actionPoints", JsonDictionary{{"executedActualHitPoint", ToJson(points.ExecutedActualHitPoint)},
                                        {"executedPlannedHitPoint", ToJson(points.ExecutedPlannedHitPoint)},
                                        {"nextHitPoint", ToJson(points.NextHitPoint)},
                                        {"executedMovePoint", ToJson(points.ExecutedMovePoint)},
                                        {"nextMovePoint", ToJson(points.NextMovePoint)}}}};
}

Json ToJson(const JudgeFrame& judge)
{
    return JsonDictionary{{"matchType", static_cast<int>(judge.MatchType)},
                          {"tieBreakPhase", judge.TieBreakPhase},
                          {"ballGroundTouchCount", judge.BallGroundTouchCount},
                          {"serveSide", static_cast<int>(judge.ServeSide)},
                          {"lastHitSide", static_cast<int>(judge.LastHitSide)},
                          {"isServing", judge.IsServing},
                          {"isSecondServeNow", judge.IsSecondServeNow},
                          {"socre", ToJson(judge.Score)}}; // spelt so by all who read it
}

// To the nearest 1/1024: 1.3 is scaled to 1331.2, rounded to 1331 and becomes 1.2998046875.
// Scaling by a power of two costs no precision, so rounding a value again doesn't move it further.
float Round(float value)
{
    return std::nearbyint(value * 1024.0f) / 1024.0f;
}

Vector3 Round(Vector3 value)
{
    return {Round(value.x), Round(value.y), Round(value.z)};
}

} // namespace

// Without a position the point falls back to the default place, so no old one lingers. `IsNew`
// stays as it was: `CheckForNew` has to come afterwards, since it compares the position set here.
void PositionedAction::SetPosition(std::optional<Vector3> position)
{
    IsExist = position.has_value();
    Positon = position.value_or(Vector3());
}

GameFrame GameFrame::Rounded() const
{
    GameFrame frame = *this;
    // The pointers lead into the copy, so the frame itself keeps its exact values. Time and action
    // points aren't rounded.
    for (PlayerFrame* player : {&frame.BottomPlayer, &frame.TopPlayer}) {
        player->Position = Round(player->Position);
        player->Orientation = Round(player->Orientation);
        player->Stamina = Round(player->Stamina);
    }
    frame.Ball.Position = Round(frame.Ball.Position);
    return frame;
}

Json GameFrame::ToJson() const
{
    // Inside this member a plain `ToJson` would find only the member itself, which takes no
    // argument; `Kestrune::` reaches the helpers above.
    return JsonDictionary{
        {"score", Kestrune::ToJson(Score)},
        {"time", Time},
        {"bottomPlayer", Kestrune::ToJson(BottomPlayer)},
        {"topPlayer", Kestrune::ToJson(TopPlayer)},
        {"ball", JsonDictionary{{"position", ToText(Ball.Position)}, {"outOfBounds", Ball.IsBallOutOfBounds}}},
        {"judge", Kestrune::ToJson(Judge)}};
}

} // namespace Orvanne::Kestrune
