#pragma once

#include "engine/runtime/SceneDocument.h"

#include <vector>

namespace Orvanne::Kestrune {

class ClubPerson;

/// Names over the heads of those in the club whom the player knows: his coach, and two members of his clan. Its
/// children are the tags, in that order. Of two members' names that would cover each other the second stands above the
/// first. One that would cover the coach's, or the face of somebody who stands in front, isn't seen.
class CharacterPanels final : public Component
{
public:
    void Enabled() override;
    void LateFrame() override;

private:
    /// On a screen that was turned there is other room.
    void Forget();
    static void Place(SceneObject& tag, const ClubPerson* person);
    static bool HidesFace(const SceneObject& tag, const ClubPerson& person);
    static bool Covers(const SceneObject& tag, const SceneObject& other);

    struct State
    {
        bool isLifted = false;
        float sinceInTheWay = 1.0f;
        /// Seconds until it comes back, longer each time: else it would come and go as people sway.
        float pause = 1.0f;

        bool MayBeSeen(bool isInTheWay, float seconds);
    };
    /// Of each tag.
    std::vector<State> _states;
};

} // namespace Orvanne::Kestrune
