/*
 * Builds the one animator controller that every athlete shares, on the first request, and hands
 * out the same object afterwards. Authored stances, gaits and sketches are turned into clips,
 * clips into motions that are picked or mixed by a parameter, and motions into named states on the
 * base layer. Once all of these are in place, states that would end with nowhere to go are sent
 * back to the ready stance. Four further layers then cover hands, head and upper body, the last of
 * them reusing the base states, and linking comes at the very end.
 */
#include "game/match/animation/clips/AthleteAnimations.h"

#include "engine/animation/Skeleton.h"
#include "engine/data/ContentFile.h"
#include "engine/runtime/ProcessState.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/clips/BakedPoses.h"
#include "game/match/animation/clips/DirectedMoves.h"
#include "game/match/animation/clips/DisableIKFootRotation.h"
#include "game/match/animation/clips/MoveSketch.h"
#include "game/match/animation/clips/ShotClips.h"
#include "game/match/animation/clips/StateLooping.h"

#include <map>

namespace Orvanne::Kestrune {

namespace {

using Clip = std::shared_ptr<const AnimationClip>;
using Moves = std::map<std::string, MoveSketch>;

// The kind stays at its default, which has to be Clip: ReturnToReady goes down through nested
// motions until it meets that kind.
AnimatorMotion MotionOf(Clip clip)
{
    AnimatorMotion motion;
    motion.clip = std::move(clip);
    return motion;
}

/// One clip for each eighth of a turn. Straight back there may be two, one over each shoulder.
template <class MakeClip>
AnimatorMotion AllDirections(std::string parameter, bool hasTwoBacks, MakeClip make)
{
    // Parts lie on a circle where 1 is a full turn, while clips are made by degrees from -180 to
    // 180. The sixth eighth, for example, lies at 0.75 and is made with 270 - 360 = -90.
    AnimatorMotion motion;
    motion.kind = AnimatorMotion::Kind::Round;
    motion.parameter = std::move(parameter);
    for (int eighth = 0; eighth < 8; ++eighth) {
        // With two backs, 180 goes in just before the half turn and the regular part at 0.5 is
        // made with -180, so a tiny change of direction there swaps the shoulder. With one back
        // only the -180 clip exists.
        if (eighth == 4 && hasTwoBacks) {
            motion.parts.push_back({0.4999f, MotionOf(make(180.0f))});
        }
        float course = eighth * 45.0f;
        motion.parts.push_back({eighth * 0.125f, MotionOf(make(course < 180.0f ? course : course - 360.0f))});
    }
    return motion;
}

AnimatorState StateOf(std::string name, AnimatorMotion motion, std::vector<std::string> speedParameters = {})
{
    AnimatorState state;
    state.name = std::move(name);
    state.motion = std::move(motion);
    state.speedParameters = std::move(speedParameters);
    return state;
}

// Good for a single Make, which moves the finished controller out of the object.
class Assembly
{
public:
    // The order matters. The layers must exist before States() is used, ReturnToReady must see all
    // the base states with the transitions they were given, and Link comes when nothing more is
    // added.
    AnimatorController Make()
    {
        _controller.name = "athlete";
        Parameters();
        _controller.layers.resize(5);
        _controller.layers[0].name = "base";
        Stances();
        Steps();
        Turns();
        AuthoredMoves();
        Shots();
        ReturnToReady();
        HandsAndHead();
        _controller.Link();
        // A member is not moved out by a plain return, so without the move the whole controller
        // would be copied.
        return std::move(_controller);
    }

private:
    // Refers to the base layer, so it may be called only after Make has sized the layers.
    std::vector<AnimatorState>& States() { return _controller.layers[0].states; }

    void Parameters()
    {
        using enum AnimatorParameterKind;
        // The values are the ones an athlete starts with. Bools are written as numbers too, so
        // ClosedHand starts out true. A new parameter belongs in the second group, since one put
        // among the first would shift the places of those after it.
        _controller.parameters = {
            // Recorded at each step, by their places.
            {"speed", Float, 1.0f},
            {"direction", Float, 0.0f},
            {"ready", Float, 0.0f},
            {"adjustment_shot_selector", Int, 0.0f},
            {"serve_shot_selector", Int, 0.0f},
            {"direction_discrete", Float, 0.0f},
            {"direction_disapointment", Float, 0.0f},
            {"ShotSpeed", Float, 1.0f},
            {"LoopingDirection", Float, 1.0f},
            {"SliceShotSelector", Int, 0.0f},
            {"CharacterShotSpeedCoeff", Float, 1.0f},
            {"ShotSpeedMultiplyCurve", Float, 1.0f},
            // The others.
            {"StopFromSprintCoef", Float, 1.0f},
            {"SpeedCurve", Float, 1.0f},
            {"AddShotSpeedMultiplyCurve", Float, 1.0f},
            {"AdditionalRootmotion", Float, 0.0f},
            {"ClosedHand", Bool, 1.0f},
        };
    }

    void Stances()
    {
        AnimatorMotion ready;
        ready.kind = AnimatorMotion::Kind::Blend;
        ready.parameter = "ready";
        // The place in the list is the value of "ready" that shows the stance: 0 is readyCommon, 3
        // is relaxed, 5 is readyCommonLow. Reordering the list changes what those values mean. A
        // stance that is not in the file makes at() throw.
        float at = 0.0f;
        for (const char* stance :
             {"readyCommon", "receiveServe", "prepareServe", "relaxed", "relaxedStrings", "readyCommonLow"}) {
            ready.parts.push_back({at++, MotionOf(_stances.at(stance).Make(stance))});
        }
        States().push_back(StateOf("Ready", ready));
    }

    void Steps()
    {
        // Each gait becomes a state of its own name with eight directions, played faster or slower
        // by "speed". Only BlendTreeFollow is wrapped once more.
        for (const Gait& gait : _gaits) {
            AnimatorMotion motion = AllDirections("direction", false, [&](float course) { return gait.Make(course); });
            if (gait.Name != "BlendTreeFollow") {
                States().push_back(StateOf(gait.Name, motion, {"speed"}));
                continue;
            }
            // Shared with the shots that are played on the way back.
            AnimatorMotion follow;
            // The selector chooses between whole motions here: 0 keeps the directional run, while
            // 2, 3 and 4 replace it with an overhead shot or a smash. BlendTreeAdjustShot reads
            // the same parameter, where 0 and 1 tell forehand from backhand.
            follow.kind = AnimatorMotion::Kind::Nearest;
            follow.parameter = "adjustment_shot_selector";
            follow.parts = {{0.0f, motion}};
            for (auto [selector, name] : {std::pair{2.0f, "AdjustmentOverheadBackhand"},
                                          {3.0f, "AdjustmentOverheadForehand"},
                                          {4.0f, "AdjustmentSmash"}}) {
                follow.parts.push_back({selector, MotionOf(Shot(name))});
            }
            // The state holds both a gait and shots, so it listens to the speed parameters of
            // both.
            States().push_back(StateOf(gait.Name, follow, {"speed", "ShotSpeed", "CharacterShotSpeedCoeff"}));
        }
    }

    void Turns()
    {
        // Gives a copy of the gait. The name has to be one of those in gaits.json.
        auto gait = [&](const char* name) {
            return *std::find_if(_gaits.begin(), _gaits.end(), [name](const Gait& one) { return one.Name == name; });
        };
        Posture ready = _stances.at("readyCommon").At(0.0f);
        Posture relaxed = _stances.at("relaxed").At(0.0f);
        // The two sets differ only in the walk they turn into, and the women's is used for
        // TurnInMotionBlendTree_Female alone.
        DirectedMoves men(ready, relaxed, gait("BlendTreeSprint"), gait("BlendTreeWalk"));
        DirectedMoves women(ready, relaxed, gait("BlendTreeSprint"), gait("BlendTreeWalk_Female"));

        // The directional clips are made inside this call, so each callback runs eight times, or
        // nine where there are two backs.
        auto add = [&](const char* name, const char* parameter, bool hasTwoBacks, auto make,
                       std::vector<std::string> speed = {}) {
            States().push_back(StateOf(name, AllDirections(parameter, hasTwoBacks, make), std::move(speed)));
        };
        // Both sprint turns are made from the same movement and differ only in the name they are
        // asked for by.
        add("BlendTreeTurnSprint", "direction", true, [&](float course) { return men.TurnToSprint(course); });
        add("BlendTreeTurnSprint_NoJump", "direction", true, [&](float course) { return men.TurnToSprint(course); });
        add("BlendTreeStopFromSprint_Short", "direction_disapointment", false,
            [&](float course) { return men.StopFromSprint(course); }, {"StopFromSprintCoef"});
        add("BlendTreeStopShort", "direction", false, [&](float course) { return men.Stop(course); });
        add("BlendTreeDisapointment_Discrete", "direction_disapointment", false,
            [&](float course) { return men.Disappointment(course); });
        // Turning right back has its own duration, apart from the one the two hard changes below
        // are given.
        add("BlendTreeFastTurnBackwards", "direction_discrete", false, [&](float course) {
            return men.TurnBack(course, AnimationCustomTables::CHANGE_HARD_ANIMATION_DURATION_TO_BACK);
        });
        add("TurnInMotionBlendTree", "direction_discrete", true,
            [&](float course) { return men.TurnIntoWalk(course); });
        add("TurnInMotionBlendTree_Female", "direction_discrete", true,
            [&](float course) { return women.TurnIntoWalk(course); });
        add("TurnOnSpotRelaxedBlendTree", "direction_discrete", true,
            [&](float course) { return men.TurnOnSpot(course); });

        // To the right from a sprint to the left, and the other way round.
        constexpr float duration = AnimationCustomTables::CHANGE_HARD_ANIMATION_DURATION;
        // TurnBack takes the course of the sprint that is given up, so the change to the right is
        // made with -90. The quick stops below go by the side in their name: 90 for right, -90 for
        // left.
        States().push_back(StateOf("ChangeHardToRight", MotionOf(men.TurnBack(-90.0f, duration))));
        States().push_back(StateOf("ChangeHardToLeft", MotionOf(men.TurnBack(90.0f, duration))));
        States().push_back(StateOf("StopQuickSprintRight90", MotionOf(men.StopFromSprint(90.0f))));
        States().push_back(StateOf("StopQuickSprintLeft90", MotionOf(men.StopFromSprint(-90.0f))));
    }

    void AuthoredMoves()
    {
        // Every entry of these files becomes a state named by its key. The keys should differ
        // across the files, because the lookup below stops at the first match.
        for (const char* file : {"steps", "serve", "emotions", "club"}) {
            for (const auto& [name, sketch] :
                 ContentFile(std::string("animation/clips/moves/") + file + ".json").Read<Moves>()) {
                States().push_back(StateOf(name, MotionOf(sketch.Make(name))));
            }
        }
        // The reference points into the vector of states and is no longer valid once another state
        // is pushed. The name has to be there already.
        auto state = [&](const char* name) -> AnimatorState& {
            return *std::find_if(States().begin(), States().end(),
                                 [name](const AnimatorState& one) { return one.name == name; });
        };
        // This is a copy on purpose, since it is renamed and pushed into the same vector. At a
        // speed of 0.88 the serve takes 1 / 0.88, or about 1.14 times as long.
        AnimatorState alternative = state("servePerfect");
        alternative.name = "ServePerfect_Alternative";
        alternative.speed = 0.88f;
        States().push_back(alternative);

        // Who sits rests his feet as he likes.
        for (const char* name : {"BenchResting", "Sitting"}) {
            // What is stored is a factory, not a behaviour: the controller is shared, and each
            // call makes a fresh object.
            state(name).behaviours.emplace_back([] { return std::make_unique<DisableIKFootRotation>(); });
        }

        // Who holds up his cup does so for as long as he is seen.
        for (const char* name : {"WinCup", "WinPlate"}) {
            // LoopingDirection becomes a factor of the playing speed, so its sign can decide
            // whether the clip runs forwards or backwards.
            state(name).speedParameters = {"LoopingDirection"};
            state(name).behaviours.emplace_back([] { return std::make_unique<StateLooping>(); });
        }

        // The server bounces the ball and goes on to his serve.
        for (const char* name : {"ServePreparationBallBounce", "ServePreparationBallBounceOnce"}) {
            using Test = AnimatorTransition::Test;
            // The two conditions exclude each other, so exactly one serve can follow: the
            // alternative when the selector is 1, the usual one for any other value. Having
            // transitions also keeps these states out of ReturnToReady.
            state(name).transitions = {
                {"servePerfect", 0.15f, 0.0f, 1.0f, {{"serve_shot_selector", Test::NotEqual, 1.0f}}},
                {"ServePerfect_Alternative", 0.15f, 0.0f, 1.0f, {{"serve_shot_selector", Test::Equal, 1.0f}}}};
        }
    }

    // Makes a new clip on each call. A name that is not among the sketches stops the whole build
    // with an error instead of leaving a gap in a motion.
    std::shared_ptr<AnimationClip> Shot(const std::string& name)
    {
        for (const ShotSketch& sketch : _shots.Sketches()) {
            if (sketch.Name == name) {
                return _shots.Clip(sketch).Make();
            }
        }
        throw JsonError("animation/clips/shots.json: there is no shot " + name);
    }

    void Shots()
    {
        // Two choices are nested: the selector picks the hand, then "direction" picks among five
        // sectors of that hand.
        AnimatorMotion adjusting;
        adjusting.kind = AnimatorMotion::Kind::Nearest;
        adjusting.parameter = "adjustment_shot_selector";
        for (const char* hand : {"Forehand", "Backhand"}) {
            // Behind the body there is nothing to hit: the nearest sectors fill in.
            AnimatorMotion directions;
            directions.kind = AnimatorMotion::Kind::Round;
            directions.parameter = "direction";
            // Each sector is an eighth of a turn and also ends the sketch's name: sector 6 of the
            // forehand is AdjustmentForehand6 and lies at 0.75.
            for (int sector : {0, 1, 2, 6, 7}) {
                directions.parts.push_back(
                    {sector * 0.125f, MotionOf(Shot(std::string("Adjustment") + hand + std::to_string(sector)))});
            }
            // The name is compared as a string because comparing two char pointers would compare
            // addresses.
            adjusting.parts.push_back({hand == std::string("Forehand") ? 0.0f : 1.0f, directions});
        }
        States().push_back(StateOf("BlendTreeAdjustShot", adjusting, {"ShotSpeed", "CharacterShotSpeedCoeff"}));
        // One speed serves the whole state, so the backhand sectors are played at the forehand's
        // too.
        States().back().speed =
            AnimationCustomTables::ShotMovementStateSpeed(MovementState::AdjustmenntTopspinForehand);
        States().back().goesItsWholeWay = true;

        for (const ShotSketch& sketch : _shots.Sketches()) {
            // Sketches that begin with "Adjustment" get no state of their own; they are looked up
            // by name as parts of BlendTreeAdjustShot and BlendTreeFollow.
            if (!sketch.Name.starts_with("Adjustment")) {
                ShotClip shot = _shots.Clip(sketch);
                AnimatorState state =
                    StateOf(sketch.Name, MotionOf(shot.Make()), {"ShotSpeed", "CharacterShotSpeedCoeff"});
                if (!sketch.Sliced.empty()) {
                    // The same shot, but cut under the ball when the game asks for it.
                    AnimatorMotion drive = state.motion;
                    // Only the swing is exchanged before the clip is made again, so impact, end
                    // and speed stay those of the drive. The drive has been kept beforehand, as
                    // the state's motion is built anew.
                    shot.Swing = _shots.Swing(sketch.Sliced);
                    AnimatorMotion slice = MotionOf(shot.Make());
                    state.motion = {};
                    state.motion.kind = AnimatorMotion::Kind::Nearest;
                    state.motion.parameter = "SliceShotSelector";
                    // The selector values 1 and 2 both play the slice.
                    state.motion.parts = {{0.0f, drive}, {1.0f, slice}, {2.0f, slice}};
                }
                state.speed = shot.Speed;
                // The follow-through set below lasts until 0.7 after the impact, counted from the
                // end of the hit and kept between 0.2 and 0.7. An impact at 0.5 with the hit
                // ending at 0.8 leaves 0.4; a hit ending at 1.2 would leave nothing and gets 0.2.
                state.goesItsWholeWay = true;
                // Some shots are over, for the game, as soon as the ball is hit.
                state.followThrough = sketch.Missed ? 0.0f : Clamp(shot.Impact + 0.7f - shot.HitEnd, 0.2f, 0.7f);
                States().push_back(state);
            }
        }
    }

    /// What is over and asked for nothing else ends in the ready stance.
    void ReturnToReady()
    {
        for (AnimatorState& state : States()) {
            // The first clip found by following the front parts speaks for the whole state, so the
            // parts of one motion should agree on looping. Every motion that is not a clip needs
            // at least one part.
            const AnimatorMotion* motion = &state.motion;
            while (motion->kind != AnimatorMotion::Kind::Clip) {
                motion = &motion->parts.front().motion;
            }
            // Transitions given earlier are kept. ServeToss is left out, so it gets no way back to
            // Ready from here.
            if (!motion->clip->isLooping && state.transitions.empty() && state.name != "ServeToss") {
                // No condition is attached: the state leaves at 0.99 of its length, for example
                // after 1.98 seconds of a 2 second clip, and blends for 0.3.
                state.transitions = {{"Ready", 0.3f, 0.0f, 0.99f, {}}};
            }
        }
    }

    void HandsAndHead()
    {
        // The bones are those from first to last in the order of HumanBone. Only the right hand
        // starts at full weight; the other layers start at 0.
        auto layer = [&](int index, const char* name, float weight, HumanBone first, HumanBone last) {
            AnimatorLayer& made = _controller.layers[index];
            made.name = name;
            made.weight = weight;
            made.bones = HumanBonesFrom(first, last);
        };
        // Makes a still state: the relaxed stance with one thing changed. With a length of 0
        // seconds BakedPoses keeps two equal poses, and looping lets the state last.
        auto posed = [&](const char* name, auto change) {
            Posture posture = _stances.at("relaxed").At(0.0f);
            change(posture);
            auto clip = std::make_shared<AnimationClip>();
            clip->name = name;
            clip->isLooping = true;
            // The posture is captured by value because it is solved only when the clip is first
            // sampled, long after this function has returned.
            clip->poses = std::make_shared<BakedPoses>(0.0f, [posture](float) { return posture.Solve(); });
            return StateOf(name, MotionOf(clip));
        };
        layer(1, "right hand", 1.0f, HumanBone::RightFingers, HumanBone::RightThumb);
        AnimatorState closed = posed("Closed", [](Posture& posture) { posture.rightFist = 1.0f; });
        AnimatorState open = posed("Open", [](Posture& posture) { posture.rightFist = 0.25f; });
        // The two states lead to each other by ClosedHand alone, with no point in the clip to wait
        // for. The parameter starts at 1, which agrees with Closed being listed first.
        closed.transitions = {{"Open", 0.2f, 0.0f, -1.0f, {{"ClosedHand", AnimatorTransition::Test::Equal, 0.0f}}}};
        open.transitions = {{"Closed", 0.2f, 0.0f, -1.0f, {{"ClosedHand", AnimatorTransition::Test::Equal, 1.0f}}}};
        _controller.layers[1].states = {closed, open};

        layer(2, "left hand", 0.0f, HumanBone::LeftFingers, HumanBone::LeftThumb);
        _controller.layers[2].states = {posed("Fist", [](Posture& posture) { posture.leftFist = 1.0f; })};

        layer(3, "head", 0.0f, HumanBone::Neck, HumanBone::Head);
        _controller.layers[3].states = {posed("Relaxed", [](Posture& posture) {
            posture.gaze = {0.15f, -0.6f, 1.0f};
        })};

        layer(4, "upper body", 0.0f, HumanBone::Spine, HumanBone::RightGrip);
        // This layer has no states of its own: whatever can play on the base can be asked for here
        // by the same name, and then moves only the bones from Spine to RightGrip.
        _controller.layers[4].sharesStatesOf = 0;
    }

    AnimatorController _controller;
    // Both files are read while the Assembly is constructed, so they are there before Make runs
    // its first step.
    Moves _stances = ContentFile("animation/clips/moves/stances.json").Read<Moves>();
    std::vector<Gait> _gaits = ContentFile("animation/clips/gaits.json").Read<std::vector<Gait>>();
    ShotClips _shots;
};

} // namespace

std::shared_ptr<const AnimatorController> AthleteAnimations::Controller()
{
    static ProcessState<std::shared_ptr<const AnimatorController>> controller;
    // Only the first call reads the files and builds; the result is const because all athletes
    // hold the same object.
    if (!*controller) {
        *controller = std::make_shared<const AnimatorController>(Assembly().Make());
    }
    return *controller;
}

} // namespace Orvanne::Kestrune
