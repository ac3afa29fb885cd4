#pragma once

#include "engine/math/Shapes.h"
#include "engine/math/Vector2.h"
#include "game/ads/Adspace.h"

namespace Orvanne {
class Material;
class Texture;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// A board that stands on the ground and looks back along z. While it has no advert, it isn't there.
class BoardAdspace final : public Adspace
{
public:
    /// In metres.
    Vector2 Size{3.2f, 0.8f};
    /// Of the board itself, which is seen until its advert has come.
    Color Paint{0.13f, 0.2f, 0.24f};
    /// In the club. Beside a court all boards can be touched, while a replay is shown.
    bool IsTouchable = false;

    BoardAdspace() : Adspace(1) {}
    static void Describe(Fields& fields);

    void Created() override;
    void Enabled() override;
    void Frame() override;

private:
    void Show() override;
    void Hide() override;
    std::optional<size_t> PlaceAt(const Ray& ray) const override;
    void OnPress() { Touch(0); }

    std::shared_ptr<Material> _face;
    std::vector<std::shared_ptr<Texture>> _pictures;
    float _start = 0.0f;
};

} // namespace Orvanne::Kestrune
