/*
 * Controls the speed of the game through the SessionController, and adds rows for the running
 * match while there is a Judge. The speed for agents is merely stored by its slider and reaches
 * the session when the match is handed to them. Recorded movements can be stepped through once the
 * recorder has steps. Without a session nothing but a line of text is listed.
 */
#include "engine/graphics/Graphics.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/replay/AnimatorPlaybackRecorder.h"
#include "game/session/SessionController.h"

namespace Orvanne::Kestrune {
namespace {

/// How fast the game goes.
class TimePanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        SessionController* session = Grid::SEC();
        if (!session) {
            rows.Lines("The game isn't loaded.");
            return;
        }
        rows.Slider("Times as fast", session->TimeScale(), 0.1f, 10.0f,
                    [&](float scale) { session->SetTimescale(scale); });
        rows.Switch("Stands still", session->IsOverlayActive(),
                    [&](bool isStill) { session->SetIsOverlayActive(isStill); });
        // This is the engine's own scale, while the slider above shows the session's; the row
        // tells what is in force.
        rows.Value("Now", Time::TimeScale());
        Judge* judge = Grid::JDG();
        rows.Slider("Times as fast, when agents play", _agentScale, 1.0f, 10.0f);
        if (judge && judge->IsMatchPlaying() && rows.Button("Let agents play the match")) {
            // Just the bottom player gets a new commander here; the other one keeps his. The
            // stored speed then replaces the session's.
            judge->BottomPlayer()->SetCommander(CommanderTypes::PluginAI);
            session->SetTimescale(_agentScale);
        }
        // The recorder is looked up anew whenever the panel is listed, and its rows need a judge
        // and a running match as well.
        if (auto* recorder = SceneObject::FindFirst<AnimatorPlaybackRecorder>();
            judge && recorder && judge->IsMatchPlaying()) {
            rows.Switch("Movements of both athletes are recorded", recorder->IsRecording(), [&](bool isRecording) {
                isRecording ? recorder->StartRecording() : recorder->StopRecording();
            });
            if (recorder->StepCount() > 0) {
                // The slider ends at the number of recorded steps, but at 300 at most: 120 steps
                // give 0 to 120, 1000 give 0 to 300. The cast back cuts off the fraction, so 12.7
                // shows step 12.
                rows.Slider("Steps back", static_cast<float>(recorder->ShownStep()), 0.0f,
                            static_cast<float>(std::min(recorder->StepCount(), 300)),
                            [&](float steps) { recorder->SetPlaybackFrame(static_cast<int>(steps)); });
            }
        }
        rows.Switch("Without a picture, until something is loaded", Graphics::AreCamerasCovered());
        if (judge) {
            rows.Switch("Slow motion in finer steps, unless the match is rated",
                        judge->IsTimeScaleFixedDeltaTimeMultiplyer(),
                        [judge](bool isFiner) { judge->TurnTimeScaleFixedDeltaTimeMultiplyer(isFiner); });
        }
        if (judge && rows.Button("The next serve, once the opponent stands")) {
            // Calls the judge's handler for the end of the walk to the serve directly, for the
            // bottom player, without waiting for that motion.
            judge->OnTransitionToServePointMotionEnd(PlayerCourtSides::BottomPlayer);
        }
    }

    // Kept between listings, so the speed chosen stays until the button needs it.
    float _agentScale = 3.0f;
};

const DeveloperPanelType<TimePanel> timePanelType("Match", "Time");

} // namespace
} // namespace Orvanne::Kestrune
