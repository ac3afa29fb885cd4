/*
 * Lists the upgradable skills as cards and scrolls to the one most worth a look. The list's order
 * comes from one function, so an index found there is also the index in the view. Upgrades and
 * level changes refill the list, a click opens the card, and leaving the page reports the cards as
 * seen.
 */
#include "game/ui/player/SkillsMainPage.h"

#include "engine/runtime/SceneDocument.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Unlocks.h"
#include "game/player/CardCommands.h"
#include "game/player/PlayerController.h"
#include "game/ui/player/CardItems.h"
#include "game/ui/player/CardWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SkillsMainPage> skillsMainPageType;

// Refresh, Enabled and ShowSkill all count on this giving the same order each time, as they scroll
// by index.
std::vector<SkillPointType> Skills()
{
    std::vector<SkillPointType> skills;
    for (const auto& skill : UserParametrInfo::UserVisualParams()) {
        if (skill->IsUpgradable) {
            skills.push_back(skill->Type);
        }
    }
    return skills;
}

} // namespace

void SkillsMainPage::Describe(Fields& fields)
{
    fields("Skills", &SkillsMainPage::_skills);
    fields.FindByName();
}

void SkillsMainPage::Enabled()
{
    Listen(PlayerController::SkillUpgraded, &SkillsMainPage::Refresh);
    Listen(PlayerController::LevelChanged, &SkillsMainPage::Refresh);
    Listen(_skills->ItemClicked, &SkillsMainPage::OnItemClicked);
    std::vector<SkillPointType> skills = Skills();
    // What his level has unlocked comes first, then what he has new cards of.
    PlayerData& player = Player();
    auto news = std::find_if(skills.begin(), skills.end(), [&player](SkillPointType type) {
        return PlayerDataUtility::IsJustUnlocked(player, player.Skills.GetCard(type));
    });
    // New cards are looked for only when nothing was just unlocked. A skill with 5 cards of which
    // 3 were displayed counts as new.
    if (news == skills.end()) {
        news = std::find_if(skills.begin(), skills.end(), [&player](SkillPointType type) {
            return player.Skills.GetCard(type).DisplayedCount < player.Skills.GetCard(type).Count;
        });
    }
    // The view needs its items before it can scroll to one of them. Without news it goes to the
    // first.
    Refresh();
    _skills->ScrollToItem(news == skills.end() ? 0 : static_cast<int>(news - skills.begin()), true);
}

void SkillsMainPage::Disabled()
{
    Commands::SendSeenCards();
}

void SkillsMainPage::Refresh()
{
    _skills->UpdateData(Skills());
}

void SkillsMainPage::ShowSkill(SkillPointType skill)
{
    std::vector<SkillPointType> skills = Skills();
    auto found = std::find(skills.begin(), skills.end(), skill);
    // A skill that isn't upgradable has no card here, and the list then stays where it is.
    if (found != skills.end()) {
        _skills->ScrollToItem(static_cast<int>(found - skills.begin()), true);
    }
}

void SkillsMainPage::OnItemClicked(ListItemBase& item)
{
    CardWindow::Show(static_cast<SkillCardItem&>(item).Data(), item.Object().Get<Box>());
}

} // namespace Orvanne::Kestrune
