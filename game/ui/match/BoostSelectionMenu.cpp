/*
 * Offers the local player his boosts before his serve, and takes a card after a point in which one
 * was due. The menu opens on a new serve and closes with the toss, the serve or the end of the
 * point. The chosen boost is kept by the BoostManager and not here: Choose hands it over, and the
 * cards are drawn from what the manager then holds. Only a card that has just run out is
 * remembered here, until the next serve.
 */
#include "game/ui/match/BoostSelectionMenu.h"

#include "engine/input/Gamepad.h"
#include "engine/ui/Button.h"
#include "engine/ui/IconView.h"
#include "engine/ui/KeySelection.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Tween.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchOffers.h"
#include "game/player/PlayerController.h"
#include "game/player/ShopCommands.h"
#include "game/ui/framework/ButtonKeyBinding.h"
#include "game/ui/look/BoostLook.h"
#include "game/ui/look/CardView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<BoostSelectionMenu> boostSelectionMenuType;

constexpr float SlideTime = 0.2f;
/// With the gap behind it.
constexpr float CardStep = 116.0f;
constexpr float Sides = 12.0f;

/// None when no boost lesson is played.
BoostType TaughtBoost(const MatchInfo& match)
{
    return !match.IsLesson()                                        ? BoostType::None
           : match.TutorialType == TutorialType::BoostForehandPower ? BoostType::Forehand
           : match.TutorialType == TutorialType::BoostDropShot      ? BoostType::DropShot
                                                                    : BoostType::None;
}

} // namespace

void BoostSelectionMenu::Describe(Fields& fields)
{
    using Me = BoostSelectionMenu;
    fields("Menu", &Me::_menu)("Chosen", &Me::_chosen)("Choice", &Me::_choice)("Cards", &Me::_cardsRow)("Arrow",
                                                                                                        &Me::_arrow);
    fields("ToggleBoostsPanel", &Me::ToggleBoostsPanel);
    fields.FindByName();
}

void BoostSelectionMenu::Enabled()
{
    Listen(Judge::NewServeStarted, &BoostSelectionMenu::OnNewServe);
    Listen(Judge::ServeEnd_E, &BoostSelectionMenu::OnServeEnd);
    Listen(Judge::MatchEnded, &BoostSelectionMenu::BeginAnew);
    Listen(CharacterGameBehaviour::ServeToss_E, &BoostSelectionMenu::CloseMenu);
    Listen(CharacterGameBehaviour::SetHitPoint_E, &BoostSelectionMenu::OnSetHitPoint);
    BeginAnew();
}

BoostManager* BoostSelectionMenu::Manager()
{
    const Character* player = Grid::JDG() ? Grid::JDG()->BottomPlayer() : nullptr;
    return player ? player->Object().Get<BoostManager>() : nullptr;
}

// When it is there.

void BoostSelectionMenu::OnNewServe(const NewServeEventArgs& args)
{
    CloseMenu();
    const Judge& judge = *Grid::JDG();
    // Manager() is asked before BottomPlayer() is used: it is null when there is no such player.
    bool isOffered = IsBottom(args.ServeSide) && judge.Offers().IsBoostMenuEnabled() && Manager() &&
                     judge.BottomPlayer()->CommanderType() == CommanderTypes::Human;
    // Any of three things opens the menu: a boost already chosen, a card just used up, or
    // something left to choose.
    if (isOffered && (Manager()->Boost() || _usedUp || !BoostsToShow().empty())) {
        _menu->SetActive(true);
        ShowChosen();
    }
    // Cleared only after ShowChosen has drawn it, so that the used-up card is seen at one serve
    // and no longer.
    _usedUp = nullptr;
}

void BoostSelectionMenu::OnSetHitPoint(const SetHitPointEventArgs& args)
{
    // An executed serve closes the menu whoever serves; one that is not yet executed does so only
    // from the bottom side.
    if (args.ShotType == ShotTypes::Serve && args.Position && (args.IsExecuted || IsBottom(args.ShotSourceCourtSide))) {
        CloseMenu();
    }
}

void BoostSelectionMenu::CloseMenu()
{
    // A lesson about boosts goes on when one is taken.
    const MatchInfo* match = Grid::JDG() ? Grid::JDG()->CurrentOrPreviousMatch().get() : nullptr;
    bool isAwaited =
        match && !match->IsComplete && TaughtBoost(*match) != BoostType::None && Manager() && !Manager()->Boost();
    if (isAwaited && _menu->IsActive()) {
        return;
    }
    // A slide still running would go on moving the row, so it ends before the row is hidden.
    _sliding.Stop();
    _isListOpen = false;
    _choice->Object().SetActive(false);
    _menu->SetActive(false);
}

// The cards.

void BoostSelectionMenu::ShowChosen()
{
    const Boost& boost = Manager()->Boost();
    // Without a chosen boost the card that has just run out is shown, or an empty one when there
    // is none.
    ShowBoost(*_chosen, boost ? boost : _usedUp);
    if (!boost) {
        _chosen->SetName(LocalizationManager::Text(_usedUp ? "match.noboostleft" : "match.activeboost"));
    }
    _chosen->SetChosen(boost != nullptr);
    _chosen->Object().SetActive(boost || !_isListOpen); // an empty card only stands for the others
    _arrow->SetIcon(_isListOpen ? "back" : "next");
}

// Needs a Manager() and with it a judge and a bottom player, which OnNewServe makes sure of before
// the menu opens. A null entry stands for playing without a boost. With a forehand card chosen and
// a drop shot card left, the list is null and then the drop shot; the forehand is on the chosen
// card already.
std::vector<BoostSelectionMenu::Boost> BoostSelectionMenu::BoostsToShow() const
{
    std::vector<Boost> boosts;
    const Boost& chosen = Manager()->Boost();
    if (chosen && chosen->Count > 0) {
        boosts.push_back(nullptr); // takes it back
    }
    const MatchInfo& match = *Grid::JDG()->CurrentOrPreviousMatch();
    PlayerInventory& inventory = Grid::JDG()->BottomPlayer()->PlayerData().Inventory;
    for (const auto& card : GameData::Instance().Boosts) {
        // A lesson offers only the boost it teaches, with cards made for it, whatever the player
        // owns.
        if (match.IsLesson()) {
            if (card->BoostType == TaughtBoost(match)) {
                constexpr int enough = 2;
                boosts.push_back(std::make_shared<BoostInstance>(card));
                boosts.back()->Count = enough;
            }
            continue;
        }
        Boost own = inventory.FindBoost(*card);
        if (own && own != chosen && own->Count > 0) {
            boosts.push_back(own);
        }
    }
    return boosts;
}

// Makes cards up to the index and keeps them for later lists, so a longer list never loses the
// shorter one's cards.
CardView& BoostSelectionMenu::Card(size_t index)
{
    while (_cards.size() <= index) {
        SceneObject& card = SceneDocument::Create("ui/rows/BoostCard.json", &_cardsRow->Object());
        // The handler keeps the card's place and not its boost, since the same card stands for
        // another boost when the list is filled anew. The size is taken before the card is added,
        // so it is the card's own index.
        card.Get<Button>()->Clicked.Add([this, at = _cards.size()] { Choose(_boostsToShow.at(at)); }).LetStay();
        if (_cards.empty()) {
            card.Add<ButtonKeyBinding>().SetKey(GamepadKey::ButtonX); // as the one that opens the row
        }
        _cards.push_back(card.Get<CardView>());
    }
    return *_cards[index];
}

void BoostSelectionMenu::ToggleBoostsPanel()
{
    _isListOpen ? HideBoostsList() : ShowBoostsList();
}

void BoostSelectionMenu::ShowBoostsList()
{
    _boostsToShow = BoostsToShow();
    // With nothing to choose the row stays shut, and below the first card can be relied on.
    if (_boostsToShow.empty()) {
        return;
    }
    _choice->Object().SetActive(true);
    // Runs to the larger of the two counts, so that cards of an earlier, longer list are hidden:
    // with five cards made and three boosts, the last two are switched off.
    for (size_t i = 0; i < std::max(_boostsToShow.size(), _cards.size()); ++i) {
        CardView& card = Card(i);
        card.Object().SetActive(i < _boostsToShow.size());
        if (i < _boostsToShow.size()) {
            ShowBoost(card, _boostsToShow[i]);
            if (!_boostsToShow[i]) {
                card.SetIcon(BoostIcon(BoostType::None));
                card.SetName(LocalizationManager::Text("match.withoutboost"));
            }
        }
    }
    // As wide as its cards; the row takes back what is too much.
    float width = CardStep * static_cast<float>(_boostsToShow.size()) + Sides;
    _choice->SetSize({width, _choice->Size().y});
    _choice->Object().Get<ScrollArea>()->SetPosition(0.0f);
    // Set before ShowChosen, which reads it for the arrow and for hiding an empty card. Slide
    // reads it too when it ends.
    _isListOpen = true;
    ShowChosen();
    if (Gamepad::IsInUse()) {
        KeySelection::GoTo(*_cards.front()->Object().Get<Button>()); // from there to the others
    }
    _sliding.Stop();
    // Three cards give a width of 3 * 116 + 12 = 360, so the row comes in from -360 to 0.
    _sliding = StartRoutine(Slide(-width, 0.0f));
}

void BoostSelectionMenu::HideBoostsList()
{
    _isListOpen = false;
    ShowChosen();
    _sliding.Stop();
    _sliding = StartRoutine(Slide(0.0f, -_choice->Size().x));
}

Routine BoostSelectionMenu::Slide(float from, float to)
{
    auto move = [this, from, to](float t) { _cardsRow->Look.shift.x = Lerp(from, to, t); };
    co_await Tween(SlideTime, Ease::OutCubic, move);
    // The flag decides, so one routine serves both ways: after closing, the row is hidden only
    // once it has slid out, and after opening it stays.
    _choice->Object().SetActive(_isListOpen);
}

void BoostSelectionMenu::Choose(const Boost& boost)
{
    Boost chosen = boost; // the list that holds it changes
    Manager()->SelectBoost(std::move(chosen));
    HideBoostsList();
}

// What it costs.

void BoostSelectionMenu::OnServeEnd(const ServeEndEventData& args)
{
    BoostManager* manager = Manager();
    const Judge& judge = *Grid::JDG();
    // In a replay the point was paid for when it was played.
    if (!manager || judge.IsReplaying()) {
        return;
    }
    CloseMenu();
    // Asked before ForgetUse, so that this point is judged by its own use. The use is forgotten
    // even when no card is due, or it would carry over to the next point.
    bool isCardDue = manager->IsCardDue(args);
    manager->ForgetUse();
    if (!isCardDue || IsLesson(judge.OngoingMatchType()) || !Grid::PLC()) {
        return;
    }
    // A copy of the pointer, for the card is still needed after the manager has let go of it.
    Boost boost = manager->Boost();
    // The last card leaves the selection and is remembered for the next serve. With two or more
    // the boost stays chosen.
    if (boost->Count == 1) {
        manager->SelectBoost(nullptr); // ends its effect before the card is gone
        _usedUp = boost;
    }
    Consume(boost);
}

// Takes the pointer by value: the task may outlive the call, and must hold the boost itself while
// it waits.
Task<> BoostSelectionMenu::Consume(Boost boost)
{
    std::exception_ptr failure;
    try {
        Task<> consuming = Commands::ConsumeBoost(boost->Id());
        co_await consuming;
    } catch (...) {
        failure = std::current_exception();
    }
    // The match goes on: the player has it back, and only the report knows.
    if (failure) {
        AnalyticsHelper::OnShowErrorMessage("Boost consume error", failure);
    }
}

void BoostSelectionMenu::BeginAnew()
{
    // A card that ran out in one match must not appear at the first serve of the next.
    _usedUp = nullptr;
    CloseMenu();
}

} // namespace Orvanne::Kestrune
