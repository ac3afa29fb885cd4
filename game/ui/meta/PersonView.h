#pragma once

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"

namespace Orvanne {
class SceneObject;
}

namespace Orvanne::Kestrune {

class ClubPerson;

/// Where the camera stands to show somebody beside a window.
struct PersonView
{
    /// From his feet, in metres.
    Vector3 Offset;
    /// How high it looks, and where that is seen on the screen, from the lower left.
    float Height = 1.4f;
    Vector2 Place{0.5f, 0.77f};
    /// Upright, in points from the upper edge, in place of that height: above a sheet the room is the same on all screens.
    float Top = 0.0f;
    float SidewaysHeight = 1.05f;
    /// Of a screen as short as they come: on a longer one he stands as far from the left, clear of the sheet.
    Vector2 SidewaysPlace{0.385f, 0.5f};

    void Show(SceneObject& person, float seconds = 1.2f) const;
    // In the club, where he then looks at the camera. Nothing when he isn't there.
    void ShowPlayer() const;
    void ShowCoach() const;
    void Show(ClubPerson* person) const;
    /// For windows that leave head and chest in sight.
    static void ShowPlayerBesideSheet();
    /// For windows nearly as high as the screen: the player stands beside them while it lies, and looks over them while
    /// it is upright.
    static void ShowPlayerBesideTallSheet();
    /// Others lead the camera from here on.
    static void Forget();
    /// Back to the whole club, once no window is open any more. Everybody goes on with what he did, or trains what the
    /// player has got better in. `MainScreen` calls it.
    static void Leave();
};

} // namespace Orvanne::Kestrune
