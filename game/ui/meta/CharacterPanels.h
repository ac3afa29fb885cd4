#pragma once

#include "engine/runtime/SceneDocument.h"

#include <vector>

namespace Orvanne::Kestrune {

class ClubPerson;

/// Names over the heads of those in the club whom the player knows: his coach, and two members of his clan. Its
/// children are the tags, in that order. A name that would cover another stands above it.
class CharacterPanels final : public Component
{
public:
    void LateFrame() override;

private:
    static void Place(SceneObject& tag, const ClubPerson* person);
    /// Who has stepped aside does so until there is really room: people sway.
    static bool Covers(const SceneObject& tag, const SceneObject& other, bool hasSteppedAside);

    /// For each tag.
    std::vector<bool> _isLifted;
};

} // namespace Orvanne::Kestrune
