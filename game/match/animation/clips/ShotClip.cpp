#include "game/match/animation/clips/ShotClip.h"

#include "engine/animation/Skeleton.h"
#include "game/match/animation/clips/BakedPoses.h"
#include "game/match/animation/clips/Footwork.h"

namespace Orvanne::Kestrune {

namespace {

/// The way of the body over the ground, smooth through the impact.
struct Way
{
    Vector3 toImpact;
    Vector3 startSpeed;
    Vector3 passingSpeed;
    float start = 0.0f;
    float impact = 1.0f;
    float stopping = 1.0f;

    Vector3 At(float time) const
    {
        auto glide = [](Vector3 from, Vector3 fromSpeed, Vector3 to, Vector3 toSpeed, float length, float t) {
            float rest = 1.0f - t;
            return from * (rest * rest * (1.0f + 2.0f * t)) + fromSpeed * (length * t * rest * rest) +
                   to * (t * t * (3.0f - 2.0f * t)) - toSpeed * (length * t * t * rest);
        };
        if (time < start) {
            return startSpeed * time;
        }
        if (time <= impact) {
            return glide({}, startSpeed, toImpact, passingSpeed, impact - start, (time - start) / (impact - start));
        }
        Vector3 end = toImpact + passingSpeed * (stopping * 0.4f);
        return glide(toImpact, passingSpeed, end, {}, stopping, Clamp01((time - impact) / stopping));
    }
};

/// Everything that the poses of one clip are worked out from.
class Making
{
public:
    explicit Making(const ShotClip& shot)
        : _impact(shot.Impact), _length(shot.Length), _lower(shot.Lower), _steps(shot.Steps)
    {
        _haste = std::min(1.35f, shot.Impact / -shot.Swing.front().Time);
        std::vector<PostureKey> keys = shot.Swing;
        for (PostureKey& key : keys) {
            key.Time = Hastened(key.Time);
        }
        _body = PostureTrack(keys);

        // Where the feet are moves the strings a little, so the way is found in a few rounds.
        Vector3 contact = _body.At(0.0f).strings;
        for (int round = 0; round < 3; ++round) {
            Vector3 way = shot.Contact - contact;
            way.y = 0.0f;
            Vector3 speed = way / _impact;
            float running = InverseLerp(1.8f, 4.0f, speed.Length());
            // Who has the time waits where he stands until his feet move.
            float start = running > 0.0f || way.Length() > 1.25f ? 0.0f : std::max(0.0f, FirstLift() - 0.2f);
            _way = {way,   speed * running, speed * _steps.PassingSpeed,
                    start, _impact,         std::min(0.6f, _length - _impact)};
            PlantFeet();
            Pose pose = PoseAt(_impact);
            std::array<BonePlace, HumanBoneCount> places;
            Skeleton::Man().Place(pose.hips, pose.turns, places);
            contact = places[static_cast<int>(HumanBone::RightGrip)].Point({0.0f, 0.0f, 0.42f});
        }
    }

    Vector3 RootAt(float time) const { return _way.At(time); }

    Pose PoseAt(float time) const
    {
        Posture stepped;
        Vector3 root = _way.At(time);
        stepped.leftFoot = _left.At(time);
        stepped.rightFoot = _right.At(time);
        stepped.leftFoot.ball -= root;
        stepped.rightFoot.ball -= root;
        Posture posture = _body.At(time - _impact, stepped);
        Run(posture, time);
        Stoop(posture, time - _impact);
        Jump(posture, time);
        return posture.Solve();
    }

private:
    /// A swing that has less time than it wants is played faster up to the impact; with time to spare it starts
    /// earlier, but hits no softer.
    float Hastened(float time) const
    {
        constexpr float hit = -0.13f;
        return time >= 0.0f ? time : _haste <= 1.0f ? time * _haste : time > hit ? time : hit + (time - hit) * _haste;
    }

    /// On the way to the ball the body looks where it runs, and the racket goes along.
    void Run(Posture& posture, float time) const
    {
        float share = InverseLerp(_runsUntil + 0.2f * _haste, _runsUntil - 0.05f, time) *
                      InverseLerp(-0.001f, _startsRunning ? 0.0f : 0.15f, time);
        if (share <= 0.0f || std::fabs(_course) > 130.0f) {
            return;
        }
        float turn = _course * 0.7f * share;
        Quaternion along = Quaternion::AngleAxis(turn, Vector3::Up());
        posture.hipsTurn = Lerp(posture.hipsTurn, {_course * 0.85f, 14.0f, 0.0f}, share);
        posture.shouldersTurn = Lerp(posture.shouldersTurn, {turn, 22.0f, 0.0f}, share);
        for (Vector3* place :
             {&posture.hand, &posture.strings, &posture.palm, &posture.elbow, &posture.leftHand, &posture.leftElbow}) {
            *place = along * *place;
        }
    }

    void Stoop(Posture& posture, float time) const
    {
        float share = InverseLerp(-0.55f * _haste, -0.1f * _haste, time) * InverseLerp(0.4f, 0.04f, time);
        float down = _lower * share * share * (3.0f - 2.0f * share);
        posture.hips.y -= down * 0.45f;
        posture.hipsTurn.y += down * 32.0f;
        posture.shouldersTurn.y += down * 60.0f;
        for (Vector3* place : {&posture.hand, &posture.strings, &posture.leftHand}) {
            place->y -= down;
        }
    }

    void Jump(Posture& posture, float time) const
    {
        float from = _impact + Hastened(_steps.TakeOff);
        float to = _impact + Hastened(_steps.Landing);
        if (_steps.JumpHeight > 0.0f && time > from && time < to) {
            float part = (time - from) / (to - from);
            float up = _steps.JumpHeight * 4.0f * part * (1.0f - part);
            for (Vector3* place : {&posture.hips, &posture.hand, &posture.strings, &posture.leftHand,
                                   &posture.leftFoot.ball, &posture.rightFoot.ball}) {
                place->y += up;
            }
            posture.leftFoot.heel += 30.0f * std::min(1.0f, up * 8.0f);
            posture.rightFoot.heel += 30.0f * std::min(1.0f, up * 8.0f);
        }
    }

    float FirstLift() const { return _impact + Hastened(_steps.Steps.front().Lift); }

    void PlantFeet()
    {
        _left = {};
        _right = {};
        RunUp(FirstLift(), _steps.Steps.front().IsLeft);

        Vector3 atImpact = _way.At(_impact);
        Vector3 atEnd = _way.At(_length);
        for (const StepPattern::Step& step : _steps.Steps) {
            std::vector<Footwork::Plant>& plants = (step.IsLeft ? _left : _right).Plants();
            plants.back().to = _impact + Hastened(step.Lift);
            Vector3 from = step.Land <= 0.05f ? atImpact : atEnd;
            plants.push_back({_impact + Hastened(step.Land), 100.0f, from + Vector3{step.At.x, 0.0f, step.At.y},
                              step.Turn, step.Height});
        }
    }

    /// Running steps until the authored ones begin; before them the stance, if the clip starts from one.
    void RunUp(float until, bool isLeftNext)
    {
        float speed = _way.toImpact.Length() / _impact;
        float between = 0.25f - 0.01f * std::min(speed, 6.0f);
        bool isRunning = _way.startSpeed.Length() > 1.0f;
        bool needsRun = isRunning || _way.At(until).Length() > 0.5f;
        _course = std::atan2(_way.toImpact.x, _way.toImpact.z) * RadiansToDegrees;
        _startsRunning = isRunning;
        _runsUntil = needsRun ? until : -1.0f;
        if (!isRunning) {
            _left.Add({-1.0f, 0.0f, {-0.27f, 0.0f, 0.02f}, -14.0f});
            _right.Add({-1.0f, 0.0f, {0.27f, 0.0f, 0.02f}, 14.0f});
        }
        if (!needsRun) {
            return;
        }
        std::vector<Footwork::Plant> landings;
        float land = until - between * 0.3f;
        for (; land > (isRunning ? -3.0f * between : between * 0.7f); land -= between) {
            landings.push_back(
                {land, land + between * 0.95f, {}, FeetTurn(land), 0.1f + 0.02f * speed, 30.0f + 9.0f * speed});
        }
        bool isLeft = (landings.size() % 2 == 0) == isLeftNext; // the last one is not the foot that goes next
        for (auto plant = landings.rbegin(); plant != landings.rend(); ++plant, isLeft = !isLeft) {
            Vector3 side = Quaternion::AngleAxis(FeetTurn(plant->from), Vector3::Up()) *
                           Vector3{isLeft ? -0.08f : 0.08f, 0.0f, 0.0f};
            plant->place = _way.At(plant->from + between * 0.45f) + side;
            Footwork& foot = isLeft ? _left : _right;
            if (!foot.Plants().empty()) {
                Footwork::Plant& last = foot.Plants().back();
                last.to = last.from < 0.0f && !isRunning ? std::max(0.0f, plant->from - 0.22f)
                                                         : std::min(last.from + between * 0.95f, plant->from - 0.1f);
            }
            foot.Add(*plant);
        }
    }

    /// Where the feet point in a run: along it, or with the hips when it leads back.
    float FeetTurn(float time) const
    {
        return std::fabs(_course) > 130.0f ? _body.At(time - _impact).hipsTurn.x : _course * 0.85f;
    }

    float _impact;
    float _length;
    float _lower;
    float _haste = 1.0f;
    StepPattern _steps;
    PostureTrack _body;
    Way _way;
    float _course = 0.0f;
    float _runsUntil = -1.0f;
    bool _startsRunning = false;
    Footwork _left;
    Footwork _right;
};

} // namespace

std::shared_ptr<AnimationClip> ShotClip::Make() const
{
    auto making = std::make_shared<const Making>(*this);
    auto clip = std::make_shared<AnimationClip>();
    clip->name = Name;
    clip->length = Length * Speed;
    int samples = static_cast<int>(Length * 60.0f) + 1;
    for (int i = 0; i <= samples; ++i) {
        clip->rootPath.push_back({making->RootAt(Length * i / samples)});
    }
    if (HitEnd > 0.0f) {
        float end = std::min(Impact + (HitEnd - Impact) * AfterHitSpeed, 0.9f * Length);
        clip->events = {{Impact / Length, "OnShotAnimationImpact"}, {end / Length, "OnHitEnd"}};
    }
    clip->poses = std::make_shared<BakedPoses>(
        Length, [making, length = Length](float part) { return making->PoseAt(part * length); });
    return clip;
}

} // namespace Orvanne::Kestrune
