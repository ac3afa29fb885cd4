#pragma once

#include "engine/math/Shapes.h"
#include "engine/math/Vector3.h"

#include <map>
#include <string>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// The measures of a body or of something to wear, as `content/figures` has them. Metres; sides and bones without
/// "Left" and "Right" mean the right half, which is mirrored.
struct FigurePlan
{
    using Factors = std::map<std::string, float>;

    /// A bar from the joint of `bone` to the one of `to`, or a ball at `at` beside the joint.
    struct Shape
    {
        std::string bone;
        std::string to;
        /// Shifts the ends of a bar against the joints.
        Vector3 start;
        Vector3 end;
        /// Each: way along the bar (0 to 1), half width, half depth, and how far its middle lies outwards and ahead.
        std::vector<std::vector<float>> sections;
        bool isFlat = false;

        Vector3 at;
        Vector3 radii;
        /// Euler angles.
        Vector3 turn;
        bool isCut = false;

        /// How near it must come to others to grow together with them.
        float melt = 0.02f;

        static void Describe(Fields& fields);
    };

    /// A soft spot of another colour, or of more importance, in a ball beside the joint.
    struct Spot
    {
        std::string bone = "Head";
        Vector3 at;
        Vector3 radii;
        Color color = Color::White();

        static void Describe(Fields& fields);
    };

    /// A line painted on the face, the same on both sides.
    struct Stroke
    {
        /// Each: where it is beside the head's joint, to the side and up, and half its width there.
        std::vector<std::vector<float>> points;
        /// Tints the skin.
        Color color = Color::White();
        float soft = 0.001f;
        /// In the colour of the hair instead.
        bool isHair = false;

        static void Describe(Fields& fields);
    };

    /// Flesh of the head that lies elsewhere than usual, on both sides alike: all of it in the middle of the ball, less
    /// and less towards its edge.
    struct Move
    {
        Vector3 at;
        Vector3 radii;
        Vector3 by;
        /// How much larger it is, seen from `at`.
        Vector3 scale = Vector3::One();

        static void Describe(Fields& fields);
    };

    /// What makes somebody's head his own.
    struct Face
    {
        std::vector<Move> moves;
        /// In place of the usual ones.
        std::vector<Stroke> brows;
        /// Over what all have: a beard, fuller lips.
        std::vector<Stroke> paint;

        static void Describe(Fields& fields);
    };

    /// How much larger than written everything beside a bone is, and how much higher it lies.
    struct Size
    {
        float factor = 1.0f;
        float rise = 0.0f;

        static void Describe(Fields& fields);
    };

    /// A mesh of its own.
    struct Piece
    {
        /// Names of shapes, in the order in which they are put together.
        std::vector<std::string> shapes;
        /// All of them this much thicker.
        float grow = 0.0f;
        /// Shows its second colour in these shapes.
        std::vector<std::string> trim;
        /// Only what lies in these shapes: so a sock hugs the skin.
        std::vector<std::string> within;
        /// Cut open where these shapes are: a neckline, the end of a sleeve.
        std::vector<std::string> openings;
        /// How thick the cloth looks where it ends. 0 leaves the border open, for what ends below other things.
        float hem = 0.0f;
        /// Waves on the surface: how high, and how many to a metre.
        float folds = 0.0f;
        float foldsToMetre = 20.0f;
        Vector3 foldsAcross{1.0f, 0.35f, 0.6f};
        /// Hair: its strands run away from this point of the head, seen from the head's middle.
        Vector3 crown;
        float detail = 0.012f;
        int triangles = 1000;
        /// Where triangles shall be small, and where the colour differs.
        std::vector<Spot> fine;
        std::vector<Spot> paint;
        /// Skin that lies below clothes: it is thinner there, so that it never comes through them.
        std::vector<Spot> hidden;
        /// Cloth swings freely from this height down, the more the lower: all the way where it is 30 cm below.
        float hangsFrom = -1.0f;
        /// How deep cloth creases, in millimetres. It doesn't shine then.
        float creases = 0.0f;
        /// How much the sun glitters on it.
        float shine = 0.0f;
        bool isFace = false;
        bool hidesHair = false;
        /// The opening for the eyes: the first blend shape draws the lids over it.
        std::string blink;
        /// The line between the lips, from the middle to the corner, beside the head's joint. The face can open it, and
        /// smile; teeth lie where it has its depth.
        std::vector<Vector3> mouth;
        /// Only between these heights.
        float above = -1.0f;
        float below = 3.0f;
        /// How gradually one bone's flesh gives way to the next one's. Wide clothes take more.
        float softness = 0.055f;
        /// Follows this bone alone, on its own side, instead of the nearest ones.
        std::string bone;

        static void Describe(Fields& fields);
    };

    std::string skeleton = "Man";
    /// By the names of bones.
    std::map<std::string, Size> sizes;
    /// Their shapes may be used as if they were here.
    std::vector<std::string> uses;
    std::map<std::string, Shape> shapes;
    std::map<std::string, Piece> pieces;
    /// Painted on all faces.
    std::vector<Stroke> face;
    std::vector<Stroke> brows;
    std::map<std::string, Face> faces;
    /// Other builds of the body: how much thicker or thinner they make shapes. Each becomes a blend shape of all
    /// pieces.
    std::map<std::string, Factors> builds;

    static void Describe(Fields& fields);
    /// From `content/figures`, with all that it uses.
    static FigurePlan Load(const std::string& name);

private:
    /// Does what `sizes` says.
    void Resize();
};

} // namespace Orvanne::Kestrune
