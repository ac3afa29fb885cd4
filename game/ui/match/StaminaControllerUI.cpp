/*
 * Shows one side's stamina on a bar and flashes the frame around it. The listened events decide
 * whether tiredness was the cause and lead to Blink, which starts a short countdown; Frame runs it
 * down and takes the frame's opacity from it. Frame also reads the stamina afresh from the judge's
 * character on that side, so the bar needs no event to move.
 */
#include "game/ui/match/StaminaControllerUI.h"

#include "engine/data/Palette.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Shape.h"
#include "game/core/Grid.h"
#include "game/match/adjustment/AutoAdjustmentEventArgs.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/rules/Judge.h"
#include "game/ui/look/Bar.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<StaminaControllerUI> staminaControllerUIType;
constexpr float LowStamina = 0.3f;
constexpr float BlinkTime = 0.2f;

} // namespace

void StaminaControllerUI::Describe(Fields& fields)
{
    fields("side", &StaminaControllerUI::_side)("Frame", &StaminaControllerUI::_frame);
    fields.FindByName();
}

void StaminaControllerUI::Created()
{
    _bar = Object().Get<Bar>();
}

void StaminaControllerUI::Enabled()
{
    Listen(CharacterAutoAdjustment::AutoAdjustment_E, &StaminaControllerUI::OnAutoAdjustment);
    Listen(CharacterGameBehaviour::HitBall_E, &StaminaControllerUI::OnHitBall);
    Listen(StaminaController::StaminaEffect_E, &StaminaControllerUI::OnEffect);
    _blinkTimeLeft = 0.0f;
}

void StaminaControllerUI::OnAutoAdjustment(const AutoAdjustmentEventArgs& args)
{
    const Ball* ball = Grid::BM()->CurrentBall();
    bool isLostByIt = args.AdjustmentParametrs && args.AdjustmentParametrs->IsSpeedModifiedWithStamina &&
                      !args.AdjustmentParametrs->IsAutoAdjustmentSuccessful();
    // A ball on its way out or into the net cost him nothing, so the failed adjustment isn't held
    // against his stamina.
    if (args.CourtSide == _side && isLostByIt && ball && !ball->IsBallFlyingOutOrHittingNet()) {
        Blink();
    }
}

void StaminaControllerUI::OnHitBall(const HitBallEventArgs& args)
{
    if (args.ShotFromSide == _side && args.IsStaminaInfluence && args.HitInfo &&
        !args.HitInfo->IsBallFlyingToTargetArea) {
        Blink();
    }
}

void StaminaControllerUI::OnEffect(const StaminaEffectEventArgs& args)
{
    // Too tired for the sprint that he has asked for: nobody asks the opponent's.
    if (args.EffectType == StaminaEffectsTypes::FastRecovery && IsBottom(args.CourtSide) && IsBottom(_side)) {
        Blink();
    }
}

void StaminaControllerUI::Blink()
{
    // A flash that is still running is not prolonged: a second cause 0.1 s after the first leaves
    // the end where it was.
    if (_blinkTimeLeft <= 0.0f) {
        _blinkTimeLeft = BlinkTime;
    }
}

void StaminaControllerUI::Frame()
{
    _blinkTimeLeft = std::max(_blinkTimeLeft - Time::DeltaTime(), 0.0f);
    _frame->Element().Look.alpha = _blinkTimeLeft > 0.0f ? 1.0f : 0.0f;
    // A recording doesn't know how tired they were.
    _bar->Element().Look.alpha = Grid::JDG() && Grid::JDG()->IsReplaying() ? 0.0f : 1.0f;
    // Without a judge, a character or the use of stamina, the bar keeps its last value and colour.
    const Character* character = Grid::JDG() ? Grid::JDG()->GetCharacter(_side) : nullptr;
    if (character && StaminaController::IsUseStamina()) {
        _bar->Value = character->GameBehaviour().StaminaController().StaminaPercents();
        // The limit itself still counts as fresh: 0.29 takes the warning colour, 0.3 stays white.
        _bar->Fill = Palette::Get(_bar->Value < LowStamina ? "bad-night" : "white");
    }
}

} // namespace Orvanne::Kestrune
