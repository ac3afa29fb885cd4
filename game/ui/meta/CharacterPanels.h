#pragma once

#include "engine/runtime/SceneDocument.h"

#include <vector>

namespace Orvanne::Kestrune {

class ClubPerson;

/// Names over the heads of those in the club whom the player knows: his coach, and two members of his clan. Its
/// children are the tags, in that order. A name that would cover another stands above it; one that would cover the face
/// of the player or his coach, who stand in front, isn't seen.
class CharacterPanels final : public Component
{
public:
    void LateFrame() override;

private:
    static void Place(SceneObject& tag, const ClubPerson* person);
    static bool HidesFace(const SceneObject& tag, const ClubPerson& person, bool wasShown);
    /// Who has stepped aside does so until there is really room: people sway.
    static bool Covers(const SceneObject& tag, const SceneObject& other, bool hasSteppedAside);

    /// For each tag.
    std::vector<bool> _isLifted;
};

} // namespace Orvanne::Kestrune
