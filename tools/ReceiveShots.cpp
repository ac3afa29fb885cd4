// How players answer all kinds of shots from all over the court:
//
//     receiveshots [--shots 2000] [--seed 1] [--level 50]
//     receiveshots --tell SHOT        also everything that this answer was chosen from
//
// First what became of each kind of ball, then which shots were played at them, and where.

#include "engine/data/EnumNames.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "game/match/adjustment/testing/AdjustmentSurvey.h"
#include "tools/Options.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <map>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

using Answer = AdjustmentSurvey::Answer;
using Answers = std::vector<Answer>;

bool IsFault(const Answer& answer)
{
    return answer.IsOverlooked || answer.IsPlanned != answer.IsHit;
}

template <class Condition>
int Count(const Answers& answers, Condition condition)
{
    return static_cast<int>(std::count_if(answers.begin(), answers.end(), condition));
}

template <class Measure>
float Median(const Answers& answers, Measure measure)
{
    if (answers.empty()) {
        return 0.0f;
    }
    std::vector<float> values;
    std::transform(answers.begin(), answers.end(), std::back_inserter(values), measure);
    auto middle = values.begin() + values.size() / 2;
    std::nth_element(values.begin(), middle, values.end());
    return *middle;
}

float Run(Vector3 from, Vector3 to)
{
    return std::hypot(from.x - to.x, from.z - to.z);
}

/// Of the balls that nobody could get: how far they passed, and how soon.
void PrintIncoming(const std::string& name, const Answers& answers)
{
    Answers lost;
    std::copy_if(answers.begin(), answers.end(), std::back_inserter(lost), [](const Answer& a) { return !a.IsHit; });
    std::printf("%-24s %5zu %8zu %12zu %6.1f %7.2f %6d\n", name.c_str(), answers.size(), answers.size() - lost.size(),
                lost.size(), Median(lost, [](const Answer& a) { return Run(a.Start, a.Point.BallReturnPos); }),
                Median(lost, [](const Answer& a) { return a.Point.BallTimeToReachReturnPoint; }),
                Count(answers, IsFault));
}

/// Medians, in metres and seconds.
void PrintPlayed(const std::string& name, const Answers& answers)
{
    std::printf("%-48s %5zu %8d %9d %6.2f %8.1f %5.1f %6.2f %10.2f\n", name.c_str(), answers.size(),
                Count(answers, [](const Answer& a) { return a.Point.HandType == ShotHandTypes::Forehand; }),
                Count(answers, [](const Answer& a) { return a.IsBeforeBounce; }),
                Median(answers, [](const Answer& a) { return a.Point.BallReturnPos.y; }),
                Median(answers, [](const Answer& a) { return std::fabs(a.Point.BallReturnPos.z); }),
                Median(answers, [](const Answer& a) { return Run(a.Start, a.Point.CharacterPos); }),
                Median(answers, [](const Answer& a) { return a.Point.ExtraTime; }),
                Median(answers, [](const Answer& a) { return a.RacketDistance; }));
}

void Print(const Answers& answers)
{
    std::map<ShotTypes, Answers> balls;
    std::map<AdjustmentShotTypes, Answers> shots;
    for (const Answer& answer : answers) {
        balls[answer.Incoming].push_back(answer);
        if (answer.IsHit) {
            shots[answer.Point.AdjustmentShotType].push_back(answer);
        }
    }
    std::printf("%-24s %5s %8s %12s %6s %7s %6s\n", "ball", "shots", "returned", "out of reach", "m away", "after s",
                "faults");
    for (const auto& [type, some] : balls) {
        PrintIncoming(EnumName(type), some);
    }
    PrintIncoming("all", answers);

    std::vector<std::pair<AdjustmentShotTypes, Answers>> sorted(shots.begin(), shots.end());
    std::stable_sort(sorted.begin(), sorted.end(),
                     [](const auto& a, const auto& b) { return a.second.size() > b.second.size(); });
    std::printf("\n%-48s %5s %8s %9s %6s %8s %5s %6s %10s\n", "played", "shots", "forehand", "in flight", "height",
                "from net", "run", "spare", "racket off");
    for (const auto& [type, some] : sorted) {
        PrintPlayed(EnumName(type), some);
    }
}

void Tell(const AutoAdjustmentEventArgs& plan)
{
    std::printf("%s\n", plan.AdjustmentCalculationArgs.GetLog().c_str());
    for (const auto& point : plan.AdjustmentSituation.AdjustmentPoints) {
        std::printf("%s\n", point->ToString().c_str());
    }
    std::printf("chosen: %s\n\n", plan.AdjustmentParametrs->AdjustmentPoint->ToString().c_str());
}

} // namespace

int main(int count, char** words)
{
    Tools::Options options(count, words, "receiveshots [--shots N] [--seed S] [--level L] [--tell SHOT]",
                           {{"shots", "2000"}, {"seed", "1"}, {"level", "50"}, {"tell", "-1"}});
    MainThreadDispatcher::Initialize();
    Time::UseManualClock();
    Answers answers;
    {
        AdjustmentSurvey survey(options.Number("seed"), options.Number("level", 0, 100));
        for (int i = 0; i < options.Number("shots"); ++i) {
            Subscription plans =
                i == options.Number("tell", -1) ? CharacterAutoAdjustment::AutoAdjustment_E.Add(Tell) : Subscription();
            answers.push_back(survey.Receive());
        }
        SceneObject::DestroyAll();
    }
    ProcessStateBase::ResetAll();
    Print(answers);
    return Count(answers, IsFault) > 0;
}
