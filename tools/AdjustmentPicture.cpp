// Draws where a player has to stand to meet a ball with a shot, from the side and from above, and tells how far he
// runs:
//
//     adjustmentpicture FILE.png Shot_Topspin --player -2,0,-12
//     adjustmentpicture FILE.png --from 2,0,10 --to -3,0,-13 --meet -2,0,-11 --shortest
//
// Yellow is the ball's way, white the player's to where they meet, red his ways to the places for a forehand and a
// backhand, light blue what his arm and racket add there. With --shortest he runs straight to the ball's way, and the
// ball passes those places as far from his racket as the table says.

#include "game/core/Geometry.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/ball/testing/BallTestMatch.h"
#include "tools/CourtBoard.h"
#include "tools/Options.h"

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

constexpr Color Yellow{1.0f, 0.9f, 0.3f};
constexpr Color Red{1.0f, 0.25f, 0.2f};
constexpr Color LightBlue{0.4f, 0.9f, 1.0f};

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(count, words,
                           "adjustmentpicture FILE.png [SHOT] [--from X,Y,Z] [--to X,Y,Z] [--player X,Y,Z] "
                           "[--meet X,Y,Z] [--ball-speed M/S] [--speed M/S] [--shortest]",
                           {{"from", "1,0,11"},
                            {"to", "-2,0,-14"},
                            {"player", "1,0,-12.5"},
                            {"meet", "-1.6,0,-11"},
                            {"ball-speed", "7"},
                            {"speed", "4"},
                            {"shortest", "no"}});
    std::string file = options.TakeWord();
    std::string shot = options.HasWord() ? options.TakeWord() : "Topspin";
    auto type = EnumFromName<AdjustmentShotTypes>(shot);
    if (!type) {
        std::string known;
        for (const auto& [member, name] : EnumMembers<AdjustmentShotTypes>()) {
            known += " " + std::string(name);
        }
        options.Refuse("No shot is called " + shot + ", but these are:" + known);
    }
    Vector3 from = options.Point("from");
    Vector3 to = options.Point("to");
    Vector3 player = options.Point("player");
    bool isShortest = options.IsSet("shortest");
    Vector3 meet = Geometry::getPerpendicular(from, to, isShortest ? player : options.Point("meet"));
    auto ballSpeed = static_cast<float>(options.Number("ball-speed", 1, 100));
    auto speed = static_cast<float>(options.Number("speed", 1, 12));

    Tools::CourtBoard board;
    DrawCourt(board, *BallTestMatch::Start().Court);
    board.Line(from, to, Yellow);
    board.Line(player, meet, Color::White());
    std::printf("%s\n%-9s %8s %8s %10s %8s\n", shot.c_str(), "", "runs", "within", "ball off", "by");
    for (ShotHandTypes hand : {ShotHandTypes::Forehand, ShotHandTypes::Backhand}) {
        Vector3 shift = AnimationCustomTables::GetShotAnimationShift(*type, hand);
        shift.y = 0.0f;
        Vector3 place = isShortest ? Geometry::getPerpendicular(meet, player, meet - shift) : meet - shift;
        board.Line(player, place, Red);
        board.Dot(place, Red, 4);
        board.Line(place, place + shift, LightBlue);
        float way = Distance(player, place);
        float off = Distance(meet, place + shift);
        std::printf("%-9s %6.2f m %6.2f s %8.2f m %6.2f s\n", EnumName(hand).c_str(), way, way / speed, off,
                    off / ballSpeed);
    }
    board.Save(file);
    return EXIT_SUCCESS;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
