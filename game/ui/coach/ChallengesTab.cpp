/*
 * Lists the training challenges and starts the one that is clicked. Enabled keeps those that suit
 * swipe mode and have a lesson, and each row then works out its ChallengeOffer for the player to
 * decide what it shows and whether it can be clicked. A click closes the coach's window and starts
 * the tutorial match of that type.
 */
#include "game/ui/coach/ChallengesTab.h"

#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/coach/TrainingOffers.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/RewardPart.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ChallengesTab> challengesTabType;
const SceneType<TrainingChallengeListItem> trainingChallengeListItemType;

} // namespace

void TrainingChallengeListItem::Describe(Fields& fields)
{
    using Me = TrainingChallengeListItem;
    Button::Describe(fields);
    fields("Picture", &Me::_picture)("Text", &Me::_name)("Requirements", &Me::_requirements);
    fields("Reward", &Me::_reward)("RewardIcon", &Me::_rewardIcon)("Number", &Me::_rewardCount)("Done",
                                                                                                &Me::_completed);
    fields.FindByName();
}

void TrainingChallengeListItem::OnSetData()
{
    Object().SetName(EnumName(Data().Type)); // the coach's hand leads to one of them
    ChallengeOffer offer = ChallengeOffer::Of(Data(), Player());
    _name->SetText(LocalizationManager::Text(
        LocalizationManager::KeyForInput(Data().NameKey, Data().KeyboardNameKey, Data().GamepadNameKey)));
    // Completed shows the done mark, open and not completed shows the reward, and locked shows the
    // requirement. Each part is switched both on and off, so a row that gets other data keeps
    // nothing of the old.
    _completed->SetActive(offer.IsCompleted);
    _reward->SetActive(!offer.IsCompleted && offer.IsAvailable);
    _requirements->Object().SetActive(!offer.IsAvailable);
    _requirements->SetText(offer.Requirement);
    _picture->SetIcon(offer.IsAvailable ? "coach" : "lock");
    SetInteractable(offer.IsAvailable);
    RewardPart part = RewardPart::MainOf(offer.Reward);
    _rewardIcon->SetIcon(part.icon);
    // Money reads like "+50", other rewards like "×3".
    _rewardCount->SetText((part.isMoney ? "+" : "×") + std::to_string(part.count));
}

void ChallengesTab::Describe(Fields& fields)
{
    fields("Challenges", &ChallengesTab::_challenges);
    fields.FindByName();
}

void ChallengesTab::Enabled()
{
    Listen(_challenges->ItemClicked, &ChallengesTab::OnItemClicked);
    std::vector<TrainingChallengeInfo> challenges;
    for (const TrainingChallengeInfo& challenge : GameData::Instance().Challenges) {
        // Without the second test a row could offer a challenge for which there is no lesson to
        // start.
        if (challenge.IsAvailable(TutorialMatchMode::Swipe) && TutorialManager::Instance().HasLesson(challenge.Type)) {
            challenges.push_back(challenge);
        }
    }
    _challenges->SetData(std::move(challenges));
}

void ChallengesTab::OnItemClicked(ListItemBase& item)
{
    // The cast holds as long as this list has no rows of another class. The type is copied here,
    // so the row isn't needed after the window closes.
    TutorialType type = static_cast<TrainingChallengeListItem&>(item).Data().Type;
    if (type == TutorialType::Basic) {
        AnalyticsHelper::Help("Match");
    }
    UIManager::CloseWindow("CoachWindow");
    Grid::SEC()->StartTutorialMatch(type);
}

} // namespace Orvanne::Kestrune
