#include "game/match/ball/BallView.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne::Kestrune {

void BallView::Style::Describe(Fields& fields)
{
    fields("commonTrail", &Style::CommonTrail)("perfectTrail", &Style::PerfectTrail)("lobTrail", &Style::LobTrail);
    fields("sliceTrail", &Style::SliceTrail)("trailAlpha", &Style::TrailAlpha);
    fields("powerShotTrailAlpha", &Style::PowerShotTrailAlpha);
    fields("shortTrailTime", &Style::ShortTrailTime)("longTrailTime", &Style::LongTrailTime);
}

void BallView::Created()
{
    _style = ContentFile("ball/look.json").Read<Style>();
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
    _trail.Colors = {color, color, Color::White()};
    _trail.Alpha = isBright ? _style.PowerShotTrailAlpha : _style.TrailAlpha;
    _trail.Length = isBright ? _style.LongTrailTime : _style.ShortTrailTime;

    if (Has(flags, TrailReset)) {
        ClearTrail();
    }
    if (Has(flags, BoostTrail) && !_isBoostEffectShown) {
        _isBoostEffectShown = true;
    } else if (Has(flags, BoostDropShotTrail)) {
        _isDropShotBoostEffectShown = true;
    }
}

void BallView::ShowTiming(TimingState timing)
{
    constexpr Color yellow{0.7529412f, 1.0f, 0.0f, 0.25f};
    constexpr Color orange{1.0f, 0.7529412f, 0.0f, 0.25f};
    constexpr Color green{0.0f, 1.0f, 0.0f, 0.5f};
    auto strong = [](Color color) { return Color{color.r, color.g, color.b, 0.5f}; };
    Color& atBall = _trail.Colors[0];
    switch (timing) {
    case TimingState::None:
        _highlight = {Color::Clear(), 0.0f};
        atBall = strong(Color::White());
        break;
    case TimingState::Early:
        _highlight = {Color::Clear(), 0.0f};
        atBall = _trail.Colors[1];
        atBall.a /= 2.0f;
        break;
    case TimingState::Good:
        _highlight = {yellow, 0.7f};
        atBall = strong(yellow);
        break;
    case TimingState::Perfect:
        _highlight = {green, 0.8f};
        atBall = green;
        break;
    case TimingState::LateGood:
        _highlight = {orange, 0.7f};
        atBall = strong(orange);
        break;
    case TimingState::Late:
        _highlight = {{0.0f, 0.0f, 0.0f, 0.1f}, 0.6f};
        atBall = {1.0f, 0.0f, 0.0f, 0.5f};
        break;
    case TimingState::PerfectServe:
        _highlight = {{0.0f, 0.0f, 0.0f, 0.5f}, 0.8f};
        atBall = green;
        break;
    case TimingState::TooLate:
        _highlight = {{0.0f, 0.0f, 0.0f, 0.1f}, 0.8f};
        atBall = {0.5f, 0.5f, 0.5f, 0.5f};
        break;
    }
}

void BallView::ClearTrail()
{
    ++_trail.Restarts;
    ActivateBoostEffects(false);
}

void BallView::SetScale(float scale)
{
    _trail.WidthFactor = scale;
    Transform().SetLocalScale(Vector3::One() * scale);
}

} // namespace Orvanne::Kestrune
