/*
 * Stages the prize-giving after a match as one coroutine: it darkens the screen, poses the player
 * with a trophy on the court, lets the camera fly, then darkens the screen again and takes the
 * props away. Touches, the back button and Interrupt only set a shared flag, which the waiting
 * loop reads once a frame, so the coroutine itself does the tidying up. If the player, his body or
 * the camera controller is gone, the staging is skipped, but the crowd, the applause and the
 * closing event are still dealt with.
 */
#include "game/scene/ceremony/WinCupScenarioController.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "game/cameras/CameraController.h"
#include "game/core/Grid.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterEquipment.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/Occasion.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/ceremony/HeldTrophy.h"
#include "game/scene/ceremony/Trophy.h"
#include "game/scene/crowd/CrowdController.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/framework/BlackScreen.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

// Counted from the start of the fade-out, which is not awaited, so the first half second of it is
// still partly dark.
constexpr float SecondsToShow = 8.0f;
constexpr float FadeTime = 0.5f;

// One flag for Interrupt and the running ceremony. It is cleared just before the handlers are
// added, so an interruption from before that moment does not cut the show short.
ProcessState<bool> isInterrupted;

/// A final has its own trophy; a developer sees one after any match.
std::shared_ptr<const TournamentInfo> TournamentOf(const MatchInfo& match)
{
    // Without a tournament the trophy comes from "international1", and from the first tournament
    // of the table if that name is not found, so the table needs at least one entry.
    if (match.Tournament) {
        return match.Tournament->Tournament;
    }
    const GameData& data = GameData::Instance();
    std::shared_ptr<const TournamentInfo> usual = data.FindTournament("international1");
    return usual ? usual : data.Tournaments.Tournaments.at(0);
}

// The blend of 0 puts him into the pose at once: under the black screen there is no need to see
// him get there.
void Lift(Character& player, bool isWinner)
{
    AnimatedMovementSystem& movement = player.AnimatedMovementSystem();
    movement.StopAndSetPosition(CourtAreas::Current()->CourtCenterPoint.Position() + Vector3{0.0f, 0.0f, -4.0f}, true);
    player.RootTransform().SetRotation(Quaternion::Euler(0.0f, 180.0f, 0.0f)); // the camera ends before him
    if (auto* equipment = player.Object().Get<CharacterEquipment>()) {
        equipment->TakeRacquet(false, true);
    }
    player.Body()->Animator().CrossFade(NameHash(isWinner ? "WinCup" : "WinPlate"), 0.0f);
}

} // namespace

bool WinCupScenarioController::IsDue(const MatchEndEventArgs& args)
{
    // A match completed by a developer stands in for a final only; networked matches and replays
    // are still refused.
    return !args.MatchInfo->IsNetworked && !args.IsReplay() &&
           (Occasion::IsFinal(*args.MatchInfo) || args.IsDevCompleted);
}

void WinCupScenarioController::Interrupt()
{
    *isInterrupted = true;
}

// The arguments are taken by value because the coroutine goes on after its caller has returned,
// when a reference could dangle.
Routine WinCupScenarioController::ShowWinCupScenarioCoroutine(MatchEndEventArgs args)
{
    // The player has the bottom side. If that side won he gets place 1 and "WinCup", otherwise
    // place 2 and "WinPlate".
    bool isWinner = IsBottom(args.WinnerSide);
    Judge::WinCup_E.Invoke();
    co_await NextFrame(); // everybody has heard of the end: the match's own applause stops
    if (SoundController* sound = Grid::SND()) {
        // 8 + 4 = 12 seconds, more than the show with its half-second fades, so the applause lasts
        // until it is faded out below.
        sound->ForcePlayWinCupOrLigueApplause(SecondsToShow + 4.0f);
    }
    co_await BlackScreen::FadeIn(FadeTime);
    UIManager::ClosePUI(true);

    // Read only after the fade, since either character may have gone while the coroutine was
    // waiting.
    Character* player = args.BottomCharacter.Get();
    Character* opponent = args.TopCharacter.Get();
    auto* cameras = SceneObject::FindFirst<CameraController>();
    if (player && player->Body() && cameras) {
        Lift(*player, isWinner);
        if (opponent && opponent->Body()) {
            opponent->Body()->SetVisibility(false);
        }
        Grid::ENV()->SwitchToWinCup();

        std::shared_ptr<const TournamentInfo> tournament = TournamentOf(*args.MatchInfo);
        // A league level below 1 is raised to 1, because Roman numerals have no zero: level 0 is
        // engraved as I.
        Trophy::Inscription inscription{player->Name(), std::max(player->PlayerData().LeagueLevel, 1),
                                        DateTime::FromMilliseconds(TimeUtility::UnixTimeStampNow()).Year()};
        Ref<SceneObject> trophy = Trophy::Create(*tournament, isWinner ? 1 : 2, inscription);
        trophy->Add<HeldTrophy>().Holder = player->Body();
        SceneObject& fireworks = SceneDocument::Create("scenes/stadiums/parts/Fireworks.json");
        // Held as a Ref, like the trophy, because the scene may go during the show; both are
        // checked before they are destroyed.
        Ref<SceneObject> burning = fireworks;
        // Seen on both sides of him at the end, and never in front of him on the way.
        float aside = Screen::IsPortrait() ? 2.4f : 5.0f;
        for (auto [side, x] : {std::pair{"Left", -aside}, {"Right", aside}}) {
            fireworks.Child(side)->Transform().SetPosition(player->RootTransform().Position() +
                                                           Vector3{x, 0.0f, 12.0f});
        }

        cameras->SetCamera(CameraTypes::WinCupScenarioCamera, CameraUsingType::None);
        std::shared_ptr<const CameraSettings> flight = CameraSettings::Load("WinCupCameraSettings");
        cameras->SetCameraSettings(flight);
        cameras->ApplyCurrentCameraSettings(true);
        // One frame passes in the dark with the new camera in place, so the fade-out does not
        // reveal the old view.
        co_await NextFrame();
        BlackScreen::FadeOut(FadeTime);

        *isInterrupted = false;
        Subscription touch = Input::Pointer_E.Add([](const PointerEvent& event) {
            if (event.phase == PointerEvent::Phase::Down) {
                Interrupt();
            }
        });
        Subscription back = UIManager::BackButton_E.Add([](BackButtonEventArgs& args) {
            args.IsHandled = true;
            Interrupt();
        });
        float end = Time::Now() + SecondsToShow;
        while (!*isInterrupted && Time::Now() < end) {
            co_await NextFrame();
        }
        // Both handlers are dropped before the closing fade, so the back button is no longer
        // swallowed from here on.
        touch = {};
        back = {};

        co_await BlackScreen::FadeIn(FadeTime);
        if (trophy) {
            trophy->Destroy();
        }
        if (burning) {
            burning->Destroy();
        }
        // The camera and the surroundings are set back while the screen is black. The settings
        // removed are the same object that was set above, which is why it is kept until now.
        cameras->ScenarioModeOff();
        cameras->RemoveCameraSettigs(flight);
        Grid::ENV()->SwitchToClubView();
    }
    // Done even when nothing was staged, since the applause was started before that was known.
    if (CrowdController* crowd = CrowdController::Instance()) {
        crowd->PlayIdleAnimation(false);
    }
    if (SoundController* sound = Grid::SND()) {
        sound->StopApplauseSounds(5.0f);
    }
    BlackScreen::FadeOut(FadeTime);
    Judge::WinCupEnd_E.Invoke();
    *isInterrupted = false;
}

} // namespace Orvanne::Kestrune
