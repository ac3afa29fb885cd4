/*
 * Fills the statistics window's three tabs on opening: the numbers, the cups and the achievements.
 * Numbers become rows built from scene documents, while cups and achievements go to list views
 * whose clicks come back here. A click on a ready achievement sends its money flying, starts the
 * claim and refreshes the list before the answer is awaited; the answer then brings either the won
 * cards or an error with another refresh. A click on a cup takes away its mark as new.
 */
#include "game/ui/player/StatisticsWindow.h"

#include "engine/data/Palette.h"
#include "engine/ui/IconView.h"
#include "engine/ui/Shape.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/NewMarks.h"
#include "game/data/rules/Progress.h"
#include "game/data/tables/Achievement.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/notifications/BadgeController.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/RewardCommands.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/competitions/TournamentCompareView.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/Bar.h"
#include "game/ui/look/FaceView.h"
#include "game/ui/look/FlagView.h"
#include "game/ui/look/LastCupView.h"
#include "game/ui/look/NetworkPicture.h"
#include "game/ui/meta/BudgetPanel.h"
#include "game/ui/meta/RewardPart.h"
#include "game/ui/player/CupListItem.h"
#include "game/ui/player/StatisticRecordsHelper.h"
#include "game/ui/shop/PurchaseConfirmedMessageBox.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<StatisticsWindow> statisticsWindowType;
const SceneType<AchievementListItem> achievementListItemType;

/// One of gold in his own league, and one of silver, of each tournament.
std::vector<TournamentTrophyData> AllTournamentTrophies()
{
    std::vector<TournamentTrophyData> cups;
    // Three unlocked tournaments give six cups, the two of each tournament side by side.
    for (const auto& tournament : GameData::Instance().Tournaments.UnlockedSchedule()) {
        cups.push_back({.ScheduledTournament = tournament, .Position = 1, .Count = 1, .Level = Player().LeagueLevel});
        cups.push_back({.ScheduledTournament = tournament, .Position = 2, .Count = 1});
    }
    return cups;
}

/// Built once each time: a few dozen lines of three kinds.
class Lines
{
public:
    explicit Lines(SceneObject& list) : _list(list)
    {
        // Clearing first lets the statistics be shown again without doubling the lines. The loop
        // ends only because Destroy takes the child out of Children() at once.
        while (!list.Children().empty()) {
            list.Children().back()->Destroy();
        }
    }
    void Heading(const char* key) { Add("ui/rows/StatisticHeading.json", key); }
    void Add(const std::vector<SoloStatRecord>& records)
    {
        for (const SoloStatRecord& record : records) {
            Add("ui/rows/StatisticLine.json", record.LocKey).Child("Value")->Get<Label>()->SetText(record.Value);
        }
    }
    void Add(const std::vector<TournamentStatsRecord>& records)
    {
        for (const TournamentStatsRecord& record : records) {
            Add("ui/rows/StatisticCups.json", record.LocKey)
                .Child("Cups")
                ->Get<TournamentCompareView>()
                ->UpdateValues(record);
        }
    }
    void Add(const std::vector<RankingStatRecord>& records, const FlagInfo* flag)
    {
        for (const RankingStatRecord& record : records) {
            SceneObject& line = Add("ui/rows/StatisticRanking.json", record.LocKey);
            line.Child("Flag")->Get<FlagView>()->SetFlag(flag);
            line.Child("Country")->Get<Label>()->SetText(record.FlagRanking);
            line.Child("World")->Get<Label>()->SetText(record.GlobalRanking);
        }
    }

private:
    // The public overloads share this: it makes the row under the list and sets its title, and the
    // caller fills in the rest through the returned reference.
    SceneObject& Add(const char* document, const std::string& key)
    {
        SceneObject& line = SceneDocument::Create(document, &_list);
        line.Child("Title")->Get<Label>()->SetKey(key);
        return line;
    }
    SceneObject& _list;
};

} // namespace

void AchievementListItem::Describe(Fields& fields)
{
    using Me = AchievementListItem;
    Button::Describe(fields);
    fields("Name", &Me::_name)("Description", &Me::_description)("Progress", &Me::_progress);
    fields("ProgressText", &Me::_progressText)("Reward", &Me::_reward)("Icon", &Me::_rewardIcon)("Coins", &Me::_coins)(
        "Collected", &Me::_collected);
    fields.FindByName();
}

// An achievement is shown in one of three states: still open, ready to collect, or collected. The
// state decides the colours, whether the reward or the collected mark is visible, and whether the
// icon moves.
void AchievementListItem::OnSetData()
{
    const Achievement& achievement = *Data();
    bool isCollected = PlayerDataUtility::IsAchievementRewardClaimed(Player(), achievement);
    bool isReady = PlayerDataUtility::IsAchievementReady(Player(), achievement);
    // At least 1, because the target divides the progress below.
    int target = std::max(achievement.TargetProgress, 1);
    // A collected one is shown full whatever its counter says, and the others stop at the target:
    // 12 of 10 reads "10/10", and 3 of 4 fills the bar to 0.75.
    int progress =
        isCollected ? target : std::min(PlayerDataUtility::GetAchievementProgress(Player(), achievement), target);
    _name->SetText(achievement.LocalizedName());
    _description->SetText(achievement.LocalizedDescription());
    _progress->Value = static_cast<float>(progress) / static_cast<float>(target);
    // Ready is asked first, so its colour wins over the other two.
    _progress->Fill = Palette::Get(isReady ? "ball" : isCollected ? "good" : "need");
    _progressText->SetText(Format("{0}/{1}", progress, target));
    _reward->SetActive(!isCollected);
    _reward->Get<Shape>()->Fill = Palette::Get(isReady ? "ball" : "linen-2");
    RewardPart reward = RewardPart::MainOf(achievement.Reward);
    // Money brings its own icon in its own colours, so white leaves it untinted; anything else
    // gets the common picture of cards in ink.
    _rewardIcon->SetIcon(reward.isMoney ? reward.icon : "cards");
    _rewardIcon->Tint = reward.isMoney ? Color::White() : Palette::Get("ink");
    _coins->SetText(std::to_string(reward.count));
    _collected->SetActive(isCollected);
    // The item can be given new data while its icon is still turning. Stopping the routine alone
    // would leave the icon at the angle it had reached, so its look is reset as well.
    _beckoning.Stop();
    _rewardIcon->Element().Look = {};
    // Only a reward that still waits and holds premium coins beckons, and only while the item is
    // active.
    if (!isCollected && achievement.Reward.PremiumCoins > 0 && IsActiveAndEnabled()) {
        _beckoning = StartRoutine(Beckon());
    }
}

/// Its gem turns a little, twice.
Routine AchievementListItem::Beckon()
{
    // The cosine of 37 degrees is about 0.8, hence the fifth.
    constexpr float most = 37.0f; // it looks a fifth narrower
    Box::Appearance& look = _rewardIcon->Element().Look;
    // The sine runs through one full period and abs folds its lower half up: 0 at the start, 37 at
    // a quarter, 0 at half, 37 at three quarters and 0 at the end. So the icon finishes facing
    // front and needs no reset.
    auto turn = [&look](float part) { look.turn = most * std::abs(std::sin(2.0f * Pi * part)); };
    co_await Tween(1.0f, Ease::Linear, turn);
}

void StatisticsWindow::Describe(Fields& fields)
{
    using Me = StatisticsWindow;
    UIWindow::Describe(fields);
    fields("Tabs", &Me::_tabs)("Face", &Me::_face)("PlayerName", &Me::_name)("Flag", &Me::_flag)("Lines", &Me::_lines);
    fields("Portrait", &Me::_portrait)("LastCup", &Me::_lastCup);
    fields("Cups", &Me::_cups)("NoCups", &Me::_noCups)("Achievements", &Me::_achievements);
    fields.FindByName();
}

void StatisticsWindow::Show()
{
    UIManager::Open<StatisticsWindow>();
}

bool& StatisticsWindow::ShowAllTournamentTrophiesDev()
{
    // Returned by reference, so the same call both reads the switch and sets it for the whole
    // process.
    static ProcessState<bool> isShown;
    return *isShown;
}

void StatisticsWindow::Enabled()
{
    Listen(_achievements->ItemClicked, &StatisticsWindow::OnAchievement);
    Listen(_cups->ItemClicked, &StatisticsWindow::OnCup);
}

void StatisticsWindow::OnOpened()
{
    ShowStatistics();
    ShowCups();
    ShowAchievements();
    BadgeData goals = BadgeController::GetAchievementsBadgeData(Player());
    BadgeData cups = BadgeController::GetTrophiesBadgeData(Player());
    // Achievements with a badge go before cups with one; the numbers open when neither has
    // anything to show. The tabs are filled by now, whichever is chosen.
    _tabs->Select(goals.Count > 0 ? Achievements : cups.Count > 0 ? Cups : Numbers);
}

void StatisticsWindow::ShowStatistics()
{
    const PlayerData& player = Player();
    _face->SetLook(player.PlayerCharacterParams);
    _portrait->Show(player);
    _lastCup->Show(player);
    _name->SetText(player.Name);
    _flag->SetFlag(player.PlayerCharacterParams.Flag.get());
    StatisticRecordsHelper records(player);
    // Making this object already empties the list, so it has to come before the first heading.
    Lines lines(*_lines);
    lines.Heading("statistics.title.general");
    lines.Add(records.CreatePlayerStatisticsRecords());
    lines.Heading("statistics.title.matches");
    lines.Add(records.CreateMatchStatsRecords());
    lines.Heading("statistics.title.rating");
    lines.Add(records.CreatePlayerRatingRecords());
    lines.Heading("statistics.title.leagues");
    lines.Add(records.CreatePlayerLeaguesRecords());
    // Without this check a player who was never ranked would get a heading over nothing but
    // dashes.
    if (records.HasAnyRanking()) {
        lines.Heading("statistics.title.ranking");
        lines.Add(records.CreatePlayerRankingRecords(), player.PlayerCharacterParams.Flag.get());
    }
    lines.Heading("statistics.title.cups");
    lines.Add(TournamentStatsRecord::Of(player));
}

void StatisticsWindow::ShowCups()
{
    std::vector<TournamentTrophyData> won =
        ShowAllTournamentTrophiesDev() ? AllTournamentTrophies() : Player().TournamentTrophies;
    // Tournament and league trophies are different types, and the variant lets them share one
    // list, tournaments first.
    std::vector<CupRecord> cups(won.begin(), won.end());
    cups.insert(cups.end(), Player().LeagueTrophies.begin(), Player().LeagueTrophies.end());
    auto isNew = [](const CupRecord& record) {
        // The visitor is generic, so the kind of trophy held in the record selects the matching
        // check for the mark.
        return std::visit([](const auto& cup) { return PlayerDataUtility::IsMarkedAsNew(Player(), cup); }, record);
    };
    // Both this index and the check for an empty list must be taken before the cups are moved into
    // the view.
    auto first = static_cast<int>(std::find_if(cups.begin(), cups.end(), isNew) - cups.begin());
    _noCups->SetActive(cups.empty());
    _cups->SetData(std::move(cups));
    _cups->ScrollToItem(first, true);
}

void StatisticsWindow::ShowAchievements()
{
    // What can be collected stands first, what is over last.
    ContentList<Achievement> achievements = GameData::Instance().Achievements;
    // The rank is 0 for ready, 1 for open and 2 for collected. The achievements open, collected,
    // ready, open thus come out as ready, open, open, collected.
    auto rank = [](const auto& achievement) {
        return PlayerDataUtility::IsAchievementReady(Player(), *achievement)            ? 0
               : !PlayerDataUtility::IsAchievementRewardClaimed(Player(), *achievement) ? 1
                                                                                        : 2;
    };
    // Being stable, the sort keeps the table's order within a rank, so the others don't jump about
    // when one is collected.
    std::stable_sort(achievements.begin(), achievements.end(),
                     [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
    _achievements->UpdateData(std::move(achievements));
}

void StatisticsWindow::OnAchievement(ListItemBase& item)
{
    // Held by its own pointer, because the refresh in Collect may give this item another
    // achievement.
    std::shared_ptr<const Achievement> achievement = static_cast<AchievementListItem&>(item).Data();
    // A click on an open or already collected achievement does nothing.
    if (PlayerDataUtility::IsAchievementReady(Player(), *achievement)) {
        const SceneObject& reward = *item.Object().Child("Reward");
        auto fly = [&reward](BudgetItem where, int amount) {
            BudgetPanel::AnimateCollectible(reward, BudgetPanel::PrepareAnimation(where, amount));
        };
        // The coins start from this item's reward, so they are sent off before Collect reorders
        // the list.
        fly(BudgetItem::GoldCoins, achievement->Reward.Coins);
        fly(BudgetItem::PremiumCoins, achievement->Reward.PremiumCoins);
        Collect(achievement);
    }
}

// Taking the pointer by value keeps the achievement alive across the wait. The caller doesn't
// await this task, so a failed claim is dealt with inside it.
Task<> StatisticsWindow::Collect(std::shared_ptr<const Achievement> achievement)
{
    // The claim is started here but awaited only further down, which lets the sound and the
    // refreshed list come without waiting for the server.
    Task<> claiming = Commands::ClaimAchievementReward(achievement);
    // There may be no sound controller, and the claim then goes on silently.
    if (Grid::SND()) {
        Grid::SND()->PlayUISound(UISounds::CollectPremiumCoins);
    }
    ShowAchievements();
    // Keeps the error past the handler, so that success and failure are told apart in one place
    // after the wait.
    std::exception_ptr failure;
    try {
        co_await claiming;
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure) {
        // The list was refreshed before the answer came, so after a failure it must be drawn again
        // from the player's present state.
        ShowAchievements();
        UIManager::ShowErrorMessage(failure);
    } else {
        ShowCards(achievement->Reward);
    }
}

/// Money has flown to the rest of it already.
void StatisticsWindow::ShowCards(const RewardData& reward)
{
    std::vector<RewardPart> cards = RewardPart::AllOf(reward);
    // A reward of coins and two kinds of cards keeps the two card parts here; one of coins alone
    // leaves nothing, and no box opens.
    std::erase_if(cards, [](const RewardPart& part) { return part.isMoney; });
    if (!cards.empty()) {
        // The level-ups are counted on these parts before the list is moved into the box.
        RewardPart::CountLevelUps(cards, Player(), true);
        PurchaseConfirmedMessageBox::Show(std::move(cards), nullptr);
    }
}

void StatisticsWindow::OnCup(ListItemBase& item)
{
    // The trophies shown by the switch are made up for display, so there are no marks of the
    // player's to remove.
    if (!ShowAllTournamentTrophiesDev()) {
        std::visit([](const auto& cup) { Commands::RemoveNewMark(cup); }, static_cast<CupListItem&>(item).Data());
    }
}

void StatisticsWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    // Marked as handled because the window answers the button itself, by closing.
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
