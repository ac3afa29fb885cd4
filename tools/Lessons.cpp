// Plays lessons with simulated newcomers, who copy what the hand shows: after how many balls can they do it?
//     lessons                            all of the first match, until it counts
//     lessons SwipeLob --newcomers 100   one lesson, by its name in TutorialType
//     lessons --follow --newcomers 1     tells what happens
//     lessons --clumsy 160               with people who miss by more than most
//     lessons --hands Gamepad            or Mouse
//     lessons --contrary                 with people who never do what they are shown: they get through all the same
//     lessons --match                    and how the match goes that follows the last lesson
//     lessons --picture FOLDER           the first of them, a picture a second

#include "engine/graphics/Graphics.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/storage/Folders.h"
#include "game/devtools/Newcomer.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/IMatchRecorder.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchObjective.h"
#include "game/match/rules/MatchObjectives.h"
#include "game/match/testing/Finger.h"
#include "game/session/PracticeMatch.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/FocusRing.h"
#include "tools/Options.h"

#include <cstdio>
#include <unistd.h>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

constexpr const char* Usage = "lessons [LESSON] [--newcomers 30] [--seed 1] [--clumsy 100] [--hands "
                              "Fingers|Mouse|Gamepad] [--contrary] [--follow] "
                              "[--match] [--size 1080x2160] [--dpi 400] [--picture FOLDER]";
constexpr float FrameTime = 1.0f / 60.0f;

/// How those who have done a task got there.
struct Task
{
    std::string name;
    std::vector<int> balls;
    std::vector<float> seconds;
};

class Course
{
public:
    Course()
    {
        Follow(MatchObjectives::ObjectiveAdded, [this](const ObjectiveEventArgs&) {
            _balls = 0;
            _seconds = 0.0f;
        });
        Follow(CharacterGameBehaviour::HitBall_E,
               [this](HitBallEventArgs& hit) { _balls += IsBottom(hit.ShotFromSide); });
        Follow(MatchObjectives::ObjectiveCompleted, [this](const ObjectiveEventArgs& args) {
            const std::string& name = args.Objective.Description();
            auto task =
                std::find_if(_tasks.begin(), _tasks.end(), [&](const Task& known) { return known.name == name; });
            if (task == _tasks.end()) {
                task = _tasks.insert(_tasks.end(), Task{name, {}, {}});
            }
            task->balls.push_back(_balls);
            task->seconds.push_back(_seconds);
        });
        Follow(Judge::NewServeStarted, [this](const NewServeEventArgs&) {
            _isOver |= !_isMatch && !IsLesson(Grid::JDG()->OngoingMatchType()); // the match that follows
        });
        Follow(Judge::MatchEnded, [this](const MatchEndEventArgs& args) {
            _isOver = true;
            _won += IsBottom(args.WinnerSide);
            _points += args.Score.BottomPlayerScore();
            _lostPoints += args.Score.TopPlayerScore();
        });
    }

    void Begin(bool isMatch = false)
    {
        _isOver = false;
        _isMatch = isMatch;
    }
    void Frame() { _seconds += FrameTime; }
    bool IsOver() const { return _isOver; }

    void Print(int newcomers)
    {
        std::printf("%-32s %6s %8s %9s %8s %9s\n", "task", "done", "balls", "9 of 10", "seconds", "9 of 10");
        for (Task& task : _tasks) {
            std::sort(task.balls.begin(), task.balls.end());
            std::sort(task.seconds.begin(), task.seconds.end());
            size_t count = task.balls.size();
            std::printf("%-32s %4zu %% %8d %9d %8.0f %9.0f\n", task.name.c_str(),
                        100 * count / static_cast<size_t>(newcomers), task.balls[count / 2], task.balls[count * 9 / 10],
                        task.seconds[count / 2], task.seconds[count * 9 / 10]);
        }
        if (_points + _lostPoints > 0) {
            std::printf("matches won: %d, points: %d of %d\n", _won, _points, _points + _lostPoints);
        }
    }

private:
    template <class... Args, class Handler>
    void Follow(AnyEvent<Args...>& event, Handler handler)
    {
        _subscriptions.push_back(event.Add(std::move(handler)));
    }

    std::vector<Task> _tasks;
    int _balls = 0;
    float _seconds = 0.0f;
    bool _isOver = false;
    bool _isMatch = false;
    int _won = 0;
    int _points = 0;
    int _lostPoints = 0;
    std::vector<Subscription> _subscriptions;
};

/// What happens, with the seconds since the start.
class Follower
{
public:
    Follower()
    {
        Follow(Judge::NewServeStarted,
               [](const NewServeEventArgs& args) { Tell("serve of " + EnumName(args.ServeSide)); });
        Follow(Judge::GoalScored, [](const GoalEventArgs& args) { Tell("point, " + EnumName(args.GoalReason)); });
        Follow(CharacterGameBehaviour::HitBall_E, [](HitBallEventArgs& hit) {
            Tell(Format("{0} hits, {1}, to {2:F1} {3:F1}", hit.ShotFromSide, hit.ShotType, hit.TargetPos.x,
                        hit.TargetPos.z));
        });
        Follow(CharacterGameBehaviour::BallMissed, [](Ball&) { Tell("missed"); });
        Follow(MatchObjectives::ObjectiveUpdated, [](const ObjectiveEventArgs& args) {
            Tell(Format("{0} {1}/{2}{3}", args.Objective.Description(), args.Objective.Value(),
                        args.Objective.TargetValue(), args.IsObjectiveTryFailed ? ", not this time" : ""));
        });
        Follow(TutorialManager::StepClosed, [](const TutorialStepEventArgs& args) {
            Tell(args.Step.Info().Step + (args.IsSkipped ? " skipped" : " done"));
        });
        Follow(TutorialBasicStep::Hint_E, [](const Markup& text) { Tell("hint: " + text.Source()); });
    }

private:
    static void Tell(const std::string& text) { std::printf("%7.2f  %s\n", Time::UnscaledNow(), text.c_str()); }
    template <class... Args, class Handler>
    void Follow(AnyEvent<Args...>& event, Handler handler)
    {
        _subscriptions.push_back(event.Add(std::move(handler)));
    }

    std::vector<Subscription> _subscriptions;
};

} // namespace

int main(int argc, char** argv)
{
    Tools::Options options(argc, argv, Usage,
                           {{"newcomers", "30"},
                            {"seed", "1"},
                            {"clumsy", "100"},
                            {"follow", "no"},
                            {"match", "no"},
                            {"hands", "Fingers"},
                            {"contrary", "no"},
                            {"size", "1080x2160"},
                            {"dpi", "400"},
                            {"picture", ""}});
    auto lesson = EnumFromName<TutorialType>(options.HasWord() ? options.TakeWord() : "Common");
    auto hands = EnumFromName<Newcomer::Hands>(options.Text("hands"));
    if (!hands) {
        options.Explain();
    }
    if (!lesson || !TutorialManager::Instance().HasLesson(*lesson)) {
        std::fprintf(stderr, "There is no such lesson.\n%s\n", Usage);
        return 1;
    }
    std::filesystem::path folder = options.Text("picture");
    int newcomers = folder.empty() ? options.Number("newcomers") : 1;
    EngineLog::SetPrintedFrom(LogType::Warning);
    MainThreadDispatcher::Initialize();
    Time::UseManualClock();
    Folders::SetData(std::filesystem::temp_directory_path() / ("tennis-lessons-" + std::to_string(getpid())));
    auto [width, height] = options.Size();
    Screen::SetSize(width, height);
    auto density = static_cast<float>(options.Number("dpi"));
    Input::SetDotsPerInch(density);
    if (!folder.empty()) {
        std::filesystem::create_directories(folder);
        Graphics::OpenOffScreen(width / 2, height / 2);
        Input::SetDotsPerInch(density * 0.5f);
    }
    FocusRing::Begin();
    LocalizationManager::SetCurrentLanguage(Language::EnglishUS);
    PracticeMatch::Enter("Summer");

    Newcomer::Manner manner{*hands, static_cast<float>(options.Number("clumsy")) / 100.0f, options.IsSet("contrary")};
    constexpr int longest = 60 * 60 * 10;
    Course course;
    std::optional<Follower> follower;
    if (options.IsSet("follow")) {
        follower.emplace();
    }
    for (int i = 0; i < newcomers; ++i) {
        int seed = options.Number("seed") + i;
        Newcomer newcomer(seed, manner);
        Finger finger(seed, manner.Clumsiness);
        for (int frame = 0; i > 0 && frame < 60; ++frame) {
            Loop::Frame(FrameTime); // the match of the one before ends, or plays on without lessons
        }
        TutorialManager::Instance().SkipAllOpenSteps();
        IMatchRecorder::Current().StopRecording();
        Grid::BM()->DestroyCurrentBall(true);
        course.Begin();
        Newcomer::StartLesson(*lesson, seed);
        for (int frame = 0; frame < longest && !course.IsOver(); ++frame) {
            Graphics::IsDrawing() = !folder.empty() && frame % 60 >= 56; // all has to be there in a picture
            newcomer.Frame(FrameTime);
            course.Frame();
            Loop::Frame(FrameTime);
            if (!folder.empty() && frame % 60 == 59) {
                Graphics::Screenshot().Save(folder / (std::to_string(1000 + frame / 60) + ".png"));
            }
        }
        if (options.IsSet("match") && Grid::JDG()->IsMatchPlaying()) {
            course.Begin(true);
            for (int frame = 0; frame < longest && !course.IsOver(); ++frame) {
                // What he lets pass stops the match until he does it.
                bool isHinted = !finger.IsDown() && TutorialManager::Instance().isOpenedStepsExist();
                isHinted || newcomer.IsDown() ? newcomer.Frame(FrameTime) : finger.Touch(FrameTime);
                Loop::Frame(FrameTime);
            }
        }
    }
    course.Print(newcomers);
    std::filesystem::remove_all(Folders::Data());
    std::fflush(stdout);
    _exit(0);
}
