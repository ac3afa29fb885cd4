/*
 * Gives a person in the club one routine at a time, held in _life. Live brings him to his place
 * and plays one move after another; looking at the camera, showing a move or standing aside takes
 * its turn instead, and Interrupt stops the old routine before the new one starts. While
 * _isLookedAt is set, Apply only stores the activity, and CloseUpEnd takes it up again. The
 * current move is remembered so that NextMove can avoid it and StandUp knows whether there is a
 * bench to leave.
 */
#include "game/scene/club/ClubPerson.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/Screen.h"
#include "engine/math/Random.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/animation/clips/AthleteAnimations.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/BaseCharacter.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterEquipment.h"

namespace Orvanne::Kestrune {

namespace {

/// Towards the club's cameras.
constexpr float CameraSide = 180.0f;

// These moves need a seat: he slides onto it before them and steps away from it afterwards.
bool IsBenchSittingAnimation(const std::string& move)
{
    return move == "BenchResting" || move == "Sitting";
}

// The body is combined only once the dressing is done. Create does not wait for this, so a person
// exists before he is fully dressed.
Task<> DressForClub(Ref<BaseCharacter> character)
{
    Task<CharacterBody*> dressing = character->SetBodyAsync(character->Look());
    co_await dressing;
    character->CombineBody();
}

} // namespace

// Two objects are made: one with the character and his equipment, and one called Body with the
// animator, the body and this component. Transform() here is therefore that of the body.
ClubPerson& ClubPerson::Create(const std::string& name, std::shared_ptr<PlayerData> person, PlayerCourtSides side)
{
    SceneObject& object = SceneObject::Create(name + " Body");
    object.Add<Animator>([&](Animator& made) {
        made.SetFigure(person->Gender() == Gender::Female ? Skeleton::Woman() : Skeleton::Man());
        made.SetController(AthleteAnimations::Controller());
    });
    SceneObject& self = SceneObject::Create(name);
    auto& character = self.Add<BaseCharacter>();
    self.Add<CharacterEquipment>();
    character.SetBody(object.Add<CharacterBody>());
    character.Init(std::move(person), side);
    DressForClub(character);
    return object.Add<ClubPerson>([&](ClubPerson& made) {
        made._character = character;
        made._animator = object.Get<Animator>();
        made._stroll.emplace(*made._animator);
    });
}

bool ClubPerson::IsPlayer() const
{
    return _character->CharacterType() == CharacterTypes::Player;
}

const std::string& ClubPerson::Name() const
{
    return _character->Name();
}

Vector3 ClubPerson::PlaceOfName() const
{
    constexpr float aboveHead = 0.42f;
    return _animator->ClipPoint(HumanBone::Head, Vector3::Zero()) + Vector3::Up() * aboveHead;
}

void ClubPerson::Apply(Activity activity, bool isThere)
{
    _activity = std::move(activity);
    // Somebody looked at keeps his pose and isThere is forgotten: when it ends, he walks to the
    // new place.
    if (!_isLookedAt) {
        Interrupt();
        _life = StartRoutine(Live(isThere));
    }
}

const SceneTransform& ClubPerson::Spot() const
{
    // Looked up at each call, so a turned screen counts at once: 960 by 540 gives the sideways
    // place if there is one, 540 by 960 the usual one.
    bool isElsewhere = _activity.SidewaysPlace && !Screen::IsPortrait();
    return CourtAreas::Current()->*(isElsewhere ? _activity.SidewaysPlace : _activity.Place);
}

Vector3 ClubPerson::Place() const
{
    return Spot().Position() + _activity.Correction;
}

void ClubPerson::Enabled()
{
    Listen(Screen::Resized_E, &ClubPerson::OnScreenTurned);
}

void ClubPerson::OnScreenTurned()
{
    // Live reads its place only when it starts, so it is started again for the other one. People
    // without a sideways place go on undisturbed.
    if (_activity.SidewaysPlace) {
        Apply(_activity);
    }
}

void ClubPerson::CombineBody()
{
    _character->CombineBody();
}
void ClubPerson::SplitBody()
{
    _character->SplitBody();
}

void ClubPerson::Dress(const CharacterParams& look)
{
    _character->SetBodyAsync(look);
    // A look without a racket leaves him the one he has.
    if (auto* equipment = _character->Object().Get<CharacterEquipment>(); equipment && look.Racket) {
        equipment->ChangeRacket(*look.Racket);
    }
}

void ClubPerson::CloseUpStart()
{
    // A second call changes nothing, so the pose does not start over.
    if (!std::exchange(_isLookedAt, true)) {
        Interrupt();
        _life = StartRoutine(FaceCamera());
    }
}

void ClubPerson::CloseUpEnd()
{
    // This also ends ShowMove and MakeRoom, which set the same flag. If nobody was looking, his
    // life is not restarted.
    if (std::exchange(_isLookedAt, false)) {
        Apply(_activity, false);
    }
}

void ClubPerson::ShowMove(const std::string& move, bool hasRacket)
{
    // Set without asking whether it was set already, so that another move can replace the one
    // being shown.
    _isLookedAt = true;
    Interrupt();
    _life = move.empty() ? StartRoutine(FaceCamera()) : StartRoutine(Repeat(move, hasRacket));
}

Routine ClubPerson::Repeat(std::string move, bool hasRacket)
{
    constexpr float blend = 0.2f;
    constexpr float rest = 1.5f;
    co_await StandUp();
    // Taken after he has left a bench. A move may carry him along, and going back here after each
    // round keeps him from wandering off.
    Vector3 place = Transform().Position();
    TakeRacket(hasRacket);
    while (true) {
        co_await _stroll->TurnTo(CameraSide);
        co_await Play(move, blend);
        co_await _stroll->GoTo(place);
        co_await _stroll->TurnTo(CameraSide);
        co_await Seconds(rest);
    }
}

void ClubPerson::Interrupt()
{
    // The routine stops wherever it is waiting and its remaining steps never run, so what it left
    // behind has to be cleared here.
    _life.Stop();
    if (IsPlayer() && Grid::BM()) {
        Grid::BM()->DestoryCurrentFakeBall(); // he may have bounced it
    }
}

void ClubPerson::TakeRacket(bool hasRacket)
{
    if (auto* equipment = _character->Object().Get<CharacterEquipment>()) {
        equipment->TakeRacquet(hasRacket, true);
    }
    _animator->SetBool("ClosedHand", hasRacket);
}

Routine ClubPerson::StandUp()
{
    // The move is forgotten as it is read, so he steps off the bench only once. After any other
    // move there is nothing to do.
    if (IsBenchSittingAnimation(std::exchange(_move, std::string()))) {
        constexpr float step = 1.1f;
        co_await _stroll->GoTo(Transform().Position() + Transform().Forward() * step);
    }
}

/// The player holds his racket up, as for a photograph.
Routine ClubPerson::FaceCamera()
{
    co_await StandUp();
    if (IsPlayer()) {
        TakeRacket(true);
    }
    // He turns first, so that the racket is held up to the camera and not to wherever he was
    // facing.
    co_await _stroll->TurnTo(CameraSide);
    if (IsPlayer()) {
        co_await Play("RacketShown");
    }
}

void ClubPerson::MakeRoom(Vector3 place)
{
    _isLookedAt = true;
    Interrupt();
    _life = StartRoutine(StandAside(place));
}

Routine ClubPerson::StandAside(Vector3 place)
{
    co_await StandUp();
    co_await _stroll->GoTo(place);
    co_await _stroll->TurnTo(CameraSide);
}

/// His steps have ended near it.
Routine ClubPerson::SitDown(Vector3 seat)
{
    constexpr float seconds = 0.6f;
    Vector3 from = Transform().Position();
    // The slide takes 0.6 seconds, as long as the blend into sitting that Live starts before it;
    // after 0.3 he is halfway. The last step stays short of the seat, so he is put exactly there
    // afterwards.
    for (float time = 0.0f; time < seconds; time += Time::DeltaTime()) {
        _stroll->Put(Lerp(from, seat, time / seconds), _stroll->Facing());
        co_await NextFrame();
    }
    _stroll->Put(seat, _stroll->Facing());
}

Routine ClubPerson::Live(bool isThere)
{
    Vector3 position = Place();
    float facing = Spot().Rotation().Yaw();
    if (!isThere) {
        co_await StandUp();
    }
    TakeRacket(_activity.HasRacket);
    if (isThere) {
        _stroll->Put(position, facing);
        // He is in the midst of it.
        _move = NextMove();
        // The random start keeps two people with the same move from moving in step.
        _animator->Play(NameHash(_move), 0, UniformRandom::Shared().Range(0.0f, 0.5f));
        co_await Wait();
    }
    while (true) {
        co_await _stroll->GoTo(position);
        co_await _stroll->TurnTo(facing);
        // Asked before the next move overwrites the old one: going from one bench move to the
        // other, he is already on the seat and need not slide again.
        bool wasSitting = IsBenchSittingAnimation(_move);
        _move = NextMove();
        // Play takes its text by reference, so it gets a copy that lives as long as this routine.
        std::string move = _move;
        if (IsBenchSittingAnimation(move) && !wasSitting) {
            _animator->CrossFade(NameHash(move), 0.6f);
            co_await SitDown(position);
        }
        co_await Play(move);
    }
}

// Picks at random among the moves other than the current one: of Talk_1, Talk_2 and Stretch_2
// after Talk_2, either Talk_1 or Stretch_2. A single move is repeated. The list must not be empty.
std::string ClubPerson::NextMove() const
{
    std::vector<std::string> others;
    for (const std::string& move : _activity.Moves) {
        if (move != _move) {
            others.push_back(move);
        }
    }
    if (others.empty()) {
        return _activity.Moves.front();
    }
    return others[static_cast<size_t>(UniformRandom::Shared().Range(0, static_cast<int>(others.size())))];
}

Routine ClubPerson::Play(const std::string& move, float blend)
{
    _animator->CrossFade(NameHash(move), blend);
    // The blend is waited out first, so that Wait looks at the animator when the new move has
    // taken over.
    co_await Seconds(blend);
    co_await Wait();
}

/// Until what he does is over, or has gone round once.
Routine ClubPerson::Wait()
{
    int state = _animator->NextState().nameHash;
    // A looping move is left just before its round closes. One that does not loop may run slightly
    // past its end, which gives a following state time to begin.
    float end = _animator->NextState().isLooping ? 0.97f : 1.05f; // by then what follows it has begun
    while (_animator->NextState().nameHash == state && _animator->NextStateTime() < end) {
        co_await NextFrame();
    }
    // A serve follows when the ball has been bounced.
    while (_animator->NextState().nameHash != state && !_animator->NextState().isLooping) {
        co_await NextFrame();
    }
}

} // namespace Orvanne::Kestrune
