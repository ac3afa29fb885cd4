/*
 * Shows the result of a match, the player on the court above it, and the reward once the match is
 * saved. Show hands the result to a new window, and Fill resets it and starts two independent
 * routines, one for the player's pose and one that waits for the saving and then plays the reward.
 * The result doubles as the sign that the window is still in use: Leave empties it, and whatever
 * resumes later must look at it first. From there the way leads to the club or to a replay.
 */
#include "game/ui/match/MatchResultWindow.h"

#include "engine/animation/Animator.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/backend/BackendSdkUtility.h"
#include "game/core/IBugReportService.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/Stroll.h"
#include "game/match/rules/IMatchSession.h"
#include "game/notifications/BadgeController.h"
#include "game/player/PlayerController.h"
#include "game/player/ShopCommands.h"
#include "game/replay/Record.h"
#include "game/scene/crowd/CrowdController.h"
#include "game/scene/sound/SoundController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/framework/UISettings.h"
#include "game/ui/match/AfterMatchScreen.h"
#include "game/ui/match/MatchScoreView.h"
#include "game/ui/match/ReplayTypeDialog.h"
#include "game/ui/meta/BudgetPanel.h"
#include "game/ui/meta/PersonView.h"
#include "game/ui/meta/RewardCards.h"
#include "game/ui/player/PlayerWindow.h"
#include "game/ui/shop/Buying.h"
#include "services/IAdsService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MatchResultWindow> matchResultWindowType;

/// In their row; what else came is in the player's window.
constexpr size_t MostCards = 5;
constexpr float RowWidth = 488.0f;
constexpr float Gap = 13.0f;
constexpr float WidestCard = 112.0f;
constexpr float CardsHeight = 130.0f;

std::vector<RewardPart> PartsOf(const RewardData& reward)
{
    std::vector<RewardPart> parts = RewardPart::AllOf(reward);
    parts.resize(std::min(parts.size(), MostCards));
    return parts;
}

/// As large as they fit beside each other.
void Fit(const SceneObject& cards, size_t count)
{
    // The count must not be 0; ShowReward returns before that. Three cards would get (488 - 26) /
    // 3 = 154 and are held to 112, while five get (488 - 52) / 5 = 87.2.
    float width = std::min((RowWidth - Gap * static_cast<float>(count - 1)) / static_cast<float>(count), WidestCard);
    for (const auto& row : cards.Children()) {
        for (const auto& card : row->Children()) {
            card->Get<Box>()->SetSize({width, width + 16.0f});
        }
    }
}

} // namespace

void MatchResultWindow::Describe(Fields& fields)
{
    using Me = MatchResultWindow;
    UIWindow::Describe(fields);
    fields("Panel", &Me::_panel)("Title", &Me::_title)("MatchScore", &Me::_score)("Cards", &Me::_cards)("Saving",
                                                                                                        &Me::_saving);
    fields("Continue", &Me::_continue)("Double", &Me::_double)("Again", &Me::_again);
    fields("Collect", &Me::Collect)("WatchForMore", &Me::WatchForMore)("Hurry", &Me::Hurry);
    fields("WatchAgain", &Me::WatchAgain);
    fields.FindByName();
}

void MatchResultWindow::Show(const MatchEndEventArgs& result)
{
    if (UIScreen* match = UIScreen::CurrentScreen()) {
        match->Close();
    }
    auto& window = UIManager::Open<MatchResultWindow>(true);
    // Fill and both of its routines read the result, so it has to be there first.
    window._result = result;
    window.Fill();
}

void MatchResultWindow::Fill()
{
    // A win comes before the forced stop: if the opponent is the one who gave up, the title still
    // says that the player won.
    _title->SetText(LocalizationManager::Text(IsBottom(_result->WinnerSide) ? "match.result.win"
                                              : _result->IsForceStop        ? "match.result.retired"
                                                                            : "match.result.loose"));
    _score->Show(*_result);
    if (IsRatedMatchType(_result->MatchType())) {
        _score->ShowRating(Player().EloRating, 0);
    } else {
        _score->HideRating();
    }
    _reward = {};
    _isDoubled = false;
    _cards->Show(std::vector<RewardPart>());
    // Folds the row of cards away, so that the sheet starts low and rises only when there are
    // cards to show.
    MakeRoom(0.0f);
    _continue->SetActive(false);
    _double->SetActive(false);
    _again->SetActive(false);
    _saving->SetActive(true);
    StartRoutine(ShowPlayer());
    StartRoutine(WaitForReward());
}

/// Above the sheet: he waves to the stands when he has won.
Routine MatchResultWindow::ShowPlayer()
{
    Character* player = _result->BottomCharacter.Get();
    if (!player || !player->Body()) {
        co_return;
    }
    constexpr float cameraSide = 180.0f;
    Ref<Animator> animator = player->Body()->Animator();
    // Where no line umpire stands before the camera.
    Vector3 place = player->RootTransform().Position();
    // Keeps him within 4 of the middle line and no farther back than z = -12; a player at x = 6, z
    // = -14 is put at 4, -12.
    place = {Clamp(place.x, -4.0f, 4.0f), 0.0f, std::max(place.z, -12.0f)};
    player->AnimatedMovementSystem().StopAndSetPosition(place, false); // he was on his way to the net
    Stroll(*animator).Put(place, cameraSide);
    if (Character* opponent = _result->TopCharacter.Get(); opponent && opponent->Body()) { // so was he
        constexpr float outOfPicture = 4.0f;
        Vector3 aside = place + Vector3{outOfPicture, 0.0f, 0.0f}; // farther away he would be seen again
        opponent->AnimatedMovementSystem().StopAndSetPosition(aside, false);
        Stroll(opponent->Body()->Animator()).Put(aside, cameraSide);
    }
    PersonView{.Offset = {0.5f, 1.2f, -4.5f}, .Place = {0.5f, 0.76f}, .SidewaysPlace = {0.27f, 0.5f}}.Show(
        player->Body()->Object(), 0.0f);
    bool hasWon = IsBottom(_result->WinnerSide);
    // A loser passes once: he relaxes, and the routine ends after the rest. A winner waves for 3.6
    // s and rests for 3 s, again and again, until his animator is gone.
    do {
        constexpr float waving = 3.6f;
        constexpr float rest = 3.0f;
        if (hasWon) {
            animator->CrossFade(NameHash("WinMatchHandWaving"), 0.2f);
            co_await Seconds(waving);
        }
        if (animator) { // he may have left meanwhile
            animator->CrossFade(NameHash("Relaxed_4"), 0.4f);
        }
        co_await Seconds(rest);
    } while (hasWon && animator);
}

Routine MatchResultWindow::WaitForReward()
{
    // Empty when no saving was started; then there is neither a wait nor a reward, only the way
    // on.
    std::optional<Task<SaveMatchResponse>> saving = Grid::SEC()->MatchSaving();
    constexpr float patience = 6.0f;
    // After six seconds the button to go on appears, but the loop keeps waiting, so a late answer
    // still brings the reward if the player has stayed.
    for (float waited = 0.0f; saving && !saving->IsCompleted(); waited += Time::UnscaledDeltaTime()) {
        if (waited > patience) {
            _saving->SetActive(false);
            _continue->SetActive(true); // it is kept, and gets there without him
        }
        co_await NextFrame();
    }
    if (!_result) {
        co_return; // he has gone on, and the window is on its way out
    }
    // He need not wait for all that flies.
    _saving->SetActive(false);
    _continue->SetActive(true);
    if (AfterMatchScreen::CanWatchAgain(*_result)) {
        BadgeController::SetReviewed(*_result->GameplayRecord);
        _again->SetActive(true);
    }
    if (saving && saving->Status() != TaskStatus::Done) {
        TellWhyUnsaved(*saving);
    } else if (saving) {
        // Kept for the doubling and for the after-match screen, both of which may need it long
        // after this routine.
        _reward = saving->Result().Reward;
        _double->SetActive(CanDouble(_reward));
        co_await ShowReward(saving->Result());
    }
}

void MatchResultWindow::TellWhyUnsaved(const Task<SaveMatchResponse>& saving)
{
    // A cancelled task is told apart first, and its error is not read: it gets its own code and an
    // empty message.
    ErrorCode code = saving.IsCanceled() ? ErrorCode::Canceled : BackendSdkUtility::GetErrorCode(saving.Error());
    std::string message = saving.IsCanceled() ? std::string() : MessageOf(saving.Error());
    // Only an error that forces a reload is shown under its own code and reported. Any other
    // becomes FixtureSaveFailed.
    if (!SessionController::ErrorRequiresGameReloading(code)) {
        code = ErrorCode::FixtureSaveFailed; // it is kept, and goes there later
    } else {
        Grid::BugReporter().SendReport("SaveMatchError", EnumName(code) + " : " + message, BugCategory::Bugs);
    }
    UIManager::ShowErrorMessage(code, message);
}

Routine MatchResultWindow::ShowReward(SaveMatchResponse saved)
{
    // The profile already holds the new rating. From 1200 to 1216 the change is 16, so 16 cups fly
    // and the count stands at 1208 halfway. After a loss the count runs down, but max leaves 0
    // cups to fly.
    int rating = Player().EloRating;
    int change = rating - saved.OldEloRating;
    // The header has all of it already, and shows it as it lands.
    auto cups = BudgetPanel::PrepareAnimation(BudgetItem::Rating, std::max(change, 0));
    auto coins = BudgetPanel::PrepareAnimation(BudgetItem::GoldCoins, saved.Reward.Coins);
    auto points = BudgetPanel::PrepareAnimation(BudgetItem::SeasonPoints, saved.Reward.SeasonPoints);

    if (IsRatedMatchType(_result->MatchType())) {
        constexpr float countingSeconds = 0.6f;
        auto run = [this, &saved, change](float part) {
            _score->ShowRating(saved.OldEloRating + static_cast<int>(std::lround(static_cast<float>(change) * part)),
                               change);
        };
        co_await Tween(countingSeconds, Ease::OutQuad, run);
    }
    BudgetPanel::AnimateCollectible(_score->Cup(), std::move(cups));
    BudgetPanel::AnimateCollectible(_score->OwnScore(), std::move(points));

    // Comes before the return below, so the boost cards are handed on even when there is no part
    // to show here.
    PlayerWindow::ShowNextTime(saved.Reward.BoostCards);
    std::vector<RewardPart> parts = PartsOf(saved.Reward);
    if (parts.empty()) {
        co_return;
    }
    // Taken now because parts is moved into the cards before Fit needs the number.
    size_t count = parts.size();
    co_await Tween(0.26f, Ease::OutCubic, [this](float part) { MakeRoom(CardsHeight * part); });
    _cards->Show(std::move(parts));
    Fit(_cards->Object(), count);
    co_await _cards->Open();
    BudgetPanel::AnimateCollectible(_cards->Object(), std::move(coins));
}

void MatchResultWindow::MakeRoom(float height)
{
    Box* cards = _cards->Object().Get<Box>();
    BoxPlace place = cards->Place();
    BoxPlace sheet = _panel->Place();
    // Moves the sheet by the difference to the last height, not by the height itself, so the tween
    // can call this over and over. From 0 to 65 the top goes down by 65, from 65 to 130 by 65
    // more: 130 in all, the height of the row. The sheet's top and the row's height must both be
    // set in the scene.
    sheet.top->points += place.height->points - height;
    place.height = height;
    cards->SetPlace(place);
    _panel->SetPlace(sheet);
}

void MatchResultWindow::Hurry()
{
    _cards->OpenAll();
}

// Twice as much.

bool MatchResultWindow::CanDouble(const RewardData& reward) const
{
    constexpr int undisturbed = 2;
    // The forced AdsMultiplier setting replaces only the two matches that must have been played;
    // the other conditions hold regardless.
    return !reward.IsEmpty() && !_result->IsForceStop && IAdsService::Current().IsRewardedVideoAvailable() &&
           (Player().Statistics.MatchesPlayed() >= undisturbed || UISettings::Forced().AdsMultiplier) &&
           !IMatchSession::Current().IsBotAccount();
}

Task<bool> MatchResultWindow::WatchToDouble(MatchTypes match)
{
    AnalyticsSystem::LogAppEvent("adrequest_button_clicked", {{"placement", "after_match"}});
    HintsData& hints = Grid::PLC()->Hints();
    // Counted when the advert is asked for, so one that is broken off counts too. The analytics
    // event below is only for one seen to its end.
    ++hints.RewardMultiplierAdsCount;
    hints.IsDirty = true;
    Task<bool> watching = WatchAdvert("after_match");
    bool hasSeenIt = co_await watching;
    if (hasSeenIt) {
        AnalyticsHelper::WatchAdsAfterMatch(match);
    }
    co_return hasSeenIt;
}

void MatchResultWindow::WatchForMore()
{
    // Hidden before the routine starts, so that a second press can't begin another advert. It
    // comes back if this one wasn't watched.
    _double->SetActive(false);
    Hurry();
    StartRoutine(Double(_reward));
}

Routine MatchResultWindow::Double(RewardData reward)
{
    Task<bool> watching = WatchToDouble(_result->MatchType());
    while (!watching.IsCompleted()) {
        co_await NextFrame();
    }
    if (watching.Status() != TaskStatus::Done || !watching.Result()) {
        _double->SetActive(true);
        co_return;
    }
    // Prepared from the single amount: with 30 coins, the 30 that are added fly to the header,
    // while the cards grow to 60. Multiply changes only this routine's copy, and _reward stays as
    // it was.
    auto coins = BudgetPanel::PrepareAnimation(BudgetItem::GoldCoins, reward.Coins);
    Task<bool> doubling = Operation("Double reward", Commands::DoubleMatchReward(reward));
    while (!doubling.IsCompleted()) {
        co_await NextFrame();
    }
    if (doubling.Status() != TaskStatus::Done || !doubling.Result()) {
        co_return;
    }
    _isDoubled = true;
    reward.Multiply(2);
    _cards->Grow(PartsOf(reward));
    BudgetPanel::AnimateCollectible(_cards->Object(), std::move(coins));
}

// On.

std::optional<MatchEndEventArgs> MatchResultWindow::Leave()
{
    // Taking the result out makes leaving happen once. A second press, or a replay chosen after
    // the player has gone on, gets nothing and does nothing.
    std::optional<MatchEndEventArgs> result = std::exchange(_result, std::nullopt);
    if (!result) {
        return result;
    }
    ProductAnalyticsEvents::ResultWindow(*result, _isDoubled);
    if (CrowdController* crowd = CrowdController::Instance()) {
        crowd->StopApplauseAfterMatch();
    }
    if (SoundController* sound = Grid::SND()) {
        sound->StopApplauseSounds(1.0f);
    }
    Close(nullptr);
    return result;
}

void MatchResultWindow::Collect()
{
    // Read before Leave closes the window.
    bool couldWatch = _again->IsActive();
    if (std::optional<MatchEndEventArgs> result = Leave()) {
        if (couldWatch) {
            ProductAnalyticsEvents::StatisticsWindow(*result, false, false);
        }
        Grid::SEC()->ReturnToClub();
    }
}

Routine MatchResultWindow::ChooseReplay()
{
    if (!_result) {
        co_return;
    }
    // Held here because Leave empties _result, and the replay needs the record after that.
    std::shared_ptr<Record> record = _result->GameplayRecord;
    auto chosen =
        record->IsContainingMatchReview() ? ReplayTypeDialogResult::MatchReview : ReplayTypeDialogResult::Highlights;
    // He is asked only when the record holds both kinds; otherwise the one chosen above is played
    // straight away. A dialog that fails counts as Cancel and leaves the window open.
    if (record->IsContainingMatchReview() && record->IsContainingMatchHighlights()) {
        Task<ReplayTypeDialogResult> asking =
            ReplayTypeDialog::ShowAsync(CompletedTask<std::shared_ptr<Record>>(record), false);
        while (!asking.IsCompleted()) {
            co_await NextFrame();
        }
        chosen = asking.Status() == TaskStatus::Done ? asking.Result() : ReplayTypeDialogResult::Cancel;
    }
    if (chosen == ReplayTypeDialogResult::Cancel) {
        co_return;
    }
    bool isReview = chosen == ReplayTypeDialogResult::MatchReview;
    // A button still in sight means that the reward was not doubled, so the offer goes along to
    // the after-match screen with the single reward.
    bool canDouble = _double->IsActive();
    if (std::optional<MatchEndEventArgs> result = Leave()) {
        if (canDouble) {
            AfterMatchScreen::KeepReward(*result, _reward);
        }
        ProductAnalyticsEvents::StatisticsWindow(*result, !isReview, isReview);
        Grid::SEC()->WatchReplay(record, isReview);
    }
}

void MatchResultWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    // Handled even while the button to go on is hidden, so during the first seconds of saving the
    // press has no effect here.
    args.IsHandled = true;
    if (_continue->IsActive()) {
        Collect();
    }
}

} // namespace Orvanne::Kestrune
