/*
 * Shows the road of RatingStop upside down, so positions on the road have to be turned round
 * before the list can use them. Refresh builds the whole road anew when the window opens, when
 * rating rewards change or when the language does. A claim starts in a row, runs through
 * CollectReward and is handed to the row's tile, which shows the waiting.
 */
#include "game/ui/roads/RatingWindow.h"

#include "engine/data/Palette.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/player/RewardCommands.h"
#include "game/ui/competitions/LeagueLevelWindow.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/PersonView.h"
#include "game/ui/roads/CollectReward.h"
#include "game/ui/roads/RewardTile.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<RatingWindow> ratingWindowType;
const SceneType<RatingLevelListItem> ratingLevelListItemType;

} // namespace

void RatingLevelListItem::Describe(Fields& fields)
{
    using Me = RatingLevelListItem;
    Button::Describe(fields);
    fields("Rating", &Me::_rating)("Reward", &Me::_reward)("Ranking", &Me::_ranking)("League", &Me::_league)(
        "Walked", &Me::_walked);
    fields("About", &Me::_about)("OnClaimRewardClicked", &Me::OnClaimRewardClicked);
    fields.FindByName();
}

void RatingLevelListItem::OnSetData()
{
    const RatingLevel& level = Data().Level;
    // A row has one of two looks, league or reward. What belongs to either is switched both on and
    // off here, so a row that showed a league before can take a reward.
    bool isLeague = Data().League != nullptr;
    Object().Get<Shape>()->Fill = Palette::Get(isLeague ? "night" : "white");
    _rating->SetText(LocalizationManager::Number(Data().Rating));
    _rating->SetColor(Palette::Get(isLeague ? "white" : "ink"));
    _league->Object().SetActive(isLeague);
    _league->SetText(isLeague ? Data().League->LocalizedName() : "");
    _about->SetActive(isLeague);
    BoxPlace walked = _walked->Place();
    // The height is a part of the whole: 0.25 walked fills a quarter.
    walked.height = Length::Part(Data().Walked);
    _walked->SetPlace(walked);

    _ranking->SetActive(level.IsRatingReward);
    // The tile is for rows that are neither a league nor a ranking reward; for those nothing below
    // is filled in.
    _reward->Object().SetActive(!isLeague && !level.IsRatingReward);
    if (_reward->Object().IsActive()) {
        // The actual reward goes first where there is one; else the tile shows what the rating
        // reward means for this player.
        RewardPart part = level.ActualReward ? RewardPart::MainOf(*level.ActualReward)
                                             : RewardPart::MainOf(level.RatingReward, Player());
        // Claimed is asked before unlocked, so a level that is both shows as taken.
        _reward->Show(part, level.IsRewardClaimed() ? RewardTile::State::Taken
                            : level.IsUnlocked      ? RewardTile::State::Ready
                                                    : RewardTile::State::Later);
    }
}

void RatingLevelListItem::OnClaimRewardClicked()
{
    // The tile is also the place that coins fly from, and the running claim tells it how long to
    // keep its light off.
    _reward->ShowTaking(CollectReward(Commands::CollectRatingReward(Data().Level.Level), {}, _reward->Object()));
}

void RatingWindow::Describe(Fields& fields)
{
    fields("MyRating", &RatingWindow::_rating)("Levels", &RatingWindow::_levels);
    UIWindow::Describe(fields);
    fields.FindByName();
}

void RatingWindow::Enabled()
{
    Listen(_levels->ItemClicked, &RatingWindow::OnItemClicked);
    Listen(PlayerController::RatingRewardsUpdated, &RatingWindow::Refresh);
    Listen(LocalizationManager::LanguageChanged, &RatingWindow::Refresh);
}

void RatingWindow::OnOpened()
{
    PersonView::ShowPlayerBesideTallSheet();
    Refresh();
    std::vector<RatingStop> road = RatingStop::All(Player(), GameData::Instance());
    // The list is turned round: of 10 stops, number 3 on the road is row 10 - 1 - 3 = 6. Refresh
    // has to come first, so that the list has the rows to scroll to.
    _levels->ScrollToItem(static_cast<int>(road.size()) - 1 - RatingStop::Next(road), true);
}

void RatingWindow::Refresh()
{
    std::vector<RatingStop> road = RatingStop::All(Player(), GameData::Instance());
    std::reverse(road.begin(), road.end());
    _rating->SetText(LocalizationManager::Number(Player().EloRating));
    _levels->UpdateData(std::move(road));
}

void RatingWindow::OnItemClicked(ListItemBase& item)
{
    // Reward rows have no league and do nothing here. The pointer is a copy, which keeps the
    // league alive while its window is being opened.
    if (auto league = static_cast<RatingLevelListItem&>(item).Data().League) {
        LeagueLevelWindow::Show(*league);
    }
}

void RatingWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
