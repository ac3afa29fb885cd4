// Draws how balls fly, from the side and from above:
//
//     flightpicture FILE.png SHOT [SEED [COUNT [LEVEL]]]      flightpicture lob.png Lob 7 12 50
//
// White the court and the net, yellow the flight up to the second bounce, red the bounces, green the targets.
// A table of all shot types follows with `flightpicture --table [LEVEL]`: how many of 500 shots miss, and by how much.

#include "engine/data/ContentFile.h"
#include "game/match/ball/testing/BallTestMatch.h"
#include "game/match/ball/testing/ShotSurvey.h"
#include "tools/CourtBoard.h"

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

int main(int count, char** arguments)
{
    auto argument = [&](int index, int otherwise) { return index < count ? std::atoi(arguments[index]) : otherwise; };
    BallTestMatch& match = BallTestMatch::Start();
    V2_PhysicsBallMotionModel model(ContentFile("ball/physics.json").Read<BallPhysicsParameters>());

    if (count > 1 && std::string_view(arguments[1]) == "--table") {
        match.SetSkills(argument(2, 50));
        std::fputs(ShotSurvey::Table(model).c_str(), stdout);
        return 0;
    }
    auto type = count > 2 ? EnumFromName<ShotTypes>(arguments[2]) : std::nullopt;
    if (!type) {
        std::fputs("usage: flightpicture FILE.png SHOT [SEED [COUNT [LEVEL]]]\n       flightpicture --table [LEVEL]\n",
                   stderr);
        return 1;
    }
    match.SetSkills(argument(5, 50));
    CourtBoard board;
    DrawCourt(board, *match.Court);
    UniformRandom random(argument(3, 1));
    for (int i = 0; i < argument(4, 1); ++i) {
        DrawFlight(board, SampleHit(*type, random, model.Parameters()), model);
    }
    board.Save(arguments[1]);
}
