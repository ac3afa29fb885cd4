#include "game/scene/sound/SoundController.h"

#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioSource.h"
#include "engine/graphics/Camera.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/core/UserPreferences.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/ServeStatisticsData.h"
#include "game/scene/sound/SoundSynthesis.h"

#include <bit>
#include <future>

namespace Orvanne::Kestrune {

namespace {

const SceneType<SoundController> sceneType;

constexpr const char* SoundVolumeKey = "OptionsSoundValue";
constexpr const char* AmbientVolumeKey = "options.sound.ambient.volume";

constexpr float SecondsBetweenDisappointments = 30.0f;

bool Has(MatchSoundType set, MatchSoundType part) { return (static_cast<int>(set) & static_cast<int>(part)) != 0; }

float Kept(const char* key)
{
    if (!UserPreferences::HasKey(key)) {
        UserPreferences::SetFloat(key, 1.0f);
    }
    return Clamp01(UserPreferences::GetFloat(key, 1.0f));
}

} // namespace

void SoundController::Created()
{
    auto add = [this](const char* name, float spatialBlend) {
        AudioSource& source = SceneObject::Create(name, &Object()).Add<AudioSource>();
        source.SetSpatialBlend(spatialBlend);
        return &source;
    };
    _hits = add("Strokes", 1.0f);
    _bounces = add("Bounces", 1.0f);
    _crowd = add("Crowd", 0.0f);
    _ambience = add("Ambience", 0.0f);
    _ambience->SetLoop(true);
    MakeSounds();
    SetSoundVolume(Kept(SoundVolumeKey));
    SetAmbientVolume(Kept(AmbientVolumeKey));
}

void SoundController::MakeSounds()
{
    std::vector<std::future<void>> works; // on all cores at once; their ends wait for them
    auto fill = [&](MatchSoundType type, int count, auto make) {
        Clips& clips = ClipsFor(type);
        clips.resize(static_cast<size_t>(count));
        for (int i = 0; i < count; ++i) {
            works.push_back(std::async(std::launch::async, [&clip = clips[i], make, i] { clip = make(i + 1); }));
        }
    };
    auto stroke = [](float ring, float knock, float hardness) {
        return [=](int seed) {
            float variety = 1.0f + 0.03f * static_cast<float>(seed - 2);
            return SoundSynthesis::RacketHit({ring * variety, knock * variety, hardness, seed});
        };
    };
    using enum MatchSoundType;
    fill(BallHit, 3, stroke(560.0f, 180.0f, 0.45f));
    fill(TopSpinHit, 4, stroke(620.0f, 190.0f, 0.65f));
    fill(TopSpinPerfectHit, 4, stroke(700.0f, 215.0f, 0.9f));
    fill(LateOrEarlyHit, 3, stroke(430.0f, 150.0f, 0.3f));
    fill(SmashHit, 3, stroke(760.0f, 235.0f, 1.0f));
    fill(ServeHit, 3, stroke(740.0f, 225.0f, 1.0f));
    fill(LobHit, 3, stroke(520.0f, 170.0f, 0.35f));
    fill(BallBounce, 4, [](int seed) { return SoundSynthesis::Bounce(0.5f, seed); });
    fill(NetHit, 2, [](int seed) { return SoundSynthesis::Net(seed); });
    fill(Applause, 2, [](int seed) { return SoundSynthesis::Applause(170.0f, 2.6f, seed); });
    fill(StrongApplause, 2, [](int seed) { return SoundSynthesis::Applause(420.0f, 3.8f, seed); });
    fill(LongApplause, 1, [](int seed) { return SoundSynthesis::Applause(520.0f, 8.0f, seed); });
    fill(WinCupOrLigueApplause, 1, [](int seed) { return SoundSynthesis::Applause(650.0f, 10.0f, seed + 9); });
    fill(Disappointment, 2, [](int seed) { return SoundSynthesis::Disappointment(seed); });
    _ambience->SetClip(SoundSynthesis::Ambience(9.0f, 3));
}

void SoundController::Enabled()
{
    Listen(CharacterGameBehaviour::HitBall_E, &SoundController::OnHitBall);
    Listen(BallMotion::BallOnGround_E, &SoundController::OnBallOnGround);
    Listen(BallMotion::BallOnNetCollision_E, &SoundController::OnNet);
    Listen(Judge::GoalScored, &SoundController::OnGoal);
    Listen(Judge::NewServeStarted, &SoundController::OnNewServe);
    Listen(Judge::MatchStarted, &SoundController::OnMatchStart);
}

void SoundController::SetSoundVolume(float volume)
{
    _soundVolume = volume;
    _hits->SetVolume(volume);
    _bounces->SetVolume(volume);
    _crowd->SetVolume(volume);
    _crowdTarget = volume;
    UserPreferences::SetFloat(SoundVolumeKey, volume);
}

void SoundController::SetAmbientVolume(float volume)
{
    _ambientVolume = volume;
    _ambience->SetVolume(volume);
    UserPreferences::SetFloat(AmbientVolumeKey, volume);
}

// Playing.

SoundController::Clips& SoundController::ClipsFor(MatchSoundType type)
{
    return _clips[static_cast<size_t>(std::countr_zero(static_cast<unsigned>(type)))];
}

std::shared_ptr<const AudioClip> SoundController::PickFrom(const Clips& clips)
{
    return clips[static_cast<size_t>(_random.Range(0, static_cast<int>(clips.size())))];
}

float SoundController::VolumeForSpeed(float metresPerSecond)
{
    // 0.7 at 15 metres a second, all at 40.
    return 0.7f + 0.012f * (metresPerSecond - 15.0f);
}

std::shared_ptr<const AudioClip> SoundController::PlayMatchSound(MatchSoundType type, std::optional<Vector3> position, const HitInfo* hit)
{
    using enum MatchSoundType;
    std::shared_ptr<const AudioClip> last;
    for (MatchSoundType one : {BallBounce, BallHit, LobHit, ServeHit, TopSpinHit, TopSpinPerfectHit, LateOrEarlyHit, SmashHit, NetHit,
                               Applause, StrongApplause, LongApplause, WinCupOrLigueApplause, Disappointment}) {
        if (!Has(type, one)) {
            continue;
        }
        last = PickFrom(ClipsFor(one));
        bool isCrowd = one == Applause || one == StrongApplause || one == LongApplause || one == WinCupOrLigueApplause || one == Disappointment;
        if (isCrowd) {
            // They join in one after the other, but all sigh at once.
            constexpr float timeToJoin = 2.0f;
            _crowdTarget = _soundVolume;
            _crowdSpeed = _soundVolume / timeToJoin;
            if (one == Disappointment) {
                _crowd->SetVolume(_soundVolume);
            } else if (!_crowd->IsPlaying()) {
                _crowd->SetVolume(0.0f);
            }
            _crowd->PlayOneShot(last);
            continue;
        }
        AudioSource& source = one == BallBounce || one == NetHit ? *_bounces : *_hits;
        if (hit && (one == TopSpinHit || one == TopSpinPerfectHit || one == LateOrEarlyHit)) {
            source.SetVolume(_soundVolume * VolumeForSpeed(hit->DesiredSpeed));
        }
        if (position) {
            source.Transform().SetPosition(*position);
        }
        source.SetClip(last);
        source.Play();
    }
    MatchSound_E.Invoke({type, last});
    return last;
}

void SoundController::StopApplauseSounds(float fadeTime)
{
    if (fadeTime <= 0.0f) {
        _crowd->Stop();
    } else if (_crowd->IsPlaying()) {
        _crowdTarget = 0.0f;
        _crowdSpeed = _crowd->Volume() / fadeTime;
    }
}

void SoundController::LateFrame()
{
    _sinceDisappointment += Time::DeltaTime();
    if (_crowd->Volume() != _crowdTarget) {
        _crowd->SetVolume(MoveTowards(_crowd->Volume(), _crowdTarget, _crowdSpeed * Time::UnscaledDeltaTime()));
        if (_crowd->Volume() <= 0.0f) {
            _crowd->Stop();
        }
    }
    const Judge* judge = Grid::JDG();
    const Camera* camera = Camera::Main();
    if (judge && judge->BottomPlayer() && camera) {
        // With the player, but turned like the picture.
        AudioDevice::SetListener(judge->BottomPlayer()->RootTransform().Position(), camera->Transform().Forward(), camera->Transform().Up());
    }
}

// The match.

void SoundController::OnMatchStart()
{
    _ambience->Play();
}

void SoundController::OnHitBall(const HitBallEventArgs& args)
{
    MatchSoundType type = MatchSoundType::BallHit;
    switch (args.ShotType) {
    case ShotTypes::None: {
        TimingState timing = args.HitInfo ? args.HitInfo->ShotTiming : TimingState::None;
        type = timing == TimingState::Perfect ? MatchSoundType::TopSpinPerfectHit
               : timing == TimingState::Good  ? MatchSoundType::TopSpinHit
                                              : MatchSoundType::LateOrEarlyHit;
        break;
    }
    case ShotTypes::Serve: type = MatchSoundType::ServeHit; break;
    case ShotTypes::Lob: type = MatchSoundType::LobHit; break;
    case ShotTypes::Smash: type = MatchSoundType::SmashHit; break;
    default: break;
    }
    PlayMatchSound(type, args.StartPos, args.HitInfo.get());
    _bouncesSinceHit = 0;
}

void SoundController::OnBallOnGround(const BallOnGroundEventArgs& args)
{
    if (_bouncesSinceHit++ < 2) {
        PlayMatchSound(MatchSoundType::BallBounce, args.Position);
    }
}

void SoundController::OnNet(const BallOnNetCollisionEventArgs& args)
{
    PlayMatchSound(MatchSoundType::NetHit, args.Position);
}

/// The opponent's point is nothing to cheer when the player hasn't even tried.
bool SoundController::IsGivenAway(const ServeStatisticsData& serve)
{
    const Judge& judge = *Grid::JDG();
    const Character* player = judge.BottomPlayer();
    if (!IsTop(serve.GoalOfSide) || !player || player->CommanderType() != CommanderTypes::Human) {
        return false;
    }
    TimingState last = serve.BallHitStatistics.empty() ? TimingState::Good : serve.BallHitStatistics.back().Timing;
    const Ball* ball = Grid::BM()->CurrentBall();
    return last == TimingState::None || last == TimingState::TooLate ||
           (ball && judge.MatchStatistics()->LastSwipeTime < Time::Now() - ball->InFlightTime());
}

MatchSoundType SoundController::ReactionTo(const GoalEventArgs& args) const
{
    if (args.BallStatusType == LastBallStatusType::MatchWon) {
        return MatchSoundType::LongApplause;
    }
    if (!args.ServeStatistics || !args.ServeStatistics->IsGoalHappend || IsGivenAway(*args.ServeStatistics)) {
        return MatchSoundType::None;
    }
    const ServeStatisticsData& serve = *args.ServeStatistics;
    if (IsUnforcedError(args.GoalReason) && _sinceDisappointment >= SecondsBetweenDisappointments) {
        return MatchSoundType::Disappointment;
    }
    // Points that nobody has rated are worth as much as they were long.
    int worth = serve.HighlightRaiting != 0 ? serve.HighlightRaiting : 20 + 12 * serve.ServeBallHitCount;
    if (worth >= 130) {
        return MatchSoundType::StrongApplause;
    }
    if (worth >= 70 || serve.IsServeReturnWinner) {
        return MatchSoundType::Applause;
    }
    return serve.IsAce ? MatchSoundType::StrongApplause : worth >= 40 ? MatchSoundType::Applause : MatchSoundType::None;
}

void SoundController::OnGoal(const GoalEventArgs& args)
{
    if (Grid::JDG()->CurrentAndLastMatchType() == MatchTypes::Tutorial) {
        return;
    }
    MatchSoundType reaction = ReactionTo(args);
    if (reaction == MatchSoundType::Disappointment) {
        _sinceDisappointment = 0.0f;
    }
    if (reaction != MatchSoundType::None) {
        PlayMatchSound(reaction);
    }
}

} // namespace Orvanne::Kestrune
