/*
 * Keeps one flat picture on the ground and animates it. Show sets the look and switches the
 * picture on, Frame then ages, grows and turns it, and it goes with Hide or when its Duration is
 * over. One mark can be shown many times.
 */
#include "game/ui/match/CourtMark.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "game/core/GroundPicture.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float TimeToAppear = 0.3f;
/// Higher up, a low camera would see them beside their places. The shader draws them over what else lies there.
constexpr float MarkHeight = 0.002f;

} // namespace

CourtMark& CourtMark::Create(SceneObject& parent, std::string name)
{
    return SceneObject::Create(std::move(name), &parent).Add<CourtMark>();
}

void CourtMark::Created()
{
    _picture = &AddGroundPicture(Object(), "mark");
}

void CourtMark::Show(Vector3 position, const Look& look)
{
    // Shown again within 0.2 of its place, a mark keeps its age and growth, so repeated calls
    // don't make it start anew; its Duration then still counts from the first call.
    bool isNew = !_isShown || Distance(position, Transform().Position()) > 0.2f;
    _look = look;
    _age = isNew ? 0.0f : _age;
    _growth = isNew ? 0.0f : _growth;
    _isShown = true;
    MoveTo(position);
    _picture->Overrides().SetColor("_Color", look.Tint);
    _picture->Overrides().SetFloat("_Shape", static_cast<float>(look.Shape));
    _picture->SetEnabled(true);
    // Sets the scale at once, or the mark could appear with the size of its last use.
    Frame();
}

void CourtMark::MoveTo(Vector3 position)
{
    Transform().SetPosition({position.x, MarkHeight, position.z});
}

void CourtMark::Hide()
{
    _isShown = false;
    _picture->SetEnabled(false);
}

void CourtMark::Frame()
{
    if (!_isShown) {
        return;
    }
    // Age follows game time, unlike growth: while time stands still a mark reaches full size but
    // doesn't run out.
    _age += Time::DeltaTime();
    if (_look.Duration && _age > *_look.Duration) {
        Hide();
        return;
    }
    _growth = std::min(_growth + Time::UnscaledDeltaTime() / TimeToAppear, 1.0f);
    float size = _look.Shape == Shape::Footprint ? _look.Size : _look.Size * _growth;
    Transform().SetLocalScale(Vector3{size, 1.0f, size});
    if (_look.Spin != 0.0f) {
        Transform().SetLocalRotation(Quaternion::AngleAxis(_look.Spin * _age, Vector3::Up()));
    }
}

} // namespace Orvanne::Kestrune
