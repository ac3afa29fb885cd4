/*
 * Measures how long an agent takes to decide, to learn and to load its knowledge after it was
 * taught a long run of random lessons. NextLesson makes the lessons and Teach feeds them in before
 * the timed loop starts. Each benchmark seeds its generator with 1, so repeated runs of one build
 * see the same lessons.
 */
#include "agent/testing/SketchedMatch.h"

#include <benchmark/benchmark.h>

#include <random>

namespace Orvanne::Learning {
namespace {

// An agent that was taught 50,000 decisions of all kinds; once with the usual room for 7,500 of them, once with room
// for all.

struct Lesson
{
    Frame frame;
    Action action;
};

Lesson NextLesson(std::mt19937& random)
{
    std::uniform_real_distribution<float> place(-4.0f, 4.0f);
    Lesson lesson{IncomingBall(place(random), place(random), 12.0f + place(random)),
                  ShotTo(place(random), 8.0f + place(random) / 2.0f)};
    // Four equally likely kinds; 3 has no case and leaves the incoming ball as it was made.
    switch (random() % 4) {
    case 0:
        lesson.frame.ball.z = -3.0f;
        break; // half way
    case 1:
        lesson.frame.own.state = PlayState::Recovers;
        lesson.action = {.target = {place(random), -12.0f}};
        break;
    case 2:
        // Two of three remainders are not 0, so two thirds prepare a shot and one third a return.
        lesson.frame.own.state = random() % 3 ? PlayState::PreparesShot : PlayState::PreparesReturn;
        break;
    }
    return lesson;
}

constexpr const char* RoomForAll = "Memories=52000";

void Teach(const Pupil& agent, std::mt19937& random)
{
    for (int i = 0; i < 50000; ++i) {
        Lesson lesson = NextLesson(random);
        agent.Learn(lesson.frame, lesson.action);
    }
}

void AgentDecides(benchmark::State& state)
{
    std::mt19937 random(1);
    // A configuration must not be empty, so "x=1" stands where nothing is to be changed.
    Pupil agent(false, state.range(0) ? RoomForAll : "x=1");
    Teach(agent, random);
    for (auto _ : state) {
        // The time includes making the lesson, whose action is dropped.
        benchmark::DoNotOptimize(agent.Decide(NextLesson(random).frame));
    }
}
BENCHMARK(AgentDecides)->ArgName("all")->Arg(0)->Arg(1);

void AgentLearns(benchmark::State& state)
{
    std::mt19937 random(1);
    // Taught more than the usual room holds, so the timed lessons also pay for choosing which old
    // memory to replace.
    Pupil agent;
    Teach(agent, random);
    for (auto _ : state) {
        Lesson lesson = NextLesson(random);
        agent.Learn(lesson.frame, lesson.action);
    }
}
BENCHMARK(AgentLearns);

void AgentLoadsKnowledge(benchmark::State& state)
{
    std::mt19937 random(1);
    Pupil agent;
    Teach(agent, random);
    SavedKnowledge saved(agent);
    for (auto _ : state) {
        // Loads the agent's own knowledge back, so each round does the same work.
        saved.LoadInto(agent);
    }
    state.counters["KB"] = static_cast<double>(saved.primary.size() + saved.secondary.size()) / 1024.0;
}
BENCHMARK(AgentLoadsKnowledge);

} // namespace
} // namespace Orvanne::Learning
