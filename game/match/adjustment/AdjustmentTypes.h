/*
 * Defines the enums that the planning of a shot shares: the animation to play, the rule that
 * proposed a point, the time left, the height of the ball and the ways of losing it. They hold no
 * logic, but their order matters, because the values are numbered by position.
 */
#pragma once

namespace Orvanne::Kestrune {

// Numbers are stored in records and sent to the opponent's device.

/// The shot animations that a character can be sent to play at the ball.
enum class AdjustmentShotTypes
{
    // Values count up from 0 (None 0, Topspin 1, Slice 2), so a new one belongs at the end; put in
    // between, it would shift the meaning of stored and sent numbers.
    None,
    Topspin,
    Slice,
    Flat,
    Volley,
    Smash,
    Lob,
    Difficult_No_Swing,
    Difficult_Swing,
    Difficult_NoRootMotion,
    Overhead,
    AdjustmentVolley,
    LowTopspin,
    AdjustmentTopspin,
    ReverseForehand,
    BackpedalingAdjustmentForehand,
    TopspinForehandWide,
    QuickVolley,
    LowVolley,
    StretchVolley,
    ForwardVolley,
    DifficultServe,
    DifficultStretch,
    DifficultStretchVolley,
    CloseVolley,
    HalfVolley,
    HalfVolleyForwards,
    AdjustmentOverhead,
    AdjustmentSmash,
    ShotWithSprint,
    TwoHandedBackhand,
    ForehandJump,
    RunForehand,
    BackHandIdle,
    DiveForehandVolleyLow,
    DiveForehandVolleyMiddle,
    ForehandWith3Steps,
    BackhandSliceWithSteps,
    BackhandVolleyDive,
    VeryDifficultBackhandWithSprint,
    VeryDifficultForehandWithSprint,
    JumpingForehandWithMoreStyle,
    BackhandWithFastSteps,
    JumpingBackhand,
    VeryDifficultBackhandWithSprint_CutVer,
    BackhandWithFastSteps_CutVer,
    FOREHAND_RUN_CutVer,
    TwoHandedBackhand_Backhand_CutVer,
    VeryDifficultForehandWithSprint_CutVer,
    ForehandWithSprint,
    LowVolleyBackhandWithSprint,
    LowVolleyForehandWithSprint,
    PowerfulForehandFromIdle,
    DiveForehandVolleyLow_ForSprint,
    DiveForehandVolleyMiddle_ForSprint,
    VeryDifficultBackhandWithSprint_ForSprint,
    VeryDifficultBackhandWithSprint_CutVer_low,
    VeryDifficultForehandWithSprint_CutVer_low,
    // Of the boost dives, the two forehand ones differ in the room they need: the _ForSprint one
    // asks for a longer run sideways.
    DiveForehandVolleyMiddleBoost,
    BackhandVolleyDiveBoost,
    QuickVolleyBoost,
    DiveForehandVolleyMiddleBoost_ForSprint,
    LowVolleyBoost,
    ForwardVolleyBoost,
    VolleyBoost,
    DifficultStretchVolleyBoost,
    Forehead_Tavrin,
    Shot_BetweenTheLegs,
    DifficultStretchBackhandVolley_Tavrin,
    DifficultStretchForehandVolley_Tavrin,
    DifficultStretchBackhandVolley_Tavrin_boost,
    DifficultStretchForehandVolley_Tavrin_boost,
    Topspin_runAround,
    SliceForehandShot,
    LowVolleyWithSomeRecovery,
    PowerfulForehandWithSprintAndRecovery,
    SmallJumpForehandWithSmallStepsAndSomeRecovery,
    DifficultTwoHandedBackhandWithRunAndRecovery,
    VeryDifficultBackhandWithTurnAndRecovery,
    BasicForehandClosedStance,
};

/// Which rule proposed a meeting point.
enum class AdjustmentSubType
{
    None,
    DefaultAfterBounce,
    Afterbounce_Rising,
    Afterbounce_Top,
    Afterbounce_Falling,
    Afterbounce_Sidemove,
    Afterbounce_FailsaveRising,
    DefaultVolley,
    OffsetVolley,
    ProjectionVolley,
    SideMoveVolley,
    AreaFailsaveVolley,
    HeightFailsaveVolley,
    RiseAfterBounceLob,
    TopAfterBounceLob,
    FallAfterBounceLob,
    LowestReturnPoint,
    ProjectionPoint,
    RisingSmashOptimal,
    FallingSmashOptimal,
    TopSmash,
    ProjectionSmash,
    LowestSamshPoint,
    FallingOverheadOptimal,
    NaNPoint,
    // The ball hits the net; the point is where it would have come to, and it does not count as
    // reachable.
    NetHitProjection,
    TrajectoryFailsaveShot,
    // Excluded from the deep returns in AimationCondition.cpp, so it gets none of the swings
    // reserved for those.
    MinimumMoveDistanceFailsave,
};

/// How much time is left over at a meeting point.
enum class AdjustmentTimeSpanTypes
{
    // The default of a new point, so a point counts as in time until something sets another value.
    Perfect,
    ExtraPerfect,
    // Still counts as reachable; only NotEnough rules a point out.
    Barely,
    NotEnough
};

/// How high the ball is there.
enum class AdjustmentHeightTypes
{
    // The forward volley asks for Low in addition to its own limit in metres.
    Low,
    Normal,
    High,
    Smash
};

/// What a character shows when it cannot get to the ball.
enum class AdjustmentDisapointmentTypes
{
    None,
    Common,
    StretchShot,
    DisapointmentWithShot
};

// How a character reacts to a lob it cannot return properly; kept beside the general
// disappointment type, not in place of it.
enum class LobResponceDisapointmentTypes
{
    None,
    FailsaveSmash,
    RunToTrajectory,
    RunToAfterbounce,
    // SetFailsaveShotState switches the animation to Overhead for this value.
    FailvaseOverhead
};

/// Which side of the bounce a test match plays on.
enum class BallReturnPosition
{
    Auto,
    AfterBounce,
    BeforeBounce
};

// Marks a shot as belonging to one of the hard kinds; None is the default in the adjustment
// result.
enum class BallShotDifficultType
{
    None,
    IsVeryDifficultVolley,
    IsDiveShot,
    isVeryDifficultWithSprintShot
};

} // namespace Orvanne::Kestrune
