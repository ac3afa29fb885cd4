/*
 * Shows the screen after a replay: score, ways to watch again, and the offer to double the match
 * reward. KeepReward stores the reward with its record, Show decides between this screen and the
 * club, and Init fills it and sets the scene on the court. _result is also the lock: leaving or
 * watching empties it, and later clicks do nothing. The kept reward outlives the screen, since it
 * isn't a member of it.
 */
#include "game/ui/match/AfterMatchScreen.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/Screen.h"
#include "game/analytics/BackendLog.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/cameras/CameraController.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/Stroll.h"
#include "game/notifications/BadgeController.h"
#include "game/player/PlayerController.h"
#include "game/player/ShopCommands.h"
#include "game/replay/Record.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/BlackScreen.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/match/MatchResultWindow.h"
#include "game/ui/match/MatchScoreView.h"
#include "game/ui/meta/RewardWindow.h"
#include "services/IAdsService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AfterMatchScreen> afterMatchScreenType;

/// From the centre of the court: where the player and his opponent stand.
constexpr float FromNet = 0.58f;

// The reward of one match, tied to its record so that it is offered for no other.
struct KeptReward
{
    std::shared_ptr<Record> Match;
    MatchTypes Type = MatchTypes::None;
    RewardData Reward;
};

KeptReward& Kept()
{
    static ProcessState<KeptReward> kept;
    return *kept;
}

// Takes the reward by value: the coroutine owns it for as long as the doubling runs, and the
// caller's may be gone by then.
Task<RewardData> Doubled(RewardData reward)
{
    Task<> doubling = Commands::DoubleMatchReward(reward);
    co_await doubling;
    co_return reward;
}

} // namespace

void AfterMatchScreen::Describe(Fields& fields)
{
    using Me = AfterMatchScreen;
    fields("MatchScore", &Me::_score)("Highlights", &Me::_highlights)("Review", &Me::_review);
    fields("Double", &Me::_double)("WatchForMore", &Me::WatchForMore);
    fields("OnReturnToMyClubClicked", &Me::OnReturnToMyClubClicked)("OnWatchHighlightsClicked",
                                                                    &Me::OnWatchHighlightsClicked);
    fields("OnWatchMatchReviewClicked", &Me::OnWatchMatchReviewClicked);
    fields.FindByName();
}

bool AfterMatchScreen::CanWatchAgain(const MatchEndEventArgs& result)
{
    const Record* record = result.GameplayRecord.get();
    // A match that was broken off doesn't count, but a replay that was broken off does. The player
    // must have been the lower one in the record, and there must be highlights or a review to
    // show.
    return record && (!result.IsForceStop || result.IsReplay()) && record->FormatMode == RecordFormatMode::Animation &&
           record->MatchType != MatchTypes::Training && record->BottomPlayer.Id == Player().ID &&
           (record->IsContainingMatchHighlights() || record->IsContainingMatchReview());
}

void AfterMatchScreen::KeepReward(const MatchEndEventArgs& match, const RewardData& reward)
{
    Kept() = {match.GameplayRecord, match.MatchType(), reward};
}

void AfterMatchScreen::Show(const MatchEndEventArgs& replay)
{
    if (CanWatchAgain(replay)) {
        UIManager::Show<AfterMatchScreen>().Init(replay);
    } else {
        // Who stopped the replay himself isn't told that it is over.
        if (!replay.IsForceStop) {
            UIManager::DisplayMessage(LocalizationManager::Text("aftermatch.replay.over"), 2.0f);
        }
        Grid::SEC()->ReturnToClub();
    }
}

// Needs a result with a record, as it is used unchecked; Show makes sure of that through
// CanWatchAgain.
void AfterMatchScreen::Init(const MatchEndEventArgs& replay)
{
    _result = replay;
    _score->Show(replay);
    _score->HideRating();
    _highlights->SetActive(replay.GameplayRecord->IsContainingMatchHighlights());
    BadgeController::SetReviewed(*replay.GameplayRecord);
    _review->SetActive(replay.GameplayRecord->IsContainingMatchReview());
    // Compares the records themselves, not their content. After a doubling Kept().Match is null
    // and matches no record here.
    _double->SetActive(Kept().Match == replay.GameplayRecord && IAdsService::Current().IsRewardedVideoAvailable());
    // Black at once, then fading for half a second, which covers the jump of camera and players.
    BlackScreen::Show(0.0f);
    BlackScreen::Hide(0.5f);
    PlacePlayers();
    ShowPlayers();
}

void AfterMatchScreen::Enabled()
{
    // Portrait and landscape have their own camera place and aim, so turning the device has to set
    // them again.
    Listen(Screen::Resized_E, &AfterMatchScreen::ShowPlayers);
}

/// From beside the net, above the sheet.
void AfterMatchScreen::ShowPlayers()
{
    auto* camera = SceneObject::FindFirst<CameraController>();
    const CourtAreas* court = CourtAreas::Current();
    if (camera && court) {
        Vector3 centre = court->CourtCenterPoint.Position();
        bool isPortrait = Screen::IsPortrait();
        Vector3 place = isPortrait ? Vector3(-7.4f, 1.7f, -4.0f) : Vector3(-4.6f, 1.5f, -3.4f);
        camera->SetCameraParams({.Position = centre + place, .Duration = 0.0f, .NoCheckBorders = true});
        camera->SetAimPoint(centre, {0.0f, 1.1f, 0.0f}, isPortrait ? Vector2(0.5f, 0.84f) : Vector2(0.27f, 0.5f));
    }
}

void AfterMatchScreen::PlacePlayers() const
{
    const CourtAreas* court = CourtAreas::Current();
    // The player goes to -0.58 from the centre, his opponent to +0.58 and turned by 180 degrees.
    // The sign of side picks the animation as well.
    for (auto [character, side, facing] : {std::tuple(_result->BottomCharacter.Get(), -FromNet, 0.0f),
                                           std::tuple(_result->TopCharacter.Get(), FromNet, 180.0f)}) {
        // A character or its body may be missing; the other one is still placed.
        if (court && character && character->Body()) {
            Animator& animator = character->Body()->Animator();
            Stroll(animator).Put(court->CourtCenterPoint.Position() + Vector3(0.0f, 0.0f, side), facing);
            animator.CrossFade(NameHash(side < 0.0f ? "Relaxed_4" : "Talk_2"), 0.0f);
        }
    }
}

void AfterMatchScreen::OnReturnToMyClubClicked()
{
    if (!_result) {
        return; // he is on his way
    }
    BackendLog::Send(LogEvent::scene, "ReturnToMyClub", "new ui btn");
    ProductAnalyticsEvents::StatisticsWindow(*_result, false, false);
    // Only after the event above, which reads it. From here on a second click returns early.
    _result.reset();
    // Going back to the club gives up the chance to double.
    Kept() = {};
    Grid::SEC()->ReturnToClub();
}

void AfterMatchScreen::Watch(bool isMatchReview)
{
    if (!_result) {
        return;
    }
    ProductAnalyticsEvents::StatisticsWindow(*_result, !isMatchReview, isMatchReview);
    // Taken out before the reset, which drops the screen's own hold on the record. Kept() is left
    // alone, so the doubling can be offered again when the same record comes back to Init.
    std::shared_ptr<Record> record = _result->GameplayRecord;
    _result.reset();
    Grid::SEC()->WatchReplay(std::move(record), isMatchReview);
}

Task<> AfterMatchScreen::Double()
{
    // Hidden while the video runs, so it can't be started twice; it returns only if the video
    // wasn't seen.
    _double->SetActive(false);
    Task<bool> watching = MatchResultWindow::WatchToDouble(Kept().Type);
    bool hasSeenIt = co_await watching;
    if (hasSeenIt) {
        // The exchange empties Kept() as the reward is handed over, so it can be doubled only
        // once.
        RewardWindow::Claim(LocalizationManager::Text("reward.title"), Doubled(std::exchange(Kept(), {}).Reward));
    } else {
        _double->SetActive(true);
    }
}

void AfterMatchScreen::OnBackButtonPressed(BackButtonEventArgs& args)
{
    // The press is used up here without effect: the way out leads through the screen's own
    // buttons, which report it and empty _result.
    args.IsHandled = true;
}

} // namespace Orvanne::Kestrune
