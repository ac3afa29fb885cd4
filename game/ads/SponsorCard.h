#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

struct Sponsor;

/// Fills an element with a sponsor: his ground, sign, name and line. `ui/films/parts/SponsorCard.json` has the usual
/// one.
///
///     { "name": "End", "from": "ui/films/parts/SponsorCard.json", "SponsorCard": { "sponsor": "glugolo" } }
class SponsorCard final : public Component
{
public:
    static void Describe(Fields& fields);

    void Show(const Sponsor& sponsor);

    void Created() override;

private:
    std::string _sponsor;
    Ref<IconView> _sign;
    Ref<Label> _name;
    Ref<Label> _line;
};

} // namespace Orvanne::Kestrune
