/*
 * Lists the coaches, whom the player can hire and then choose as his trainer. Hiring runs from the
 * payment question through the hire command to Choose, so a newly hired coach trains at once.
 * Choose announces itself through CoachChosen, to which every enabled row listens.
 */
#include "game/ui/coach/CoachesTabPage.h"

#include "engine/ui/text/Label.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameData.h"
#include "game/match/characters/CharactersManager.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/ShopCommands.h"
#include "game/scene/club/ClubPeople.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/look/FaceView.h"
#include "game/ui/meta/AskToPay.h"
#include "game/ui/meta/PriceView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CoachesTabPage> coachesTabPageType;
const SceneType<CoachListItem> coachListItemType;

} // namespace

void CoachListItem::Describe(Fields& fields)
{
    using Me = CoachListItem;
    Button::Describe(fields);
    fields("Face", &Me::_portrait)("CoachName", &Me::_name)("Hire", &Me::_cost)("Hired", &Me::_hired);
    fields("Choose", &Me::_choose)("OnHireClicked", &Me::OnHireClicked)("OnChooseClicked", &Me::Choose);
    fields.FindByName();
}

void CoachListItem::Enabled()
{
    // The row of the former coach must refresh as well, or two would look chosen.
    Listen(CoachChosen, &CoachListItem::Refresh);
}

void CoachListItem::OnSetData()
{
    _name->SetText(Data()->LocalizedName());
    // A coach may have no character; the portrait is then left alone.
    if (Data()->Character) {
        _portrait->SetCharacter(*Data()->Character);
    }
    _cost->SetPrice(Data()->HireCost);
    Refresh();
}

void CoachListItem::Refresh()
{
    bool isHired = PlayerDataUtility::IsCoachHired(Player(), *Data());
    _cost->Object().SetActive(!isHired);
    bool isChosen = Commands::TrainingCoach() == Data();
    _hired->SetActive(isChosen);
    // A coach not hired shows the price, a hired one the choose button, and the present one the
    // mark.
    _choose->SetActive(isHired && !isChosen);
}

void CoachListItem::OnHireClicked()
{
    // The answer may come when this row is gone, so the callback tests the reference before it
    // uses it.
    Ref<CoachListItem> self = this;
    AskToPay("coach.hire", Data()->HireCost, [self] {
        if (self) {
            self->Hire();
        }
    });
}

Task<> CoachListItem::Hire()
{
    Task<bool> hiring = Operation("Hire Coach", Commands::HireCoach(Data()));
    // If hiring fails, the former coach stays.
    if (co_await hiring) {
        Choose();
    }
}

void CoachListItem::Choose()
{
    // Stored before the event goes out, because the listeners ask Commands::TrainingCoach() who it
    // is now.
    Commands::SetTrainingCoach(*Data());
    ClubPeople::ShowCoach(CharactersManager::CreateCoachData(Player(), *Data(), false));
    CoachChosen.Invoke();
}

void CoachesTabPage::Describe(Fields& fields)
{
    fields("Coaches", &CoachesTabPage::_coaches);
    fields.FindByName();
}

void CoachesTabPage::Enabled()
{
    _coaches->SetData(GameData::Instance().Coaches);
}

} // namespace Orvanne::Kestrune
