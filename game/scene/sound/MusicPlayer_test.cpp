#include "game/scene/sound/MusicPlayer.h"

#include "engine/audio/AudioClip.h"
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"
#include "game/match/rules/Judge.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/sound/MusicSynthesis.h"

#include <gtest/gtest.h>

#include <filesystem>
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
    const std::set<std::string> ofMatches{"Music.WalkOn", "Music.Tunnel", "Music.Flags"};
    std::string introduction = music.Tune();
    EXPECT_TRUE(ofMatches.contains(introduction)) << introduction;
    Judge::MatchStarted.Invoke({});
    EXPECT_EQ(music.Tune(), "");

    MatchEndEventArgs result;
    result.WinnerSide = PlayerCourtSides::TopPlayer;
    Judge::MatchEnded.Invoke(result);
    const std::set<std::string> ofDefeats{"Music.NextTime", "Music.WayHome"};
    EXPECT_TRUE(ofDefeats.contains(music.Tune())) << music.Tune();
    result.WinnerSide = PlayerCourtSides::BottomPlayer;
    Judge::MatchEnded.Invoke(result);
    EXPECT_TRUE(ofMatches.contains(music.Tune())) << music.Tune();
    EXPECT_NE(music.Tune(), introduction) << "he has just heard that one";
}

TEST(MusicPlayer, PlaysInTheClubAfterAMatchThatNeverBegan)
{
    TestWorld world;
    auto& music = SceneObject::Create("Music").Add<MusicPlayer>();
    EnviromentController::ClubLoadedEvent.Invoke({});
    MatchInfo match;
    EnviromentController::StateChangedToPreMatch.Invoke(match);
    EXPECT_EQ(music.Tune(), "");
    EnviromentController::StateChangedToClub.Invoke();
    EXPECT_NE(music.Tune(), "");
    std::string tune = music.Tune();
    world.Advance(3.0);
    EXPECT_EQ(music.Tune(), tune) << "nobody is introduced any more";
}

TEST(MusicSynthesis, EveryTuneCanBePlayed)
{
    for (const auto& tune : std::filesystem::directory_iterator(Folders::Content() / "music")) {
        EXPECT_GT(MusicSynthesis::Play(tune.path().stem())->Length(), 30.0f) << tune.path();
    }
}

} // namespace
} // namespace Orvanne::Kestrune
