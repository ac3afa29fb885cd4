#include "game/scene/sound/SoundController.h"

#include "engine/animation/Animator.h"
#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/EnumNames.h"
#include "engine/graphics/Camera.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Button.h"
#include "game/core/GridController.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/ball/IBallMatch.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchObjective.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/ServeStatisticsData.h"
#include "game/replay/AnimationRecordController.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/RecordedMotion.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/ambience/Ambience.h"
#include "game/scene/crowd/CrowdController.h"
#include "game/scene/sound/GroundsSound.h"
#include "game/scene/sound/MusicPlayer.h"
#include "game/scene/sound/SoundLibrary.h"
#include "game/scene/sound/StandsSound.h"
#include "game/scene/stadium/CourtGround.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SoundController> soundControllerType;
const GridController<SoundController> soundControllerOnGrid;

constexpr const char* SoundVolumeKey = "OptionsSoundValue";
constexpr const char* AmbientVolumeKey = "options.sound.ambient.volume";

float Kept(const char* key)
{
    if (!UserPreferences::HasKey(key)) {
        UserPreferences::SetFloat(key, 1.0f);
    }
    return Clamp01(UserPreferences::GetFloat(key, 1.0f));
}

/// What is seen is heard, also before a match and in the club.
std::string OnSurface(const std::string& sound)
{
    static ProcessState<Ref<CourtGround>> ground;
    if (!*ground) {
        *ground = SceneObject::FindFirst<CourtGround>();
    }
    return sound + "." + EnumName(*ground ? (*ground)->Surface : IBallMatch::Current().CourtSurface());
}

/// Recordings know the type only.
std::string StrokeOf(MatchSoundType type, const HitInfo* hit)
{
    switch (type) {
    case MatchSoundType::SmashHit:
        return "Stroke.Smash";
    case MatchSoundType::ServeHit:
        return "Stroke.Serve";
    case MatchSoundType::LobHit:
        return "Stroke.Lob";
    default:
        break;
    }
    if (!hit) {
        return type == MatchSoundType::TopSpinPerfectHit ? "Stroke.Perfect"
               : type == MatchSoundType::LateOrEarlyHit  ? "Stroke.Mistimed"
                                                         : "Stroke";
    }
    switch (hit->ShotType) {
    case ShotTypes::Slice:
    case ShotTypes::Drop:
        return "Stroke.Slice";
    case ShotTypes::Volley:
    case ShotTypes::QuickVolley:
    case ShotTypes::DifficultStretchVolley:
        return "Stroke.Volley";
    case ShotTypes::Difficult:
        return "Stroke.Mistimed";
    default:
        break;
    }
    // Every perfect shot has power: the fastest of them sound like it.
    constexpr float fast = 31.0f;
    if (hit->IsPowerShot) {
        return hit->DesiredSpeed > fast ? "Stroke.Power" : "Stroke.Perfect";
    }
    switch (hit->ShotTiming) {
    case TimingState::Perfect:
        return "Stroke.Perfect";
    case TimingState::Early:
    case TimingState::Late:
        return "Stroke.Mistimed";
    case TimingState::TooLate:
        return "Stroke.Frame";
    default:
        return "Stroke"; // an agent doesn't swipe
    }
}

/// Each side has its own racket, and power is heard.
float PitchOf(const HitInfo& hit)
{
    float racket = IsTop(hit.ShotFromCourtSide) ? 0.94f : 1.0f;
    return hit.IsPowerShot ? racket * Lerp(0.95f, 1.1f, InverseLerp(20.0f, 50.0f, hit.DesiredSpeed)) : racket;
}

/// A fast ball comes down hard; after its first bounce little of that is left.
float VolumeOfBounce(int bouncesBefore, const HitInfo* hit)
{
    float volume = hit ? Lerp(0.45f, 1.0f, InverseLerp(10.0f, 45.0f, hit->DesiredSpeed)) : 0.7f;
    return bouncesBefore == 0 ? volume : 0.4f * volume;
}

/// How much the rally has meant to them that an error ended.
float VolumeOfSigh()
{
    const Judge* judge = Grid::JDG();
    const MatchStatisticsData* match = judge ? judge->MatchStatistics().get() : nullptr;
    const ServeStatisticsData* point = match ? match->CurrentServeStatistics.get() : nullptr;
    constexpr float good = -949.0f;
    constexpr float great = -700.0f;
    return Lerp(0.4f, 1.0f, InverseLerp(good, great, point ? static_cast<float>(point->HighlightRaiting) : good));
}

/// What `SoundLibrary` calls it.
std::string NameOf(MatchSoundType type, std::optional<Vector3> position, const HitInfo* hit)
{
    constexpr float cordHeight = 0.8f;
    switch (type) {
    case MatchSoundType::BallBounce:
        return OnSurface("Bounce");
    case MatchSoundType::NetHit:
        return position && position->y > cordHeight ? "Net.Cord" : "Net";
    case MatchSoundType::Applause:
        return "Applause";
    case MatchSoundType::StrongApplause:
        return "Applause.Strong";
    case MatchSoundType::LongApplause:
        return "Applause.Long";
    case MatchSoundType::WinCupOrLigueApplause:
        return "Applause.Cup";
    case MatchSoundType::Disappointment:
        return "Sigh";
    default:
        return StrokeOf(type, hit);
    }
}

} // namespace

AudioSource* SoundController::AddSource(const char* name, float spatialBlend)
{
    AudioSource& source = SceneObject::Create(name, &Object()).Add<AudioSource>();
    source.SetSpatialBlend(spatialBlend);
    return &source;
}

void SoundController::Created()
{
    if (AudioDevice::IsOpen()) {
        SoundLibrary::Prepare();
    }
    _hits = AddSource("Strokes", 1.0f);
    _bounces = AddSource("Bounces", 1.0f);
    _voices = {AddSource("Player's voice", 1.0f), AddSource("Opponent's voice", 1.0f)};
    _shoes = {AddSource("Player's shoes", 1.0f), AddSource("Opponent's shoes", 1.0f)};
    _screen = AddSource("Screen", 0.0f);
    _umpires = AddSource("Umpires", 1.0f);
    _fireworks = AddSource("Fireworks", 1.0f);
    _stands = &SceneObject::Create("Stands", &Object()).Add<StandsSound>();
    _grounds = &SceneObject::Create("Grounds", &Object()).Add<GroundsSound>();
    _music = &SceneObject::Create("Music", &Object()).Add<MusicPlayer>();
    SetSoundVolume(Kept(SoundVolumeKey));
    SetAmbientVolume(Kept(AmbientVolumeKey));
}

void SoundController::Enabled()
{
    Listen(CharacterGameBehaviour::HitBall_E, &SoundController::OnHitBall);
    Listen(RecordedMotion::Sounds_E, &SoundController::OnRecordedSounds);
    Listen(BallMotion::BallOnGround_E, &SoundController::OnBallOnGround);
    Listen(BallMotion::BallOnNetCollision_E, &SoundController::OnNet);
    Listen(Judge::GoalScored, &SoundController::OnGoal);
    Listen(Judge::NewServeStarted, &SoundController::OnNewServe);
    Listen(Judge::MatchStarted, &SoundController::OnMatchStart);
    Listen(EnviromentController::StateChangedToPreMatch, &SoundController::OnPreMatch);
    Listen(EnviromentController::StateChangedToClub, &SoundController::OnClub);
    Listen(Judge::MatchEnded, &SoundController::OnMatchEnd);
    Listen(FakeBall::Served_E, &SoundController::OnServed);
    Listen(CharacterBody::Swung_E, &SoundController::OnSwing);
    Listen(CharacterGameBehaviour::ServeToss_E, &SoundController::OnServeToss);
    Listen(MatchObjective::ScoreboardBlink_E, &SoundController::OnObjective);
    Listen(CharacterGameBehaviour::AutoServeIterator, &SoundController::OnServeCountdown);
    Listen(GatsbyFireWorks::Burst_E, &SoundController::OnFirework);
    Listen(Button::AnyClicked, &SoundController::OnButtonClicked);
    Listen(UIManager::BackButton_E, &SoundController::PlayButtonClick);
    Listen(UIWindow::WindowOpened, &SoundController::OnWindowOpened);
}

void SoundController::SetSoundVolume(float volume)
{
    _soundVolume = volume;
    for (AudioSource* source :
         {_hits, _bounces, _voices[0], _voices[1], _shoes[0], _shoes[1], _screen, _umpires, _fireworks}) {
        source->SetVolume(volume);
    }
    _stands->SetVolume(volume);
    UserPreferences::SetFloat(SoundVolumeKey, volume);
}

void SoundController::SetAmbientVolume(float volume)
{
    _ambientVolume = volume;
    _stands->SetTalkVolume(volume);
    _grounds->SetVolume(volume);
    UserPreferences::SetFloat(AmbientVolumeKey, volume);
}

float SoundController::MusicVolume() const
{
    return _music->Volume();
}
void SoundController::SetMusicVolume(float volume)
{
    _music->SetVolume(volume);
}

// Playing.

void SoundController::PlayAt(AudioSource& source, const std::shared_ptr<const AudioClip>& clip,
                             std::optional<Vector3> position, float volume, float pitch)
{
    if (position) {
        source.Transform().SetPosition(*position);
    }
    // Nothing sounds quite the same twice, and all is deeper in slow motion. What still echoes may end.
    float pace = Lerp(0.7f, 1.0f, Clamp01(Time::TimeScale()));
    source.SetPitch(pitch * pace * _variants.Random().Range(0.975f, 1.025f));
    source.PlayOneShot(clip, volume);
}

float SoundController::VolumeForSpeed(float metresPerSecond)
{
    // 0.7 at 15 metres a second, all at 40.
    return 0.7f + 0.012f * (metresPerSecond - 15.0f);
}

std::shared_ptr<const AudioClip> SoundController::PlayMatchSound(MatchSoundType type, std::optional<Vector3> position,
                                                                 const HitInfo* hit)
{
    using enum MatchSoundType;
    std::shared_ptr<const AudioClip> last;
    for (MatchSoundType one :
         {BallBounce, BallHit, LobHit, ServeHit, TopSpinHit, TopSpinPerfectHit, LateOrEarlyHit, SmashHit, NetHit,
          Applause, StrongApplause, LongApplause, WinCupOrLigueApplause, Disappointment}) {
        if (!Has(type, one)) {
            continue;
        }
        std::string name = NameOf(one, position, hit);
        if (one == Disappointment) {
            last = _stands->Sigh(VolumeOfSigh());
            continue;
        }
        if (name.starts_with("Applause")) {
            last = _stands->Clap(name);
            continue;
        }
        last = _variants.Pick(name);
        if (one == BallBounce) {
            PlayAt(*_bounces, last, position, VolumeOfBounce(_bouncesSinceHit++, hit));
            continue;
        }
        if (one == NetHit) {
            PlayAt(*_bounces, last, position);
            continue;
        }
        _bouncesSinceHit = 0;
        bool isSpeedHeard = hit && (one == TopSpinHit || one == TopSpinPerfectHit || one == LateOrEarlyHit);
        PlayAt(*_hits, last, position, isSpeedHeard ? VolumeForSpeed(hit->DesiredSpeed) : 1.0f,
               hit ? PitchOf(*hit) : 1.0f);
    }
    MatchSound_E.Invoke({type, last});
    if (GameRecorder* recorder = Grid::GMR(); recorder && recorder->AnimationRecorder()) {
        recorder->AnimationRecorder()->AddSound(static_cast<int32_t>(type));
    }
    return last;
}

void SoundController::PlayGasp()
{
    if (!std::exchange(_hasGasped, true)) {
        _stands->Gasp();
    }
}

void SoundController::OnFirework(const std::string& sound, Vector3 position)
{
    StartRoutine(HearFirework(sound, position));
}

Routine SoundController::HearFirework(std::string sound, Vector3 position)
{
    constexpr float speedOfSound = 340.0f;
    const Camera* camera = Camera::Main();
    float distance = camera ? Distance(camera->Transform().Position(), position) : 0.0f;
    co_await Seconds(distance / speedOfSound);
    PlayAt(*_fireworks, _variants.Pick(sound), position);
}

void SoundController::PlayCall(Vector3 umpire)
{
    if (_umpires->IsPlaying()) {
        return; // a corner is watched by two
    }
    float ownVoice = 1.0f + 0.12f * std::sin(1.7f * umpire.x + 0.9f * umpire.z);
    PlayAt(*_umpires, _variants.Pick("Call"), umpire, 1.0f, ownVoice);
}

void SoundController::StopApplauseSounds(float fadeTime, bool forceStop)
{
    _stands->Hush(forceStop ? 0.0f : fadeTime);
}

bool SoundController::UseSoundPositioning() const
{
    return _hits->SpatialBlend() > 0.0f;
}

void SoundController::SetUseSoundPositioning(bool isUsed)
{
    for (AudioSource* source : {_hits, _bounces}) {
        source->SetSpatialBlend(isUsed ? 1.0f : 0.0f);
    }
}

void SoundController::FollowShoes(PlayerCourtSides side, float volume)
{
    const Character* character = Grid::JDG()->GetCharacter(side);
    if (!character || !character->Body() || !character->Body()->Animator().IsPosed()) {
        return;
    }
    const Animator& animator = character->Body()->Animator();
    const auto& bones = animator.DrawnBones();
    std::array<Vector3, 2> toes{bones[static_cast<size_t>(HumanBone::LeftToes)].position,
                                bones[static_cast<size_t>(HumanBone::RightToes)].position};
    if (auto step = _steps[IsTop(side)].Follow(toes, animator.Velocity(), Time::DeltaTime())) {
        PlayAt(*_shoes[IsTop(side)], _variants.Pick(OnSurface(step->isBrake ? "Brake" : "Step")), step->place,
               volume * step->strength);
    }
}

void SoundController::LateFrame()
{
    _sinceDisappointment += Time::DeltaTime();
    const Camera* camera = Camera::Main();
    if (!camera) {
        return;
    }
    // With the player, but turned like the picture.
    const Judge* judge = Grid::JDG();
    bool isMatch = judge && judge->BottomPlayer();
    Vector3 ears = isMatch ? judge->BottomPlayer()->RootTransform().Position() : camera->Transform().Position();
    AudioDevice::SetListener(ears, camera->Transform().Forward(), camera->Transform().Up());
    _stands->PlaceAround(ears, *camera);
    FollowBouncedBall();
    if (isMatch) {
        FollowShoes(PlayerCourtSides::BottomPlayer, 1.0f);
        FollowShoes(PlayerCourtSides::TopPlayer, 0.4f);
    }
}

/// Before he serves, the server bounces the ball.
void SoundController::FollowBouncedBall()
{
    constexpr float onGround = 0.25f;
    const FakeBall* ball = Grid::BM() ? Grid::BM()->CurrentFakeBall() : nullptr;
    bool isDown = ball && ball->Transform().Position().y < onGround;
    if (!std::exchange(_wasBouncedBallDown, isDown) && isDown) {
        PlayAt(*_bounces, _variants.Pick(OnSurface("Bounce")), ball->Transform().Position(), 0.4f);
    }
}

// Screens.

void SoundController::PlayOnScreen(const std::string& name)
{
    _screen->PlayOneShot(_variants.Pick(name));
    _lastOnScreen = Time::UnscaledNow();
}

void SoundController::OnWindowOpened()
{
    StartRoutine(HearWindow());
}

Routine SoundController::HearWindow()
{
    constexpr float moment = 0.25f;
    co_await NextFrame(); // it may have a sound of its own
    if (Time::UnscaledNow() - _lastOnScreen > moment) {
        PlayUISound(UISounds::CardZoomOut);
    }
}

void SoundController::OnButtonClicked(const Button& button)
{
    // Tabs and choices sound like cards that are flicked over.
    if (dynamic_cast<const Toggle*>(&button)) {
        PlayUISound(UISounds::MenuSwitcher);
    } else {
        PlayButtonClick();
    }
}

void SoundController::PlayUISound(UISounds sound)
{
    switch (sound) {
    case UISounds::AbilityReward:
        return PlayOnScreen("NewSkill");
    case UISounds::CardActivation:
        return PlayOnScreen("Upgrade");
    case UISounds::CardMenu:
        return PlayOnScreen("RollingBall");
    case UISounds::CardRotation:
        return PlayOnScreen("CardTurn");
    case UISounds::CardRotationBack:
        return PlayOnScreen("CardTurn.Back");
    case UISounds::CardZoomOut:
        return PlayOnScreen("CardDown");
    case UISounds::CoinReward:
    case UISounds::CollectPremiumCoins:
        return PlayOnScreen("Coins");
    case UISounds::NewClothes:
        return PlayOnScreen("Clothes");
    case UISounds::NewRacket:
        return PlayOnScreen("Strings");
    case UISounds::SeasonPassCard:
        return PlayOnScreen("CardSlap");
    case UISounds::SeasonRewards:
        return PlayOnScreen("BallCan");
    case UISounds::MenuSwitcher:
        return PlayOnScreen("Flick");
    case UISounds::Purchase:
        return PlayOnScreen("Purchase");
    case UISounds::Rewards:
        return PlayOnScreen("Reward");
    case UISounds::CupNotificationLoop:
        return;
    }
}

/// A lesson or a challenge has counted one more, or not.
void SoundController::OnObjective(bool isGood)
{
    PlayOnScreen(isGood ? "Success" : "Refusal");
}

void SoundController::OnServeCountdown()
{
    PlayOnScreen("Tick");
}

} // namespace Orvanne::Kestrune
