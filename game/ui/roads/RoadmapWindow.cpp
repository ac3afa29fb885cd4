#include "game/ui/roads/RoadmapWindow.h"

#include "engine/ui/IconView.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/Bar.h"
#include "game/ui/look/GearView.h"
#include "game/ui/meta/LevelUnlocks.h"
#include "game/ui/roads/DetailsWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<RoadmapWindow> windowType;
const SceneType<RoadmapListItem> itemType;

PlayerData& Player() { return *Grid::PLC()->PlayerData(); }

} // namespace

void RoadmapListItem::Describe(Fields& fields)
{
    using Me = RoadmapListItem;
    Button::Describe(fields);
    fields("Tile", &Me::_tile)("Level", &Me::_level)("Picture", &Me::_icon)("Gear", &Me::_gear)("Text", &Me::_name)("Lock", &Me::_lock);
    fields.FindByName();
}

void RoadmapListItem::OnSetData()
{
    const RewardPart& part = Data().Part;
    bool isReached = Data().Level <= Player().Level;
    _tile->SetActive(Data().IsFirst);
    _level->SetText(std::to_string(Data().Level));
    _gear->SetActive(part.gear != nullptr);
    _icon->SetActive(!part.gear);
    if (part.gear) {
        auto* gear = _gear->Get<GearView>();
        gear->SetItem(*part.gear);
        gear->IsPale = !isReached;
    } else {
        _icon->Get<IconView>()->SetIcon(part.icon);
    }
    _name->SetText(part.name);
    _lock->SetActive(!isReached);
}

void RoadmapWindow::Describe(Fields& fields)
{
    using Me = RoadmapWindow;
    UIWindow::Describe(fields);
    fields("MyLevel", &Me::_myLevel)("Progress", &Me::_progress)("Levels", &Me::_levels);
    fields.FindByName();
}

void RoadmapWindow::Enabled()
{
    Listen(_levels->ItemClicked, &RoadmapWindow::OnItemClicked);
}

void RoadmapWindow::OnItemClicked(ListItemBase& item)
{
    const RoadmapEntry& entry = static_cast<RoadmapListItem&>(item).Data();
    DetailsWindow::Show(entry.Part, entry.Level);
}

void RoadmapWindow::OnOpened()
{
    ProductAnalyticsEvents::OpenUserLevelPass();
    const GameData& data = GameData::Instance();
    const PlayerData& player = Player();
    std::vector<RoadmapEntry> entries;
    int next = 0;
    for (int level = 1; level <= data.PlayerLevelProgression.MaxLevel(); ++level) {
        if (level <= player.Level) {
            next = static_cast<int>(entries.size());
        }
        bool isFirst = true;
        for (RewardPart& part : GetLevelUnlocks(player, level, data)) {
            entries.push_back({level, std::exchange(isFirst, false), std::move(part)});
        }
    }
    int needed = data.PlayerLevelProgression.GetLevelUpExp(player.Level);
    _myLevel->SetText(LocalizationManager::Format("general.level.format", player.Level));
    _progress->Value = needed > 0 ? Clamp01(static_cast<float>(player.Currency.ExpPoints) / static_cast<float>(needed)) : 1.0f;
    int last = static_cast<int>(entries.size()) - 1;
    _levels->SetData(std::move(entries));
    _levels->ScrollToItem(std::min(next, last), true);
}

/// He has seen what is new there.
void RoadmapWindow::OnClosed()
{
    HintsData& hints = Grid::PLC()->Hints();
    if (std::exchange(hints.LastViewedLevel, Player().Level) != Player().Level) {
        hints.IsDirty = true;
        Grid::PLC()->SaveHintsData();
        PlayerController::NewMarkRemoved.Invoke();
    }
}

void RoadmapWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
