/*
 * Shows and changes how the scene is drawn: camera, quality, court, characters and frame rate.
 * List looks up the live scene objects anew in each pass and leaves out the rows of those it does
 * not find. Some rows edit a value in place through a reference, others go through a setter of the
 * object concerned. ListSettings adds the named camera settings outside a running match, and
 * ShowOnly decides which of the bodies are visible.
 */
#include "engine/runtime/SceneObject.h"
#include "game/cameras/CameraController.h"
#include "game/cameras/CameraPointController.h"
#include "game/cameras/CameraSettings.h"
#include "game/core/Grid.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/match/characters/BaseCharacter.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/SkinnedMeshCombiner.h"
#include "game/match/rules/Judge.h"
#include "game/scene/club/LeagueBoard.h"
#include "game/scene/graphics/FPSCounter.h"
#include "game/scene/graphics/GraphicsController.h"
#include "game/scene/graphics/GraphicsSettings.h"
#include "game/scene/graphics/PostProcessVolumeSceneController.h"
#include "game/scene/stadium/CourtGround.h"
#include "game/ui/framework/UISettings.h"

namespace Orvanne::Kestrune {
namespace {

/// How the game is drawn, and how fast. Pinned, it names the camera.
class PicturesPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        if (auto* cameras = SceneObject::FindFirst<CameraController>()) {
            CameraTypes type = cameras->CurrentCameraType();
            rows.Group("Camera");
            rows.Value("Shown", Format("{0} {1}", static_cast<int>(type), type));
            // The choice goes through SetCamera, as type is only a local copy. The callback holds
            // the local pointer cameras by reference, so it may be called only while List is still
            // running; the same holds for the other callbacks here that capture with [&].
            rows.Choice("From", type, [&](CameraTypes wanted) { cameras->SetCamera(wanted, CameraUsingType::None); });
            // Not every camera type needs to have a point; without one there is no angle to edit
            // and the slider is left out.
            if (CameraPointController* point = cameras->GetCameraPoint(type)) {
                rows.Slider("Degrees from bottom to top", point->FieldOfView, 10.0f, 90.0f);
            }
            rows.Button("Forget the player's choices", [&] { cameras->ResetSettings(); });
            if (LeagueBoard* board = LeagueBoard::Instance()) {
                // Both branches are made void so that the conditional can stand as a statement:
                // the move happens only in a pass in which the button reports a touch.
                rows.Button("Go to the league's board") ? cameras->MoveTo(board->Object()) : void();
                // The player is tested before the button, so without a player the button is not
                // even drawn.
                if (auto* player = SceneObject::FindFirst<BaseCharacter>(); player && rows.Button("Go to the player")) {
                    cameras->MoveToCharacterCenter(*player);
                }
                rows.Button("Go back") ? cameras->MoveToClubView() : void();
            }
            // Without a judge, or with one whose match is not being played, the settings can be
            // changed here.
            if (!Grid::JDG() || !Grid::JDG()->IsMatchPlaying()) { // else it follows the match
                ListSettings(rows, *cameras);
            }
        }
        rows.Group("Quality");
        rows.Choice("Level", GraphicsController::GetQualityLevel(), GraphicsController::Show);
        const std::vector<std::string> samples{"0", "2", "4", "8"};
        // Stays -1, which is no entry of the list, if the present value is none of the four
        // samples.
        int chosen = -1;
        for (int i = 0; i < static_cast<int>(samples.size()); ++i) {
            // Compared as text, because the entries are texts. With a present value of 4, the
            // third entry matches and chosen becomes 2.
            chosen = samples[static_cast<size_t>(i)] == std::to_string(GraphicsController::GetAntialiasingValue())
                         ? i
                         : chosen;
        }
        // Choice writes the index of the touched entry into chosen, and the text at that index is
        // turned back into a number: index 3 gives "8" and so 8 samples.
        if (rows.Choice("Samples of a pixel", chosen, samples)) {
            GraphicsController::SetAntialiasing(std::stoi(samples[static_cast<size_t>(chosen)]), false);
        }
        GraphicsSettings& settings = GraphicsSettings::Current();
        // Three states of an optional bool become an index into the texts below: empty is 0, true
        // is 1, false is 2.
        int smoothing = !settings.OverrideEnablePostProcessing ? 0 : *settings.OverrideEnablePostProcessing ? 1 : 2;
        if (rows.Choice("Smooth edges", smoothing, {"as the level says", "always", "never"})) {
            // Emptied first, so that index 0 needs nothing more. Index 1 then stores true and
            // index 2 stores false.
            settings.OverrideEnablePostProcessing.reset();
            if (smoothing > 0) {
                settings.OverrideEnablePostProcessing = smoothing == 1;
            }
            // Called once the override has its new value, so that it is the new one that is in
            // place when the settings are restored.
            GraphicsController::RestoreSettings();
        }
        if (auto* focus = SceneObject::FindFirst<PostProcessVolumeSceneController>()) {
            rows.Switch("Everything is in focus", focus->GetCurrentState(),
                        [&](bool isOff) { focus->ForceTurnSettings(isOff); });
        }
        if (auto* ground = SceneObject::FindFirst<CourtGround>()) {
            rows.Group("Court");
            rows.Choice("Looks like", ground->Surface, [ground](SurfaceType wanted) { ground->Repaint(wanted); });
        }
        rows.Group("Characters");
        // An empty name equals none of the three that ShowOnly goes through, so all of them are
        // hidden.
        rows.Button("All vanish, and play on", [] { ShowOnly({}); });
        rows.Button("Only the player is seen", [] { ShowOnly("Player Body"); });
        rows.Button("Only the opponent", [] { ShowOnly("Opponent Body"); });
        rows.Button("Only the coach", [] { ShowOnly("Coach Body"); });
        rows.Group("Characters, from the next match on");
        rows.Switch("Loose clothes swing", CharacterBody::IsUseClothSimulation());
        rows.Switch("In the club each is one mesh", BaseCharacter::bUseCombiner());
        rows.Switch("With one material", SkinnedMeshCombiner::bCombineMaterials());
        rows.Group("Frames a second");
        rows.Switch("On the screen, on the live server", UISettings::ShowFPSCounterOnProdServer());
        rows.Switch("On the screen, on other servers", UISettings::ShowFpsCounterOnDevServer());
        // The present limit is only shown from here; a new one is handed to SetTargetFrameRate.
        rows.Number("At most", UISettings::TargetFrameRate(), UISettings::SetTargetFrameRate);
        if (const auto* counter = SceneObject::FindFirst<FPSCounter>()) {
            const FPSMeasurmentInterval& measured = counter->GeneralFpsMeasurement();
            rows.Value("Now", Format("{0:0.0}", counter->FPS()));
            rows.Value("Lately", Format("{0:0.0} to {1:0.0}", measured.MinFPS, measured.MaxFPS));
        }
        if (auto* graphics = SceneObject::FindFirst<GraphicsController>()) {
            for (const auto& measured : graphics->Measurements()) {
                // A level that has not been measured has no number and shows a dash.
                rows.Value(EnumName(measured.Quality), measured.Fps ? Format("{0:0.0}", *measured.Fps) : "–");
            }
            rows.Button("Measure anew", [&] { graphics->ClearFpsMeasurementsTable(); });
        }
        // Both thresholds are fields of GraphicsSettings::Current and are edited in place, so they
        // can be set without a GraphicsController in the scene.
        rows.Number("A lower level below", settings.LowerQualityFpsThreshold);
        rows.Number("A higher one from", settings.HigherQualityFpsThreshold);
    }

    /// All are seen again in the next place.
    static void ShowOnly(std::string_view wanted)
    {
        // Bodies that are not in the scene are passed over. One that is found must carry a
        // CharacterBody, as the component is used without a test.
        for (std::string_view name : {"Player Body", "Opponent Body", "Coach Body"}) {
            if (const SceneObject* body = SceneObject::Find(name)) {
                // Set for the wanted body as well as for the others, so that it comes back if an
                // earlier touch has hidden it.
                body->Get<CharacterBody>()->SetVisibility(name == wanted);
            }
        }
    }

    static void ListSettings(PanelRows& rows, CameraController& cameras)
    {
        rows.Group("Where windows have the camera");
        // Fetched once, before the buttons. The shared pointer keeps these settings alive for the
        // rows below, even if a button in between gives the camera others.
        std::shared_ptr<const CameraSettings> settings = cameras.GetCurrentCameraSettings();
        rows.Value("Now", settings ? settings->Name : std::string("anywhere"));
        if (rows.Button("Between both players")) {
            cameras.SetCameraSettings(CameraSettings::Load("CoachWindowCameraSettings"));
        }
        rows.Button("The club, if nowhere else") ? cameras.SetDefaultClubCameraSettingsIfNoSettings() : void();
        // Both buttons act on the settings fetched above, so they are left out while the camera
        // has none.
        if (settings) {
            rows.Button("There again") ? settings->RemoveSettings() : void();
            rows.Button("No longer there") ? cameras.RemoveCameraSettigs(settings) : void();
        }
    }
};

const DeveloperPanelType<PicturesPanel> picturesPanelType("Pictures", "Drawing");

} // namespace
} // namespace Orvanne::Kestrune
