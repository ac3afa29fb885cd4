#include "game/ui/player/PlayerWindow.h"

#include "game/data/tables/EquipmentItem.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/PersonView.h"
#include "game/ui/player/BoostsTabPage.h"
#include "game/ui/player/CharacterTabPage.h"
#include "game/ui/player/SkillsMainPage.h"
#include "game/ui/player/StyleTabPage.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PlayerWindow> sceneType;

} // namespace

void PlayerWindow::Describe(Fields& fields)
{
    using Me = PlayerWindow;
    UIWindow::Describe(fields);
    fields("Tabs", &Me::_tabs)("SkillsPage", &Me::_skills)("CharacterPage", &Me::_character);
    fields("StylePage", &Me::_style)("BoostsPage", &Me::_boosts);
    fields.FindByName();
}

PlayerWindow& PlayerWindow::Show()
{
    return dynamic_cast<PlayerWindow&>(UIManager::OpenWindow("PlayerUI", true));
}

void PlayerWindow::ShowSkill(SkillPointType skill)
{
    Show()._skills->ShowSkill(skill);
}

void PlayerWindow::ShowEquipment(const EquipmentItem& item)
{
    PlayerWindow& window = Show();
    window._tabs->Select(Style);
    window._style->ShowShelf(item.Type, item.Id);
}

void PlayerWindow::ShowBoost(BoostType boost)
{
    PlayerWindow& window = Show();
    window._tabs->Select(Boosts);
    window._boosts->ShowBoost(boost);
}

void PlayerWindow::Enabled()
{
    Listen(_tabs->Closing, &PlayerWindow::OnTabClosing);
}

void PlayerWindow::OnOpened()
{
    _tabs->Select(Skills);
    PersonView{.Offset = {0.25f, 1.15f, -3.9f}, .SidewaysPlace = {0.297f, 0.5f}}.ShowPlayer();
}

void PlayerWindow::OnTabClosing(TabClosingEventArgs& args)
{
    if (_character->IsSkinChanged()) {
        args.Cancel = true;
        _character->AskToKeep(args.Continuation);
    }
}

void PlayerWindow::OnClosing(WindowClosingEventArgs& args)
{
    if (_character->IsSkinChanged()) {
        args.Cancel = true;
        _character->AskToKeep([this, goOn = args.Continuation] { Close(goOn); });
    }
}

void PlayerWindow::OnClosed()
{
    PersonView::Leave();
}

void PlayerWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
