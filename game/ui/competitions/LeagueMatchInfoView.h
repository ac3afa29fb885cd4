#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne {
class Fields;
class Label;
class IconView;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class FaceView;
struct LeagueMatchOffer;

/// Who comes next in the league, how strong he is, and how many balls are left to play with.
class LeagueMatchInfoView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Show(const LeagueMatchOffer& offer);

private:
    Ref<FaceView> _face;
    Ref<Label> _match;
    Ref<Label> _name;
    Ref<SceneObject> _strength;
    Ref<Label> _rating;
    Ref<Label> _difference;
    Ref<SceneObject> _energy;
    Ref<SceneObject> _balls;
    Ref<Label> _energyText;
};

} // namespace Orvanne::Kestrune
