/*
 * Decides where the player's window begins and when it may be left. A ShowNextTime call leaves one
 * piece of news in process-wide state, and OnOpened takes it out to choose the tab and the card.
 * While a changed skin is pending, leaving a tab or closing the window is held back until the
 * character page has asked. The body in the scene is split on opening and combined again on
 * closing.
 */
#include "game/ui/player/PlayerWindow.h"

#include "game/data/tables/EquipmentItem.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubPerson.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MainMenuToggle.h"
#include "game/ui/meta/PersonView.h"
#include "game/ui/player/BoostsTabPage.h"
#include "game/ui/player/CharacterTabPage.h"
#include "game/ui/player/SkillsMainPage.h"
#include "game/ui/player/StyleTabPage.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PlayerWindow> playerWindowType;

using Gear = std::shared_ptr<const EquipmentItem>;
using News = std::variant<std::monostate, Gear, SkillPointType, BoostType>;

// One slot serves the three overloads, so a later gift replaces an earlier one that was not shown
// yet.
News& NextTime()
{
    static ProcessState<News> news;
    return *news;
}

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

void PlayerWindow::ShowNextTime(std::shared_ptr<const EquipmentItem> gear)
{
    NextTime() = std::move(gear);
}

void PlayerWindow::ShowNextTime(SkillPointType skill)
{
    NextTime() = skill;
}

void PlayerWindow::ShowNextTime(const std::vector<BoostCards>& boosts)
{
    if (boosts.empty()) {
        return;
    }
    NextTime() = boosts.front().Card->BoostType;
    MainMenuToggle::SetLastWindow("PlayerUI");
    MainMenuToggle::SetKeepLastWindowAtLoadMainScreen(true);
}

void PlayerWindow::Enabled()
{
    Listen(_tabs->Closing, &PlayerWindow::OnTabClosing);
}

void PlayerWindow::OnOpened()
{
    // The exchange leaves monostate behind, so the opening after this one begins at the skills
    // again.
    News news = std::exchange(NextTime(), {});
    // This is the final tab when there is no news or the news is a skill; gear and boosts move on
    // from it.
    _tabs->Select(Skills);
    if (const auto* gear = std::get_if<Gear>(&news)) {
        _tabs->Select(Style);
        _style->ShowShelf((*gear)->Type, (*gear)->Id);
    } else if (const auto* skill = std::get_if<SkillPointType>(&news)) {
        _skills->ShowSkill(*skill);
    } else if (const auto* boost = std::get_if<BoostType>(&news)) {
        _tabs->Select(Boosts);
        _boosts->ShowBoost(*boost);
    }
    if (ClubPerson* player = ClubPeople::Player()) {
        player->SplitBody(); // to try on clothes
    }
    PersonView::ShowPlayerBesideSheet();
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
    // A close that can't be cancelled can't wait for an answer either, so the tried skin is undone
    // at once.
    if (!args.CanCancel) {
        _character->Undo();
    } else if (_character->IsSkinChanged()) {
        args.Cancel = true;
        // The continuation starts a new Close, which comes through the same check, so the skin
        // must no longer count as changed by then.
        _character->AskToKeep([this, goOn = args.Continuation] { Close(goOn); });
    }
}

void PlayerWindow::OnClosed()
{
    if (ClubPerson* player = ClubPeople::Player()) {
        player->CombineBody();
    }
}

void PlayerWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
