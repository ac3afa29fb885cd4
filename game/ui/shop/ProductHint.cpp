/*
 * Picks the one shop hint that suits the player's state and shows it as a line with icon, text and
 * sometimes a close button. The static For functions only choose a Kind; the caller hands it to
 * Show, which keeps it in _kind. Both click handlers act by that field, so it must still hold the
 * shown kind when they run.
 */
#include "game/ui/shop/ProductHint.h"

#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/Seasons.h"
#include "game/data/rules/Shop.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/framework/UISettings.h"
#include "game/ui/shop/ProductWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ProductHint> productHintType;

// The pass must exist before it is asked anything, hence the null check first. Exactly five days
// before the end of the season is already too late.
bool IsPassWorthIt(const PlayerData& player, const GameData& data, int64_t now)
{
    constexpr int64_t shortest = 5 * TimeUtility::DayLength;
    auto pass = PlayerDataUtility::GetSeasonPass(player, data, now);
    return pass && !pass->IsHidden && Purchases::IsForSale(*pass) &&
           PlayerDataUtility::GetEndSeasonTime(player, now) > shortest;
}

} // namespace

void ProductHint::Describe(Fields& fields)
{
    using Me = ProductHint;
    fields("Icon", &Me::_icon)("HintText", &Me::_text)("Close", &Me::_close);
    fields("OnClicked", &Me::OnClicked)("OnCloseClicked", &Me::OnCloseClicked);
    fields.FindByName();
}

ProductHint::Kind ProductHint::ForLeague(const PlayerData& player, const GameData& data, int64_t now)
{
    constexpr int strong = 2900;
    if (UISettings::Forced().LeagueUnlimitedGameplay) {
        return Kind::UnlimitedGameplay;
    }
    // Stands before the energy check, so a strong player is warned in the last day even if he can
    // still play.
    if (!IsPassWorthIt(player, data, now) && player.EloRating >= strong &&
        PlayerDataUtility::GetEndSeasonTime(player, now) < TimeUtility::DayLength) {
        return Kind::SeasonEnds;
    }
    // With energy left or unlimited play there is nothing to sell, so both offers below reach only
    // a player who has run out.
    if (PlayerDataUtility::GetRestoredEnergyValue(player, now) > 0 ||
        PlayerDataUtility::HasUnlimitedGameplay(player, now)) {
        return Kind::None;
    }
    // A negative number switches this hint off. With 10, the tenth match played is enough; at 9
    // the choice falls through to the season pass.
    int from = player.Hints.LeagueMatchesForUnlimitedGameplay;
    if (from >= 0 && player.Statistics.LeagueMatchesPlayed >= from &&
        Purchases::IsAnyForSale(ProductCategory::UnlimitedGameplay)) {
        return Kind::UnlimitedGameplay;
    }
    return IsPassWorthIt(player, data, now) ? Kind::SeasonPass : Kind::None;
}

ProductHint::Kind ProductHint::ForTournament(const PlayerData& player, const GameData& data, int64_t now, bool isRetry)
{
    return isRetry && IsPassWorthIt(player, data, now) ? Kind::SeasonPass : Kind::None;
}

/// Who waits for adverts more than once would rather not.
ProductHint::Kind ProductHint::ForQuickMatch(const PlayerData& player, int64_t now)
{
    constexpr int manyAdverts = 2;
    const HintsData& hints = player.Hints;
    int from = hints.QuickMatchesForUnlimitedGameplay;
    bool isWanted = from >= 0 && player.Statistics.QuickMatchesPlayed >= from &&
                    hints.WatchQuickMatchAdsCount >= manyAdverts &&
                    Purchases::IsAnyForSale(ProductCategory::UnlimitedGameplay);
    // Both halves are needed: he has played and watched enough, and he can't play at the moment.
    // The forced setting overrides both.
    bool isWaiting = PlayerDataUtility::GetRestoredQuickMatchEnergy(player, now) == 0 &&
                     !PlayerDataUtility::HasUnlimitedGameplay(player, now);
    bool isShown = (isWanted && isWaiting) || UISettings::Forced().QuickMatchUnlimitedGameplay;
    return isShown ? Kind::UnlimitedQuickMatches : Kind::None;
}

void ProductHint::Show(Kind kind)
{
    Object().SetActive(kind != Kind::None);
    // The new kind is stored before the early return, also when it is None, so the same hint is
    // painted afresh after it was hidden. A repeated kind leaves icon and text alone.
    if (std::exchange(_kind, kind) == kind || kind == Kind::None) {
        return;
    }
    bool isUnlimited = kind == Kind::UnlimitedGameplay || kind == Kind::UnlimitedQuickMatches;
    _icon->SetIcon(kind == Kind::SeasonPass ? "season-point" : isUnlimited ? "energy" : "rating-cup");
    _text->SetKey(kind == Kind::SeasonPass ? "offer.seasonpass.hint"
                  : isUnlimited            ? "offer.unlimited.hint"
                                           : "season.timerhint");
    // Only the two unlimited kinds can be closed, as only they have a command that skips them.
    _close->SetActive(isUnlimited);
}

void ProductHint::OnClicked()
{
    if (_kind == Kind::SeasonPass) {
        ProductWindow::ShowSeasonPass();
    } else if (_kind != Kind::SeasonEnds) {
        OnCloseClicked(); // this line has done its work, here and nowhere else
        UIManager::OpenWindow("UnlimitedGameplayOfferWindow");
    }
}

void ProductHint::OnCloseClicked()
{
    // The command is chosen while _kind still tells which hint was shown; Show(None) below wipes
    // it, so it has to come last.
    if (_kind == Kind::UnlimitedQuickMatches) {
        Commands::SkipUnlimitedQuickMatchHint();
    } else {
        Commands::SkipUnlimitedGameplayHint(false);
    }
    Show(Kind::None);
}

} // namespace Orvanne::Kestrune
