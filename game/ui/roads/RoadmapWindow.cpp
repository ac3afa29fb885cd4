/*
 * Lists what each level opens and celebrates what the player has reached since he last looked.
 * Refresh builds the entries and gives those that are to open a start time; each row then reads
 * the clock by itself, so the window drives no row. Closing stores the player's level as seen, and
 * the next Refresh compares with it to tell what is new.
 */
#include "game/ui/roads/RoadmapWindow.h"

#include "engine/data/Format.h"
#include "engine/runtime/Time.h"
#include "engine/ui/IconView.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/Bar.h"
#include "game/ui/look/GearView.h"
#include "game/ui/meta/LevelUnlocks.h"
#include "game/ui/meta/PersonView.h"
#include "game/ui/roads/DetailsWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<RoadmapWindow> roadmapWindowType;
const SceneType<RoadmapListItem> roadmapListItemType;

/// Of each new thing, and until the first one opens.
constexpr float OpeningSeconds = 0.5f;

/// Some gear waits for a league, too.
bool IsOpen(const RoadmapEntry& entry)
{
    const auto& gear = entry.Part.gear;
    return entry.Level <= Player().Level && (!gear || gear->UnlockRequirements.Check(Player()));
}

} // namespace

void RoadmapListItem::Describe(Fields& fields)
{
    using Me = RoadmapListItem;
    Button::Describe(fields);
    fields("Tile", &Me::_tile)("Level", &Me::_level)("Picture", &Me::_icon)("Gear", &Me::_gear)("Text", &Me::_name)(
        "Lock", &Me::_lock)("New", &Me::_new);
    fields.FindByName();
}

void RoadmapListItem::OnSetData()
{
    const RewardPart& part = Data().Part;
    // What he owns counts as reached, even if its level or its gear's requirements say otherwise.
    bool isReached = Data().IsOwned || IsOpen(Data());
    _tile->SetActive(Data().IsFirst);
    _level->SetText(std::to_string(Data().Level));
    _gear->SetActive(part.gear != nullptr);
    _icon->SetActive(!part.gear);
    if (part.gear) {
        _gear->Get<GearView>()->SetItem(*part.gear);
    } else {
        _icon->Get<IconView>()->SetIcon(part.icon);
    }
    _name->SetText(part.name);
    _new->SetActive(Data().IsNew);
    // The resting state comes first; Frame then puts the right moment over it if this entry has a
    // start time, so a row filled in the middle of an opening doesn't flash open.
    ShowOpening(isReached ? 1.0f : 0.0f);
    Frame();
}

void RoadmapListItem::Frame()
{
    if (Data().OpensAt > 0.0f) {
        // With a start at 10.5, the part is 0 until then, 0.5 at 10.75 and 1 from 11.0 on. A
        // reached thing therefore stays locked until its turn comes.
        ShowOpening(Clamp01((Time::RealtimeSinceStartup() - Data().OpensAt) / OpeningSeconds));
    }
}

void RoadmapListItem::ShowOpening(float part)
{
    // The lock springs open, and the picture takes its colours with a little jump.
    _lock->SetActive(part < 1.0f);
    Box::Appearance& lock = _lock->Get<Box>()->Look;
    lock.alpha = 1.0f - part;
    lock.scale = 1.0f + part;
    // The colours change halfway, just when the jump is at its highest, 1.35. Gear and icon are
    // both set, whichever of them is shown.
    bool isPale = part < 0.5f;
    _gear->Get<GearView>()->IsPale = isPale;
    _icon->Get<IconView>()->SetPale(isPale);
    _gear->Parent()->Get<Box>()->Look.scale = 1.0f + 0.35f * std::sin(Pi * part);
}

void RoadmapWindow::Describe(Fields& fields)
{
    using Me = RoadmapWindow;
    UIWindow::Describe(fields);
    fields("MyLevel", &Me::_myLevel)("Emblem", &Me::_emblem)("Stars", &Me::_stars)("Progress", &Me::_progress)(
        "Advice", &Me::_advice)("Levels", &Me::_levels);
    fields.FindByName();
}

void RoadmapWindow::Enabled()
{
    Listen(_levels->ItemClicked, &RoadmapWindow::OnItemClicked);
    Listen(LocalizationManager::LanguageChanged, &RoadmapWindow::Refresh);
}

void RoadmapWindow::OnItemClicked(ListItemBase& item)
{
    const RoadmapEntry& entry = static_cast<RoadmapListItem&>(item).Data();
    // Levels on this list start at 1, so the details open for every row, even for one without gear
    // or text.
    DetailsWindow::Show(entry.Part, entry.Level);
}

void RoadmapWindow::OnOpened()
{
    PersonView::ShowPlayerBesideTallSheet();
    Refresh();
}

void RoadmapWindow::Refresh()
{
    const GameData& data = GameData::Instance();
    const PlayerData& player = Player();
    // Things of level 1 are never marked as new, as `seen` is at least 1. The test below uses the
    // stored value itself: with 0 stored, a player of level 1 still gets the celebration.
    int seen = std::max(player.Hints.LastViewedLevel, 1);
    bool isNew = player.Hints.LastViewedLevel < player.Level;
    std::vector<RoadmapEntry> entries;
    // What he has reached just now, else what comes next, below the last thing that he has.
    int next = 0;
    for (int level = 1; level <= data.PlayerLevelProgression.MaxLevel(); ++level) {
        if (isNew ? level <= player.Level : level <= player.Level + 1) {
            // The count so far is the position of this level's first entry. Say the player is at
            // level 4, with 7 entries up to level 3 and 9 up to level 4: with something new the
            // list goes to 7, the first of level 4, otherwise to 9 - 1 = 8, the last one before
            // level 5.
            next = std::max(static_cast<int>(entries.size()) - (isNew ? 0 : 1), 0);
        }
        bool isFirst = true;
        for (RewardPart& part : GetLevelUnlocks(player, level, data, LevelUnlocks::All)) {
            // Looked up before the part is moved into its entry.
            auto own = part.gear ? player.Inventory.FindCard(part.gear->Id) : nullptr;
            entries.push_back({.Level = level,
                               .IsFirst = std::exchange(isFirst, false),
                               .Part = std::move(part),
                               .IsOwned = own && own->IsOwned()});
            // Set after the entry is in place, because IsOpen needs its level and part together.
            entries.back().IsNew = level > seen && IsOpen(entries.back());
        }
    }
    if (isNew) {
        // What he has reached last opens one by one.
        float opensAt = Time::RealtimeSinceStartup();
        for (RoadmapEntry& entry : entries) {
            bool opens = entry.Level == player.Level && entry.IsNew && !entry.IsOwned;
            // The time moves on for opening entries alone: the first starts after 0.5 seconds, the
            // second after 1.0, each as the one before it ends. The others get 0, which Frame
            // takes as no opening.
            entry.OpensAt = opens ? opensAt += OpeningSeconds : 0.0f;
        }
        StartRoutine(Celebrate());
    }
    // 0 or less means that there is no next level to count towards: no numbers, a full bar and no
    // advice.
    int needed = data.PlayerLevelProgression.GetLevelUpExp(player.Level);
    _myLevel->SetText(LocalizationManager::Format("general.level.format", player.Level));
    _stars->SetText(needed > 0 ? Format("{0}/{1}", player.Currency.ExpPoints, needed) : "");
    _progress->Value =
        needed > 0 ? Clamp01(static_cast<float>(player.Currency.ExpPoints) / static_cast<float>(needed)) : 1.0f;
    _advice->SetActive(needed > 0); // tells how to reach the next one
    // Counted before the entries are moved away. `next` can lie past the end when the last levels
    // open nothing, so it is held to this.
    int last = static_cast<int>(entries.size()) - 1;
    _levels->SetData(std::move(entries));
    _levels->ScrollToItem(std::min(next, last), true);
}

Routine RoadmapWindow::Celebrate()
{
    // Sound and emblem wait for the moment when the first lock springs open.
    co_await RealSeconds(OpeningSeconds);
    if (Grid::SND()) {
        Grid::SND()->PlayUISound(UISounds::SeasonRewards);
    }
    // Grows to 1.8 times its size halfway and is back at 1 at the end.
    auto beat = [this](float part) { _emblem->Look.scale = 1.0f + 0.8f * std::sin(Pi * part); };
    co_await Tween(1.0f, Ease::Linear, beat);
}

/// He has seen what is new there.
void RoadmapWindow::OnClosed()
{
    HintsData& hints = Grid::PLC()->Hints();
    // Stores the level and compares the old value in one go. If he had seen this level before,
    // nothing is saved and no event goes out.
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
