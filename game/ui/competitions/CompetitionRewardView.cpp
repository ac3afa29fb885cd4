/*
 * Fills the end screen of a league or tournament and then plays it as a routine. Show stops a
 * running routine, sets the cup, texts, prize and cards at once, hides the OK button and hands its
 * content to Play. Play drops the cup, opens the cards and sends the gains to the budget header.
 * The OK button appears only at the end, so until then the view offers no way on.
 */
#include "game/ui/competitions/CompetitionRewardView.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/data/rules/Leagues.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/competitions/CupView.h"
#include "game/ui/look/ChalkSpray.h"
#include "game/ui/meta/BudgetPanel.h"
#include "game/ui/meta/RewardCards.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CompetitionRewardView> competitionRewardViewType;

/// An element comes larger, from above.
std::function<void(float)> FallingDown(SceneObject& object)
{
    // The box is looked up once and tested at each step, as the tween may outlast it. At part 0
    // the scale is 1.8, the shift 50 and the alpha 0; at 0.5 they are 1.4, 25 and already 1.
    Ref<Box> box = object.Get<Box>();
    return [box](float part) {
        if (box) {
            box->Look.scale = 1.0f + (1.0f - part) * 0.8f;
            box->Look.shift.y = 50.0f * (1.0f - part);
            box->Look.alpha = Clamp01(part * 2.0f);
        }
    };
}

} // namespace

void CompetitionRewardView::Describe(Fields& fields)
{
    using Me = CompetitionRewardView;
    fields("Cup", &Me::_cup)("Chalk", &Me::_chalk)("Place", &Me::_place)("Competition",
                                                                         &Me::_competition)("Details", &Me::_details);
    fields("RatingPrize", &Me::_ratingPrize)("Rating", &Me::_rating)("Cards", &Me::_cards)("OkButton", &Me::_okButton);
    fields.FindByName();
}

void CompetitionRewardView::Show(Content content, std::function<void()> take)
{
    // Otherwise a second Show would leave two routines moving the same cup and button.
    StopAllRoutines();
    _cup->Object().SetActive(content.Place <= (content.Tournament ? 2 : 3));
    if (content.Tournament) {
        _cup->ShowTournament(content.Tournament, content.Place, content.Level);
        _cup->SetTurning(true);
    } else {
        _cup->ShowLeague(content.Place);
    }
    _place->SetText(PlayerDataUtility::GetLocalizedPlace(content.Place));
    _competition->SetText(content.Competition);
    _details->SetText(content.Details);
    _ratingPrize->SetActive(content.RatingReward != 0);
    // Only a gain gets the plus added here; a zero is hidden by the line above.
    _rating->SetText((content.RatingReward > 0 ? "+" : "") + LocalizationManager::Number(content.RatingReward));
    ShowCards(content.Reward);
    _okButton->SetActive(false);
    // Moved last, since everything above still reads the content. The routine takes both by value
    // and so owns them across its waits.
    StartRoutine(Play(std::move(content), std::move(take)));
}

/// All of them are in sight: in one row, or in two low ones.
void CompetitionRewardView::ShowCards(const RewardData& reward)
{
    constexpr int usual = 3;
    constexpr int most = 5;
    int count = static_cast<int>(RewardPart::AllOf(reward).size());
    if (count > most) {
        // Rounded up, so that two rows hold them all: 7 cards give 4 columns, in rows of 4 and 3.
        _cards->SetColumns((count + 1) / 2, true);
    } else {
        // One or two cards still get three columns; four or five get one each.
        _cards->SetColumns(std::max(count, usual));
    }
    _cards->Show(reward);
}

Routine CompetitionRewardView::Play(Content content, std::function<void()> take)
{
    // What sets out is held back in the header until it lands.
    auto coins = BudgetPanel::PrepareAnimation(BudgetItem::GoldCoins, content.Reward.Coins);
    auto gems = BudgetPanel::PrepareAnimation(BudgetItem::PremiumCoins, content.Reward.PremiumCoins);
    // A loss counts as 0 here, and no flight follows for it below.
    auto rating = BudgetPanel::PrepareAnimation(BudgetItem::Rating, std::max(content.RatingReward, 0));
    // After the preparations, which must come before the profile changes, and before the first
    // wait, so that stopping the routine later can't cost the player his reward.
    take();

    std::function<void(float)> cup = FallingDown(_cup->Object());
    co_await Tween(0.25f, Ease::InQuad, cup); // onto the line
    _chalk->Burst();
    co_await RealSeconds(0.4f);
    co_await _cards->Open();
    if (content.RatingReward > 0) {
        BudgetPanel::AnimateCollectible(*_ratingPrize, std::move(rating));
    }
    if (content.Reward.Coins > 0) {
        BudgetPanel::AnimateCollectible(_cards->Object(), std::move(coins));
    }
    if (content.Reward.PremiumCoins > 0) {
        BudgetPanel::AnimateCollectible(_cards->Object(), std::move(gems));
    }
    // The flights above aren't awaited: the button may come while they are still on their way.
    _okButton->SetActive(true);
    std::function<void(float)> button = FallingDown(*_okButton);
    co_await Tween(0.22f, Ease::OutBack, button);
}

} // namespace Orvanne::Kestrune
