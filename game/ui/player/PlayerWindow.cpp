#include "game/ui/player/PlayerWindow.h"

#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Wallet.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/CardCommands.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/CardView.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/PersonView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PlayerWindow> windowType;
const SceneType<SkillCardItem> itemType;

PlayerData& Player() { return *Grid::PLC()->PlayerData(); }

} // namespace

void SkillCardItem::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Card", &SkillCardItem::_card);
    fields.FindByName();
}

void SkillCardItem::OnSetData()
{
    const Brisquell::SkillCardInstance& card = Player().Skills.GetCard(Data());
    _card->SetPaint("skill");
    _card->SetIcon(card.Card->Icon());
    _card->SetName(card.Card->LocalizedName());
    _card->SetLevel(card.Level);
    _card->SetLocked(card.IsUnlocked(Player()) ? 0 : card.Card->UnlockRequirements.PlayerLevel);
    _card->SetNeed(card.Count, card.IsMaxLevel() ? 0 : card.CurrentUpgradeInfo().Cards);
}

void PlayerWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Title", &PlayerWindow::_title)("Skills", &PlayerWindow::_skills);
    fields.FindByName();
}

void PlayerWindow::Enabled()
{
    Listen(PlayerController::SkillUpgraded, &PlayerWindow::Refresh);
    Listen(_skills->ItemClicked, &PlayerWindow::OnItemClicked);
}

void PlayerWindow::OnOpened()
{
    Refresh();
    PersonView{.Offset = {0.25f, 1.15f, -3.9f}, .SidewaysPlace = {0.297f, 0.5f}}.ShowPlayer();
}

void PlayerWindow::OnClosed()
{
    PersonView::Leave();
}

void PlayerWindow::Refresh()
{
    _title->SetText(Player().Name.empty() ? LocalizationManager::Text("menu.player") : Player().Name);
    std::vector<SkillPointType> skills;
    for (const auto& skill : UserParametrInfo::UserVisualParams()) {
        if (skill->IsUpgradable) {
            skills.push_back(skill->Type);
        }
    }
    _skills->SetData(std::move(skills));
}

void PlayerWindow::OnItemClicked(ListItemBase& item)
{
    SkillPointType skill = static_cast<SkillCardItem&>(item).Data();
    const Brisquell::SkillCardInstance& card = Player().Skills.GetCard(skill);
    if (!card.IsUpgradeAvailable()) {
        MessageBox::Show(card.Card->LocalizedName(), card.Card->LocalizedDescription(), MessageBoxButtons::Ok);
        return;
    }
    const Price& price = card.CurrentUpgradeInfo().Price;
    if (!PlayerDataUtility::CanPay(Player(), price)) {
        MessageBox::Show(LocalizationManager::Text("notenoughcoins.coinstitle"),
                         LocalizationManager::Text("notenoughcoins.coinstext"), MessageBoxButtons::Ok);
        return;
    }
    Upgrade(skill);
}

Task<> PlayerWindow::Upgrade(SkillPointType skill)
{
    std::exception_ptr failure;
    try {
        Task<> upgrading = Commands::UpgradeSkill(skill);
        co_await upgrading;
    } catch (...) {
        failure = std::current_exception();
    }
    // The card is as it was.
    if (failure) {
        UIManager::ShowErrorMessage(failure);
    }
}

void PlayerWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
