#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne::Kestrune {

class ClubPerson;

/// Names over the heads of those in the club whom the player knows: his coach, and two members of his clan. Its
/// children are the tags, in that order.
class CharacterPanels final : public Component
{
public:
    void LateFrame() override;

private:
    static void Place(SceneObject& tag, const ClubPerson* person);
};

} // namespace Orvanne::Kestrune
