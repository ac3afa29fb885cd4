/*
 * Numbers what a body can play and names the purposes, spins and sharp turns that go with it. The
 * state enum, its count and the EnumRange specialisation describe one range, 0 to 155, and have to
 * change together. ShotAnimation sizes its lookup array by that count and uses the number of a
 * state as the index.
 */
#pragma once

namespace Orvanne {
// Declared without a body, so asking for the range of an enum that has no specialisation fails to
// compile. The declaration is all that the specialisation at the end of this header needs.
template <class E>
struct EnumRange;
}

namespace Orvanne::Kestrune {

/// Everything that a body can play on court. Numbers are stored in records and index the animation tables.
enum class MovementState
{
    // Ready is 0, so a zeroed state means Ready and not None.
    Ready, SplitStep, CrossStep, CrossStep2, Shuffle, ShuffleWide, Adjust, Sprint, Disapointment, Follow, Stop, Walk,
    ServeShot, TopspinForehandShot, TopspinBackhandShot, SliceForehandShot, SliceBackhandShot, FlatForehandShot,
    FlatBackhandShot, VolleyForehandShot, VolleyBackhandShot, VolleyForehand_Updated, VolleyBackhand_Updated,
    LobForehand, LobBackhand, Smash, OverheadForehand, OverheadBackhand, AdjustmentVolleyForehand,
    LowTopspinForehandShot, LowTopspinBackhandShot, AdjustmenntTopspinForehand, AdjustmentTopspinBackhand,
    ReverseForehand, BackpedalingAdjustmentForehand, TopspinForehandWide, QuickVolleyForehand, QuickVolleyBackhand,
    LowVolleyForehand, LowVolleyBackhand, StretchVolleyForehand, StretchVolleyBackhand, ForwardVolleyForehand,
    ForwardVolleyBackhand, ServeReturnDifficultForehand, ServeReturnDifficultBackhand,
    DifficultStretchVolleyForehand, DifficultStretchVolleyBackhand, CloseVolleyForehand, CloseVolleyBackhand,
    CloseVolleyForwardsBackhand, HalfVolleyForehand, HalfVolleyBackhand, HalfVolleyForwardsForehand,
    HalfVolleyForwardsBackhand, AdjustmentSmash, AdjustmentOverheadForehand, AdjustmentOverheadBackhand,
    ChangeHardToRight, ChangeHardToLeft, TurnSprint, TurnSprint_NoJump, Relaxed_1, Relaxed_2, Relaxed_3, Relaxed_4,
    ServeBallBounce, TurnToServeStanceRight, TurnToServeStanceLeft, TurnFromServeStanceRight,
    TurnFromServeStanceLeft, FreeTurnInMotion, FreeRelaxedTurn, LoseShotForehand, LoseShotBackhand,
    MissServeForehand, MissServeBackhand, NeutralShotForehand, NeutralShotBackhand, WinShotForehand, WinShotBackhand,
    // Empty and None are 85 and 86, in the middle of the list. None is therefore no end marker,
    // and the states after it are as valid as those before.
    LoseMatch, WinMatch, WinMatchHandWaving, WalkBackwards, Empty, None, ServeShotAlternative, SmallJump,
    ShotWithSprintForehand, ShotWithSprintBackhand, StopQuickSprintRight90, StopQuickSprintLeft90, Toss, ServeHit,
    StopFromSprint, Congratulations_1, Congratulation_2, TournamentCupWin, TwoHandedBackhand, ForehandJump,
    RunForehand, BackHandIdle, DiveForehandVolleyLow, DiveForehandVolleyMiddle, ForehandWith3Steps,
    BackhandSliceWithSteps, BackhandVolleyDive, VeryDifficultBackhandWithSprint, VeryDifficultForehandWithSprint,
    JumpingForehandWithMoreStyle, VeryDifficultBackhandWithSprintDissapapointment,
    VeryDifficultForehandWithSprintDissapapointment, BackhandWithFastSteps, JumpingBackhand,
    VeryDifficultBackhandWithSprint_CutVer, BackhandWithFastSteps_CutVer, FOREHAND_RUN_CutVer,
    TwoHandedBackhand_Backhand_CutVer, VeryDifficultForehandWithSprint_CutVer, ForehandWithSprint,
    LowVolleyBackhandWithSprint, LowVolleyForehandWithSprint, PowerfulForehandFromIdle,
    DiveForehandVolleyLow_ForSprint, DiveForehandVolleyMiddle_ForSprint, VeryDifficultBackhandWithSprint_ForSprint,
    VeryDifficultBackhandWithSprint_CutVer_low, VeryDifficultForehandWithSprint_CutVer_low, ServeBallBounceOnce,
    BlendTreeFastTurnBackwards, DiveForehandVolleyMiddleBoost, BackhandVolleyDiveBoost, QuickVolleyForehandBoost,
    QuickVolleyBackhandBoost, DiveForehandVolleyMiddleBoost_ForSprint, VolleyForehandShotBoost,
    VolleyBackhandShotBoost, LowVolleyForehandBoost, LowVolleyBackhandBoost, ForwardVolleyForehandBoost,
    ForwardVolleyBackhandBoost, DifficultStretchVolleyForehandBoost, DifficultStretchVolleyBackhandBoost,
    Forehead_Tavrin, Shot_BetweenTheLegs, DifficultStretchBackhandVolley_Tavrin,
    DifficultStretchForehandVolley_Tavrin, DifficultStretchBackhandVolley_Tavrin_boost,
    DifficultStretchForehandVolley_Tavrin_boost, LowVolleyWithSomeRecovery, PowerfulForehandWithSprintAndRecovery,
    SmallJumpForehandWithSmallStepsAndSomeRecovery, DifficultTwoHandedBackhandWithRunAndRecovery,
    VeryDifficultBackhandWithTurnAndRecovery, BasicForehandClosedStance,
};

// Kept by hand: the last state, BasicForehandClosedStance, is 155. A state added at the end needs
// this raised by one, or EnumRange leaves it out and ShotAnimation::Of gives it the empty record.
// One put in the middle would shift the later numbers, and stored records would then mean other
// states.
inline constexpr int MovementStateCount = 156;

/// What a move is for.
enum class CycleStates { Ready, Response, Shot, Recover, PreServe, Custom, None };

enum class SpinType { Flat, Topspin, Backspin };

// None is 0, so a zeroed value means no sharp change.
enum class DirectionChange { None, FastToRight, FastToLeft, FastToBack };

} // namespace Orvanne::Kestrune

// It has to be declared before the range of this enum is first used, so it stands beside the enum.
template <>
struct Orvanne::EnumRange<Orvanne::Kestrune::MovementState>
{
    static constexpr int Min = 0;
    // Inclusive: 156 - 1 = 155.
    static constexpr int Max = Orvanne::Kestrune::MovementStateCount - 1;
};
