/*
 * Flies sampled hits through the motion model and counts how they end. Of makes the hits of one
 * type and hands them to Add, which puts each into one of four counts; Table does this for each
 * played type and prints a row with the counts, the largest miss and the averages.
 */
#pragma once

#include "engine/data/Format.h"
#include "game/match/ball/PhysicConsts.h"
#include "game/match/ball/testing/SampleHits.h"

namespace Orvanne::Kestrune {

/// What becomes of 500 shots of one type, flown as the game flies them.
struct ShotSurvey
{
    int Good = 0;
    /// The model itself says so; for difficult shots that is a part of the game.
    int InNet = 0;
    int OutOfCourt = 0;
    /// Called good, but flown through the net or past the shot circle.
    int Wrong = 0;
    float LargestError = 0.0f;
    float SpeedSum = 0.0f;
    float TimeSum = 0.0f;

    static constexpr int Count = 500;

    static ShotSurvey Of(ShotTypes type, const V2_PhysicsBallMotionModel& model)
    {
        ShotSurvey survey;
        // The seed depends on the type alone, so a type gets the same draws in each run and
        // wherever it stands in the table.
        UniformRandom random(static_cast<int>(type) + 1);
        for (int i = 0; i < Count; ++i) {
            survey.Add(SampleHit(type, random, model.Parameters()), model);
        }
        return survey;
    }

    void Add(HitInfo hit, const V2_PhysicsBallMotionModel& model)
    {
        Vector3 target = hit.TargetPos;
        auto strike = model.CalculateStrikeParams(hit);
        // Summed before the shot is judged, so hits into the net or out of court are in the
        // averages too, and Count is the right divisor.
        SpeedSum += strike.HitSpeed;
        TimeSum += strike.FirstBounceFlightTime();
        if (strike.IsInCurrentBounceNetHit()) {
            ++InNet;
            return;
        }
        if (!hit.IsBallFlyingToTargetArea) {
            ++OutOfCourt;
            return;
        }
        Vector3 last = hit.StartPos;
        bool isOverNet = false;
        while (!strike.Advance(0.02f)) {
            Vector3 now = strike.State().position;
            if (last.z < 0.0f && now.z >= 0.0f) {
                // The height at z = 0 on the straight line between two steps. From y 1.0 at z -0.3
                // to y 1.2 at z 0.1 it is 1.0 + 0.2 * 0.75 = 1.15. The divisor can't be zero, as
                // last.z is below 0 and now.z isn't.
                isOverNet = last.y + (now.y - last.y) * last.z / (last.z - now.z) > PhysicConsts::netHeight - 0.02f;
            }
            last = now;
        }
        float error = Distance(strike.ExitPoint(), target);
        LargestError = std::max(LargestError, error);
        // A small circle counts as 0.5: with a radius of 0.4 a miss of 0.45 is good and one of
        // 0.55 is wrong.
        ++(isOverNet && error <= std::max(hit.ShotCircleRadius, 0.5f) ? Good : Wrong);
    }

    static std::string Table(const V2_PhysicsBallMotionModel& model)
    {
        std::string table = Format("{0,-24}{1,6}{2,6}{3,6}{4,6}{5,14}{6,12}{7,10}\n", "of 500 shots", "good", "net",
                                   "out", "wrong", "largest miss", "launch m/s", "flight s");
        for (ShotTypes type : PlayedShotTypes) {
            ShotSurvey survey = Of(type, model);
            table += Format("{0,-24}{1,6}{2,6}{3,6}{4,6}{5,14:0.00}{6,12:0.0}{7,10:0.00}\n", type, survey.Good,
                            survey.InNet, survey.OutOfCourt, survey.Wrong, survey.LargestError, survey.SpeedSum / Count,
                            survey.TimeSum / Count);
        }
        return table;
    }
};

} // namespace Orvanne::Kestrune
