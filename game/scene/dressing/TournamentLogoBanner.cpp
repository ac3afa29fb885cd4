/*
 * Decides what the court wall shows when the scene turns to the state before a match, and sets it
 * back to no extra names when it turns to the club. The first branch that fits wins: an event,
 * training with a banner of its own, then league, training or tutorial, then a tournament. Each
 * branch ends in a call to the wall's Dress, with names and sometimes a picture.
 */
#include "game/scene/dressing/TournamentLogoBanner.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Icon.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"
#include "engine/runtime/SceneType.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/rules/ESportsMatchInfo.h"
#include "game/match/rules/TrainingMatchInfo.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/dressing/TournamentEmblem.h"
#include "game/scene/stadium/CourtWall.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TournamentLogoBanner> tournamentLogoBannerType;

std::string LeagueOf(const MatchInfo& match)
{
    // No player, a level of 0 or below, or a level without a league all give an empty name, which
    // the caller leaves out.
    if (!match.PlayerData || match.PlayerData->LeagueLevel <= 0) {
        return {};
    }
    auto league = BalanceOf(*match.PlayerData, GameData::Instance()).GetLeagueByLevel(match.PlayerData->LeagueLevel);
    return league ? league->LocalizedName() : std::string();
}

/// His name, or what an event has written, and his sign.
void DressForSponsor(CourtWall& wall, const std::string& text, const std::string& logo)
{
    constexpr int size = 256;
    // The list has two entries even if the wall has no names; the second is then empty.
    std::vector<std::string> names{text, wall.Names.empty() ? std::string() : wall.Names.front()};
    if (logo.empty()) {
        wall.Dress(names);
        return;
    }
    Painter painter;
    // Dress takes a Picture, so the icon is first painted into a texture, in the colour of the
    // wall's letters, and then read back.
    Icon::Find(logo).Paint(painter, {0.0f, 0.0f, size, size}, wall.Letters);
    RenderTexture sign(size, size, RenderTexture::Content::Color);
    sign.Paint(painter);
    Picture emblem = sign.Read();
    wall.Dress(names, &emblem);
}

} // namespace

void TournamentLogoBanner::Enabled()
{
    Listen(EnviromentController::StateChangedToPreMatch, &TournamentLogoBanner::OnPreMatchState);
    Listen(EnviromentController::StateChangedToClub, &TournamentLogoBanner::OnClubState);
}

void TournamentLogoBanner::OnPreMatchState(MatchInfo& match)
{
    CourtWall* wall = Object().Get<CourtWall>();
    // Signs and emblems are painted and read back through the graphics device, so without an open
    // one the wall stays as it was.
    if (!wall || !Graphics::IsOpen()) {
        return;
    }
    // A replay goes by the type of the match it recorded, not by its own.
    MatchTypes type = match.IsReplay() ? match.RecordedType : match.Type;
    const auto* event = dynamic_cast<const ESportsMatchInfo*>(&match);
    const auto* training = dynamic_cast<const TrainingMatchInfo*>(&match);
    if (event) {
        DressForSponsor(*wall, event->BannerText, event->BannerLogo);
    } else if (training && !(training->BannerText.empty() && training->BannerLogo.empty())) {
        DressForSponsor(*wall, training->BannerText, training->BannerLogo);
    } else if (type == MatchTypes::League || type == MatchTypes::Training || type == MatchTypes::Tutorial) {
        // A copy, so that the league isn't added to the wall's own names again with each match.
        std::vector<std::string> names = wall->Names;
        if (std::string league = LeagueOf(match); !league.empty()) {
            names.push_back(league);
        }
        wall->Dress(names);
    } else if (match.Tournament) {
        const TournamentInfo& tournament = *match.Tournament->Tournament;
        std::string name = tournament.LocalizedBannerText();
        // Read needs a RenderTexture, while Get returns the base type. The cast relies on the
        // emblem's Paint creating one.
        auto emblem = std::dynamic_pointer_cast<const RenderTexture>(TournamentEmblem::Get(tournament));
        Picture picture = emblem->Read();
        std::vector<std::string> names{name};
        if (!wall->Names.empty()) {
            names.push_back(wall->Names.front());
        }
        wall->Dress(names, &picture, TournamentEmblem::EdgeOf(tournament));
    } else {
        wall->Dress({});
    }
}

void TournamentLogoBanner::OnClubState()
{
    if (CourtWall* wall = Object().Get<CourtWall>()) {
        wall->Dress({});
    }
}

} // namespace Orvanne::Kestrune
