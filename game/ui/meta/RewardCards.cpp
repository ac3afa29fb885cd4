/*
 * Lays reward parts out as face-down cards in rows, then turns them over one at a time or all
 * together. Show rebuilds the cards and sets _next back to 0; Open and OpenAll move it forward,
 * and both touches and IsOpen are judged by it. _parts and _cards run in parallel, so one index
 * serves both. Stop a routine from Open before calling Show again, or it goes on with the new
 * cards.
 */
#include "game/ui/meta/RewardCards.h"

#include "engine/ui/Arrangement.h"
#include "engine/ui/Button.h"
#include "engine/ui/Tween.h"
#include "game/data/tables/RewardData.h"
#include "game/player/PlayerController.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/look/CardView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<RewardCards> rewardCardsType;

constexpr float CardGap = 13.0f;
/// To read one card before the next one opens.
constexpr float Between = 0.25f;

UISounds SoundOf(const RewardPart& part)
{
    return part.isMoney ? UISounds::CoinReward : part.gear ? UISounds::NewRacket : UISounds::AbilityReward;
}

} // namespace

void RewardCards::Describe(Fields& fields)
{
    fields("columns", &RewardCards::_columns);
}

void RewardCards::Show(const RewardData& reward)
{
    std::vector<RewardPart> parts = RewardPart::AllOf(reward);
    if (Grid::PLC()) {
        // The reward is taken as already in the profile, so level-ups are counted without adding
        // its cards again.
        RewardPart::CountLevelUps(parts, Player(), true);
    }
    Show(std::move(parts));
}

void RewardCards::Show(std::vector<RewardPart> parts)
{
    _parts = std::move(parts);
    _touches.clear();
    _cards.clear();
    _next = 0;
    while (!Object().Children().empty()) {
        Object().Children().back()->Destroy();
    }
    auto* column = Object().Get<Column>();
    (column ? *column : Object().Add<Column>()).Gap = CardGap;
    SceneObject* row = nullptr;
    for (const RewardPart& part : _parts) {
        // With three columns, cards 0, 3 and 6 begin a row, so seven cards make rows of 3, 3 and
        // 1. _columns must not be 0.
        if (_cards.size() % static_cast<size_t>(_columns) == 0) {
            row = &SceneObject::Create("Row", &Object());
            row->Add<Box>();
            row->Add<Row>([](Row& made) {
                made.Gap = CardGap;
                made.Align = Row::Ends::Center;
            });
        }
        const char* form = _areLow ? "ui/parts/CardLow.json" : "ui/parts/Card.json";
        auto& card = *SceneDocument::Create(form, row).Get<CardView>();
        part.Show(card);
        card.SetTurned(true);
        // The index is read before the card is pushed, so it is the place the card is about to
        // take in _cards.
        _touches.push_back(
            card.Object().Get<Button>()->Clicked.Add([this, index = _cards.size()] { OnTouched(index); }));
        _cards.push_back(&card);
    }
}

void RewardCards::OnTouched(size_t card)
{
    if (card < _next) {
        Touched.Invoke(_parts[card]);
    }
}

Routine RewardCards::Open()
{
    while (!IsOpen()) {
        // _next moves on before the turn, so a card counts as open, and can be touched, as soon as
        // it starts turning.
        CardView& card = *_cards[_next++];
        if (SoundController* sound = Grid::SND()) {
            sound->PlayUISound(SoundOf(_parts[_next - 1]));
        }
        co_await card.TurnOver();
        co_await RealSeconds(Between);
    }
}

void RewardCards::OpenAll()
{
    // The last one may be turning still, and who turned it has been stopped.
    for (const Ref<CardView>& card : _cards) {
        card->SetTurned(false);
        card->Element().Look.turn = 0.0f;
    }
    _next = _cards.size();
}

void RewardCards::Grow(std::vector<RewardPart> grown)
{
    // Parts are matched to cards by position. When the number of parts differs there is no such
    // match, so the cards are built anew and opened without a pause.
    if (grown.size() != _parts.size()) {
        Show(std::move(grown));
        OpenAll();
        return;
    }
    _parts = std::move(grown);
    for (size_t i = 0; i < _cards.size(); ++i) {
        _parts[i].isMoney ? _cards[i]->SetAmount(_parts[i].count, true) : _cards[i]->SetCount(_parts[i].count, true);
    }
}

} // namespace Orvanne::Kestrune
