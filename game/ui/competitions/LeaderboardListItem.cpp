/*
 * Fills the rows of two tables from a LeaderboardRecord: the ranking by rating, and the table of
 * the hour with what each place would bring. Both share the helpers that mark the player's own row
 * and put "you" in place of his name. The ranking row also carries a button for developers, which
 * starts a friendly match when held.
 */
#include "game/ui/competitions/LeaderboardListItem.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/HoldButton.h"
#include "engine/ui/IconView.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/RewardSet.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/FlagView.h"
#include "game/ui/look/PlaceTile.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LeaderboardListItem> leaderboardListItemType;
const SceneType<HourlyLeaderboardListItem> hourlyLeaderboardListItemType;

void ShowAsMine(SceneObject& row, SceneObject& mine, bool isMine)
{
    mine.SetActive(isMine);
    row.Get<Shape>()->Fill = Palette::Get(isMine ? "linen-2" : "white");
}

std::string NameOf(const LeaderboardRecord& row)
{
    return row.IsUser ? LocalizationManager::Text("general.you") : row.Name;
}

} // namespace

void LeaderboardListItem::Describe(Fields& fields)
{
    using Me = LeaderboardListItem;
    Button::Describe(fields);
    fields("Tile", &Me::_tile)("Text", &Me::_text)("Flag", &Me::_flag)("Climbed", &Me::_climbed);
    fields("Number", &Me::_number)("Mine", &Me::_mine)("Challenge", &Me::_challenge);
    fields.FindByName();
}

void LeaderboardListItem::Enabled()
{
    ListItem::Enabled();
    // The button takes touches that would otherwise reach the row, so its short click is passed on
    // to the row's own Click.
    Listen(_challenge->Held, &LeaderboardListItem::OnHeld);
    Listen(_challenge->Clicked, &LeaderboardListItem::Click);
}

void LeaderboardListItem::OnSetData()
{
    const LeaderboardRecord& row = Data();
    ShowPlace(*_tile, row.Position, row.IsUser);
    _text->SetText(NameOf(row));
    _flag->SetFlag(row.Flag.get());
    // Without a PLC nobody counts as a developer, and the row shows neither the button nor the
    // star that marks bots.
    bool isDeveloper = Grid::PLC() && Grid::PLC()->IsDeveloper();
    _challenge->Object().SetActive(isDeveloper && !row.IsUser);
    _climbed->SetActive(row.PromotionStatus == LeaderboardRecord::Promotion::Promotion);
    _number->SetText(LocalizationManager::Number(row.EloRating) + (isDeveloper && row.IsBot ? "*" : ""));
    ShowAsMine(Object(), *_mine, row.IsUser);
}

void LeaderboardListItem::OnHeld()
{
    // Who can't pay gets no message; the hold simply does nothing.
    if (PlayerDataUtility::CanPay(Player(), GameConfig::FriendlyMatchPrice)) {
        // Copied before the windows close, since this row and its data may go with them.
        std::string opponent = Data().PlayerId;
        UIManager::CloseAllWindows();
        Grid::SEC()->StartFriendlyMatch(opponent, FriendlyMatchType::Leaderboard);
    }
}

void HourlyLeaderboardListItem::Describe(Fields& fields)
{
    using Me = HourlyLeaderboardListItem;
    Button::Describe(fields);
    fields("Tile", &Me::_tile)("Text", &Me::_text)("Moved", &Me::_moved);
    fields("Cards", &Me::_cards)("CardsText", &Me::_cardsText)("Coins", &Me::_coins)("CoinsText", &Me::_coinsText);
    fields("Boosts", &Me::_boosts)("BoostsText", &Me::_boostsText)("Number", &Me::_number)("Mine", &Me::_mine);
    fields.FindByName();
}

void HourlyLeaderboardListItem::OnSetData()
{
    const LeaderboardRecord& row = Data();
    const PlayerData& player = Player();
    // Reckoned with the player's own league level, not that of whoever holds the row: it is what
    // the place would bring him.
    int reward = row.SkillReward(player.LeagueLevel, GameData::Instance());
    // Cards for which he has no use become coins.
    int cards = std::min(reward, player.Skills.AvailableSkillsToGet);
    // A count of 0 hides the badge.
    auto show = [](const Ref<SceneObject>& badge, const Ref<Label>& text, int count) {
        badge->SetActive(count > 0);
        text->SetText("×" + std::to_string(count));
    };
    ShowPlace(*_tile, row.Position, row.IsUser);
    _text->SetText(NameOf(row));
    _moved->Object().SetActive(row.PromotionStatus != LeaderboardRecord::Promotion::None);
    bool hasClimbed = row.PromotionStatus == LeaderboardRecord::Promotion::Promotion;
    // A row that hasn't moved gets the down arrow too, but its icon was hidden just above.
    _moved->SetIcon(hasClimbed ? "arrow-up" : "arrow-down");
    _moved->Tint = Palette::Get(hasClimbed ? "good" : "bad");
    show(_cards, _cardsText, cards);
    // With a reward of 5 and only 3 skills still to get, he sees 3 cards and the coins for the
    // other 2, each at the exchange rate.
    show(_coins, _coinsText, (reward - cards) * RewardSet::SkillExchangeRate);
    show(_boosts, _boostsText, row.BoostReward(player.LeagueLevel, GameData::Instance()));
    _number->SetText(std::to_string(row.Points));
    ShowAsMine(Object(), *_mine, row.IsUser);
}

} // namespace Orvanne::Kestrune
