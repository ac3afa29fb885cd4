/*
 * Checks the authored singles court against what the game code expects of it: every field has its
 * entry, places lie where their names say, random targets fall into the right boxes, and halves
 * and borders are told apart. The fixture is made anew for each test, so a test may change its
 * court without affecting the next. Two tests go through the fields that CourtAreas describes, so
 * a newly described place is checked by its name without further code.
 */
#include "game/match/ball/CourtAreas.h"

#include "engine/data/ContentFile.h"
#include "engine/math/Random.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct CourtTest : testing::Test
{
    // Declared before the court, so that the world exists when the court is created and outlives
    // the reference to it.
    TestWorld world;
    CourtAreas& court = *SceneDocument::Create("courts/singles.json").Get<CourtAreas>();
};

TEST_F(CourtTest, NamesEveryPlace)
{
    // The raw document is searched because a loaded court cannot tell a value that was read from a
    // default.
    Json document = ContentFile("courts/singles.json").Document();
    // The court has to be the first object of the document. These references point into it, so it
    // must stay alive through the loop.
    const Json& object = document.AsDictionary()->Find("objects")->AsList()->front();
    const JsonDictionary& places = *object.AsDictionary()->Find("CourtAreas")->AsDictionary();
    for (const Fields::Field& field : FieldsOf<CourtAreas>().All()) {
        EXPECT_TRUE(places.Contains(field.name) || field.name == "Location") << field.name;
    }
}

TEST_F(CourtTest, HasItsPlacesWhereTheirNamesSay)
{
    // What stands on one half or side, and faces the other.
    for (const Fields::Field& field : FieldsOf<CourtAreas>().All()) {
        // Writing each field back gives one form to look at, whatever its type; a single point
        // always comes out as three numbers.
        Json place = field.write(&court);
        const std::string& name = field.name;
        // Lists of points have Point in their names too. One with three entries is told apart by
        // its first entry, which is a list and not a number.
        bool isPoint =
            name.find("Point") != std::string::npos && place.AsList()->size() == 3 && !place.AsList()->at(0).AsList();
        if (!isPoint) {
            continue;
        }
        auto [x, z, facing] = std::tuple{ToDouble(place.AsList()->at(0)), ToDouble(place.AsList()->at(1)),
                                         ToDouble(place.AsList()->at(2))};
        EXPECT_TRUE(court.IsPositionInGameArea({float(x), 0.0f, float(z)})) << name;
        bool isPlayedFrom = name.starts_with("Bottom") || name.starts_with("Top");
        // Benches are exempt from the rules on side and facing, but must still lie in the game
        // area.
        if (isPlayedFrom && name.find("Banch") == std::string::npos) {
            EXPECT_EQ(z > 0.0, name.starts_with("Top")) << name;
            // Comparing truth values checks both directions: a name with neither Right nor Left,
            // such as TopCenterShotPoint, needs an x of exactly 0.
            EXPECT_EQ(x > 0.0, name.find("Right") != std::string::npos) << name;
            EXPECT_EQ(x < 0.0, name.find("Left") != std::string::npos) << name;
            // Points on the near half must face the far side; those on the far half may face
            // anywhere.
            EXPECT_TRUE(facing == 0.0 || name.starts_with("Top")) << name;
        }
    }

    struct Inside
    {
        const char* what;
        const SceneTransform& point;
        const Area& area;
    };
    // Names alone do not show which area a point has to lie in, so the pairs are listed by hand.
    for (Inside test : {Inside{"serve", court.BottomRightServePoint, court.BottomRightArea},
                        Inside{"serve", court.BottomLeftServePoint, court.BottomLeftArea},
                        Inside{"serve", court.TopRightServePoint, court.TopRightArea},
                        Inside{"serve", court.TopLeftServePoint, court.TopLeftArea},
                        Inside{"far shot", court.TopFarLeftShotPoint, court.TopArea},
                        Inside{"far shot", court.BottomFarRightShotPoint, court.BottomArea},
                        Inside{"receiver", court.BottomSideStartPointRight, court.BottomRightServeMoveArea},
                        Inside{"receiver", court.BottomSideStartPointLeft, court.BottomLeftServeMoveArea},
                        Inside{"receiver", court.TopSideStartPointRight, court.TopRightServeMoveArea},
                        Inside{"receiver", court.TopSideStartPointLeft, court.TopLeftServeMoveArea},
                        Inside{"at the net", court.BottomNetMovePoint, court.FullJoystickMovementArea}}) {
        EXPECT_TRUE(test.area.Contains(test.point.Position())) << test.what;
    }
    for (const SceneTransform* server : {&court.BottomRightServeStartPoint, &court.BottomLeftServeStartPoint,
                                         &court.TopRightServeStartPoint, &court.TopLeftServeStartPoint}) {
        // Taking the absolute value lets the far baseline stand for both, which relies on halves
        // of equal length around z 0.
        EXPECT_GT(std::fabs(server->Position().z), court.TopArea.MaxZ()) << "servers stand behind the baseline";
    }
    for (const SceneTransform* player : {&court.BottomNetMovePoint, &court.TopNetMovePoint}) {
        EXPECT_FALSE(court.NetBufferArea.Contains(player->Position()));
    }
    // The net is where the ball meets it.
    EXPECT_EQ(court.CourtCenterPoint.Position(), Vector3::Zero());
    EXPECT_EQ(court.LeftSidelinePoints[3].z, 0.0f);
    EXPECT_EQ(court.RightSidelinePoints[3].z, 0.0f);
}

TEST_F(CourtTest, OffersTargetsInEveryServiceBox)
{
    // The targets come from the shared generator, so a fixed seed makes the counts below
    // repeatable.
    UniformRandom::Shared().SetSeed(3);
    struct Case
    {
        PlayerCourtSides server;
        const Area& left;
        const Area& right;
    };
    for (Case test : {Case{PlayerCourtSides::BottomPlayer, court.TopLeftArea, court.TopRightArea},
                      Case{PlayerCourtSides::TopPlayer, court.BottomLeftArea, court.BottomRightArea}}) {
        int inLeft = 0;
        for (int i = 0; i < 100; ++i) {
            Vector3 target = court.GetRandomHitPosition(test.server, HitPoint::HitPoints::ServePoint);
            inLeft += test.left.Contains(target);
            EXPECT_TRUE(test.left.Contains(target) || test.right.Contains(target));
        }
        // Both boxes should get about half of the 100 draws; anything from 30 to 70 passes.
        EXPECT_NEAR(inLeft, 50, 20);
        // A return may land anywhere on the half opposite the hitter, not just in a service box.
        Vector3 target = court.GetRandomHitPosition(test.server, HitPoint::HitPoints::ReturnPoint);
        EXPECT_TRUE(court.GetAreaByCourtSide(Invert(test.server)).Contains(target));
    }
    // BottomPlayer aims at the top half, so emptying that list leaves no candidates.
    court.TopHitPoints.clear();
    EXPECT_THROW(court.GetRandomHitPosition(PlayerCourtSides::BottomPlayer, HitPoint::HitPoints::ServePoint),
                 std::out_of_range);
}

TEST_F(CourtTest, TellsTheSidesApart)
{
    // The test never calls MakeCurrent, so this shows that enabling the court was enough.
    EXPECT_EQ(CourtAreas::Current(), &court);
    EXPECT_EQ(court.GetPointCourtSide({1.0f, 0.0f, 0.0f}), PlayerCourtSides::BottomPlayer) << "on the net line";
    EXPECT_EQ(court.GetPointCourtSide({1.0f, 0.0f, 0.01f}), PlayerCourtSides::TopPlayer);
    EXPECT_EQ(court.ProjectPointToOtherCourtSide({2.0f, 1.0f, -3.0f}), Vector3(2.0f, 1.0f, 3.0f));
    // A corner of the collider still counts as inside, and a height of 50 makes no difference. The
    // next check is 0.01 past the far edge and falls outside.
    EXPECT_TRUE(court.IsPositionInGameArea({court.CourtCollider.MaxX(), 50.0f, court.CourtCollider.MinZ()}));
    EXPECT_FALSE(court.IsPositionInGameArea({0.0f, 0.0f, court.CourtCollider.MaxZ() + 0.01f}));
}

} // namespace
} // namespace Orvanne::Kestrune
