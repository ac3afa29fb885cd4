/*
 * Changes rules of the match for trials and switches on marks that show what the game computes.
 * Most of it is state outside the panel, edited through references or setters, so it can be set
 * without a match; rows that need the judge, the ball or the court's gizmos appear only when these
 * exist. ListEmotions turns an optional animation into a list entry and back, and InputOf finds
 * the commander through which a human plays.
 */
#include "game/ai/OpponentReductions.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/devtools/AnimatedMovementSystemUI.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/animation/AfterpointPlanner.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/MotionPlanner.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/BallPhysicsDiagnostics.h"
#include "game/match/ball/PhysicConsts.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/match/rules/GameplayDifficultyTunningController.h"
#include "game/match/rules/GlobalParametrsModifier.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchOffers.h"
#include "game/player/PlayerController.h"
#include "game/ui/match/AdjustmentSituationGizmoDisplayer.h"
#include "game/ui/match/CourtPlaces.h"
#include "game/ui/match/DebugMarks.h"
#include "game/ui/match/GizmosController.h"
#include "game/ui/match/MatchScreen.h"
#include "game/ui/match/ScreenTouchDisplayer.h"

namespace Orvanne::Kestrune {
namespace {

/// What matches do otherwise than for players, and what they show of it.
class RulesPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        rows.Group("Players");
        rows.Switch("Every run is a sprint", MotionPlanner::DeveloperForceSprint);
        rows.Switch("Sprints are stopped before a run elsewhere", MotionPlanner::UseStopFromSprintAnimation);
        ListEmotions(rows);
        rows.Switch("Slices blend into other strokes", AnimatedMovementSystem::IsBlendSliceShots);
        rows.Switch("They tire, from the next match on", StaminaController::IsUseStamina(),
                    StaminaController::SetIsUseStamina);
        // An empty optional is shown as 0, and the callback reverses this: 1.5 is stored as a
        // delay of 1.5 seconds, while 0 or less empties it again.
        float delay = OpponentReductions::CustomRecoveryDelay().value_or(0.0f);
        rows.Number("Seconds until agents run back", delay, [](float seconds) {
            OpponentReductions::CustomRecoveryDelay() = seconds > 0.0f ? std::optional(seconds) : std::nullopt;
        });
        HintsData& hints = Grid::PLC()->Hints();
        // A flag that was never set is shown as off. Once touched it holds a definite true or
        // false and does not become unset again from here.
        rows.Switch("He may choose a faster game", hints.IsAracadeModeTester.value_or(false), [&](bool isTester) {
            hints.IsAracadeModeTester = isTester;
            // Marked as changed before the save, so that the mark is already there when
            // SaveHintsData looks at the hints.
            hints.IsDirty = true;
            Grid::PLC()->SaveHintsData();
        });
        if (Judge* judge = Grid::JDG()) {
            rows.Switch("Power shots", judge->Offers().IsPowerShotEnabled(),
                        [&](bool isOn) { judge->Offers().SetIsPowerShotEnabled(isOn); });
            // Null if there is no player at the bottom or if no such commander plays for him; the
            // row is then left out.
            if (auto* input = InputOf(judge->BottomPlayer())) {
                rows.Switch("The right mouse button plays for him", input->IsInputInverted(), [&](bool isInverted) {
                    input->SetInputMode(isInverted);
                    InputOf(judge->TopPlayer())->SetInputMode(isInverted);
                });
            }
            rows.Switch("Opponents always recover badly",
                        judge->GameplayDifficultytunningController().IsConstantWeakRecovery);
            // A reference to the judge's own modifier: the rows below write into it directly, and
            // without a judge there is nothing to set.
            GlobalParametrsModifier& skills = judge->ParametrsModifier();
            rows.Group("Other skills, from the next match on");
            rows.Switch("On", skills.IsModifyParametrs);
            rows.Switch("Not beyond the highest level", skills.UseSkillCap);
            rows.Number("More for the player", skills.BottomCharacterModificationAmount);
            rows.Number("More for the opponent", skills.TopCharacterModificationAmount);
            // The player is tested before the button is drawn, so his skills can be read without
            // another test. They are handed over at the touch, not from the next match on.
            if (judge->BottomPlayer() && rows.Button("Now: the opponent gets the player's")) {
                judge->DeveloperUpdateOpponentParams(judge->BottomPlayer()->Skills(), judge->TopSideStartPoint(),
                                                     PlayerCourtSides::BottomPlayer);
            }
        }
        rows.Group("Ball");
        rows.Switch("Spin on every ball", PhysicConsts::Tuned().IsAllwaysUSeSpin);
        rows.Switch("Marks where shots were aimed, and where they land",
                    BallPhysicsDiagnostics::Instance().DisplayShotPositions);
        rows.Switch("Every shot is aimed a second time", BallPhysicsDiagnostics::Instance().ForceShotFallback);
        // The print is a shared number edited in place and needs no ball in the scene.
        rows.Slider("Its print on the ground", BallMotion::Size().FootprintCoeff, 0.0f, 4.0f);
        if (BallMotion* ball = Grid::BM()) {
            // Reads the shared size but sets it through the ball, so this row depends on there
            // being one, as do the two after it.
            rows.Slider("Size", BallMotion::Size().Coeff, 0.2f, 4.0f, [&](float size) { ball->SetBallSize(size); });
            rows.Switch("Seen", ball->IsBallShown(), [&](bool isShown) { ball->SetDisplayBall(isShown); });
            rows.Switch("With its trail", ball->IsTrailUsed(), [&](bool isUsed) { ball->SetUseTrail(isUsed); });
        }
        // These switches belong to the class and not to an object in the scene, so they can be set
        // before a court is loaded.
        GizmosController::Switches& marks = GizmosController::Developer();
        rows.Group("Marks");
        rows.Switch("Prints keep clear of the lines", marks.UseBallFootprintAdjustmentNearLines);
        rows.Number("By so many metres", marks.OutOfCourtBallFootprintShift);
        rows.Switch("All places that the court has names for", CourtPlaces::AreShown(), CourtPlaces::SetAreShown);
        rows.Switch("Every step of a run", marks.IsDisplayMovePointsForContinuesMotions);
        rows.Switch("Where a gamepad leads him", marks.IsDisplayAgentLearnMovePosition);
        rows.Switch("How far a few steps go", AnimatedMovementSystemUI::IsShown(),
                    AnimatedMovementSystemUI::SetIsShown);
        rows.Switch("Where balls can be met", AdjustmentSituationGizmoDisplayer::IsDisplayAdsutmentPoints(),
                    AdjustmentSituationGizmoDisplayer::SetIsDisplayAdsutmentPoints);
        rows.Switch("And where it was tried in vain", CharacterAutoAdjustment::CalculateAllPossibleAdjustmentPoints);
        rows.Switch("Where agents learn", marks.IsDisplayLearnedActions);
        rows.Switch("Where a finger was noticed on its way", DebugMarks::IsDisplaySwipeFiltering());
        // Unlike the marks above, these are kept for each side by the controller in the scene, and
        // the rows need one.
        if (auto* court = SceneObject::FindFirst<GizmosController>()) {
            for (PlayerCourtSides side : {PlayerCourtSides::BottomPlayer, PlayerCourtSides::TopPlayer}) {
                // The callback refers to the loop's own variable side, so it has to be called
                // before the next round begins.
                rows.Switch(IsBottom(side) ? "The player's own" : "The opponent's",
                            court->IsGeezmosDisplayedForPlayer(side),
                            [&](bool isShown) { court->DisplayActionPoints(isShown, side); });
            }
        }
        rows.Switch("Buttons hide while a ball is played", MatchScreen::IsShowAnnouncements());
        rows.Switch("Fingers on the screen", ScreenTouchDisplayer::IsShown(), ScreenTouchDisplayer::SetIsShown);
    }

    static void ListEmotions(PanelRows& rows)
    {
        using enum MovementState;
        // The order fixes the entries of the list below, where each emotion stands one place later
        // than it does here.
        constexpr MovementState emotions[] = {WinShotForehand, WinShotBackhand, WinMatch,  WinMatchHandWaving,
                                              LoseMatch,       Relaxed_1,       Relaxed_2, Relaxed_4};
        std::optional<MovementState>& shown = AfterpointPlanner::CustomAfterpointAnimation();
        // The first entry stands for no fixed animation, which is what an empty optional means.
        std::vector<std::string> names{"What they feel"};
        int chosen = 0;
        for (MovementState emotion : emotions) {
            // The size before the name is added is the index that the name will get:
            // WinShotForehand becomes 1, WinShotBackhand 2. An empty optional equals no emotion,
            // so chosen then stays 0.
            chosen = emotion == shown ? static_cast<int>(names.size()) : chosen;
            names.push_back(EnumName(emotion));
        }
        if (rows.Choice("After a point they show", chosen, names)) {
            // Takes off the place of the first entry: 3 gives emotions[2], which is WinMatch, and
            // 0 empties the optional.
            shown = chosen > 0 ? std::optional(emotions[chosen - 1]) : std::nullopt;
        }
    }

    static PlayerInputCharacterCommander* InputOf(const Character* character)
    {
        // Accepts null, so callers can pass a player of the judge untested. The cast also gives
        // null if the character has no commander for a human or one of another class.
        return character ? dynamic_cast<PlayerInputCharacterCommander*>(
                               character->GetCharacterCommander(CommanderTypes::Human))
                         : nullptr;
    }
};

const DeveloperPanelType<RulesPanel> rulesPanelType("Match", "Rules and marks");

} // namespace
} // namespace Orvanne::Kestrune
