// The coach shows him how a card gets better: his first skill, and the first thing that he plays with.

#include "game/analytics/AnalyticsHelper.h"
#include "game/data/rules/Upgrades.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/player/PlayerController.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/ui/framework/Reach.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/player/CardItems.h"
#include "game/ui/player/PlayerWindow.h"

namespace Orvanne::Kestrune {

namespace {

/// The card of that list which shows it; none while nobody could touch it.
template <class Item, class Data>
Box* FindCard(const SceneObject& top, const Data& data)
{
    // Depth first: an active object with an Item ends the search on its branch, whether it fits or
    // not, and its children aren't looked at. A fitting one needs an index of 0 or more, the same
    // data and a box that Reach has.
    if (Item* item = top.IsActiveInScene() ? top.Get<Item>() : nullptr) {
        Box* box = top.Get<Box>();
        return item->Index() >= 0 && item->Data() == data && Reach::Has(*box) ? box : nullptr;
    }
    for (const auto& child : top.Children()) {
        if (Box* found = FindCard<Item>(*child, data)) {
            return found;
        }
    }
    return nullptr;
}

// Gives a function and not a box, because the window with the card needn't be open yet when the
// step begins. Each call searches anew, and gives null while that window is closed. The data is
// copied into the function, so it may outlive the caller's variable.
template <class Item, class Data>
std::function<Box*()> CardOf(Data data)
{
    return [data]() -> Box* {
        const UIWindow* window = UIManager::GetOpenedWindow("PlayerUI");
        return window ? FindCard<Item>(window->Object(), data) : nullptr;
    };
}

bool IsInClub()
{
    return UIScreen::CurrentScreenId() == "MainScreen";
}

} // namespace

class UpgradeSkillStep final : public TutorialBasicStep
{
    bool CanOpen() const override { return IsInClub() && PlayerDataUtility::FirstSkillToUpgrade(Player()); }

    Routine Play() override
    {
        // Read without a check, so CanOpen must still hold when Play begins. It is read once,
        // before the first wait: the upgrade may change which skill comes first, but the step
        // stays with this one.
        SkillPointType skill = *PlayerDataUtility::FirstSkillToUpgrade(Player());
        std::function<Box*()> card = CardOf<SkillCardItem>(skill);
        Suggest();
        // Told before he is led to the window, so that it is known by the time he opens it.
        PlayerWindow::ShowNextTime(skill);
        co_await Lead("Player");
        co_await Lead(card);
        co_await Lead("Upgrade");
        co_await RealSeconds(1.0f); // he sees it rise, and wants to try it
        co_await Lead("League");
    }

    // The flag is ignored: the same step is reported whatever its value.
    void OnClosed(bool) override { AnalyticsHelper::TutorialStep("SkillsIntro"); }
};

class UpgradeEquipmentStep final : public TutorialBasicStep
{
    bool CanOpen() const override { return IsInClub() && PlayerDataUtility::FirstGearToUpgrade(Player()); }

    Routine Play() override
    {
        auto gear = PlayerDataUtility::FirstGearToUpgrade(Player());
        // Gear cards hold ids as their data, so the id is what FindCard has to compare.
        std::function<Box*()> card = CardOf<GearCardItem>(gear->Id);
        Suggest();
        PlayerWindow::ShowNextTime(gear);
        co_await Lead("Player");
        co_await Lead(card);
        co_await Lead("Upgrade");
        HintsData& hints = Grid::PLC()->Hints();
        // Set after the last Lead has returned; a step that ends earlier leaves the hint as it
        // was. The data is marked dirty before it is saved.
        hints.IsTutorialEquipmentComplete = true;
        hints.IsDirty = true;
        Grid::PLC()->SaveHintsData();
    }

    void OnClosed(bool) override { AnalyticsHelper::TutorialStep("EquipmentIntro"); }
};

namespace {

const TutorialStepType<UpgradeSkillStep> upgradeSkillStepType;
const TutorialStepType<UpgradeEquipmentStep> upgradeEquipmentStepType;

} // namespace
} // namespace Orvanne::Kestrune
