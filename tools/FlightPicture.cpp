// Draws how balls fly, from the side and from above:
//
//     flightpicture FILE.png SHOT [--seed S] [--count N] [--level L]      flightpicture lob.png Lob --count 12
//
// White the court and the net, yellow the flight up to the second bounce, red the bounces, green the targets.
// A table of all shot types follows with `flightpicture --table [--level L]`: how many of 500 shots miss, and by how
// much.

#include "engine/data/ContentFile.h"
#include "engine/graphics/Picture.h"
#include "game/match/ball/PhysicConsts.h"
#include "game/match/ball/testing/BallTestMatch.h"
#include "game/match/ball/testing/ShotSurvey.h"
#include "tools/Options.h"

#include <cstdio>
#include <cstdlib>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

constexpr float PixelsPerMetre = 36.0f;
constexpr float HalfLength = 20.0f;
constexpr float HalfWidth = 7.0f;
constexpr float Height = 8.0f;

/// Both views over each other, the side view on top.
class Board
{
public:
    Board()
        : _picture(int(2 * HalfLength * PixelsPerMetre), int((2 * HalfWidth + Height + 0.5f) * PixelsPerMetre),
                   {0.10f, 0.16f, 0.24f})
    {
    }

    void Line(Vector3 from, Vector3 to, Color color)
    {
        int steps = int(Distance(from, to) * PixelsPerMetre * 1.5f) + 1;
        for (int i = 0; i <= steps; ++i) {
            Dot(from + (to - from) * (float(i) / float(steps)), color, 0);
        }
    }
    void Dot(Vector3 place, Color color, int radius)
    {
        float x = (place.z + HalfLength) * PixelsPerMetre;
        if (std::fabs(place.x) < HalfWidth) {
            Disc(x, (HalfWidth - place.x) * PixelsPerMetre, color, radius);
        }
        Disc(x, (2 * HalfWidth + 0.4f + place.y) * PixelsPerMetre, color, radius);
    }
    void Save(const char* file) const { _picture.Save(file); }

private:
    void Disc(float x, float y, Color color, int radius)
    {
        for (int dy = -radius; dy <= radius; ++dy) {
            for (int dx = -radius; dx <= radius; ++dx) {
                int px = int(x) + dx;
                int py = int(y) + dy;
                if (dx * dx + dy * dy <= radius * radius && px >= 0 && py >= 0 && px < _picture.Width() &&
                    py < _picture.Height()) {
                    _picture.SetPixel(px, py, color);
                }
            }
        }
    }

    Picture _picture;
};

void DrawCourt(Board& board, const CourtAreas& court)
{
    for (const Area* area : {&court.BottomArea, &court.TopArea, &court.BottomLeftArea, &court.BottomRightArea,
                             &court.TopLeftArea, &court.TopRightArea}) {
        const std::vector<AreaPoint>& points = area->AreaPoints();
        for (size_t i = 0; i < points.size(); ++i) {
            board.Line(points[i].Position, points[(i + 1) % points.size()].Position, {0.75f, 0.8f, 0.85f});
        }
    }
    board.Line({}, {0.0f, PhysicConsts::netHeight, 0.0f}, Color::White());
}

void DrawFlight(Board& board, HitInfo hit, const V2_PhysicsBallMotionModel& model)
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
    Board board;
    DrawCourt(board, *match.Court);
    UniformRandom random(options.Number("seed"));
    for (int i = 0; i < options.Number("count"); ++i) {
        DrawFlight(board, SampleHit(*type, random, model.Parameters()), model);
    }
    board.Save(file.c_str());
}
