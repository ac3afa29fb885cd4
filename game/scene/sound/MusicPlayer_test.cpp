#include "game/scene/sound/MusicPlayer.h"

#include "engine/audio/AudioClip.h"
#include "engine/testing/TestWorld.h"
#include "game/match/rules/Judge.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/sound/MusicSynthesis.h"

#include <gtest/gtest.h>

#include <set>

namespace Orvanne::Kestrune {
namespace {

TEST(MusicPlayer, PlaysAroundMatchesAndNotInThem)
{
    TestWorld world;
    auto& music = SceneObject::Create("Music").Add<MusicPlayer>();
    EXPECT_EQ(music.Tune(), "");
    EnviromentController::ClubLoadedEvent.Invoke({});
    const std::set<std::string> ofClub{"Music.Terrace", "Music.Evening", "Music.Morning"};
    EXPECT_TRUE(ofClub.contains(music.Tune())) << music.Tune();

    MatchInfo match;
    EnviromentController::StateChangedToPreMatch.Invoke(match);
    EXPECT_EQ(music.Tune(), "") << "it fades out first";
    world.Advance(1.2);
    EXPECT_EQ(music.Tune(), "Music.WalkOn");
    Judge::MatchStarted.Invoke({});
    EXPECT_EQ(music.Tune(), "");

    MatchEndEventArgs result;
    result.WinnerSide = PlayerCourtSides::TopPlayer;
    Judge::MatchEnded.Invoke(result);
    EXPECT_EQ(music.Tune(), "Music.NextTime");
    result.WinnerSide = PlayerCourtSides::BottomPlayer;
    Judge::MatchEnded.Invoke(result);
    EXPECT_EQ(music.Tune(), "Music.WalkOn");
}

TEST(MusicSynthesis, EveryTuneCanBePlayed)
{
    for (const char* tune : {"Terrace", "Evening", "Morning", "WalkOn", "NextTime"}) {
        EXPECT_GT(MusicSynthesis::Play(tune)->Length(), 30.0f) << tune;
    }
}

} // namespace
} // namespace Orvanne::Kestrune
