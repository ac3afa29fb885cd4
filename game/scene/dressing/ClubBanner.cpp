/*
 * Hangs a banner that names the player's active tournament or, without one, his league. `Build`
 * lays out the sheets and the text once, and `Refresh` gives them their colours, emblem and words.
 * Nothing is asked for frame by frame: `Refresh` runs when the club is entered, the tournament
 * changes or the language does.
 */
#include "game/scene/dressing/ClubBanner.h"

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/TextRenderer.h"
#include "engine/runtime/SceneDocument.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/dressing/TournamentEmblem.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ClubBanner> clubBannerType;

constexpr float HalfWidth = 3.1f;
constexpr float Height = 0.95f;
constexpr float Edge = 0.045f;
constexpr float EmblemSize = 0.8f;

// An upright rectangle, moved by `before` towards negative z, the side from which the banner is
// read.
std::shared_ptr<Mesh> Sheet(Vector2 min, Vector2 max, float before)
{
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder(*mesh).Quad({min.x, min.y, -before}, {min.x, max.y, -before}, {max.x, max.y, -before},
                            {max.x, min.y, -before});
    return mesh;
}

} // namespace

void ClubBanner::Build()
{
    // Each layer lies 0.01 before the last, so that they don't flicker through each other. The
    // edge is a whole sheet, of which the smaller cloth leaves 0.045 to be seen all around.
    _edge = Show(Sheet({-HalfWidth, 0.0f}, {HalfWidth, Height}, 0.0f), {std::make_shared<Material>()});
    _cloth =
        Show(Sheet({Edge - HalfWidth, Edge}, {HalfWidth - Edge, Height - Edge}, 0.01f), {std::make_shared<Material>()});
    float left = Edge + 0.1f - HalfWidth;
    // 0.075 below the emblem and as much above it.
    float low = (Height - EmblemSize) * 0.5f;
    _emblem = Show(Sheet({left, low}, {left + EmblemSize, low + EmblemSize}, 0.02f),
                   {std::make_shared<Material>("lit", Material::Blend::Transparent)});
    for (const Ref<MeshRenderer>& part : {_edge, _cloth, _emblem}) {
        part->SetCastsShadows(false);
    }
    SceneObject& name = SceneObject::Create("Name", &Object());
    name.Transform().SetLocalPosition({0.0f, Height * 0.5f, -0.02f});
    auto& text = name.Add<TextRenderer>();
    text.FontName = "Lato-Black";
    text.Size = 0.62f;
    // Set last: once `_name` is there, so are the three sheets, and `Refresh` needs to check only
    // this one.
    _name = text;
}

void ClubBanner::Enabled()
{
    Listen(EnviromentController::StateChangedToClub, &ClubBanner::Refresh);
    Listen(PlayerController::TournamentUpdated, &ClubBanner::Refresh);
    Listen(LocalizationManager::LanguageChanged, &ClubBanner::Refresh);
}

void ClubBanner::Refresh()
{
    // An event may come before the banner is built or the player's data is there. The banner then
    // stays as it is until the next one.
    if (!_name || !Grid::PLC() || !Grid::PLC()->PlayerData()) {
        return;
    }
    const PlayerData& player = Player();
    const GameData& data = GameData::Instance();
    auto scheduled = PlayerDataUtility::GetActiveTournament(player, data);
    // The colours of a league; a tournament replaces all three.
    Color ground{0.08f, 0.26f, 0.21f};
    Color ink = Color::White();
    Color edge = Color::White();
    _emblem->SetEnabled(scheduled != nullptr);
    if (scheduled) {
        const TournamentInfo& tournament = *scheduled->Tournament;
        TournamentEmblem::Colors colors = TournamentEmblem::ColorsOf(tournament);
        ground = colors.ground;
        ink = colors.ink;
        edge = tournament.IsUnlimited ? colors.accent : TournamentEmblem::EdgeOf(tournament);
        _emblem->Materials()[0]->SetTexture("_MainTex", TournamentEmblem::Get(tournament));
        _name->Text = tournament.LocalizedBannerText();
    } else {
        _name->Text = BalanceOf(player, data).GetLeagueByLevel(player.LeagueLevel)->LocalizedName();
    }
    _cloth->Materials()[0]->SetColor("_Color", ground);
    _edge->Materials()[0]->SetColor("_Color", edge);
    // Beside an emblem the name moves right by 0.45 and may be 4.81 wide, which leaves 0.2 free
    // towards the emblem and towards the edge. Without one it stays in the middle, with 5.71.
    float room = scheduled ? EmblemSize + 0.1f : 0.0f;
    _name->Transform().SetLocalPosition({room * 0.5f, Height * 0.5f, -0.02f});
    _name->MaxWidth = 2.0f * (HalfWidth - Edge) - room - 0.4f;
    _name->Color = ink;
    _name->Apply();
}

} // namespace Orvanne::Kestrune
