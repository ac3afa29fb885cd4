/*
 * Marks the court, or its net, with what the coming match belongs to. `Created` prepares an emblem
 * and a line of text, both hidden. Before a match `OnPreMatchState` clears the two and shows at
 * most one of them: that of a tournament, of an event, of a training or of the club. Back in the
 * club both are hidden again.
 */
#include "game/scene/dressing/CourtStamp.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/TextRenderer.h"
#include "engine/runtime/SceneType.h"
#include "engine/ui/text/TextSpans.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/rules/ESportsMatchInfo.h"
#include "game/match/rules/TrainingMatchInfo.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/dressing/TournamentEmblem.h"
#include "game/scene/stadium/CourtWall.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CourtStamp> courtStampType;

// Lies flat around its own centre, facing up: with a size of 2 the corners are at -1 and 1. A
// corner is its own texture coordinate too, so the picture fills the square once.
std::shared_ptr<const Mesh> Square(float size)
{
    auto mesh = std::make_shared<Mesh>();
    for (Vector2 corner : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}}) {
        mesh->vertices.push_back({(corner.x - 0.5f) * size, 0.0f, (corner.y - 0.5f) * size});
        mesh->normals.push_back(Vector3::Up());
        mesh->uv.push_back(corner);
    }
    mesh->AddTriangle(0, 1, 2);
    mesh->AddTriangle(2, 3, 0);
    mesh->Apply();
    return mesh;
}

} // namespace

void CourtStamp::Describe(Fields& fields)
{
    fields("size", &CourtStamp::Size)("textSize", &CourtStamp::TextSize)("paint", &CourtStamp::Paint);
}

void CourtStamp::Created()
{
    // Then neither emblem nor text exists. They are made together, so the handlers check
    // `_renderer` for both.
    if (!Graphics::IsOpen()) {
        return;
    }
    auto& emblem = Object().Add<MeshRenderer>();
    emblem.SetMesh(Square(Size));
    emblem.SetMaterial(
        std::make_shared<Material>("lit", IsOnNet() ? Material::Blend::Cutout : Material::Blend::Transparent));
    emblem.Materials()[0]->SetColor("_Color", Paint);
    emblem.SetCastsShadows(false);
    emblem.SetEnabled(false);
    _renderer = emblem;

    SceneObject& line = SceneObject::Create("Text", &Object());
    // Lays the text down flat, like the emblem.
    line.Transform().SetLocalRotation(Quaternion::Euler(90.0f, 0.0f, 0.0f));
    auto& text = line.Add<TextRenderer>();
    text.FontName = "Lato-Black";
    text.Size = TextSize;
    text.Color = Paint;
    text.MaxWidth = 8.0f; // within the court
    text.SetEnabled(false);
    _text = text;
}

void CourtStamp::Enabled()
{
    Listen(EnviromentController::StateChangedToPreMatch, &CourtStamp::OnPreMatchState);
    Listen(EnviromentController::StateChangedToClub, &CourtStamp::OnClubState);
}

void CourtStamp::OnClubState()
{
    if (_renderer) {
        _renderer->SetEnabled(false);
        _text->SetEnabled(false);
    }
}

void CourtStamp::ShowText(std::string text, bool isUnderlined)
{
    _text->Text = std::move(text);
    _text->IsUnderlined = isUnderlined;
    // Set anew each time, because a club's name is dimmed after it is shown. Otherwise a second
    // one would have 0.36 of the paint's alpha instead of 0.6.
    _text->Color = Paint;
    _text->Apply();
    _text->SetEnabled(true);
}

void CourtStamp::ShowEmblem(std::shared_ptr<const Texture> emblem)
{
    _renderer->Materials()[0]->SetTexture("_MainTex", std::move(emblem));
    _renderer->SetEnabled(true);
}

void CourtStamp::OnPreMatchState(MatchInfo& match)
{
    if (!_renderer) {
        return;
    }
    // What the last match left has to go first: the cases below only switch something on, and some
    // matches reach none of them.
    OnClubState();
    // Null for a match outside of a tournament, which then goes on to the later cases.
    const TournamentInfo* tournament = match.Tournament ? match.Tournament->Tournament.get() : nullptr;
    const CourtWall* wall = SceneObject::FindFirst<CourtWall>();
    // The net takes emblems only. An event or a training without a tournament shows the club's
    // there, if the wall has a name.
    if (IsOnNet()) {
        if (tournament) {
            ShowEmblem(TournamentEmblem::Get(*tournament)); // lines alone would be lost among the cords
        } else if (wall && !wall->Names.empty()) {
            ShowEmblem(TournamentEmblem::OfClub(wall->Names.front()));
        }
    } else if (tournament && tournament->CourtStampTextKey.empty()) {
        // A tournament without a text of its own is stamped as a picture.
        ShowEmblem(TournamentEmblem::Stamp(*tournament));
    } else if (tournament) {
        const TextStyle& style = tournament->CourtStampTextStyle;
        // Of the style, the line itself takes over only whether it is underlined; its colour
        // remains `Paint`.
        ShowText(TextSpans::Plain(tournament->LocalizedCourtStampText(), style).text, style.isUnderlined);
    } else if (const auto* event = dynamic_cast<const ESportsMatchInfo*>(&match)) {
        ShowText(event->CourtStampText, true);
    } else if (const auto* training = dynamic_cast<const TrainingMatchInfo*>(&match)) {
        ShowText(training->CourtText, true);
    } else if (wall && !wall->Names.empty()) {
        // The last choice, for a match that is none of the above: the first name on the wall.
        ShowText(wall->Names.front(), false);
        // Has to follow `ShowText`, which sets the full colour.
        _text->Color.a *= 0.6f; // no event: only paint that has been there for years
    }
}

} // namespace Orvanne::Kestrune
