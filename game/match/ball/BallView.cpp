/*
 * Turns shot flags and swipe timing into colours, lengths and glows of the components that Created
 * adds to the ball's object. Created must run before the other methods, as they use the pointers
 * it fills without a check. SetLook sets all the trail's colours, while ShowTiming replaces only
 * the one at the ball, which then stays through HideTiming until the next SetLook.
 */
#include "game/match/ball/BallView.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/SceneObject.h"
#include "game/match/ball/BallGlow.h"
#include "game/match/ball/BallMesh.h"
#include "game/match/ball/BallTrail.h"

namespace Orvanne::Kestrune {

namespace {

// Metres.
constexpr float TrailWidth = 0.11f;
constexpr float BoostRadius = 0.3f;

Color WithAlpha(Color color, float alpha)
{
    return {color.r, color.g, color.b, alpha};
}

} // namespace

void BallView::Style::Describe(Fields& fields)
{
    fields("commonTrail", &Style::CommonTrail)("perfectTrail", &Style::PerfectTrail)("lobTrail", &Style::LobTrail);
    fields("sliceTrail", &Style::SliceTrail)("boostGlow", &Style::BoostGlow);
    fields("dropShotBoostGlow", &Style::DropShotBoostGlow);
    fields("trailAlpha", &Style::TrailAlpha)("powerShotTrailAlpha", &Style::PowerShotTrailAlpha);
    fields("shortTrailTime", &Style::ShortTrailTime)("longTrailTime", &Style::LongTrailTime);
}

void BallView::Created()
{
    _ball = &Object().Add<MeshRenderer>();
    BallMesh::ShowOn(*_ball);
    _trail = &Object().Add<BallTrail>();
    _highlight = &Object().Add<BallGlow>();
    _boost = &Object().Add<BallGlow>();
    _boost->Radius = BoostRadius;
    // If reading throws, the assignment does not take place and the defaults of Style stay.
    Guarded("reading the ball's look", [this] { _style = ContentFile("ball/look.json").Read<Style>(); });
}

void BallView::SetLook(BallDisplayType flags)
{
    using enum BallDisplayType;
    Color color = _style.CommonTrail;
    // The masked flags can accompany a shot kind, so they must go before the comparison: LobTrail
    // with BrightTrail still finds LobTrail. Without a kind listed here the common colour stays.
    switch (flags & ~(TrailReset | BrightTrail | BoostTrail | BoostDropShotTrail)) {
    case PowerTrail:
        color = _style.PerfectTrail;
        break;
    case LobTrail:
        color = _style.LobTrail;
        break;
    case SliceTrail:
        color = _style.SliceTrail;
        break;
    default:
        break;
    }
    bool isBright = Has(flags, BrightTrail);
    float alpha = isBright ? _style.PowerShotTrailAlpha : _style.TrailAlpha;
    // With an alpha of 0.8 the trail goes from 0.8 through 0.64 to a fully transparent white.
    _trail->SetColors({WithAlpha(color, alpha), WithAlpha(color, alpha * 0.8f), WithAlpha(Color::White(), 0.0f)});
    _trail->SetLength(isBright ? _style.LongTrailTime : _style.ShortTrailTime);

    // ClearTrail hides the boost as well, so it comes before the boost gets its tint. With neither
    // boost flag the old tint stays.
    if (Has(flags, TrailReset)) {
        ClearTrail();
    }
    if (Has(flags, BoostTrail)) {
        _boost->Tint = _style.BoostGlow;
    } else if (Has(flags, BoostDropShotTrail)) {
        _boost->Tint = _style.DropShotBoostGlow;
    }
}

void BallView::ShowTiming(TimingState timing)
{
    Color color = Color::White();
    switch (timing) {
    case TimingState::None:
        break;
    case TimingState::Early:
        // The middle colour is the one that SetLook chose; ShowTiming does not touch it, so it is
        // still right after other timings were shown.
        color = _trail->GetColors()[1];
        break;
    case TimingState::Good:
        color = {0.7529412f, 1.0f, 0.0f};
        break;
    case TimingState::Perfect:
    case TimingState::PerfectServe:
        color = {0.0f, 1.0f, 0.0f};
        break;
    case TimingState::LateGood:
        color = {1.0f, 0.7529412f, 0.0f};
        break;
    case TimingState::Late:
        color = {1.0f, 0.0f, 0.0f};
        break;
    case TimingState::TooLate:
        color = {0.5f, 0.5f, 0.5f};
        break;
    }
    // The colours above are opaque or white, so the alpha that SetLook gave the ball's end is
    // carried over.
    _trail->SetColorAtBall(WithAlpha(color, _trail->GetColors()[0].a));
    _highlight->ShowTiming(timing, false);
}

void BallView::HideTiming()
{
    _highlight->Hide();
}

void BallView::ShowBall(bool isShown)
{
    _ball->SetEnabled(isShown);
}

void BallView::HideBoost()
{
    _boost->Hide();
}

void BallView::SetUseTrail(bool isUsed)
{
    _trail->SetEnabled(isUsed);
}

void BallView::ClearTrail()
{
    _trail->Clear();
    HideBoost();
}

void BallView::SetScale(float scale)
{
    // The ribbon is built from world positions and does not take on the object's scale, so its
    // width is scaled separately.
    _trail->SetWidth(TrailWidth * scale);
    Transform().SetLocalScale(Vector3::One() * scale);
}

} // namespace Orvanne::Kestrune
