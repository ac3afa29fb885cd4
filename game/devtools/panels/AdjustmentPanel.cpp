/*
 * Shows how each side of the running match meets the ball and lets that be overridden. List takes
 * both characters from the judge and stops with a line of text unless judge and characters exist.
 * ListSide finds a character's CharacterAutoAdjustment and works on that component's own fields,
 * so the panel holds no state.
 */
#include "engine/data/Format.h"
#include "engine/runtime/SceneObject.h"
#include "game/core/Grid.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {
namespace {

/// How the players of the running match meet the ball, whatever they would choose themselves.
class AdjustmentPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        const Judge* judge = Grid::JDG();
        if (!judge || !judge->BottomPlayer() || !judge->TopPlayer()) {
            rows.Lines("There is no match.");
            return;
        }
        ListSide(rows, "Player", *judge->BottomPlayer());
        ListSide(rows, "Opponent", *judge->TopPlayer());
    }

    static void ListSide(PanelRows& rows, std::string_view name, const Character& character)
    {
        // A character without this component gets no heading either, and the other side is still
        // listed.
        auto* adjustment = character.Object().Get<CharacterAutoAdjustment>();
        if (!adjustment) {
            return;
        }
        rows.Group(name);
        // The stored error has the opposite sign to the text: -0.25 reads as 0.25 s less.
        if (adjustment->IsNetAgent) {
            rows.Lines(Format("To the last ball he had {0:F2} s less here than on his device.",
                              -adjustment->LastHitBallHitError));
        }
        std::optional<AdjustmentShotTypes>& shot = adjustment->CustomAdjustmentShotType;
        // Switching on starts with topspin, because the choice below needs some value to work on.
        rows.Switch("Always with the same shot", shot.has_value(),
                    [&](bool isOn) { shot = isOn ? std::optional(AdjustmentShotTypes::Topspin) : std::nullopt; });
        // An empty optional must not be dereferenced, so the row exists only while a shot is set.
        shot ? rows.Choice("This one", *shot) : false;
        std::optional<float>& height = adjustment->CustomAfterbounceReturnHeight;
        // Zero stands for no override: an empty optional shows 0, and entering 0 or less empties
        // it again, while 0.8 is stored as it is.
        rows.Number("At so many metres after the bounce", height.value_or(0.0f),
                    [&](float metres) { height = metres > 0.0f ? std::optional(metres) : std::nullopt; });
        rows.Switch("Two hands on the backhand", adjustment->UseTwoHandedBackhandUnlocked);
        rows.Switch("Jumps into forehands", adjustment->UseForehandJumpUnlocked);
        rows.Switch("Jumps into backhands", adjustment->UseBackHandJumpUnlocked);
        rows.Switch("Gets every ball", adjustment->IsForcedHit);
        rows.Switch("Where it is told to", adjustment->IsTwoCharacterController);
        // These two values are offered only while both switches above are on.
        if (adjustment->IsForcedHit && adjustment->IsTwoCharacterController) {
            rows.Choice("Before or after the bounce", adjustment->BallReturnPositionValue);
            rows.Number("At so many metres", adjustment->CustomAdjustmentShotHeight);
        }
    }
};

const DeveloperPanelType<AdjustmentPanel> adjustmentPanelType("Match", "How balls are met");

} // namespace
} // namespace Orvanne::Kestrune
