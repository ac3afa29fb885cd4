/*
 * Records what the player has seen, dismissed or put off, so that hints, marks and offers do not
 * come back too early. Most functions swap in the new value, compare it with the old one and pass
 * the difference to one helper, which flags the hints as changed and has the controller save them.
 * Where a mark may vanish from the screen, listeners are told, but only if something really
 * changed. The training mode and coach chosen last are kept in the device's preferences instead.
 */
#include "game/player/HintCommands.h"

#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/NewMarks.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/CoachInfo.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TrainingMode.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune::Commands {

namespace {

// A false argument never clears the flag, so earlier changes that still wait are not lost. Callers
// change the hint inside the argument, which is therefore done before the saving.
void Save(bool isChanged = true)
{
    PlayerController& controller = *Grid::PLC();
    controller.Hints().IsDirty |= isChanged;
    controller.SaveHintsData();
}

// Stores the total of played matches at which something is due, not the number still to go: 40
// played and 20 more give 60. The value -1 stands for never. The caller has to save afterwards.
void AfterMatches(int32_t HintsData::*count, int matches, bool never = false)
{
    const PlayerData& player = Player();
    Grid::PLC()->Hints().*count = never ? -1 : player.Statistics.MatchesPlayed() + matches;
}

template <class Trophy>
void RemoveTrophyMark(const Trophy& trophy)
{
    // Listeners hear of it only if there was a mark to remove.
    if (PlayerDataUtility::RemoveNewMark(Player(), trophy)) {
        PlayerController::NewMarkRemoved.Invoke();
    }
    Save(false);
}

} // namespace

void DisableTutorialStep(TutorialStepId step)
{
    // The insertion is true only if the step was not disabled yet, so disabling it twice flags
    // nothing new.
    Save(Grid::PLC()->Hints().DisabledSteps.insert(static_cast<int32_t>(step)).second);
}

void EnableTutorialStep(TutorialStepId step)
{
    Save(Grid::PLC()->Hints().DisabledSteps.erase(static_cast<int32_t>(step)) > 0);
}

void AddFreeMirrorTraining()
{
    Save();
}

void SetPortraitClicked()
{
    // The exchange gives the old value: the first click finds false and flags a change, later ones
    // find true and do not.
    Save(!std::exchange(Grid::PLC()->Hints().IsClickPortraitHintClosed, true));
}

void SetReplayWatched()
{
    Save(!std::exchange(Grid::PLC()->Hints().IsStatisticsReplayHintClosed, true));
}

void SetLeaderboardSeen()
{
    if (!std::exchange(Grid::PLC()->Hints().IsLeaderboardHintClosed, true)) {
        Save();
        PlayerController::NewMarkRemoved.Invoke();
    }
}

void SetLeaderboardRegionChosen()
{
    Save(!std::exchange(Grid::PLC()->Hints().IsLeaderboardRegionHintClosed, true));
}

// True only if he has risen since the last look: 3 before and 4 now gives true, 4 before and 3 now
// gives false. With nothing stored before it is false as well, but the level is still recorded.
bool SetLeagueRankingSeen()
{
    int32_t level = Player().LeagueLevel;
    auto before = std::exchange(Grid::PLC()->Hints().LeaderboardLevel, level);
    Save(before != level);
    return before && *before < level;
}

void SetSkillUnlockShown()
{
    int level = Player().Level;
    // Any other level counts as a change, not just a higher one.
    if (std::exchange(Grid::PLC()->Hints().LastLevelSkillCardUnlockAminationPlayed, level) != level) {
        Save();
        PlayerController::NewMarkRemoved.Invoke();
    }
}

bool IsAssistantEnabled()
{
    // Before there is a controller or a profile the assistant counts as enabled. The order
    // matters, since each test guards the access after it.
    return !Grid::PLC() || !Grid::PLC()->PlayerData() || Grid::PLC()->Hints().Settings.IsAssistantEnabled;
}

void SetAssistantEnabled(bool isEnabled)
{
    // Without a profile there is nowhere to keep the choice, and it is dropped.
    if (Grid::PLC() && Grid::PLC()->PlayerData()) {
        Save(std::exchange(Grid::PLC()->Hints().Settings.IsAssistantEnabled, isEnabled) != isEnabled);
    }
}

void RemoveTournamentsMark()
{
    // The count is set to zero in any case, but saving and telling listeners is worth it only if
    // it was above zero.
    if (std::exchange(Grid::PLC()->Hints().NewTournamentsCount, 0) > 0) {
        Save();
        PlayerController::NewMarkRemoved.Invoke();
    }
}

void RemoveNewMark(const LeagueCupData& trophy)
{
    RemoveTrophyMark(trophy);
}
void RemoveNewMark(const TournamentTrophyData& trophy)
{
    RemoveTrophyMark(trophy);
}

bool RemoveNewMarks(const ProductInfo& product)
{
    PlayerData& player = Player();
    // The product, its discount and its price can each bear a mark. All that exist are removed
    // before listeners are told, so they hear of it once and not three times.
    bool isRemoved = PlayerDataUtility::RemoveNewMark(player, product);
    if (const IAPDiscountInfo* discount = PlayerDataUtility::GetDiscount(player, product)) {
        isRemoved |= PlayerDataUtility::RemoveNewMark(player, *discount);
    }
    if (const IAPPriceInfo* price = PlayerDataUtility::GetProductPrice(player, product)) {
        isRemoved |= PlayerDataUtility::RemoveNewMark(player, *price);
    }
    if (isRemoved) {
        PlayerController::NewMarkRemoved.Invoke();
    }
    Save(false);
    return isRemoved;
}

void RemindToRateLater(int matchesToPlay)
{
    HintsData& hints = Grid::PLC()->Hints();
    // Sets a number of matches as well as a time: with 30 played and 10 to play the count becomes
    // 40, and the time is one day from now.
    AfterMatches(&HintsData::MatchesCountToRate, matchesToPlay);
    hints.RateData.NextRateTime = PlayerController::Now() + TimeUtility::DayLength;
    ++hints.AskRateCounter;
    Save();
}

void NeverOfferSurveys()
{
    // The same -1 for never as in the other counts of matches.
    Grid::PLC()->Hints().NextSurveyOfferWallMatchCount = -1;
    Save();
}

void SkipUnlimitedGameplayOffer(bool dontAskAgain)
{
    // After 100 matches the next offer is due at 120, unless he never wants it again.
    AfterMatches(&HintsData::MatchesCountToOfferUnlimitedGameplay, 20, dontAskAgain);
    Save();
}

void SkipPremiumMembershipOffer(bool dontAskAgain)
{
    AfterMatches(&HintsData::MatchesCountToOfferPremiumMembership, 15, dontAskAgain);
    Save();
}

void SkipUnlimitedGameplayHint(bool dontAskAgain)
{
    PlayerController& controller = *Grid::PLC();
    // Counts league matches only, so 12 played give 13. A refusal for good also switches off the
    // hint for quick matches, while putting it off leaves that one alone.
    int played = controller.PlayerData()->Statistics.LeagueMatchesPlayed;
    controller.Hints().LeagueMatchesForUnlimitedGameplay = dontAskAgain ? -1 : played + 1;
    if (dontAskAgain) {
        controller.Hints().QuickMatchesForUnlimitedGameplay = -1;
    }
    Save();
}

void SkipUnlimitedQuickMatchHint()
{
    PlayerController& controller = *Grid::PLC();
    // Goes by quick matches alone, and is due again after one more of them.
    controller.Hints().QuickMatchesForUnlimitedGameplay = controller.PlayerData()->Statistics.QuickMatchesPlayed + 1;
    Save();
}

void CountQuickMatchAdvert()
{
    ++Grid::PLC()->Hints().WatchQuickMatchAdsCount;
    Save();
}

namespace {

// Kept on the device between runs, so a changed name would forget the player's last choice.
constexpr const char* lastTrainingKey = "TrainingModName";
constexpr const char* trainingCoachKey = "TrainingCoach";

} // namespace

const TrainingMode& LastOrDefaultTrainingMode()
{
    const std::vector<TrainingMode>& modes = GameData::Instance().TrainingModes;
    std::string last = UserPreferences::GetString(lastTrainingKey, "");
    auto found =
        std::find_if(modes.begin(), modes.end(), [&](const TrainingMode& mode) { return mode.NameKey == last; });
    // A stored name that no mode bears leads to the basic mode, which the tables must therefore
    // contain. The reference points into the game data and is no copy.
    return found != modes.end() ? *found : *GameData::Instance().GetTrainingMode(TrainingType::Basic);
}

void SetLastTrainingMode(const TrainingMode& mode)
{
    // The mode is stored by its key and not by its place, so the table may be reordered.
    UserPreferences::SetString(lastTrainingKey, mode.NameKey);
    UserPreferences::Save();
}

std::shared_ptr<const CoachInfo> TrainingCoach()
{
    const GameData& data = GameData::Instance();
    auto chosen = data.GetCoach(UserPreferences::GetString(trainingCoachKey, ""));
    // The chosen coach counts only while he is hired; otherwise the coach of the last training
    // mode steps in. The choice itself is not erased, so it holds again once he is hired anew.
    bool isHis = chosen && PlayerDataUtility::IsCoachHired(Player(), *chosen);
    return isHis ? chosen : data.GetCoach(LastOrDefaultTrainingMode().CoachId);
}

void SetTrainingCoach(const CoachInfo& coach)
{
    // Whether he is hired is not asked here but each time the choice is read.
    UserPreferences::SetString(trainingCoachKey, coach.Id);
    UserPreferences::Save();
}

} // namespace Orvanne::Kestrune::Commands
