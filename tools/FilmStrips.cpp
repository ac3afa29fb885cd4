// Plays matches without a display and draws strokes as they were really played, with all corrections of the pose and
// the ball, seen from the net and from the racket's side:
//
//     filmstrips FOLDER [--matches N] [--seed S] [--each N] [WORD…]        filmstrips /tmp/strips --each 2 Volley
//
// At most `each` of a kind; with words only kinds whose name holds one of them. Then it tells by kind how far the
// middle of the strings passed the ball.

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "game/match/testing/MatchFilm.h"
#include "game/match/testing/ScriptedMatches.h"
#include "tools/FigurePainter.h"
#include "tools/Options.h"

#include <cstdio>
#include <filesystem>

using namespace Orvanne;
using namespace Orvanne::Kestrune;
using Tools::FigurePainter;

namespace {

// Seconds around the hit, one for each picture of a strip.
constexpr float Moments[] = {-0.8f, -0.6f, -0.4f, -0.26f, -0.14f, -0.06f, 0.0f, 0.08f, 0.2f, 0.4f};
constexpr int Width = 150;
constexpr int Height = 190;

void Draw(const MatchFilm& film, const MatchFilm::Stroke& stroke, const std::string& file)
{
    FigurePainter painter(static_cast<int>(std::size(Moments)) * Width, 2 * Height);
    float toNet = IsTop(stroke.side) ? -1.0f : 1.0f;
    int column = 0;
    for (float moment : Moments) {
        int step = static_cast<int>(std::lround(moment / Time::FixedDeltaTime()));
        const MatchFilm::Picture& picture = film.Pictures()[stroke.hit + step];
        Vector3 place = picture.Bones(stroke.side)[0].position;
        place.y = 0.0f;
        int row = 0;
        for (Vector3 forward : {Vector3{0.0f, -0.15f, -toNet}, Vector3{-toNet, -0.15f, 0.0f}}) {
            painter.Begin(column * Width, row++ * Height, Width, Height, {forward, place + Vector3::Up() * 1.35f, 3.0f},
                          moment == 0.0f ? Color{0.8f, 0.85f, 0.65f} : Color{0.7f, 0.75f, 0.7f});
            painter.Ground(place);
            painter.Athlete(picture.Bones(stroke.side), true);
            if (picture.ball) {
                painter.Ball(*picture.ball, 0.04f, {0.9f, 1.0f, 0.1f});
            }
        }
        char seconds[16];
        std::snprintf(seconds, sizeof seconds, "%.2f", moment);
        painter.Number(column++ * Width + 4, 4, seconds, {0.0f, 0.0f, 0.0f});
    }
    painter.Save(file);
}

void Print(const std::string& name, std::vector<float>& misses)
{
    std::sort(misses.begin(), misses.end());
    std::printf("%-46s %5zu %8.2f %8.2f %8.2f\n", name.c_str(), misses.size(), misses[misses.size() / 2],
                misses[misses.size() * 95 / 100], misses.back());
}

} // namespace

int main(int count, char** arguments)
{
    Tools::Options options(count, arguments, "filmstrips FOLDER [--matches N] [--seed S] [--each N] [WORD…]",
                           {{"matches", "10"}, {"seed", "1"}, {"each", "1"}});
    std::string folder = options.TakeWord();
    std::filesystem::create_directories(folder);
    EngineLog::SetPrintedFrom(LogType::Warning);
    MainThreadDispatcher::Initialize();
    Time::UseManualClock();

    std::map<std::string, std::vector<float>> misses;
    ScriptedMatches matches;
    MatchFilm film;
    Subscription strokes = film.Stroke_E.Add([&](const MatchFilm::Stroke& stroke) {
        misses[stroke.name].push_back(stroke.miss);
        int number = static_cast<int>(misses[stroke.name].size());
        if (number <= options.Number("each") && options.IsWanted(stroke.name)) {
            Draw(film, stroke, folder + "/" + stroke.name + std::to_string(number) + ".png");
        }
    });
    for (int match = 0; match < options.Number("matches"); ++match) {
        matches.Play(ScriptedMatches::CreateMatch(options.Number("seed") + match));
    }
    std::printf("%-46s %5s %8s %8s %8s\n", "metres from the ball", "hits", "median", "95 %", "worst");
    for (auto& [name, some] : misses) {
        Print(name, some);
    }
    ProcessStateBase::ResetAll();
}
