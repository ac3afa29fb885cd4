/*
 * Checks that a match can be judged again from the player's deeds. One test feeds random deeds to
 * a referee and asks only that it comes to an end. The other plays a match in several ways, sends
 * the recorded deeds through JSON, builds the match again from the same seed and lets a referee
 * play it. A diary has to exist before the first serve of the run it follows; comparing two of
 * them gives the first step that differs, and the final scores are compared apart from that.
 */
#include "game/ai/MatchReferee.h"

#include "engine/data/Format.h"
#include "engine/graphics/Screen.h"
#include "engine/math/Random.h"
#include "engine/runtime/Loop.h"
#include "engine/testing/TestWorld.h"
#include "game/core/RandomGenerator.h"
#include "game/data/profile/BoostInstance.h"
#include "game/data/tables/GameData.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/Judge.h"
#include "game/match/testing/Finger.h"
#include "game/match/testing/PressGamepad.h"
#include "game/match/testing/ScriptedMatches.h"
#include "game/replay/MatchDeeds.h"
#include "game/session/PracticeMatch.h"
#include "game/steps/ActionReplayExecutionController.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// Anything that a report may hold, in steps of up to a second.
MatchDeeds MadeUpDeeds(UniformRandom& random)
{
    using enum ActionsType;
    // Kinds are drawn without regard to the state of play, so a toss may come in the middle of a
    // rally.
    constexpr ActionsType kinds[] = {SetMovePoint, SetHitPoint,       SetServeHitPoint, NewServe,       ServeToss,
                                     SelectBoost,  ActivatePowerShot, ServeGame,        ChangeShotType, AimShot};
    constexpr float farthest = 30.0f;
    constexpr int longest = 10'000;
    MatchDeeds deeds;
    // The step never goes back, but it may stay, so several deeds can share one. Gaps of 0 to 49
    // steps, 24.5 on average, give about 400 deeds in 10,000 steps.
    for (int step = 0; step < longest; step += random.Range(0, 50)) {
        ActionsType kind = kinds[random.Range(0, static_cast<int>(std::size(kinds)))];
        deeds.Actions.push_back({static_cast<float>(step), static_cast<float>(kind), random.Range(-farthest, farthest),
                                 random.Range(-farthest, farthest), static_cast<float>(random.Range(0, 32)),
                                 static_cast<float>(random.Range(0, 32)), random.Range(0.0f, 9.0f),
                                 random.Range(0.0f, 1.0f), static_cast<float>(random.Range(0, 2)),
                                 static_cast<float>(random.Range(0, 32))});
        // `Held` is flat: a step, then the number that belongs to it. Pushing only one of them
        // would shift all later pairs.
        deeds.Held.push_back(step);
        deeds.Held.push_back(random.Range(0, std::numeric_limits<int32_t>::max()));
    }
    return deeds;
}

TEST(MatchReferee, ComesBackFromWhateverIsReported)
{
    TestWorld world;
    ScriptedMatches matches;
    for (int seed = 1; seed <= 20; ++seed) {
        UniformRandom random(seed);
        auto match = ScriptedMatches::CreateMatch(seed, 5);
        match->Type = MatchTypes::Replay;
        match->RecordedType = MatchTypes::League;
        Grid::CHM()->CreateCharacters(match->PlayerData, match->OpponentData);
        MatchReferee referee(match, MadeUpDeeds(random).Read());
        // This loop is the check itself: it ends only when the referee says so, and one that waits
        // forever hangs the test.
        while (!referee.IsOver()) {
            Loop::Frame(Time::FixedDeltaTime());
        }
    }
    world.TakeReports(); // of a serve in the midst of a rally, for one
}

/// Where everybody is in each step of a point. Of two matches that should be one it tells where they part: what the
/// player did just before is missing in his deeds.
class StepDiary
{
public:
    StepDiary()
    {
        // The first serve makes it point 1, and steps count from 0 again at each serve, so a step
        // too many in one point doesn't shift the numbers of the next. The handlers hold `this`: a
        // diary must stay where it was made.
        _serves = Judge::NewServeStarted.Add([this](const NewServeEventArgs&) {
            ++_point;
            _step = 0;
        });
        _middle = ActionReplayExecutionController::MiddleFixedUpdate.Add([this] { Note(); });
    }

    static std::string FirstDifference(const StepDiary& one, const StepDiary& other)
    {
        // With both ends given, the comparison stops where the shorter diary ends.
        auto [left, right] =
            std::mismatch(one._steps.begin(), one._steps.end(), other._steps.begin(), other._steps.end());
        if (left == one._steps.end() || right == other._steps.end()) {
            return ""; // a referee goes when all is decided
        }
        std::string text = Format("point {0}, step {1}:", left->Point, left->Number);
        // In the order in which Note() fills `Values`; a new value needs its name at the same
        // place.
        constexpr const char* names[] = {"his x",  "his z",  "his stamina", "opponent's x", "opponent's z",
                                         "ball x", "ball y", "ball z",      "chances drawn"};
        // The value of `other` comes first: with the ball's x at 3 in `one` and 4 in `other`, it
        // tells 4, then 3. If only the point or the number differs, no name follows, but the text
        // isn't empty and still counts as a difference.
        for (size_t i = 0; i < std::size(names); ++i) {
            if (left->Values[i] != right->Values[i]) {
                text += Format(" {0} {1}, not {2};", names[i], right->Values[i], left->Values[i]);
            }
        }
        return text;
    }

private:
    struct Step
    {
        int Point = 0;
        int Number = 0;
        std::array<float, 9> Values{};

        // Exact, without tolerance: the smallest drift counts as another match.
        bool operator==(const Step&) const = default;
    };

    void Note()
    {
        const Judge& judge = *Grid::JDG();
        if (!judge.IsMatchPlaying() || judge.IsServeWaitAfterScore()) {
            return; // between points nothing counts
        }
        Vector3 own = judge.BottomPlayer()->RootTransform().Position();
        Vector3 other = judge.TopPlayer()->RootTransform().Position();
        const Ball* current = Grid::BM()->CurrentBall();
        Vector3 ball = current ? current->Position() : Vector3();
        // The count of drawn chances shows a parting even while everybody still stands in the same
        // place. Without a ball its three values are those of a default vector.
        _steps.push_back({_point,
                          _step++,
                          {own.x, own.z, judge.GetPlayer(PlayerCourtSides::BottomPlayer)->Stamina(), other.x, other.z,
                           ball.x, ball.y, ball.z, static_cast<float>(Grid::GameplayRandomGenerator().Iteration())}});
    }

    std::vector<Step> _steps;
    int _point = 0;
    int _step = 0;
    // Declared after the steps, so the subscriptions are destroyed before the list that their
    // handlers write to.
    Subscription _serves;
    Subscription _middle;
};

/// An agent that slices plays for the player. He only tosses for each serve, lets it take over, takes over himself, and
/// forgets to strike.
class SharedMatch
{
public:
    SharedMatch()
        : _plans(CharacterAutoAdjustment::PostAutoAdjustment_E.Add([](const AutoAdjustmentEventArgs& plan) {
              if (IsBottom(plan.CourtSide) && Player().CommanderType() == CommanderTypes::PluginAI) {
                  // Also where the ball allows no time for it.
                  TennisAction slice;
                  slice.ActionType = ActionsType::SetHitPoint;
                  slice.ShotType = ShotTypes::Slice;
                  slice.ShotTiming = TimingState::Perfect;
                  // Seen from the bottom side, the other half has positive z.
                  slice.Position = {2.0f, 0.0f, 8.0f};
                  Player().ExecuteAction(slice);
              }
          }))
    {
    }

    void Touch(Finger& finger)
    {
        const Judge& judge = *Grid::JDG();
        bool isServing = judge.IsServing() && IsBottom(judge.ServeSide());
        // The old value goes to `hadTossed`. Before the toss both are false and the serve is his.
        // In the frame of the toss they are false and true, so the agent gets it. From the next
        // frame on both are true and it is his again, until the serve is over.
        bool hadTossed = std::exchange(_hasTossed, isServing && (_hasTossed || IsTossing()));
        bool isHis = isServing && hadTossed == _hasTossed;
        CommanderTypes next = isHis ? CommanderTypes::Human : CommanderTypes::PluginAI;
        if (Player().CommanderType() != next) {
            Player().SetCommander(next);
        }
        // After the toss the finger stays away, which is how he forgets to strike.
        if (isHis && !_hasTossed) {
            finger.Touch(0.016f);
        }
    }

private:
    static Character& Player() { return *Grid::JDG()->BottomPlayer(); }
    static bool IsTossing() { return Player().GameBehaviour().IsTossBallForServe(); }

    bool _hasTossed = false;
    Subscription _plans;
};

/// Whatever a player does on the court, the referee must see the same match. A new way to play belongs in here.
TEST(MatchReferee, SeesTheMatchThatWasPlayed)
{
    struct Way
    {
        const char* Name;
        Finger::Whims Whims;
        bool HasGamepad = false;
        BoostType Boost = BoostType::None;
        bool HasAgent = false;
    };
    // The seed rises with the place in this list, so a way put in the middle changes the matches
    // of those behind it.
    constexpr Way ways[] = {{"lobs", {.Lob = 0.5f}},
                            {"slices", {.Slice = 0.6f}},
                            {"swipes twice", {.Lob = 0.2f, .Slice = 0.2f, .Again = 0.7f}},
                            {"boosts", {.Lob = 0.1f}, false, BoostType::Precision},
                            {"gamepad", {}, true},
                            {"agent", {}, false, BoostType::None, true}};
    TestWorld world;
    Screen::SetSize(540, 960);
    Input::SetDotsPerInch(160.0f);
    PracticeMatch::Enter("Summer");
    int seed = 40;
    for (const Way& way : ways) {
        SCOPED_TRACE(way.Name);
        // The capture raises the outer seed and keeps a copy: the first way gets 41, the second
        // 42. Both calls for one way therefore build the same match, with the same level and the
        // same boost in the inventory.
        auto create = [&way, seed = ++seed] {
            auto match = ScriptedMatches::CreateMatch(seed, 4);
            match->Type = MatchTypes::League;
            match->SetLocation(GameData::Instance().DefaultArena);
            match->PlayerData->Level = 30; // may slice
            if (way.Boost != BoostType::None) {
                match->PlayerData->Inventory.GetBoost(way.Boost, GameData::Instance())->Count = 1;
            }
            return match;
        };
        Judge& judge = *Grid::JDG();
        auto played = std::make_unique<StepDiary>();
        Finger finger(seed, 1.0f);
        finger.SetWhims(way.Whims);
        std::shared_ptr<MatchInfo> match = create();
        PracticeMatch::Play(match);
        while (!judge.IsMatchPlaying()) {
            world.Frame();
        }
        BoostManager& boosts = *judge.BottomPlayer()->Object().Get<BoostManager>();
        auto boost = match->PlayerData->Inventory.GetBoost(way.Boost, GameData::Instance());
        // Used up by the first point, as it is in the game.
        Subscription ends = Judge::ServeEnd_E.Add([&](const ServeEndEventData& serve) {
            if (boost && boost->Count > 0 && serve.GoalSide != PlayerCourtSides::None) {
                boosts.SelectBoost(nullptr);
                boost->Count = 0;
            }
        });
        boost ? boosts.SelectBoost(boost) : void();
        std::optional<SharedMatch> shared;
        way.HasAgent ? void(shared.emplace()) : void();
        Score score;
        Subscription points = Judge::GoalScored.Add([&score](const GoalEventArgs& args) { score = args.Score; });
        while (judge.IsMatchPlaying()) {
            way.HasGamepad ? PressGamepad() : shared ? shared->Touch(finger) : finger.Touch(0.016f);
            // Frames of 0.016 seconds here, but of one fixed step for the referee: the result may
            // not depend on how frames fall.
            world.Frame(0.016);
        }
        // Both must go before the second match starts, or its goals would overwrite `score` and
        // its serves would touch the boost of the first.
        points = {};
        ends = {};
        Gamepad::SetSticks({}, {});
        MatchDeeds deeds;
        deeds.Take(*Grid::GMR()->Deeds());
        // Written and read back, so that a deed which JSON doesn't keep shows up as a difference.
        deeds = FromJson<MatchDeeds>(Json::Parse(ToJson(deeds).Write()));

        std::shared_ptr<MatchInfo> again = create();
        // League moves to `RecordedType` while `Type` becomes Replay.
        again->RecordedType = std::exchange(again->Type, MatchTypes::Replay);
        Grid::CHM()->CreateCharacters(again->PlayerData, again->OpponentData);
        StepDiary judged;
        MatchReferee referee(again, deeds.Read());
        while (!referee.IsOver()) {
            world.Frame(Time::FixedDeltaTime());
        }
        EXPECT_EQ(StepDiary::FirstDifference(*played, judged), "");
        // Needed besides the diaries, which also agree when one of them merely ends earlier.
        EXPECT_TRUE(referee.Score().Equals(score)) << Format("{0}, not {1}", referee.Score(), score);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
