/*
 * Shows a particle effect when a player's boost comes into play, and has it recorded for the
 * replay. HandleBoostEffect picks effect and place for a side; Play starts the effect and notes it
 * with the recorder. Precision takes a longer way: it is marked first and shown when that side
 * next hits the ball. In a replay the recorded effects come back by an event and go through the
 * same Play.
 */
#include "game/ui/match/ParticleEffectManager.h"

#include "engine/graphics/ParticleSystem.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/data/profile/BoostInstance.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/rules/Judge.h"
#include "game/replay/AnimationRecordController.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/RecordedMotion.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ParticleEffectManager> particleEffectManagerType;
// Holds the manager created last, which Instance hands out.
ProcessState<Ref<ParticleEffectManager>> theEffects;
/// Seconds between two effects of one player.
constexpr float ShortestPause = 0.3f;

} // namespace

void ParticleEffectManager::Describe(Fields& fields)
{
    fields("Outguard", &ParticleEffectManager::_outguard)("Precision", &ParticleEffectManager::_precision);
    fields("Volley", &ParticleEffectManager::_volley)("Stamina", &ParticleEffectManager::_stamina);
    fields.FindByName();
}

ParticleEffectManager* ParticleEffectManager::Instance()
{
    return theEffects->Get();
}

void ParticleEffectManager::Created()
{
    *theEffects = this;
}

void ParticleEffectManager::Enabled()
{
    Listen(CharacterGameBehaviour::HitBall_E, &ParticleEffectManager::OnHitBall);
    Listen(Judge::NewServeStarted, &ParticleEffectManager::OnNewServe);
    Listen(RecordedMotion::BoostEffect_E, &ParticleEffectManager::OnReplay);
}

ParticleSystem* ParticleEffectManager::EffectOf(BoostType type) const
{
    switch (type) {
    case BoostType::Outguard:
        return _outguard.Get();
    case BoostType::Precision:
        return _precision.Get();
    case BoostType::Volley:
        return _volley.Get();
    case BoostType::Stamina:
        return _stamina.Get();
    // Other boosts have no effect to show; callers take null as a sign to do nothing.
    default:
        return nullptr;
    }
}

void ParticleEffectManager::HandleBoostEffect(PlayerCourtSides side)
{
    Side& state = IsBottom(side) ? _bottom : _top;
    const Character* character = Grid::JDG()->GetCharacter(side);
    const auto* boosts = character ? character->Object().Get<BoostManager>() : nullptr;
    // The pause has to be longer than 0.3 seconds: a call after 0.2 is dropped, one after 0.4 goes
    // through. A dropped call leaves the time running.
    if (state.rest <= ShortestPause || !boosts || !boosts->Boost() || !EffectOf(boosts->Boost()->BoostType())) {
        return;
    }
    state.rest = 0.0f;
    BoostType type = boosts->Boost()->BoostType();
    Vector3 place = character->RootTransform().Position();
    // The pause starts now, but the effect waits for the hit, because it belongs at the racket.
    if (type == BoostType::Precision) {
        state.isPrecise = true;
        return;
    }
    if (type == BoostType::Volley) {
        place.y += 1.5f;
    } else if (type == BoostType::Outguard) {
        // Shown at the shot circle instead of the player, a little above it.
        place = character->GameBehaviour().ShotCircle().Position() + Vector3{0.0f, 0.05f, 0.0f};
    }
    Play(type, place, true);
}

void ParticleEffectManager::Play(BoostType type, Vector3 position, bool isRecorded)
{
    ParticleSystem* effect = EffectOf(type);
    if (!effect) {
        return;
    }
    effect->Transform().SetPosition(position);
    effect->Play();
    const GameRecorder* recorder = Grid::GMR();
    // Replayed effects come with isRecorded off, or a replay would write its own effects down
    // again.
    if (isRecorded && recorder && recorder->IsRecording() && recorder->AnimationRecorder()) {
        recorder->AnimationRecorder()->AddBoostEffect(type, position);
    }
}

void ParticleEffectManager::OnHitBall(const HitBallEventArgs& args)
{
    Side& state = IsBottom(args.ShotFromSide) ? _bottom : _top;
    // Reads the mark and clears it in one step, so one activation gives one effect.
    if (std::exchange(state.isPrecise, false)) {
        Play(BoostType::Precision, Grid::JDG()->GetCharacter(args.ShotFromSide)->RacketCenter(), true);
    }
}

void ParticleEffectManager::OnNewServe()
{
    // A mark that saw no hit ends with the point and doesn't light up a shot of the next one.
    _bottom.isPrecise = _top.isPrecise = false;
}

void ParticleEffectManager::OnReplay(const BoostEffectAction& action)
{
    Play(action.BoostType, action.BoostActivationPosition, false);
}

void ParticleEffectManager::Frame()
{
    // Each side has its own time, so one player's effect doesn't hold back the other's.
    _bottom.rest += Time::DeltaTime();
    _top.rest += Time::DeltaTime();
}

} // namespace Orvanne::Kestrune
