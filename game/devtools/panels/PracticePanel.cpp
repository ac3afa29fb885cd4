/*
 * Steers free practice, the wall that plays on the other side, and whether shots can miss. It
 * needs a judge with both players and otherwise shows a single line. The practice and wall groups
 * depend on casts to the concrete classes, so they appear only when that mode or that commander is
 * in use, while the last group is there in any match.
 */
#include "engine/runtime/SceneObject.h"
#include "game/ai/WallAI.h"
#include "game/core/Grid.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/input/DragController.h"
#include "game/match/rules/FreeHitsMatchModeController.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {
namespace {

/// How free practice goes, and what the wall on the other side does.
class PracticePanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        const Judge* judge = Grid::JDG();
        Character* player = judge ? judge->BottomPlayer() : nullptr;
        Character* opponent = judge ? judge->TopPlayer() : nullptr;
        // From here on both players can be used without a test, which the marker, the wall and the
        // last loop rely on.
        if (!player || !opponent) {
            rows.Lines("There is no match.");
            return;
        }
        // Current returns the interface; the cast gives null for any other implementation, and
        // then the whole group is left out.
        if (auto* practice = dynamic_cast<FreeHitsMatchModeController*>(&IFreeHitsMode::Current())) {
            rows.Group("Free hits");
            rows.Switch("Each ball begins with a serve", practice->UseServeMode);
            rows.Choice("Served by", practice->ServingSide);
            rows.Switch("From the right", practice->IsServeFromRight);
            rows.Switch("The first ball flies as the last one did", practice->UseRecordedBallPositions);
            rows.Switch("The player runs to the blue marker by himself", practice->UseRecoveryForBottomCharacter);
            // The marker is tested first, so the button exists only if there is a marker to move.
            // A touch puts it at the position of the player's root.
            if (practice->BottomRecoveryPoint && rows.Button("It comes to where he stands")) {
                practice->BottomRecoveryPoint->Transform().SetPosition(player->RootTransform().Position());
            }
            rows.Number("After so many seconds", practice->PlayerDelay);
            rows.Switch("As fast as he can", practice->IsAllwaysUseFastRecovery);
            rows.Button("Let him run freely") ? practice->StartFreeMotion() : void();
            rows.Choice("The opponent's shots", practice->ShotCirclePreviewShotType);
            rows.Button("Show how far they spread") ? practice->PreviewShotCircleForTopPlayer() : void();
            rows.Switch("Both can be moved by hand", DragController::IsUpdatePosition());
        }
        // A cast of null is null again, so this one test covers both an opponent without such a
        // commander and one of another class.
        if (auto* wall = dynamic_cast<WallAI*>(opponent->GetCharacterCommander(CommanderTypes::WallAI))) {
            rows.Group("The wall");
            rows.Switch("Serves by itself", wall->IsAutoServeEnabled);
            rows.Button("Serve now") ? wall->Serve() : void();
            // Goes through a getter and a setter, unlike the neighbouring rows, which edit fields
            // of the wall in place.
            rows.Switch("Left and right by turns", wall->IsChooseDetermenisticActions(),
                        [&](bool isOn) { wall->SetIsChooseDetermenisticActions(isOn); });
            rows.Choice("Hits to", wall->TargetShotPointType);
            rows.Choice("Runs to", wall->RecoveryPointType);
            rows.Switch("Runs fast", wall->IsUseFastRecovery);
            rows.Number("Seconds until it runs", wall->OpponentDelay);
            // The red ball is an optional part of the wall; without its transform there is nowhere
            // to run to, and both rows are left out.
            if (wall->CustomRecoveryPointTransform) {
                rows.Switch("To the red ball", wall->UseCustomRecoveryPoint);
                rows.Button("Run to the red ball now") ? wall->FasMoveToRecoveryPoint() : void();
            }
            rows.Button("As in matches") ? wall->SetNoCustomPoint() : void();
        }
        rows.Group("The next shots");
        // The first pair is spelled out because the type of the list is deduced from it; the
        // second can then be written in braces alone.
        for (auto [name, who] : {std::pair("The player can't miss", player), {"The opponent can't miss", opponent}}) {
            // Several reasons can make shots safe at once. The switch shows and sets only the
            // developer's, so switching it off leaves the others as they are.
            Reasons<SafeShots>& isSafe = who->GameBehaviour().IsNeverMiss;
            rows.Switch(name, isSafe.Has(SafeShots::Developer),
                        [&](bool isOn) { isSafe.Set(SafeShots::Developer, isOn); });
        }
    }
};

const DeveloperPanelType<PracticePanel> practicePanelType("Match", "Practice");

} // namespace
} // namespace Orvanne::Kestrune
