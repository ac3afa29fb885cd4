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
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/ball/IBallMatch.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/Occasion.h"
#include "game/match/rules/ServeStatisticsData.h"
#include "game/replay/AnimationRecordController.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/RecordedMotion.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/crowd/CrowdController.h"
#include "game/scene/crowd/Spectators.h"
#include "game/scene/sound/MusicPlayer.h"
#include "game/scene/sound/SoundLibrary.h"
#include "game/scene/stadium/Stands.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SoundController> sceneType;
const GridController<SoundController> onGrid;

constexpr const char* SoundVolumeKey = "OptionsSoundValue";
constexpr const char* AmbientVolumeKey = "options.sound.ambient.volume";

constexpr float SecondsBetweenDisappointments = 30.0f;

bool Has(MatchSoundType set, MatchSoundType part)
{
    return (static_cast<int>(set) & static_cast<int>(part)) != 0;
}

float Kept(const char* key)
{
    if (!UserPreferences::HasKey(key)) {
        UserPreferences::SetFloat(key, 1.0f);
    }
    return Clamp01(UserPreferences::GetFloat(key, 1.0f));
}

/// They come from the stands.
bool IsOfCrowd(MatchSoundType type)
{
    using enum MatchSoundType;
    return type == Applause || type == StrongApplause || type == LongApplause || type == WinCupOrLigueApplause ||
           type == Disappointment;
}

/// How loud the stands talk.
constexpr float LoudestAmbience = 3.0f;
constexpr float BetweenPoints = 1.8f;

/// The more a point weighs, the quieter they get.
float AmbienceBefore(PreServeAnnouncementType announcement)
{
    switch (announcement) {
    case PreServeAnnouncementType::GamePoint:
        return 0.8f;
    case PreServeAnnouncementType::SetPoint:
    case PreServeAnnouncementType::Tiebreak:
        return 0.6f;
    case PreServeAnnouncementType::MatchPoint:
        return 0.35f;
    default:
        return 1.0f;
    }
}

/// From a few benches in a park, 0.5, to a full arena, 1.
float LoudnessOfStands()
{
    constexpr float manyRows = 14.0f;
    const auto* stands = SceneObject::FindFirst<Stands>();
    const auto* people = SceneObject::FindFirst<Spectators>();
    return stands && people ? 0.4f + 0.6f * Clamp01(static_cast<float>(stands->Rows) * people->Taken / manyRows) : 1.0f;
}

std::string OnSurface(const std::string& sound)
{
    return sound + "." + EnumName(IBallMatch::Current().CourtSurface());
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

/// How much the point has meant to them.
float VolumeOfSigh()
{
    const Judge* judge = Grid::JDG();
    const MatchStatisticsData* match = judge ? judge->MatchStatistics().get() : nullptr;
    const ServeStatisticsData* point = match ? match->CurrentServeStatistics.get() : nullptr;
    constexpr float longRally = 50.0f;
    return Lerp(0.4f, 1.0f, Clamp01(point ? static_cast<float>(point->HighlightRaiting) / longRally : 0.0f));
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

bool IsNearLine(std::optional<Vector3> bounce)
{
    constexpr float hair = 0.2f;
    const CourtAreas* court = CourtAreas::Current();
    return bounce && court &&
           court->GetAreaByCourtSide(court->GetPointCourtSide(*bounce)).IsContainsInAreaBox(*bounce, hair);
}

} // namespace

AudioSource* SoundController::AddSource(const char* name, float spatialBlend)
{
    AudioSource& source = SceneObject::Create(name, &Object()).Add<AudioSource>();
    source.SetSpatialBlend(spatialBlend);
    return &source;
}

SoundController::Sides SoundController::AddSides(const char* name)
{
    return {AddSource(name, 1.0f), AddSource(name, 1.0f)};
}

void SoundController::Created()
{
    if (AudioDevice::IsOpen()) {
        SoundLibrary::Prepare();
    }
    _hits = AddSource("Strokes", 1.0f);
    _bounces = AddSource("Bounces", 1.0f);
    _shoes = {AddSource("Player's shoes", 1.0f), AddSource("Opponent's shoes", 1.0f)};
    _screen = AddSource("Screen", 0.0f);
    _umpires = AddSource("Umpires", 1.0f);
    _crowd = AddSides("Crowd");
    _ambience = AddSides("Ambience");
    _gasps = AddSides("Gasps");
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
    Listen(EnviromentController::StateChangedToAfterMatch, &SoundController::OnClub);
    Listen(Judge::MatchEnded, &SoundController::OnMatchEnd);
    Listen(CharacterGameBehaviour::ServeToss_E, &SoundController::OnServeToss);
    Listen(Button::AnyClicked, &SoundController::OnButtonClicked);
}

void SoundController::SetSoundVolume(float volume)
{
    _soundVolume = volume;
    for (AudioSource* source :
         {_hits, _bounces, _shoes[0], _shoes[1], _screen, _umpires, _crowd[0], _crowd[1], _gasps[0], _gasps[1]}) {
        source->SetVolume(volume);
    }
    _crowdTarget = volume;
    UserPreferences::SetFloat(SoundVolumeKey, volume);
}

void SoundController::SetAmbientVolume(float volume)
{
    _ambientVolume = volume;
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

void SoundController::SetAmbience(float share, float seconds)
{
    _ambienceTarget = std::min(share, LoudestAmbience);
    _ambienceSpeed = std::fabs(_ambienceTarget - _ambienceShare) / std::max(seconds, 0.01f);
}

// Playing.

std::shared_ptr<const AudioClip> SoundController::PickFrom(const std::string& name)
{
    const SoundLibrary::Clips& clips = SoundLibrary::Find(name);
    std::deque<size_t>& heard = _heard[name];
    size_t pick = 0;
    do {
        pick = static_cast<size_t>(_random.Range(0, static_cast<int>(clips.size())));
    } while (std::find(heard.begin(), heard.end(), pick) != heard.end());
    heard.push_back(pick);
    if (heard.size() > clips.size() / 2) {
        heard.pop_front();
    }
    return clips[pick];
}

void SoundController::PlayAt(AudioSource& source, const std::shared_ptr<const AudioClip>& clip,
                             std::optional<Vector3> position, float volume, float pitch)
{
    if (position) {
        source.Transform().SetPosition(*position);
    }
    // Nothing sounds quite the same twice, and all is deeper in slow motion. What still echoes may end.
    float pace = Lerp(0.7f, 1.0f, Clamp01(Time::TimeScale()));
    source.SetPitch(pitch * pace * _random.Range(0.975f, 1.025f));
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
        last = PickFrom(NameOf(one, position, hit));
        if (IsOfCrowd(one)) {
            Cheer(one, last);
            continue;
        }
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

void SoundController::Cheer(MatchSoundType type, const std::shared_ptr<const AudioClip>& clip)
{
    // They join in one after the other, but all sigh at once.
    constexpr float timeToJoin = 2.0f;
    _crowdTarget = _soundVolume;
    _crowdSpeed = _soundVolume / timeToJoin;
    bool isSigh = type == MatchSoundType::Disappointment;
    bool isOneMore = !isSigh && _crowd[0]->IsPlaying(); // who claps already only claps on
    for (AudioSource* stand : _crowd) {
        if (isSigh) {
            stand->SetVolume(_soundVolume);
        } else if (!isOneMore) {
            stand->SetVolume(0.0f);
        }
    }
    float volume = _standsLoudness * (isSigh ? VolumeOfSigh() : isOneMore ? 0.45f : 1.0f);
    _crowd[0]->PlayOneShot(clip, volume);
    _crowd[1]->PlayOneShot(PickFrom(NameOf(type, std::nullopt, nullptr)), volume);
}

void SoundController::PlayGasp()
{
    if (!std::exchange(_hasGasped, true)) {
        for (AudioSource* stand : _gasps) {
            stand->PlayOneShot(PickFrom("Gasp"), 0.35f * _standsLoudness);
        }
    }
}

void SoundController::PlayCall(Vector3 umpire)
{
    float ownVoice = 1.0f + 0.12f * std::sin(1.7f * umpire.x + 0.9f * umpire.z);
    PlayAt(*_umpires, PickFrom("Call"), umpire, 1.0f, ownVoice);
}

void SoundController::StopApplauseSounds(float fadeTime)
{
    if (fadeTime <= 0.0f) {
        for (AudioSource* stand : _crowd) {
            stand->Stop();
        }
    } else if (_crowd[0]->IsPlaying()) {
        _crowdTarget = 0.0f;
        _crowdSpeed = _crowd[0]->Volume() / fadeTime;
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
        PlayAt(*_shoes[IsTop(side)], PickFrom(OnSurface(step->isBrake ? "Brake" : "Step")), step->place,
               volume * step->strength);
    }
}

void SoundController::LateFrame()
{
    _sinceDisappointment += Time::DeltaTime();
    if (_crowd[0]->Volume() != _crowdTarget) {
        float volume = MoveTowards(_crowd[0]->Volume(), _crowdTarget, _crowdSpeed * Time::UnscaledDeltaTime());
        for (AudioSource* stand : _crowd) {
            stand->SetVolume(volume);
            if (volume <= 0.0f) {
                stand->Stop();
            }
        }
    }
    _ambienceShare = MoveTowards(_ambienceShare, _ambienceTarget, _ambienceSpeed * Time::UnscaledDeltaTime());
    for (AudioSource* stand : _ambience) {
        stand->SetVolume(_ambientVolume * _standsLoudness * _ambienceShare / LoudestAmbience);
    }
    const Camera* camera = Camera::Main();
    if (!camera) {
        return;
    }
    // With the player, but turned like the picture.
    const Judge* judge = Grid::JDG();
    bool isMatch = judge && judge->BottomPlayer();
    Vector3 ears = isMatch ? judge->BottomPlayer()->RootTransform().Position() : camera->Transform().Position();
    AudioDevice::SetListener(ears, camera->Transform().Forward(), camera->Transform().Up());
    PlaceStands(ears, *camera);
    FollowBouncedBall();
    if (isMatch) {
        FollowShoes(PlayerCourtSides::BottomPlayer, 1.0f);
        FollowShoes(PlayerCourtSides::TopPlayer, 0.4f);
    }
}

void SoundController::PlaceStands(Vector3 ears, const Camera& camera)
{
    constexpr float aside = 9.0f;
    constexpr float ahead = 5.0f;
    for (const Sides& stands : {_crowd, _ambience, _gasps}) {
        for (size_t side = 0; side < stands.size(); ++side) {
            Vector3 way = camera.Transform().Right() * (side == 0 ? -aside : aside);
            stands[side]->Transform().SetPosition(ears + way + camera.Transform().Forward() * ahead);
        }
    }
}

/// Before he serves, the server bounces the ball.
void SoundController::FollowBouncedBall()
{
    constexpr float onGround = 0.25f;
    const FakeBall* ball = Grid::BM() ? Grid::BM()->CurrentFakeBall() : nullptr;
    bool isDown = ball && ball->Transform().Position().y < onGround;
    if (!std::exchange(_wasBouncedBallDown, isDown) && isDown) {
        PlayAt(*_bounces, PickFrom(OnSurface("Bounce")), ball->Transform().Position(), 0.4f);
    }
}

// Screens.

void SoundController::PlayOnScreen(const std::string& name)
{
    _screen->PlayOneShot(PickFrom(name));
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
    case UISounds::CupNotificationLoop:
    case UISounds::Rewards:
        return;
    }
}

// The match.

void SoundController::OnPreMatch(const MatchInfo& match)
{
    PlayAmbience();
    if (match.IsDisplayPreMatchAnimation && !match.IsLesson() && !match.IsReplay()) {
        _welcome.Stop();
        _welcome = StartRoutine(Welcome());
    }
}

Routine SoundController::Welcome()
{
    constexpr float untilFirst = 1.4f;
    constexpr float untilSecond = 4.2f;
    co_await Seconds(untilFirst);
    CheerFor(MatchSoundType::Applause, ApplauseLevel::Weak);
    co_await Seconds(untilSecond);
    CheerFor(MatchSoundType::Applause, ApplauseLevel::Weak);
}

void SoundController::OnMatchStart()
{
    _welcome.Stop();
    if (!_ambience[0]->IsPlaying()) {
        PlayAmbience();
    }
}

/// In the club nobody sits on stands.
void SoundController::OnClub()
{
    _welcome.Stop();
    StopApplauseSounds(1.0f);
    for (AudioSource* stand : _ambience) {
        stand->Stop();
    }
}

void SoundController::PlayAmbience()
{
    _standsLoudness = LoudnessOfStands();
    for (auto [stand, name] : {std::pair{_ambience[0], "Murmur.Left"}, {_ambience[1], "Murmur.Right"}}) {
        stand->SetClip(PickFrom(name));
        stand->SetLoop(true);
        stand->Play(_random.Range(0.0f, stand->Clip()->Length())); // not every match begins with the same talk
    }
}

void SoundController::OnNewServe(const NewServeEventArgs& args)
{
    StopApplauseSounds(1.5f);
    SetAmbience(AmbienceBefore(args.PreServeAnnouncement), 1.0f);
    if (std::exchange(_hasScored, false)) {
        PlayOnScreen("ScoreTurn");
    }
    _strokes = 0;
    _hasGasped = false;
    _lastBounce.reset();
}

void SoundController::OnServeToss(const ServeTossEventArgs& args)
{
    const Character* server = Grid::JDG()->GetCharacter(args.CourtSide);
    if (server && (args.IsTossStart || _isBallTossed)) {
        PlayAt(*_shoes[IsTop(args.CourtSide)], PickFrom(args.IsTossStart ? "Toss" : "Catch"),
               server->RootTransform().Position());
    }
    _isBallTossed = args.IsTossStart;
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
    case ShotTypes::Serve:
        type = MatchSoundType::ServeHit;
        break;
    case ShotTypes::Lob:
        type = MatchSoundType::LobHit;
        break;
    case ShotTypes::Smash:
        type = MatchSoundType::SmashHit;
        break;
    default:
        break;
    }
    PlayMatchSound(type, args.StartPos, args.HitInfo.get());
    _isBallTossed = false;
    if (args.IsDiveShot || args.ShotType == ShotTypes::Smash) {
        PlayGasp();
    }
    // Nobody can keep quiet in a long rally.
    constexpr int longRally = 10;
    if (++_strokes >= longRally) {
        SetAmbience(std::min(_ambienceTarget + 0.1f, 1.5f), 0.5f);
    }
}

void SoundController::OnBallOnGround(const BallOnGroundEventArgs& args)
{
    _lastBounce = args.Position;
    if (_bouncesSinceHit < 2) {
        const Ball* ball = Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
        PlayMatchSound(MatchSoundType::BallBounce, args.Position, ball ? ball->HitInfo().get() : nullptr);
    }
}

void SoundController::OnRecordedSounds(int32_t types, std::optional<Vector3> position)
{
    PlayMatchSound(static_cast<MatchSoundType>(types), position);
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
        bool isTitle = args.MatchInfo && Occasion::IsTitle(*args.MatchInfo, args.GoalOfPlayer);
        return isTitle ? MatchSoundType::WinCupOrLigueApplause : MatchSoundType::LongApplause;
    }
    if (!args.ServeStatistics || !args.ServeStatistics->IsGoalHappend || IsGivenAway(*args.ServeStatistics)) {
        return MatchSoundType::None;
    }
    const ServeStatisticsData& serve = *args.ServeStatistics;
    if (IsUnforcedError(args.GoalReason) && _sinceDisappointment >= SecondsBetweenDisappointments) {
        return MatchSoundType::Disappointment;
    }
    int worth = serve.HighlightRaiting;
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
    if (IsLesson(Grid::JDG()->CurrentAndLastMatchType())) {
        return;
    }
    _hasScored = args.GoalOfPlayer != PlayerCourtSides::None;
    if (_hasScored) {
        SetAmbience(BetweenPoints, 0.7f); // after a first fault they keep quiet
    }
    if (args.GoalReason == GoalReasonTypes::BounceOutOfCourt && IsNearLine(_lastBounce)) {
        PlayGasp();
    }
    MatchSoundType reaction = ReactionTo(args);
    if (reaction == MatchSoundType::Disappointment) {
        _sinceDisappointment = 0.0f;
    }
    if (reaction == MatchSoundType::None) {
        return;
    }
    if (reaction == MatchSoundType::Disappointment) {
        std::shared_ptr<const AudioClip> sigh = PlayMatchSound(reaction);
        if (CrowdController* crowd = CrowdController::Instance()) {
            crowd->PlayDisappointmentAnimation(sigh->Length(), false);
        }
        return;
    }
    CheerFor(reaction, ApplauseFor(args, reaction));
}

/// What is heard is seen.
void SoundController::CheerFor(MatchSoundType sound, ApplauseLevel level)
{
    std::shared_ptr<const AudioClip> clip = PlayMatchSound(sound);
    if (CrowdController* crowd = CrowdController::Instance()) {
        crowd->PlayApplauseAnimation(level, clip->Length(), false);
    }
}

ApplauseLevel SoundController::ApplauseFor(const GoalEventArgs& args, MatchSoundType sound)
{
    if (args.BallStatusType == LastBallStatusType::MatchWon) {
        return Has(sound, MatchSoundType::WinCupOrLigueApplause) ? ApplauseLevel::Special : ApplauseLevel::Strong;
    }
    if (sound == MatchSoundType::Applause) {
        return ApplauseLevel::Weak;
    }
    constexpr int greatRally = 130;
    return args.ServeStatistics->HighlightRaiting >= greatRally ? ApplauseLevel::Medium : ApplauseLevel::Strong;
}

void SoundController::OnMatchEnd()
{
    _welcome.Stop();
}

void SoundController::ForcePlayWinCupOrLigueApplause(float fadeTime)
{
    PlayMatchSound(MatchSoundType::WinCupOrLigueApplause);
    if (CrowdController* crowd = CrowdController::Instance()) {
        crowd->PlayApplauseAnimation(ApplauseLevel::Special, fadeTime, false);
    }
}

} // namespace Orvanne::Kestrune
