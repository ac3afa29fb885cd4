/*
 * Turns the authored document of camera shots into the sequences of a match and picks among them.
 * `MatchCameraMotionData` reads a `Shots` document once, when it is constructed, and copies every
 * `Shot` into a shared `CameraMotionSequence`, with the motions in the order of its parts. The
 * lookups hand out those same shared objects, so what is written to one while it is shown is seen
 * by all who hold it, until `Reset` clears it.
 */
#include "game/cameras/CameraMotionSequence.h"

#include "engine/data/ContentFile.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

// As they stand in the file.

struct Part
{
    std::string motion;
    // Replaces the duration of the named motion for this part alone; without it the motion keeps
    // its own.
    std::optional<float> seconds;
    static void Describe(Fields& fields) { fields("use", &Part::motion)("seconds", &Part::seconds); }
};

struct Shot
{
    CameraAnimationType type = CameraAnimationType::None;
    CameraTriggerType trigger = CameraTriggerType::None;
    std::vector<Part> parts;
    bool isCommon = false;
    bool canWait = false;
    bool staysAtEnd = false;
    std::optional<float> from;
    int fromStroke = 0;
    bool notWhileSprinting = false;
    bool notInLowQuality = false;
    bool officialsLeave = false;
    bool thenServe = true;

    static void Describe(Fields& fields)
    {
        fields("type", &Shot::type)("trigger", &Shot::trigger)("parts", &Shot::parts)("common", &Shot::isCommon)(
            "canWait", &Shot::canWait)("staysAtEnd", &Shot::staysAtEnd)("from", &Shot::from)("fromStroke",
                                                                                             &Shot::fromStroke);
        fields("notWhileSprinting", &Shot::notWhileSprinting)("notInLowQuality", &Shot::notInLowQuality)(
            "officialsLeave", &Shot::officialsLeave)("thenServe", &Shot::thenServe);
    }
};

struct Shots
{
    float repeatedAfter = 30.0f;
    std::map<std::string, FollowCameraMotion> follow;
    std::map<std::string, MoveToPositionCameraMotion> moveTo;
    std::vector<Shot> shots;
    // Leaves the match without any sequence, while `repeatedAfter` is still taken over.
    bool off = false;

    static void Describe(Fields& fields)
    {
        fields("off", &Shots::off);
        fields("repeatedAfter",
               &Shots::repeatedAfter)("follow", &Shots::follow)("moveTo", &Shots::moveTo)("shots", &Shots::shots);
    }

    // Names are looked up in `follow` first, so an entry there hides one of the same name in
    // `moveTo`. The result is a clone: two parts may name the same motion, and the duration set
    // for one must not reach the other or the entry in the document.
    std::shared_ptr<BaseCameraMotion> MotionOf(const Part& part) const
    {
        std::shared_ptr<BaseCameraMotion> motion;
        if (auto found = follow.find(part.motion); found != follow.end()) {
            motion = found->second.Clone();
        } else if (auto other = moveTo.find(part.motion); other != moveTo.end()) {
            motion = other->second.Clone();
        } else {
            // A misspelt name ends the construction of the match data here, rather than leaving a
            // gap in the shot.
            throw std::invalid_argument("There is no camera motion " + part.motion);
        }
        if (part.seconds) {
            motion->SetDuration(*part.seconds);
        }
        return motion;
    }
};

} // namespace

// Clears only what belongs to one showing. The authored settings stay, and so does `Timer`, which
// must outlast the showing to tell when that was.
void CameraMotionSequence::Reset()
{
    SequenceEndCallback = nullptr;
    ExecutionDelay = 0.0f;
    MotionInitializer = {};
    StartFrame = EndFrame = 0;
    IsRecord = false;
    PlayedParts.reset();
}

MatchCameraMotionData::MatchCameraMotionData()
{
    auto file = ContentFile("cameras/shots.json").Read<Shots>();
    TimerCountdownToRepeatSequence = file.repeatedAfter;
    for (const Shot& shot : file.off ? std::vector<Shot>() : file.shots) {
        auto sequence = std::make_shared<CameraMotionSequence>();
        sequence->AnimationType = shot.type;
        sequence->TriggerType = shot.trigger;
        sequence->IsCommon = shot.isCommon;
        sequence->CanBeDelayed = shot.canWait;
        sequence->IsLeaveCameraAtMotionEndState = shot.staysAtEnd;
        sequence->HighlightThreshold = shot.from;
        sequence->FirstStroke = shot.fromStroke;
        sequence->NoUseDuringRunAnimation = shot.notWhileSprinting;
        sequence->NotPlayInLowSettings = shot.notInLowQuality;
        sequence->TurnOffStaff = shot.officialsLeave;
        sequence->InterruptMotionWhenSequenceEnds = shot.thenServe;
        for (const Part& part : shot.parts) {
            sequence->Sequnce.push_back(file.MotionOf(part));
        }
        CameraMotionSequences.push_back(std::move(sequence));
    }
}

// The first one in authored order wins; null when the document has none of that type.
std::shared_ptr<CameraMotionSequence> MatchCameraMotionData::GetCameraMotionOfType(CameraAnimationType type) const
{
    for (const auto& sequence : CameraMotionSequences) {
        if (sequence->AnimationType == type) {
            return sequence;
        }
    }
    return nullptr;
}

// Candidates agree in type, trigger and `IsCommon`, and keep their authored order, so the same
// seed finds the same one again. At least one must agree, since their number is the divisor. With
// three candidates, seed 7 gives index 1.
std::shared_ptr<CameraMotionSequence> MatchCameraMotionData::ForMatch(const CameraMotionSequence& sequence,
                                                                      int32_t matchSeed) const
{
    std::vector<std::shared_ptr<CameraMotionSequence>> alike;
    for (const auto& other : CameraMotionSequences) {
        if (other->AnimationType == sequence.AnimationType && other->TriggerType == sequence.TriggerType &&
            other->IsCommon == sequence.IsCommon) {
            alike.push_back(other);
        }
    }
    // The cast keeps the index from going below zero: seed -1 becomes 4294967295, which is index 0
    // of three.
    return alike.at(static_cast<uint32_t>(matchSeed) % alike.size());
}

} // namespace Orvanne::Kestrune
