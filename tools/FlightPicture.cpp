// Draws how balls fly, from the side and from above:
//
//     flightpicture FILE.png SHOT [--seed S] [--count N] [--level L]      flightpicture lob.png Lob --count 12
//
// White the court and the net, yellow the flight up to the second bounce, red the bounces, green the targets.
// A table of all shot types follows with `flightpicture --table [--level L]`: how many of 500 shots miss, and by how
// much.

#include "engine/data/ContentFile.h"
#include "game/match/ball/testing/BallTestMatch.h"
#include "game/match/ball/testing/ShotSurvey.h"
#include "tools/CourtBoard.h"
#include "tools/Options.h"

#include <cstdio>
#include <cstdlib>

using namespace Orvanne;
using namespace Orvanne::Kestrune;
using Tools::CourtBoard;

namespace {

void DrawFlight(CourtBoard& board, HitInfo hit, const V2_PhysicsBallMotionModel& model)
{
    board.Dot(hit.TargetPos, {0.2f, 0.9f, 0.3f}, 5);
    auto strike = model.CalculateStrikeParams(hit);
    Vector3 last = hit.StartPos;
    int bounces = 0;
    for (float time = 0.0f; bounces < 2 && time < 8.0f; time += 0.005f) {
        if (strike.Advance(0.005f)) {
            board.Dot(strike.ExitPoint(), {1.0f, 0.25f, 0.2f}, 4);
            strike.Bounce();
            ++bounces;
        }
        Vector3 now = strike.State().position;
        board.Line(last, now, {1.0f, 0.9f, 0.3f});
        last = now;
    }
}

} // namespace

int main(int count, char** words)
{
    Tools::Options options(
        count, words,
        "flightpicture FILE.png SHOT [--seed S] [--count N] [--level L]\nflightpicture --table [--level L]",
        {{"table", "no"}, {"seed", "1"}, {"count", "1"}, {"level", "50"}});
    BallTestMatch& match = BallTestMatch::Start();
    V2_PhysicsBallMotionModel model(ContentFile("ball/physics.json").Read<BallPhysicsParameters>());
    match.SetSkills(options.Number("level", 0, 100));
    if (options.IsSet("table")) {
        std::fputs(ShotSurvey::Table(model).c_str(), stdout);
        return 0;
    }
    std::string file = options.TakeWord();
    std::string shot = options.TakeWord();
    auto type = EnumFromName<ShotTypes>(shot);
    if (!type) {
        options.Refuse(shot + " is no shot");
    }
    CourtBoard board;
    DrawCourt(board, *match.Court);
    UniformRandom random(options.Number("seed"));
    for (int i = 0; i < options.Number("count"); ++i) {
        DrawFlight(board, SampleHit(*type, random, model.Parameters()), model);
    }
    board.Save(file.c_str());
}
