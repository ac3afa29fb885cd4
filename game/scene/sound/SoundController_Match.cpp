// What is heard of a match, and when.

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/Occasion.h"
#include "game/match/rules/ServeStatisticsData.h"
#include "game/scene/crowd/CrowdController.h"
#include "game/scene/sound/SoundController.h"
#include "game/scene/sound/SoundLibrary.h"
#include "game/scene/sound/StandsSound.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float SecondsBetweenDisappointments = 30.0f;

/// How loud the stands talk: 1 while a ball is played.
constexpr float BetweenPoints = 1.9f;
constexpr float DuringPoint = 0.9f;

/// The more a point weighs, the quieter they get.
float HushBefore(PreServeAnnouncementType announcement)
{
    switch (announcement) {
    case PreServeAnnouncementType::GamePoint:
        return 0.5f;
    case PreServeAnnouncementType::SetPoint:
    case PreServeAnnouncementType::Tiebreak:
        return 0.4f;
    case PreServeAnnouncementType::MatchPoint:
        return 0.3f;
    default:
        return 0.6f;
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

void SoundController::OnPreMatch(const MatchInfo& match)
{
    _stands->Arrive();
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
    if (!_stands->IsThere()) {
        _stands->Arrive();
    }
}

/// In the club nobody sits on stands.
void SoundController::OnClub()
{
    _welcome.Stop();
    _stands->Leave();
}

void SoundController::OnNewServe(const NewServeEventArgs& args)
{
    StopApplauseSounds(1.5f);
    // Nobody hushes for a lesson: the coach talks too.
    bool isLesson = IsLesson(Grid::JDG()->CurrentAndLastMatchType());
    _stands->Talk(isLesson ? 1.0f : HushBefore(args.PreServeAnnouncement), 1.0f);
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
        PlayAt(*_shoes[IsTop(args.CourtSide)], _variants.Pick(args.IsTossStart ? "Toss" : "Catch"),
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
    PlayEffort(args);
    if (args.IsDiveShot || args.ShotType == ShotTypes::Smash) {
        PlayGasp();
    }
    // They hold their breath for the serve. Nobody can keep quiet in a long rally.
    constexpr int longRally = 6;
    if (++_strokes == 1) {
        _stands->Talk(DuringPoint, 1.5f);
    } else if (_strokes >= longRally) {
        _stands->Talk(std::min(_stands->TalkTarget() + 0.12f, BetweenPoints), 0.5f);
    }
}

/// Athletes are heard when they give all they have, some of them more often.
void SoundController::PlayEffort(const HitBallEventArgs& args)
{
    Character* character = Grid::JDG()->GetCharacter(args.ShotFromSide);
    if (!character || args.ShotType == ShotTypes::Drop) {
        return;
    }
    constexpr int tiring = 7;
    bool isHard = args.IsDiveShot || (args.HitInfo && args.HitInfo->IsPowerShot) || args.ShotType == ShotTypes::Smash;
    float effort = isHard ? 0.5f : args.IsServeHit ? 0.35f : _strokes > tiring ? 0.25f : 0.03f;
    float temper = static_cast<float>(NameHash(character->Name()) & 0xff) / 255.0f;
    if (_variants.Random().Value() < effort * Lerp(0.25f, 1.0f, temper)) {
        bool isWoman = character->PlayerData().Gender() == Gender::Female;
        PlayAt(*_voices[IsTop(args.ShotFromSide)], _variants.Pick(isWoman ? "Effort.Woman" : "Effort.Man"),
               character->RootTransform().Position(), Lerp(0.5f, 0.9f, temper), Lerp(0.92f, 1.08f, temper));
    }
}

void SoundController::OnServed(Vector3 position)
{
    PlayAt(*_hits, _variants.Pick("Stroke.Serve"), position, 0.6f);
}

/// Under a stroke it is hardly heard, but who misses the ball hears nothing else.
void SoundController::OnSwing(const CharacterBody& body)
{
    PlayAt(*_hits, _variants.Pick("Swing"), body.Transform().Position());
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
    int worth = serve.HighlightRaiting;
    constexpr int goodRally = -949; // an error is rated 1000 lower
    if (IsUnforcedError(args.GoalReason) && worth >= goodRally &&
        _sinceDisappointment >= SecondsBetweenDisappointments) {
        return MatchSoundType::Disappointment;
    }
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
        _stands->Talk(BetweenPoints, 0.7f); // after a first fault they keep quiet
    }
    MatchSoundType reaction = ReactionTo(args);
    // A sigh says it too; nobody can do both at once.
    if (reaction != MatchSoundType::Disappointment && args.GoalReason == GoalReasonTypes::BounceOutOfCourt &&
        IsNearLine(_lastBounce)) {
        PlayGasp();
    }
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
    _stands->ClapSofter(0.34f); // fireworks are heard above them
    _stands->Talk(0.8f, 1.0f);
    if (CrowdController* crowd = CrowdController::Instance()) {
        crowd->PlayApplauseAnimation(ApplauseLevel::Special, fadeTime, false);
    }
}

} // namespace Orvanne::Kestrune
