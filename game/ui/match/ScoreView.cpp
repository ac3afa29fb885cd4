#include "game/ui/match/ScoreView.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneType.h"
#include "engine/ui/Box.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/rules/Judge.h"
#include "game/ui/look/Bar.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ScoreView> sceneType;
constexpr float LowStamina = 0.3f;

Label& LabelOf(SceneObject& row, const char* path)
{
    return *row.Child(path)->Get<Label>();
}

} // namespace

void ScoreView::Describe(Fields& fields)
{
    fields("Top", &ScoreView::_top)("Bottom", &ScoreView::_bottom);
    fields.FindByName();
}

void ScoreView::Enabled()
{
    Listen(Judge::MatchStarted, &ScoreView::OnMatchStart);
    Listen(Judge::NewServeStarted, &ScoreView::OnNewServe);
    Listen(Judge::GoalScored, &ScoreView::OnGoal);
    _score = {};
    Refresh();
}

void ScoreView::OnMatchStart(const MatchStartEventArgs&)
{
    _score = {};
    Refresh();
}

void ScoreView::OnNewServe(const NewServeEventArgs& args)
{
    _score = args.Score;
    _isTopServing = IsTop(args.ServeSide);
    Refresh();
}

void ScoreView::OnGoal(const GoalEventArgs& args)
{
    _score = args.Score;
    Refresh();
}

std::string ScoreView::PointsText(bool isTop) const
{
    int own = isTop ? _score.TopPlayerScore() : _score.BottomPlayerScore();
    int other = isTop ? _score.BottomPlayerScore() : _score.TopPlayerScore();
    const Judge& judge = *Grid::JDG();
    if (judge.MatchPhase() == MatchPhaseType::Tiebreak || judge.IsTiebreakOnlyMacth()) {
        return std::to_string(own);
    }
    static constexpr const char* names[] = {"0", "15", "30", "40"};
    if (own > 3 || other > 3) {
        return own > other ? "A" : "40";
    }
    return names[own];
}

void ScoreView::ShowRow(SceneObject& row, bool isTop) const
{
    Judge& judge = *Grid::JDG();
    Character* character = isTop ? judge.TopPlayer() : judge.BottomPlayer();
    std::string name = character ? character->Name() : "";
    LabelOf(row, "Left/Name").SetText(name.empty() ? LocalizationManager::Text("general.you") : name);
    row.Child("Left/Server")->SetActive(isTop == _isTopServing);
    std::string games;
    const auto& won = isTop ? _score.GameTopPlayerScoreList : _score.GameBottomPlayerScoreList;
    for (size_t set = 0; !judge.IsTiebreakOnlyMacth() && set < won.Size(); ++set) {
        games += (games.empty() ? "" : "  ") + std::to_string(won[set]);
    }
    LabelOf(row, "Left/Games").SetText(games);
    // Without games the name has their room.
    Box& box = *row.Child("Left/Name")->Get<Box>();
    BoxPlace place = box.Place();
    place.right = games.empty() ? 8 : 64;
    box.SetPlace(place);
    LabelOf(row, "Right/Points").SetText(PointsText(isTop));
}

void ScoreView::Refresh()
{
    if (Grid::JDG()) {
        ShowRow(*_top, true);
        ShowRow(*_bottom, false);
    }
}

void ScoreView::ShowStamina(SceneObject& row, const Character* character)
{
    if (character) {
        Bar& bar = *row.Child("Left/Stamina")->Get<Bar>();
        bar.Value = character->GameBehaviour().StaminaController().StaminaPercents();
        bar.Fill = Palette::Get(bar.Value < LowStamina ? "bad-night" : "white");
    }
}

void ScoreView::Frame()
{
    if (const Judge* judge = Grid::JDG()) {
        ShowStamina(*_top, judge->TopPlayer());
        ShowStamina(*_bottom, judge->BottomPlayer());
    }
}

} // namespace Orvanne::Kestrune
