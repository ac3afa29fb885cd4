/*
 * Paints a sponsor onto the element that carries the component: its shape becomes the ground, and
 * sign, name and line take the ink. A sponsor named in the scene is shown on creation, another
 * through a call of Show().
 */
#include "game/ads/SponsorCard.h"

#include "engine/ui/IconView.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/ads/Sponsor.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SponsorCard> sponsorCardType;

} // namespace

void SponsorCard::Describe(Fields& fields)
{
    fields("sponsor", &SponsorCard::_sponsor)("Sign", &SponsorCard::_sign)("Name", &SponsorCard::_name)(
        "Line", &SponsorCard::_line);
    fields.FindByName();
}

void SponsorCard::Created()
{
    // Without a name the element keeps its looks until Show() is called.
    if (!_sponsor.empty()) {
        Show(Sponsor::Get(_sponsor));
    }
}

void SponsorCard::Show(const Sponsor& sponsor)
{
    Object().Get<Shape>()->Fill = sponsor.Paint;
    _sign->SetIcon(sponsor.Sign());
    _sign->Tint = sponsor.Ink;
    _name->SetText(sponsor.Name);
    _name->SetColor(sponsor.Ink);
    _line->SetKey(sponsor.Line());
    _line->SetColor(sponsor.Ink);
}

} // namespace Orvanne::Kestrune
