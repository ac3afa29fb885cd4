#include "game/match/ball/BallView.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/SceneObject.h"
#include "game/match/ball/BallGlow.h"
#include "game/match/ball/BallMesh.h"
#include "game/match/ball/BallTrail.h"

namespace Orvanne::Kestrune {

namespace {

// Metres.
constexpr float TrailWidth = 0.11f;
constexpr float HighlightRadius = 0.35f;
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
    _style = ContentFile("ball/look.json").Read<Style>();
    _ball = &Object().Add<MeshRenderer>();
    BallMesh::ShowOn(*_ball);
    _trail = &Object().Add<BallTrail>();
    _highlight = &Object().Add<BallGlow>();
    _boost = &Object().Add<BallGlow>();
    _boost->Radius = BoostRadius;
}

void BallView::SetLook(BallDisplayType flags)
{
    using enum BallDisplayType;
    Color color = _style.CommonTrail;
    switch (flags & ~(TrailReset | BrightTrail | BoostTrail | BoostDropShotTrail)) {
    case PowerTrail: color = _style.PerfectTrail; break;
    case LobTrail: color = _style.LobTrail; break;
    case SliceTrail: color = _style.SliceTrail; break;
    default: break;
    }
    bool isBright = Has(flags, BrightTrail);
    float alpha = isBright ? _style.PowerShotTrailAlpha : _style.TrailAlpha;
    _trail->SetColors({WithAlpha(color, alpha), WithAlpha(color, alpha * 0.8f), WithAlpha(Color::White(), 0.0f)});
    _trail->SetLength(isBright ? _style.LongTrailTime : _style.ShortTrailTime);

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
    struct Look
    {
        Color highlight;
        float scale;
        Color trail;
    };
    constexpr Color yellow{0.7529412f, 1.0f, 0.0f, 0.25f};
    constexpr Color orange{1.0f, 0.7529412f, 0.0f, 0.25f};
    constexpr Color green{0.0f, 1.0f, 0.0f, 0.5f};
    constexpr Color red{1.0f, 0.0f, 0.0f, 0.5f};
    constexpr Color grey{0.5f, 0.5f, 0.5f, 0.5f};
    auto shade = [](float alpha) { return Color{0.0f, 0.0f, 0.0f, alpha}; };
    Look look{Color::Clear(), 0.0f, Color::White()};
    switch (timing) {
    case TimingState::None: break;
    case TimingState::Early: look.trail = _trail->GetColors()[1]; break;
    case TimingState::Good: look = {yellow, 0.7f, yellow}; break;
    case TimingState::Perfect: look = {green, 0.8f, green}; break;
    case TimingState::LateGood: look = {orange, 0.7f, orange}; break;
    case TimingState::Late: look = {shade(0.1f), 0.6f, red}; break;
    case TimingState::PerfectServe: look = {shade(0.5f), 0.8f, green}; break;
    case TimingState::TooLate: look = {shade(0.1f), 0.8f, grey}; break;
    }
    _highlight->Tint = look.highlight;
    _highlight->Radius = look.scale * HighlightRadius;
    _trail->SetColorAtBall(WithAlpha(look.trail, _trail->GetColors()[0].a));
}

void BallView::HideTiming()
{
    _highlight->Tint = Color::Clear();
}

void BallView::ShowBall(bool isShown)
{
    _ball->SetEnabled(isShown);
}

void BallView::HideBoost()
{
    _boost->Tint = Color::Clear();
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
    _trail->SetWidth(TrailWidth * scale);
    Transform().SetLocalScale(Vector3::One() * scale);
}

} // namespace Orvanne::Kestrune
