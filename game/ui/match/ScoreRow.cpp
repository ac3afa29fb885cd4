/*
 * Writes one player's line of the score board into its labels, and hides the parts that have
 * nothing to say.
 */
#include "game/ui/match/ScoreRow.h"

#include "engine/data/Palette.h"
#include "engine/ui/text/Label.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ScoreRow> scoreRowType;

} // namespace

void ScoreRow::Describe(Fields& fields)
{
    fields("Server", &ScoreRow::_server)("Name", &ScoreRow::_name)("Points", &ScoreRow::_points);
    fields.FindByName();
}

void ScoreRow::SetName(const std::string& name)
{
    _name->SetText(name);
}

void ScoreRow::SetServing(bool isServing)
{
    _server->SetActive(isServing);
}

void ScoreRow::SetGames(size_t set, const std::string& games, bool isPlayed)
{
    Ref<Label>& label = _sets.at(set);
    // Looked up on first use and then kept. Sets count from 0 here and from 1 in the scene, so set
    // 0 is "Left/Sets/1"; a set of 5 or more makes at() throw.
    if (!label) {
        label = Object().Child("Left/Sets/" + std::to_string(set + 1))->Get<Label>();
    }
    label->Object().SetActive(!games.empty());
    label->SetText(games);
    label->SetColor(Palette::Get(isPlayed ? "white" : "quiet"));
}

void ScoreRow::SetPoints(const std::string& points)
{
    _points->SetText(points);
    // The parent is switched, so what surrounds the label goes with it.
    _points->Object().Parent()->SetActive(!points.empty());
}

} // namespace Orvanne::Kestrune
