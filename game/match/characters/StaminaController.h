#pragma once

#include "engine/runtime/Event.h"
#include "game/terms/PlayerCourtSides.h"

namespace Orvanne::Kestrune {

class Character;
struct CharacterMoveToEventArgs;
struct HitBallEventArgs;

enum class StaminaModifierSource
{
    NewServe,
    NewGame,
    NewSet,
    Responce,
    Recovery,
    HardDirectionChange,
    TopspinShot,
    DifficultShot,
    LobShot,
    ServeShot,
    SmashShot,
};

enum class StaminaEffectsTypes
{
    AdjustmentSpeed,
    Precision,
    FastRecovery
};

struct StaminaModifiedEventArgs
{
    float Amount = 0.0f;
    /// The amount's share of the maximum.
    float Percents = 0.0f;
    StaminaModifierSource Source = StaminaModifierSource::NewServe;
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
};

struct StaminaEffectEventArgs
{
    StaminaEffectsTypes EffectType = StaminaEffectsTypes::AdjustmentSpeed;
    PlayerCourtSides CourtSide = PlayerCourtSides::None;
};

/// How fresh a character is. Runs and shots drain it, rest refills it; a tired one runs slower and aims worse.
class StaminaController
{
public:
    /// A single change; what a run costs from step to step is not told.
    static inline StaticEvent<const StaminaModifiedEventArgs&> StaminaModified_E;
    static inline StaticEvent<const StaminaEffectEventArgs&> StaminaEffect_E;
    /// Taken over by every match at its start.
    static bool IsUseStamina();
    static void SetIsUseStamina(bool isUsed);

    explicit StaminaController(Character& character) : _character(character) {}

    float Stamina() const { return _stamina; }
    /// The share that is left, 0 to 1.
    float StaminaPercents() const { return _stamina / Maximum(); }
    float Maximum() const;
    void SetCustomStaminaValue(float value) { _stamina = value; }
    void SetCustomStaminaValueNormalized(float share);
    /// The change of the last fixed step.
    float PerFrameStaminaModifier() const { return _perFrameStaminaModifier; }
    /// Off: it stays as it is.
    bool IsModifyStaminaWithGameEvents = true;

    // What it does to a run.

    /// How fast a run may be, 1 on fresh legs. Chance decides, with a gameplay random number; `isSlowed` tells how.
    float CalcSpeedDecreaseNoramlCoeff(bool& isSlowed);
    /// How well it still aims, 1 on fresh legs.
    float CalcPrecisionDecreaseCoeff() const;
    bool IsEnoughStaminaForFastRecovey() const;

    /// How much wider than usual its shots scatter in an endless rally; 1 in any other. Without it two who never miss
    /// would never end a point.
    float LongRallyFactor() const;

    // The character's game behaviour tells what happens.

    void OnMatchStart();
    void OnNewServe() { _strokesInRally = 0; }
    /// Before a new serve; a new game or set gives more rest.
    void Rest(StaminaModifierSource pause);
    void OnHitBall(const HitBallEventArgs& args);
    void OnMoveTo(const CharacterMoveToEventArgs& args);
    void FixedStep();

private:
    /// What effort costs: the fittest pay half.
    float Effort() const;
    void ModifyStamina(float value, StaminaModifierSource source);
    void Apply(float value);
    void TellEffect(StaminaEffectsTypes type) const;

    Character& _character;
    float _stamina = 0.0f;
    float _perFrameStaminaModifier = 0.0f;
    int _strokesInRally = 0;
};

} // namespace Orvanne::Kestrune
