#include "game/ui/roads/RatingWindow.h"

#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/player/RewardCommands.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/roads/CollectReward.h"
#include "game/ui/roads/RewardTile.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<RatingWindow> windowType;
const SceneType<RatingLevelListItem> itemType;

const PlayerData& Player() { return *Grid::PLC()->PlayerData(); }

} // namespace

void RatingLevelListItem::Describe(Fields& fields)
{
    using Me = RatingLevelListItem;
    Button::Describe(fields);
    fields("Rating", &Me::_rating)("Reward", &Me::_reward)("Ranking", &Me::_ranking)("Mine", &Me::_mine);
    fields("OnClaimRewardClicked", &Me::OnClaimRewardClicked);
    fields.FindByName();
}

void RatingLevelListItem::OnSetData()
{
    const RatingLevel& level = Data();
    int above = Player().EloRating - level.Rating;
    _rating->SetText(LocalizationManager::Number(level.Rating));
    _mine->SetActive(above >= 0 && above < 100);
    _ranking->SetActive(level.IsRatingReward);
    _reward->Object().SetActive(!level.IsRatingReward);
    if (!level.IsRatingReward) {
        RewardPart part = level.ActualReward ? RewardPart::MainOf(*level.ActualReward) : RewardPart::MainOf(level.RatingReward, Player());
        _reward->Show(part, level.IsRewardClaimed() ? RewardTile::State::Taken
                            : level.IsUnlocked      ? RewardTile::State::Ready
                                                    : RewardTile::State::Later);
    }
}

void RatingLevelListItem::OnClaimRewardClicked()
{
    CollectReward(Commands::CollectRatingReward(Data().Level));
}

void RatingWindow::Describe(Fields& fields)
{
    fields("MyRating", &RatingWindow::_rating)("Levels", &RatingWindow::_levels);
    UIWindow::Describe(fields);
    fields.FindByName();
}

void RatingWindow::Enabled()
{
    Listen(PlayerController::RatingRewardsUpdated, &RatingWindow::Refresh);
}

void RatingWindow::OnOpened()
{
    Refresh();
    const std::vector<RatingLevel>& levels = Player().Season.RatingLevels;
    auto next = std::find_if(levels.begin(), levels.end(), [](const RatingLevel& level) { return !level.IsRewardClaimed(); });
    _levels->ScrollToItem(std::max(static_cast<int>(levels.end() - next) - 1, 0), true);
}

void RatingWindow::Refresh()
{
    std::vector<RatingLevel> levels = Player().Season.RatingLevels;
    std::reverse(levels.begin(), levels.end());
    _rating->SetText(LocalizationManager::Number(Player().EloRating));
    _levels->SetData(std::move(levels));
}

void RatingWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
