#pragma once

#include "engine/math/Curve.h"
#include "engine/runtime/Event.h"
#include "game/match/rules/PlayerCourtSides.h"

namespace Orvanne::Kestrune {

class Character;

enum class StaminaModifierSource
{
    NewServe, NewGame, NewSet, Responce, Recovery, HardDirectionChange, TopspinShot, DifficultShot, LobShot, ServeShot,
    SmashShot,
};

enum class StaminaEffectsTypes { AdjustmentSpeed, Precision, FastRecovery };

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

/// How fresh a character is. Runs and shots drain it, rest refills it; a tired one runs slower and aims wider.
class StaminaController
{
public:
    static inline StaticEvent<const StaminaModifiedEventArgs&> StaminaModified_E;
    /// Tiredness has made a difference.
    static inline StaticEvent<const StaminaEffectEventArgs&> StaminaEffect_E;

    void Init(Character& character) { _character = &character; }

    float Stamina() const { return _stamina; }
    /// The share that is left, 0 to 1.
    float StaminaPercents() const;
    /// The change of the last fixed step.
    float PerFrameStaminaModifier() const { return _perFrameStaminaModifier; }
    void SetCustomStaminaValue(float value) { _stamina = value; }
    void SetCustomStaminaValueNormalized(float share);

    /// How fast a run may be, 1 for fresh legs. Draws a gameplay random number; `isSlowed` tells the outcome.
    float CalcSpeedDecreaseNoramlCoeff(bool& isSlowed);
    bool IsEnoughStaminaForFastRecovey() const;

private:
    Character* _character = nullptr;
    float _stamina = 0.0f;
    float _perFrameStaminaModifier = 0.0f;
};

} // namespace Orvanne::Kestrune
